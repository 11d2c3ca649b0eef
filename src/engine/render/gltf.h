// glTF 2.0 files as plain data.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/backend.h"

namespace engine {

/// What a model file holds, in this engine's space: mirrored in x, triangles clockwise seen from their front,
/// uv counted from the lower left. All numbers that name something else are checked.
struct ModelData {
  struct Node {
    std::string name;
    int parent = -1;  // parents come before their children
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
    Vec3 scale{1};
    int mesh = -1;
    int skin = -1;
  };
  struct Part {
    uint32_t first = 0;  // index
    uint32_t count = 0;
    int material = -1;
  };
  struct Mesh {
    std::string name;
    std::vector<gpu::SurfaceVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Part> parts;
  };
  struct Skin {
    std::vector<int> bones;  // nodes
    std::vector<Mat4> bindPoses;
  };
  struct Material {
    std::string name;
    Color color{1};
    int image = -1;
    float cutoff = 0;  // above 0: drops pixels below this alpha
    bool transparent = false;
    bool bothSides = false;
    bool lit = true;
  };
  struct Track {
    enum class Kind : uint8_t { Position, Rotation, Scale };
    enum class Way : uint8_t { Step, Linear, Cubic };
    int node = 0;
    Kind kind = Kind::Position;
    Way way = Way::Linear;
    std::vector<float> times;
    std::vector<Vec4> values;  // Cubic: tangent in, value, tangent out for each time
  };
  struct Clip {
    std::string name;
    float length = 0;
    bool loop = false;  // these three from the clip's extras
    std::string next;   // the clip that follows
    std::string layer;  // of the animator
    std::vector<Track> tracks;
  };

  std::vector<Node> nodes;
  std::vector<Mesh> meshes;
  std::vector<Skin> skins;
  std::vector<Material> materials;
  std::vector<std::string> images;  // PNG or JPEG files
  std::vector<Clip> clips;

  /// The way to a node from the root of the model's template: "Bone_Root/Bone_Hips".
  std::string pathOf(int node) const;
};

/// Reads .gltf and .glb; `open` fetches the files beside it by their relative names. Throws a Failure for
/// whatever is damaged, refers outside of its bounds or needs an extension that is not known here.
ModelData readModel(
    std::string_view file, const std::function<std::string(const std::string& name)>& open = {});

}  // namespace engine
