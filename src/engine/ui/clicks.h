#pragma once
#include "engine/input/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/theme.h"

namespace engine {

class Text;

/// Whether a change made by code is told to the listeners.
enum class Notify : uint8_t { Silent, Tell };

/// Takes what fingers do to a widget. One rule for all signals: `set` replaces the owner's handler, `add`
/// appends to it, and outsiders such as a guide use `hook`. Handlers may leave out the event.
/// Disabled (`setEnabled(false)`) it looks the same and lets everything pass to its parent.
class Clicks : public Component, public PointerHandler {
 public:
  Signal<const PointerEvent&> clicked;
  Signal<const PointerEvent&> down;
  Signal<const PointerEvent&> up;
  Signal<const PointerEvent&> enter;
  Signal<const PointerEvent&> exit;
  /// While it is dragged. Without a handler drags go to whatever scrolls above.
  Signal<const PointerEvent&> moved;

  /// False swallows everything that fingers do.
  bool interactable() const { return interactable_; }
  void setInteractable(bool interactable);
  bool pressed() const { return pressed_; }
  /// Darkens the widget while it is pressed and fades it while it is not interactable.
  bool showsState = false;

  bool wantsPointer(const PointerEvent& event) const override;
  /// Overrides call this first where others should hear of the event before they act.
  void onPointer(const PointerEvent& event) override;

 protected:
  void onEnable() override { showState(); }
  void onDisable() override;

 private:
  void showState();

  bool interactable_ = true;
  bool pressed_ = false;
};

/// The clicks of a node, made when it has none: anything can be tapped, a text, a picture, a model with a
/// collider.
Clicks& clicks(Node& node);
template <class T>
Clicks& clicks(const Ref<T>& nodeOrComponent) {
  if constexpr (std::derived_from<T, Node>)
    return clicks(*nodeOrComponent);
  else
    return clicks(nodeOrComponent->node());
}

/// Calls `clicked` when it is tapped.
class Button : public Clicks, public Furnished {
 public:
  Button() { showsState = true; }

  void furnish(const std::string& label) override;
  /// The first text on or below the button; none when there is no text.
  Ref<Text> label() const;
};

/// Shows a node with all below it in gray; only a look.
void showGray(Node& node, bool gray);

/// What `engine/input` asks for the widgets below a point; in place once a canvas exists.
HitSource& canvasHits();

}  // namespace engine
