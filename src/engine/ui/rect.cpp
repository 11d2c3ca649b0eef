/*
 * Keeps the size of each rectangle and the position of its node in step with the parent. Changes
 * to anchors, pivot or size delta go through apply(), which recomputes the size, moves the node
 * and passes a new size down. The place itself is stored only as the node's local position;
 * anchoredPosition() subtracts hangsAt_ from it, so both have to change together. RectTree listens
 * to the scene and marks layouts and canvases.
 */
#include "engine/ui/rect.h"
#include "engine/core/class_tables.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

ENGINE_CLASS(engine::Rect, (engine::Component), ())
ENGINE_PROPERTIES(engine::Rect, ((anchors, setAnchors), (pivot, setPivot), (sizeDelta, setSizeDelta),
                                 (anchoredPosition, setAnchoredPosition), (edges, setEdges)))

namespace engine {

/// Follows what happens to nodes with rectangles.
struct RectTree {
  static void changed(Node& node, NodeChange change) {
    auto* rect = Rect::find(node);
    // Until onCreate has run, changes to the node are passed over.
    if (!rect || !rect->live_) return;
    if (change == NodeChange::Moved) return moved(*rect);
    if (change == NodeChange::Children) hangLastChild(*rect);
    markLayout(*rect);
    // Groups leave inactive children out, so showing or hiding one rearranges its siblings.
    if (Rect* parent = change == NodeChange::Active ? rect->parentRect() : nullptr) markLayout(*parent);
    Canvas::markBranch(*rect);
  }

  /// A canvas draws in its own space: where it stands changes nothing in it.
  static void moved(const Rect& rect) {
    if (!rect.ownCanvas || rect.parentRect()) Canvas::markBranch(rect);
  }

  /// New children come last.
  static void hangLastChild(const Rect& rect) {
    const auto& children = rect.node().children().items();
    auto* below = children.empty() ? nullptr : Rect::find(*children.back().raw());
    if (below) below->apply();
  }

