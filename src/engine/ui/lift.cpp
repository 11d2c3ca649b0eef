#include "engine/ui/lift.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace engine {
namespace {

/// From the space of the node's canvas to the world: equal for all places of the screen.
Mat4 canvasMatrix(const Rect* rect) {
  Canvas* canvas = rect ? rect->canvas() : nullptr;
  return canvas ? canvas->root().node().matrix() : Mat4(1);
}

}  // namespace

Lift::Lift(const Ref<Node>& node, Node& parent) : node_(node), layer_(node->layer), local_(node->local()) {
  Rect& rect = Rect::of(*node);
  anchors_ = rect.anchors();
  edges_ = rect.edges();
  Vec2 size = rect.size();
  // Taken before the node moves. The last placement below leads it through the new parent's canvas
  // into that parent's space.
  Mat4 place = glm::inverse(canvasMatrix(&rect)) * node->matrix();

  standIn_ = Node::create(node->name, node->parentOrNull());
  standIn_->standsFor = node;
  standIn_->setActive(node->active());
  Rect& gap = Rect::of(*standIn_);
  gap.setPivot(rect.pivot());
  gap.setAnchors(anchors_);
  gap.setEdges(edges_);
  auto element = standIn_->add<LayoutElement>();
  element->preferred = element->minimum = size;
  element->ignore = std::ranges::any_of(rect.layouts, [](LayoutPart* part) { return part->ignoresLayout(); });
  int index = node->index();
  standIn_->setIndex(index);

  node->setParent(&parent, Place::Local);
  rect.setAnchors({0.5f, 0.5f, 0.5f, 0.5f});
  rect.setSize(size);
  node->setLocal(Placement::from(glm::inverse(parent.matrix()) * canvasMatrix(&Rect::of(parent)) * place));
  node->setLayer(parent.layer);
}

Lift& Lift::operator=(Lift&& other) noexcept {
  if (this == &other) return *this;
  // Otherwise the node lifted so far would lose its way back.
  end();
  node_ = std::exchange(other.node_, nullptr);
  standIn_ = std::exchange(other.standIn_, nullptr);
  layer_ = other.layer_;
  local_ = other.local_;
  anchors_ = other.anchors_;
  edges_ = other.edges_;
  return *this;
}

void Lift::end() {
  Ref<Node> node = std::exchange(node_, nullptr), standIn = std::exchange(standIn_, nullptr);
  if (!node) return destroy(standIn);
  if (!standIn || standIn->doomed()) return destroy(node);
  int index = standIn->index();
  node->setParent(standIn->parentOrNull(), Place::Local);
  // Must go before the index is set, or it would still count among the siblings.
  destroyNow(standIn);
  node->setIndex(index);
  node->setLayer(layer_);
  node->setLocal(local_);
  Rect& rect = Rect::of(*node);
  // Edges come after the placement: they fit the parent's present size, which may have changed
  // meanwhile.
  rect.setAnchors(anchors_);
  rect.setEdges(edges_);
}

}  // namespace engine
