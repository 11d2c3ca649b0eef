#pragma once
#include "engine/input.h"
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
};

/// Hands what fingers do to it on to others, such as to the list that it lies in.
class TransEvent : public engine::Component, public engine::PointerHandler {
 public:
  engine::Ref<engine::Node> TransObj;   ///< without it nothing is handed on
  engine::Ref<engine::Node> TransObj2;  ///< gets everything after the first

  bool wantsPointer(const engine::PointerEvent& event) const override;
  void onPointer(const engine::PointerEvent& event) override;
};
