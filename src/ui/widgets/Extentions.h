#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "ui/widgets/UISelectable.h"

// Short ways to do the usual things with widgets: show, gray, write numbers.
//
// Screens hear of taps by `OnTap`. The clicks here are what it is made of, and what scripts know: some
// replace the earlier handler, some append. Buttons have clicks of their own; for all else the handlers stand
// in the widget's UISelectable.

namespace LumoSDK::UI {
class UIImageClip;
class UIToggle;
}  // namespace LumoSDK::UI

/// Grays single graphics. A whole branch is grayed by the engine's `showGray`.
struct UIComponentExtensions {
  static inline engine::Ref<engine::Material> gray;  ///< the launcher puts it here

  /// Takes back only the gray material, never another one.
  static void DOGray(const engine::Ref<engine::Graphic>& graphic, bool value);
};

namespace LumoSDK::UI::Extentions {

using Touch = Action<const PointerEvent&>;

struct SceneObjectUIExtentions {
  static void AddClick(const Ref<Node>& node, Action<> click);  ///< replaces
  static void AddTouchDown(const Ref<Node>& node, Touch handler);
  static void AddTouchUp(const Ref<Node>& node, Touch handler);
  /// All touches pass to whatever lies behind it again.
  static void RemoveClick(const Ref<Node>& node);
};

struct ButtonExtentions {
  static void AddClick(const Ref<Button>& button, Action<> click);  ///< replaces
  static void RemoveClick(const Ref<Button>& button) { button->clicked.clear(); }

  static void SetButtonLabel(const Ref<Button>& button, const std::string& text);
  /// Only buttons with a GrayButton have another picture for it.
  static void SetGray(const Ref<Button>& button, bool gray);
  /// The red dot is the child "red", where there is one.
  static void ShowRed(const Ref<Button>& button, bool show);

  static void SetActive(const Ref<Button>& button, bool value) { button->node().setActive(value); }
  static void Show(const Ref<Button>& button) { SetActive(button, true); }
  static void Hide(const Ref<Button>& button) { SetActive(button, false); }
};

struct ImageExtentions {
  static constexpr Color IMAGE_DISABLED{120 / 255.f, 120 / 255.f, 120 / 255.f, 1};

  /// Appends. An empty action binds nothing.
  static void AddClick(const Ref<Graphic>& image, Action<> click);
  static void AddClick(const Ref<Graphic>& image, Action<const Value&> click, Value value);
  static void RemoveClick(const Ref<Graphic>& image) {
    SceneObjectUIExtentions::RemoveClick(Ref<Node>(&image->node()));
  }
  static void AddTouchDown(const Ref<Graphic>& image, Touch handler);
  static void AddTouchUp(const Ref<Graphic>& image, Touch handler);

  static void SetTexture(const Ref<Image>& image, const Ref<Texture>& texture);
  static void Disabled(const Ref<Graphic>& image, bool value) {
    image->setColor(value ? IMAGE_DISABLED : Color(1));
  }
  /// Fades, or without a time changes at once.
  static void Alpha(const Ref<Graphic>& image, float value, float seconds = 0);

  static void SetActive(const Ref<Graphic>& image, bool value) { image->node().setActive(value); }
  static void Show(const Ref<Graphic>& image) { SetActive(image, true); }
  static void Hide(const Ref<Graphic>& image) { SetActive(image, false); }

  // For scripts
  static void AddTouchEnter(const Ref<Graphic>& image, Touch handler);
  static void AddTouchMove(const Ref<Graphic>& image, Touch handler);
};

struct TextExtentions {
  static constexpr int NUM_M = 1'000'000;

  static void AddClick(const Ref<Text>& label, Touch handler);
  static void RemoveClick(const Ref<Text>& label) {
    SceneObjectUIExtentions::RemoveClick(Ref<Node>(&label->node()));
  }

  static void SetCurrencyLocalization(const Ref<Text>& label, int amount);  ///< 1,234,567
  /// 999999, from then on 1.0M. With `setAmountX` an "x" stands in front.
  static void SetNumber(const Ref<Text>& label, int value, bool setAmountX = false);
  static std::string NumberText(int value, bool setAmountX = false);

  static void SetActive(const Ref<Text>& label, bool value) { label->node().setActive(value); }
  static void Show(const Ref<Text>& label) { SetActive(label, true); }
  static void Hide(const Ref<Text>& label) { SetActive(label, false); }

  // For scripts
  static void SetTextPercent(const Ref<Text>& label, double share);  ///< 0.125 is 12.5%
};

struct RectTransformExtentions {
  static void Scale(const Ref<Rect>& rect, float value, float seconds = 0);
};

struct ToggleExtentions {
  static void SetActive(const Ref<UIToggle>& toggle, bool value);
};
struct UIClipExtentions {
  static void SetActive(const Ref<UIImageClip>& clip, bool value);
};
struct UIToggleExtentions {
  // For scripts
  /// A member of a group is not switched off by a tap on itself.
  static void IsGroupChildren(const Ref<UIToggle>& toggle, bool value);
};

}  // namespace LumoSDK::UI::Extentions

namespace Kiv {
using namespace LumoSDK::UI::Extentions;
}
