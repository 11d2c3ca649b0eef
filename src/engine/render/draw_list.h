// The fast path for widgets: many small flat meshes in a fixed order, drawn with few calls.
#pragma once
#include "engine/render/material.h"

namespace engine {

uint32_t packColor(Color color);

/// The triangles of one widget, in its own space.
struct FlatMesh {
  std::vector<gpu::FlatVertex> vertices;
  std::vector<uint32_t> indices;

  void clear();
  void quad(Vec2 lowerLeft, Vec2 upperRight, Vec4 uv = {0, 0, 1, 1}, uint32_t color = 0xffffffff);
  void triangle(uint32_t a, uint32_t b, uint32_t c);
};

struct ClipArea {
  Vec2 min, max;
};

/// Collects meshes from back to front and keeps them until they are cleared. A mesh joins an earlier one of
/// the same look where nothing in between lies under it, so rows of icons and texts become a few batches.
class DrawList {
 public:
  /// Where a mesh lies in the list, for replacing it.
  struct Slot {
    uint32_t batch = 0, vertex = 0, vertices = 0, index = 0, indices = 0;
    ClipArea bounds{};
  };
  /// What a mesh that is going to change may grow to.
  struct Room {
    ClipArea area;
    size_t quads;  // beside those that it has
  };

  void clear();
  /// Places a mesh in the list's space; what lies outside of `clip` (same space) is cut off.
  Slot add(const FlatMesh& mesh, const Mat4& placement, const Ref<Texture>& texture,
           const Ref<Material>& material = {}, const ClipArea* clip = nullptr, const Room* room = nullptr);
  /// Puts another mesh in the place of an earlier one. False when it does not fit there: then the list must
  /// be made anew.
  bool replace(const Slot& slot, const FlatMesh& mesh, const Mat4& placement, const Ref<Texture>& texture,
               const Ref<Material>& material);
  /// Draws everything in the running pass.
  void draw(const Mat4& toWorld, bool depthTest = false);

  bool empty() const { return vertices_.empty(); }
  int batches() const { return int(used_); }

 private:
  struct Batch {
    Ref<Texture> texture;
    Ref<Material> material;
    ClipArea bounds;
    std::vector<ClipArea> covered;  // its meshes; neighbours are united when they become many
    std::vector<uint32_t> indices;

    void cover(const ClipArea& area);
    bool covers(const ClipArea& area) const;
  };
  static ClipArea place(std::span<gpu::FlatVertex> vertices, const Mat4& placement);
  Batch& batchFor(const ClipArea& bounds, const Ref<Texture>& texture, const Ref<Material>& material);
  void addCut(const FlatMesh& mesh, size_t base, const ClipArea& clip, Batch& batch);
  void upload();

  std::vector<gpu::FlatVertex> vertices_;
  std::vector<uint32_t> indices_;
  std::vector<Batch> batches_;  // those behind `used_` keep their memory for the next time
  size_t used_ = 0;
  bool uploaded_ = false;
  gpu::OwnedGeometry geometry_;
};

}  // namespace engine
