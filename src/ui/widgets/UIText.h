#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// A label that is given a language key and shows its text. A text that is no key is shown as it is.
class UIText : public Text {
 public:
  std::string text() const override;
  void setText(std::string key) override;
  const std::string& LanguageKey() const { return m_LanguageKey; }

 private:
  std::string m_LanguageKey;
};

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

/// Catches touches and draws nothing.
class UIRaycasterNoDraw : public Graphic {
 protected:
  void fill(FlatMesh&, Color) override {}
};

}  // namespace LumoSDK::UI

namespace Kiv::UI {

/// An item of a DropScroller.
class IDropScrollerItem : public Component {};

/// Stacks items upwards.
class DropScroller : public Object {
 public:
  float cellHeight = 0, space = 0;
  List<Ref<IDropScrollerItem>> items;

  void SetPosition();
  void SetSelected(int) {}  ///< a place for scripts
};

}  // namespace Kiv::UI
