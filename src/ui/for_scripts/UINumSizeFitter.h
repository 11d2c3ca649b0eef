#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// Keeps a picture as wide as the number on it. The label is the first text below.
class UINumSizeFitter : public Layouting {
 public:
  enum class FitMode { Left, Right };
  FitMode mode = FitMode::Right;  ///< the side that stays where it is
  float paddingLeft = 0, paddingRight = 0;

  bool arranges() const override { return true; }
  void arrange(int axis) override;
  void SetLayoutHorizontal() { SetSize(0); }
  void SetLayoutVertical() {}
  void SetSize(int axis);
  /// After another mode was set.
  void SetDirty();

 private:
  void InitAnchor();
  Ref<Text> content() const { return node().componentBelow<Text>(); }
};

}  // namespace LumoSDK::UI
