#pragma once
#include "engine/render/drawing.h"
#include "engine/render/mesh.h"

namespace engine {

/// Shows something with materials; none of them gives the default look.
class Renderer : public Drawn {
 public:
  List<Ref<Material>> materials;  // one for each part of a mesh; the last one serves the parts behind it
  int lightmapIndex = -1;
  Vec4 lightmapOffset{1, 1, 0, 0};  // scale, then offset

  Ref<Material> material() const { return materials.empty() ? Ref<Material>() : materials[0]; }
  void setMaterial(Ref<Material> material) { materials = {std::move(material)}; }

 protected:
  void drawMesh(Drawing& drawing, Mesh& mesh, const Mat4& model, Vec3 center,
                std::span<const gpu::BoneRows> bones = {});
};

class MeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;

  void draw(Drawing& drawing) override;
};

/// A mesh that follows bones.
class SkinnedMeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;
  List<Ref<Node>> bones;  // as the mesh counts them

  void draw(Drawing& drawing) override;

 private:
  void pose();

  std::vector<gpu::BoneRows> rows_;
  int64_t posedInFrame_ = -1;
};

class SpriteRenderer : public Renderer {
 public:
  Ref<Sprite> sprite;
  Color color{1};
  bool flipX = false;
  bool flipY = false;

  void draw(Drawing& drawing) override;
};

/// A band through points that always faces the camera.
class LineRenderer : public Renderer {
 public:
  List<Vec3> points;
  bool worldSpace = true;  // else the points move with the node
  bool loop = false;
  float startWidth = 0.1f;
  float endWidth = 0.1f;
  Color startColor{1};
  Color endColor{1};

  void draw(Drawing& drawing) override;

 private:
  std::vector<Vec3> placed_;
};

}  // namespace engine
