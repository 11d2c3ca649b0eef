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
  /// The one that a part of a mesh has.
  const Material* materialOf(size_t part) const;
  /// Shows meshes, around which a highlighter glows.
  virtual bool hasShape() const { return false; }

 protected:
  /// `draw` says where the mesh is, and how it is placed and lit.
  void drawParts(Drawing& drawing, gpu::Draw draw, std::span<const Mesh::Part> parts, Vec3 center,
                 std::span<const gpu::BoneRows> bones = {});
};

class MeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;

  void draw(Drawing& drawing) override;
  bool hasShape() const override { return true; }

 private:
  friend class StaticMesh;
  /// Its part of a mesh that it shares with others, and how it was when it was put there.
  struct Share {
    Ref<Mesh> whole;
    std::vector<Mesh::Part> parts;
    Ref<Mesh> mesh;
    Mat4 place;
    Vec4 lightmapOffset;
  };
  bool sharesMesh() const;
  bool isSolid() const;

  std::unique_ptr<Share> share_;
};

/// Puts the solid meshes of everything that is marked static, from this node on, into one, which costs fewer
/// calls. Each thing is still shown, hidden and destroyed by itself; one that was moved or changed since is
/// drawn alone.
void combineStatic(const Node& root);

/// A mesh that follows bones.
class SkinnedMeshRenderer : public Renderer {
 public:
  Ref<Mesh> mesh;
  List<Ref<Node>> bones;  // as the mesh counts them

  void draw(Drawing& drawing) override;
  bool hasShape() const override { return true; }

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