  static const bool listening;
};
// The comma expression installs the listener during static initialisation; `true` merely gives the
// constant a value.
const bool RectTree::listening = (Node::changed = &RectTree::changed, true);

Rect& Rect::of(Node& node) {
  if (Rect* rect = find(node)) return *rect;
  // While a node is built or copied, its own may still wait behind the widget that asks for it.
  Ref<Rect> waiting = node.component<Rect>();
  return waiting ? *waiting : *node.add<Rect>();
}

Rect* Rect::parentRect() const {
  Node* parent = node().parentOrNull();
  return parent ? find(*parent) : nullptr;
}

Canvas* Rect::canvas() const {
  for (const Rect* rect = this; rect; rect = rect->parentRect())
    if (rect->ownCanvas) return rect->ownCanvas;
  return nullptr;
}

void Rect::onCreate() {
  node().rect = this;  // of several on one node the last one counts
  live_ = true;
  apply();
}

void Rect::onEnable() { markLayout(*this); }
void Rect::onDisable() {}

Vec2 Rect::anchorPoint() const {
  Rect* parent = parentRect();
  if (!parent) return {};
  // For a parent 200 wide with pivot 0.5, anchors 0 and 1 and an own pivot of 0.25, this is -100 +
  // 200 * 0.25 = -50.
  return parent->min() + parent->size_ * (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_);
}

void Rect::apply() {
  if (!live_) return;
  // Has to be read before hangsAt_ changes, or a shift of the anchors would be taken for a shift
  // of the rectangle.
  Vec2 anchored = anchoredPosition();
  Rect* parent = parentRect();
  Vec2 before = size_;
  // In a parent 400 wide, anchors 0.25 and 0.75 with a delta of -20 give 200 - 20 = 180.
  size_ = (parent ? parent->size_ * (anchorMax_ - anchorMin_) : Vec2()) + sizeDelta_;
  hangsAt_ = anchorPoint();
  Vec3 place(hangsAt_ + anchored, node().localPosition().z);
  if (place != node().localPosition()) node().setLocalPosition(place);
  if (size_ == before) return;
  for (Graphic* graphic : graphics) graphic->markShape();
  Canvas::markBranch(*this);
  markLayout(*this);
  for (const Ref<Node>& child : node().children().items())
    if (auto* rect = Rect::find(*child.raw())) rect->apply();
}

Vec2 Rect::anchoredPosition() const { return Vec2(node().localPosition()) - hangsAt_; }

void Rect::setAnchoredPosition(Vec2 position) {
  node().setLocalPosition(Vec3(hangsAt_ + position, node().localPosition().z));
}

void Rect::setAnchors(Vec4 anchors) {
  anchorMin_ = {anchors.x, anchors.y};
  anchorMax_ = {anchors.z, anchors.w};
  apply();
}

void Rect::setPivot(Vec2 pivot) {
  if (pivot == pivot_) return;
  pivot_ = pivot;
  apply();
  // apply() returns early when the size stays the same, yet min() and max() move with the pivot,
  // so shapes and children are renewed here.
  for (Graphic* graphic : graphics) graphic->markShape();
  for (const Ref<Node>& child : node().children().items())
    if (auto* rect = Rect::find(*child.raw())) rect->apply();
}

void Rect::setSizeDelta(Vec2 delta) {
  if (delta == sizeDelta_) return;
  sizeDelta_ = delta;
  apply();
}

// The stretched part, size minus delta, stays: at size 180 and delta -20, asking for 200 gives
// delta 0.
void Rect::setSize(Vec2 size) { setSizeDelta(sizeDelta_ + size - size_); }

Vec4 Rect::edges() const {
  // With position 0, pivot 0.5 and delta -20, the low edge is at 10 and the high one at -10; the
  // negation makes both read 10 inwards.
  Vec2 low = anchoredPosition() - sizeDelta_ * pivot_;
  return {low, -(low + sizeDelta_)};
}

void Rect::setEdges(Vec4 distances) {
  Vec2 low(distances.x, distances.y), high(-distances.z, -distances.w);
  setSizeDelta(high - low);
  // Uses the delta just set, so the size has to come first.
  setAnchoredPosition(low + sizeDelta_ * pivot_);
}

void Rect::inset(Edge edge, float distance, float size) {
  int axis = edge == Edge::Left || edge == Edge::Right ? 0 : 1;
  bool far = edge == Edge::Right || edge == Edge::Top;
  Vec2 low = anchorMin_, high = anchorMax_, delta = sizeDelta_, place = anchoredPosition();
  // With both anchors on the edge nothing stretches, and the delta is the size.
  low[axis] = high[axis] = far ? 1 : 0;
  delta[axis] = size;
  // Distance 10 from the top, size 40 and pivot 0.5 give -10 - 20 = -30, so the pivot hangs 30
  // below the edge.
  place[axis] = far ? -distance - size * (1 - pivot_[axis]) : distance + size * pivot_[axis];
  if (low != anchorMin_ || high != anchorMax_) setAnchors({low, high});
  setSizeDelta(delta);
  if (place != anchoredPosition()) setAnchoredPosition(place);
}

void Rect::stretch() {
  setAnchors({0, 0, 1, 1});
  setEdges({0, 0, 0, 0});
}

void Rect::setTint(Color tint) {
  if (tint == tint_) return;
  tint_ = tint;
  Canvas::markBranch(*this);
}

void Rect::setGray(bool gray) {
  if (gray == gray_) return;
  gray_ = gray;
  Canvas::markBranch(*this);
}

bool Rect::contains(Vec2 local) const {
  Vec2 low = min(), high = max();
  // Points on the border count as inside.
  return local.x >= low.x && local.y >= low.y && local.x <= high.x && local.y <= high.y;
}

}  // namespace engine
