/*
 * Works out whether a touch would arrive at a node, by projecting points of it onto the screen and
 * asking the hit test what lies on top there. placeToTouch() returns the first point that arrives,
 * and whatHinders() puts the obstacle into words.
 */
#include "tests/support/client/Reach.h"

#include "engine/input.h"
#include "engine/render.h"
#include "engine/scene/collider.h"

using namespace engine;

namespace {

/// Where a part of the node lies on the screen; 0.5, 0.5 is its middle.
Opt<Vec2> pointOn(const Node& node, Vec2 part) {
  if (auto* rect = static_cast<Rect*>(node.rect); rect && rect->canvas())
    return Canvas::toScreen(node.toWorld(Vec3(rect->min() + rect->size() * part, 0)), *rect);
  if (!mainCamera()) return {};
  auto box = node.componentBelow<BoxCollider>(false);
  // Without a box, each part gives this same point.
  if (!box) return Vec2(mainCamera()->toScreen(node.position()));
  // The box is measured from its center, hence the 0.5: with a width of 4, part 0.25 lies 1 to the
  // left of it.
  return Vec2(mainCamera()->toScreen(box->node().toWorld(box->center + box->size * Vec3(part - 0.5f, 0))));
}

bool isWithin(const Node* node, const Node* whole) {
  while (node && node != whole) node = node->parentOrNull();
  return node;
}

bool takesTaps(const Node& node) {
  return std::ranges::any_of(node.components(), [](const auto& component) {
    auto* handler = dynamic_cast<const PointerHandler*>(&*component);
    return handler && component->running() &&
           (handler->wantsPointer({.kind = Pointer::Click}) ||
            handler->wantsPointer({.kind = Pointer::Down}));
  });
}

const Node* takerOf(const Node* node) {
  while (node && !takesTaps(*node)) node = node->parentOrNull();
  return node;
}

bool touches(Vec2 at, const Node& node) {
  Vec2 screen = gpu::backend().screenSize();
  if (!(at.x >= 0 && at.y >= 0 && at.x < screen.x && at.y < screen.y)) return false;
  auto hits = hitsAt(at);
  if (hits.empty()) return false;
  const Node* taker = takerOf(hits[0].node.get());
  // A node that takes taps must get this one itself; a button inside of it that lies on top would
  // take it away.
  if (takesTaps(node)) return taker == &node;
  // A label may be reached through the button that both belong to. Without the check for null, two
  // nodes with no taker would count as related.
  return isWithin(hits[0].node.get(), &node) || (taker && taker == takerOf(&node));
}

}  // namespace

Opt<Vec2> placeToTouch(const Node& node, bool thoroughly) {
  if (gate().closed() || !node.activeInTree()) return {};
  for (float y : {0.5f, 0.25f, 0.75f, 0.04f, 0.96f})
    for (float x : {0.5f, 0.25f, 0.75f, 0.04f, 0.96f}) {
      // The first point that arrives decides: if taps pause there, the others are not tried.
      if (auto at = pointOn(node, {x, y}); at && touches(*at, node))
        return tapsPauseAt(*at) ? Opt<Vec2>() : at;
      if (!thoroughly) return {};
    }
  return {};
}

Opt<Vec2> middleOf(const Node& node) { return pointOn(node, Vec2(0.5f)); }

void scrollTo(const Node& node) {
  auto* rect = static_cast<Rect*>(node.rect);
  if (!rect || !node.activeInTree()) return;
  for (const Node* above = node.parentOrNull(); above; above = above->parentOrNull())
    if (auto list = above->component<ScrollView>();
        list && list->content && isWithin(&node, &list->content->node()))
      list->show(*rect);
}

std::string whatHinders(const Node& node) {
  if (!node.activeInTree()) return "it is hidden";
  if (gate().closed()) return "input is closed by " + gate().holders();
  // Looks at the middle only, though placeToTouch() may have tried 25 points.
  auto at = middleOf(node);
  if (!at) return "no camera shows it";
  auto hits = hitsAt(*at);
  return format("at {0}, {1} lies {2}", at->x, at->y, hits.empty() ? "nothing" : hits[0].node->path());
}
