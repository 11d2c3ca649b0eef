// Models as the game reads them: glTF files with bones and clips.
#pragma once
#include <deque>
#include <string>

#include "clay.h"

namespace art {

/// A bone by name, placed in the model's space; parents come first.
struct Bone {
  std::string name;
  int parent = -1;
  vec3 place{0};
  bool bends = true;  // false: only a place to hang things on; these come last
};

/// Where a bone is at one moment of a clip, compared with its rest.
struct Bend {
  vec3 turn{0};  // degrees
  vec3 move{0};
  vec3 size{1};
};
using Pose = std::vector<Bend>;  // one for each bone

/// Key poses with their times; what lies between is eased. The last pose is the first one for a clip that
/// repeats.
class Clip {
 public:
  Clip(std::string name, size_t bones) : name(std::move(name)), bones_(bones) {}

  Pose& at(float time);    // begins as the pose before
  Pose& rest(float time);  // begins as the rest
  Pose sample(float time) const;
  float length() const { return keys_.empty() ? 0 : keys_.back().time; }

  std::string name;
  std::vector<std::string> otherNames;
  std::string otherLayer;  // of the animator; there it is how the model rests
  bool loops = false;
  std::string next;  // what follows a clip that does not repeat

 private:
  struct Key {
    float time;
    Pose pose;
  };
  size_t bones_;
  std::deque<Key> keys_;  // poses stay where they are while others are added
};

/// The colours of a part in a row of a shared picture, so that materials can exchange them.
using Palette = std::vector<vec3>;
constexpr int paletteWidth = 16;
constexpr int paletteRows = 64;

/// Says of the usual clips which repeat, what follows, and under what other names the game plays them.
void nameClips(std::vector<Clip>& clips);

struct Part {
  std::string name;  // "head/eye" stands below a node "head"
  Surface surface;
  const Palette* palette = nullptr;  // none: the colours are in the mesh
  Surface second;                    // with a material of its own, where there is one
};

/// Pieces of clay as one part; they throw a little shade on each other.
Part partOf(std::string name, const std::vector<Clay>& pieces, const Palette* palette = nullptr);

/// The same for a place that is seen from above, with few triangles where it is flat.
Part groundOf(std::string name, const std::vector<Clay>& pieces);

struct Model {
  std::string name;
  std::vector<Bone> bones;  // empty: a thing without bones
  std::vector<Part> parts;
  std::vector<Clip> clips;
};

/// All parts as one surface, with their bones bent.
Surface posed(const Model& model, const Pose& pose);

/// The model as a .glb file; without parts it is a skeleton with its clips.
std::string gltfOf(const Model& model);

}  // namespace art
