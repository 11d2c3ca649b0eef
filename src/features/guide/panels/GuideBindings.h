#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

/// Its root carries the image that dims the screen.
struct UINewbieGuideNormalPanel : GameView {
  Child<Node> FocusUIAnchor{this, "FocusUIAnchor"};
  Child<Node> InfoContainer{this, "InfoContainer"};
  Child<Text> Info{this, "InfoContainer/Info"};
  Child<Image> Finger{this, "Finger"};
  Child<Node> NoviceGuide_02{this, "Finger/NoviceGuide_02"};  // taps
  Child<Node> NoviceGuide_04{this, "Finger/NoviceGuide_04"};  // presses and holds
  Child<Image> ClickArea{this, "ClickArea"};
  Child<Node> HideAnchor{this, "HideAnchor"};
};

struct UINewbieGuideMaskPanel : GameView {};

}  // namespace UI::View
