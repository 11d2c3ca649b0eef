#pragma once
#include "engine/render/draw_list.h"
#include "engine/render/enlisted.h"
#include "engine/scene.h"

namespace engine {

/// From where a picture is taken, and what can be in it.
struct Viewpoint {
  Mat4 viewProjection{1};
  Vec3 eye;
  Vec3 right{1, 0, 0};
  Vec3 up{0, 1, 0};
  Vec3 forward{0, 0, 1};
  LayerMask layers = allLayers;
  const Component* camera = nullptr;  // none for what lies over all cameras

  float depth(Vec3 at) const { return glm::dot(at - eye, forward); }
  bool sees(Vec3 center, float radius) const;
};

/// Collects what belongs into one picture, puts it in order and draws it. Solid things come first, near ones
/// before far ones; then all others by sorting order, far ones before near ones. Neighbours in one geometry
/// that look alike are drawn with one call.
class Drawing {
 public:
  Viewpoint view;
  bool onlyShapes = false;  // draws meshes white, whatever stands before them

  void clear();
  bool empty() const { return items_.empty(); }
  void add(const gpu::Draw& draw, bool transparent, int order, Vec3 at);
  /// Triangles in the world's space that are made anew for every picture. Append to the answered mesh, whose
  /// indices count from its current size, before anything else is added.
  FlatMesh& addFlat(const Ref<Texture>& texture, const Ref<Material>& material, int order, Vec3 at);
  /// `list` must live until the picture is drawn.
  void add(DrawList& list, const Mat4& toWorld, int order, Vec3 at);
  /// `pass` names the target and how it is cleared.
  void run(gpu::Pass pass);

 private:
  struct Item {
    uint64_t key;
    uint32_t number;  // of the draw; of equal keys the earlier comes first
    bool operator<(const Item& other) const {
      return key != other.key ? key < other.key : number < other.number;
    }
  };
  struct Entry {
    gpu::Draw draw;
    DrawList* list = nullptr;
    bool flat = false;
  };
  Entry& add(bool transparent, int order, Vec3 at, uint32_t first = 0);
  void closeFlat();
  void sendFlat();
  bool joins(const Entry& entry, const Entry& before) const;

  std::vector<Item> items_;
  std::vector<Entry> entries_;
  FlatMesh flat_;
  std::vector<uint32_t> sorted_;  // indices of `flat_` in drawing order
  gpu::OwnedGeometry flatGeometry_;
};

/// A component that cameras show when their culling mask has its node's layer.
class Drawn : public Component, public Enlisted<Drawn> {
 public:
  int sortingOrder = 0;

  virtual void draw(Drawing& drawing) = 0;
  /// Drawn once over the pictures of all cameras, in pixels from the lower left corner.
  virtual bool isOverlay() const { return false; }
};

/// Clears and fills a target, or with none the screen, from a viewpoint; `pass` says how it is cleared.
void drawPicture(const Viewpoint& view, const gpu::Pass& pass);

}  // namespace engine
