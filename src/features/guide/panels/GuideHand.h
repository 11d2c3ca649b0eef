// What moves the guide's hands in their layouts.
#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Moves a hand or an arrow to and fro.
class GuideHand : public Component {
 public:
  Vec2 way;
  float seconds = 0.5f;

 protected:
  void onStart() override;
};

/// Shows, again and again, a drag from one control to another, wherever the screen has put them.
class GuideDragHand : public Component {
 public:
  std::string from, to;  ///< paths below the canvas
  int toChild = 0;       ///< from 1: the drag ends on that child of `to`
  Ref<Node> begin, end, hand;

 protected:
  void onLateFrame() override;

 private:
  float time_ = 0;
};

}  // namespace Kiv::UI
