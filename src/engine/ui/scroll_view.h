#pragma once
#include "engine/input/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/theme.h"

namespace engine {

/// Moves its content behind a window when it is dragged. A drag along an axis that it does not scroll goes to
/// the next scroll view above.
class ScrollView : public Component, public PointerHandler, public Furnished {
 public:
  enum class Movement : uint8_t {
    Free,     // may leave the window
    Elastic,  // may be pulled over its end and comes back
    Clamped,
  };

  /// Once in a frame in which the content moved, whoever moved it: the normalised position.
  Signal<Vec2> moved;

  Ref<Rect> content;
  Ref<Rect> viewport;  // none: the scroll view's own rectangle
  bool horizontal = true;
  bool vertical = true;
  Movement movement = Movement::Elastic;
  bool inertia = true;

  /// 0, 0 shows the lower left end of the content, 1, 1 the upper right one. A list begins at y 1.
  Vec2 position() const;
  void setPosition(Vec2 position);
  Vec2 velocity() const { return velocity_; }
  void stop() { velocity_ = {}; }
  bool dragged() const { return finger_ >= 0; }
  /// Moves the content as little as needed to show this part of it whole.
  void show(const Rect& part);

  void furnish(const std::string& label) override;
  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onStart() override;
  void onDisable() override;
  void onLateFrame() override;

 private:
  struct Span {  // of the content, along one axis of the window
    float low, high;
  };

  const Rect& window() const;
  bool scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
  Span span(int axis) const;
  float excess(int axis) const;
  float correction(int axis) const;
  void moveBy(Vec2 distance);
  void drag(const PointerEvent& event);
  void glide(float seconds);

  int finger_ = -1;
  Vec2 grip_;        // of the finger in the window, when the drag began
  Vec2 startPlace_;  // of the content, then
  Vec2 velocity_;
  Vec2 lastPlace_;
};

}  // namespace engine
