/*
 * Passes pointer events on a widget to its signals, tints it while it is pressed or closed, and
 * finds the graphics under a point. `onPointer` notes the press and updates the tint before it
 * asks whether the widget is interactable. The press is also kept in `held`, shared by all widgets
 * here, and the hit search at the end reads it to find a shrunken widget under the finger.
 */
#include "engine/ui/clicks.h"
#include "engine/core/class_tables.h"
#include "engine/ui/closed_look.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"

ENGINE_CLASS(engine::Clicks, (engine::Component), (showsState))
ENGINE_PROPERTIES(engine::Clicks, ((interactable, setInteractable)))
ENGINE_CLASS(engine::Button, (engine::Clicks), ())

namespace engine {

namespace {

/// Fingers only find graphics that take hits.
void makeReachable(Node& node) {
  if (node.componentsBelow<Graphic>().any([](const Ref<Graphic>& graphic) { return graphic->takesHits; }))
    return;
  auto own = node.component<Graphic>();
  if (own)
    own->takesHits = true;
  else
    node.add<Image>()->setAlpha(0);
}

/// The widget that was pressed last, as large as it was then. Many shrink while they are pressed, and a
/// finger near the edge must not fall off.
struct Held {
  Weak<Node> node;
  Vec2 scale{1};

  /// Where the finger would be if the graphic had kept its size.
  Vec2 onto(const Graphic& graphic, Vec2 screen) const {
    Ref<Node> pressed = node.lock();
    if (!pressed || !graphic.node().isBelow(*pressed)) return screen;
    Vec2 pivot = Canvas::toScreen(pressed->position(), graphic.rect());
    // Moves the finger toward the pivot as far as the widget shrank: pressed at scale 1 and now at
    // 0.9, with the pivot at 500, a finger at 600 is tested at 590.
    return pivot + (screen - pivot) * (Vec2(pressed->localScale()) / scale);
  }
};
Held held;

/// False when the node has no look of its own for it.
bool showClosed(const Node& node, bool closed) {
  // The first look found decides, even when it answers false; later ones are not asked.
  for (const Ref<Component>& component : node.components())
    if (auto* look = dynamic_cast<ClosedLook*>(component.raw())) return look->showClosed(closed);
  return false;
}

}  // namespace

Clicks& clicks(Node& node) {
  if (auto known = node.component<Clicks>()) return *known;
  if (node.rect) makeReachable(node);  // other nodes have colliders
  return *node.add<Clicks>();
}

// Leaves `interactable_` out of account: a closed widget still wants the event, and `onPointer`
// then drops it.
bool Clicks::wantsPointer(const PointerEvent& event) const {
  switch (event.kind) {
    case Pointer::Down:
    case Pointer::Up:
    case Pointer::Click:
      return event.button == MouseButton::Left;
    case Pointer::Enter:
    case Pointer::Exit:
      return true;
    case Pointer::Drag:
      return event.button == MouseButton::Left && !moved.empty();
    default:
      return false;
  }
}

void Clicks::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Down || event.kind == Pointer::Up) {
    pressed_ = event.kind == Pointer::Down;
    // Kept before `down` goes out, so that a handler which shrinks the widget cannot alter the
    // remembered scale.
    held = pressed_ ? Held{&node(), Vec2(node().localScale())} : Held{};
    showState();
  }
  // Comes after the press is noted, so that a widget closed under the finger still loses its
  // pressed state at Up.
  if (!interactable_) return;
  switch (event.kind) {
    case Pointer::Click:
      if (InputField::focused() != Ref(this)) InputField::endTyping();
      return clicked(event);
    case Pointer::Down:
      return down(event);
    case Pointer::Up:
      return up(event);
    case Pointer::Enter:
      return enter(event);
    case Pointer::Exit:
      return exit(event);
    case Pointer::Drag:
      return moved(event);
    default:
      return;
  }
}

void Clicks::setInteractable(bool interactable) {
  interactable_ = interactable;
  showState();
}

void Clicks::onDisable() {
  pressed_ = false;
  showState();
}

void Clicks::showState() {
  constexpr Color pressed(0.82f, 0.82f, 0.82f, 1), closed(0.75f, 0.75f, 0.75f, 0.55f);
  if (!showsState || !nodeOrNull() || !node().rect) return;
  Rect& rect = Rect::of(node());
  // Asked in the open state too, so that a closed look is taken back. Gray closes the look but
  // leaves the tint below alone.
  bool hasLook = showClosed(node(), !interactable_ || rect.gray());
  rect.setTint(!interactable_ ? hasLook ? Color(1) : closed : pressed_ ? pressed : Color(1));
}

Ref<Text> Button::label() const { return node().componentBelow<Text>(); }

void showGray(Node& node, bool gray) {
  Rect::of(node).setGray(gray);
  auto clicks = node.component<Clicks>();
  // A widget that is not interactable keeps its closed look when its gray ends.
  showClosed(node, gray || (clicks && !clicks->interactable()));
}

// ---- what lies below a point

namespace {

class CanvasHits : public HitSource {
 public:
  void collectHits(Vec2 screen, std::vector<Hit>& hits) override {
    auto canvases = canvasesFromFront();
    int drawn = 0;
    // Goes from the back canvas to the front one, so `drawn` grows toward the viewer across
    // canvases and can tell hits of equal order apart.
    for (int i = canvases.size() - 1; i >= 0; --i) {
      Canvas& canvas = *canvases[i];
      if (!canvas.takesInput) continue;
      const Ref<Camera>& camera = canvas.root().camera;
      int order = camera ? camera->order : canvas.sortingOrder;
      auto onCanvas = Canvas::toLocal(screen, Rect::of(canvas.node()));
      if (!onCanvas) continue;
      for (Graphic* graphic : canvas.drawn()) {
        ++drawn;
        Vec2 finger = held.onto(*graphic, screen);
        auto place = finger == screen ? onCanvas : Canvas::toLocal(finger, Rect::of(canvas.node()));
        if (place && graphic->isHit(finger, *place))
          hits.push_back(
              {.node = &graphic->node(), .camera = camera, .order = order, .widget = true, .drawn = drawn});
      }
    }
  }
  float pixelsPerUnit() const override {
    // The smaller ratio counts: a screen of 2668 by 750 gives 2 and 1, so 1. The floor keeps the
    // result above zero for a screen without size.
    Vec2 ratio = Vec2(gpu::backend().screenSize()) / Canvas::designSize;
    return std::max(std::min(ratio.x, ratio.y), 0.001f);
  }
};

}  // namespace

HitSource& canvasHits() {
  static CanvasHits source;
  return source;
}

}  // namespace engine
