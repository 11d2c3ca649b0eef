#pragma once
#include "engine/assets/asset.h"
#include "engine/render/backend.h"

namespace engine {

/// A surface of triangles in parts, one material each. Triangles are clockwise seen from their front.
class Mesh : public Asset {
 public:
  struct Part {
    uint32_t first = 0;  // index
    uint32_t count = 0;
    int firstBone = 0;  // its vertices number their bones from here
    int boneCount = 0;
  };

  Mesh() = default;
  /// One part from arrays; normals are worked out when there are none.
  Mesh(const std::vector<Vec3>& positions, const std::vector<uint32_t>& triangles,
       const std::vector<Vec2>& uv = {}, const std::vector<Vec3>& normals = {});

  std::string name;
  std::vector<gpu::SurfaceVertex> vertices;
  std::vector<uint32_t> indices;
  std::vector<Part> parts;
  std::vector<Mat4> bindPoses;  // one for each entry of the bone list

  /// Says that the vectors above were changed.
  void changed() { uploaded_ = measured_ = false; }

  Vec3 center() const {
    measure();
    return (low_ + high_) * 0.5f;
  }
  Vec3 size() const {
    measure();
    return high_ - low_;
  }
  gpu::GeometryId geometry();

 private:
  void measure() const;

  mutable Vec3 low_, high_;
  mutable bool measured_ = false;
  bool uploaded_ = false;
  gpu::OwnedGeometry geometry_;
};

struct MeshPiece {
  Ref<Mesh> mesh;
  int part = 0;
};

/// Puts pieces into one mesh. Each stays a part of its own with the whole bone list of the mesh that it comes
/// from, so the bones of the result are those lists one after the other, repeated ones too.
Ref<Mesh> combine(const List<MeshPiece>& pieces);

}  // namespace engine
