#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace UI {

/// Keeps a widget above the pointer, on the side that the player's hand does not cover, and on the screen.
class UIFingerAnchor : public Component {
 public:
  Ref<Canvas> SceneCanvas;  ///< nothing happens unless it has a camera
  Vec2 lastFingerPos{0};    ///< in pixels

  void UpdatePosition();
  /// In the units of the canvas.
  Vec2 RecaculatePosition(Vec2 finger) const;

 protected:
  void onFrame() override { UpdatePosition(); }
};

}  // namespace UI
