#pragma once
#include "engine/anim.h"
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

struct UITextEffect : GameView {
  Child<Node> Content{this, "Content"};
  Child<Text> TextEffect{this, "Content/TextEffect"};
};

}  // namespace UI::View

/// A text such as "+12" that pops up, rises and goes.
class TextAddEffect : public UI::View::UITextEffect {
 public:
  static constexpr float MOVE_START_Y = 20, MOVE_END_Y = 66;
  static constexpr float START_TIME = 0.2f, DELAY_TIME = 0.2f, END_TIME = 0.6f;
  static constexpr float START_SCALE = 2, END_SCALE = 0.8f;

  bool IsEnable = true;  ///< false: it is not played

  void SetText(const std::string& text);
  void PlayAddEffect();

 private:
  engine::Tween rise_;
};
