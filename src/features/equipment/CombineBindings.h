/*
 * Ties the widgets of the workshop panels to fields by their paths in the layouts. UICombinePanel
 * and UIResolvePanel are the outer frames with a back button and toggles, while UIRecipePanel and
 * UIResolveEquipPanel hold a list on the left and the action on the right. The strings have to
 * follow the node names of the layouts.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"

// Where the widgets of the workshop, which combines and takes apart, sit in their layouts.

namespace UI::View {

struct UICombinePanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonBack{this, "SafeArea/ButtonBack"};
  Child<UIToggle> ToggleUpgrade{this, "SafeArea/ToggleGroup/ToggleUpgrade"};
  Child<Text> TextUpgrade{this, "SafeArea/ToggleGroup/ToggleUpgrade/TextUpgrade"};
  Child<UIToggle> ToggleEnhance{this, "SafeArea/ToggleGroup/ToggleEnhance"};
  Child<Text> TextEnhance{this, "SafeArea/ToggleGroup/ToggleEnhance/TextEnhance"};
  Child<UIToggle> ToggleGem{this, "SafeArea/ToggleGroup/ToggleGem"};
  Child<Text> TextGem{this, "SafeArea/ToggleGroup/ToggleGem/TextGem"};
  Child<UIToggle> ToggleCrystal{this, "SafeArea/ToggleGroup/ToggleCrystal"};
  Child<Text> TextCrystal{this, "SafeArea/ToggleGroup/ToggleCrystal/TextCrystal"};
  Child<Button> BtnCoinAdd{this, "SafeArea/Top/BtnCoinAdd"};
  Child<Button> BtnGemAdd{this, "SafeArea/Top/BtnGemAdd"};
  Child<Text> LabelCoin{this, "SafeArea/Top/LabelCoin"};
  Child<Text> LabelGem{this, "SafeArea/Top/LabelGem"};
  // CombineController gives this node as parent to the recipe panels of the tabs, which are
  // separate views and not part of this layout.
  Child<Node> InfoAnchor{this, "SafeArea/InfoAnchor"};
};

struct UIRecipePanel : GameView {
  Child<Node> CombineNeed{this, "Right/CombineNeed"};
  Child<Node> DestAnchor{this, "Right/CombineNeed/DestAnchor"};
  Child<Node> MatAnchor{this, "Right/CombineNeed/MatAnchor"};
  // The type is written with its namespace because the field bears the same name; a plain Slider
  // would change its meaning within the struct.
  Child<engine::Slider> Slider{this, "Right/Slider"};
  Child<Node> TextNumBg{this, "Right/TextNumBg"};
  Child<Text> TextNum{this, "Right/TextNumBg/TextNum"};
  Child<Button> ButtonCombine{this, "Right/ButtonCombine"};
  Child<Text> TextCombine{this, "Right/ButtonCombine/TextCombine"};
  Child<Node> Lock{this, "Right/Lock"};
  Child<Text> TextUnlock{this, "Right/Lock/TextUnlock"};
  Child<Text> Gold{this, "Right/Gold"};
  Child<UIScroller> ItemScroller{this, "Left/ItemScroller"};
  Child<Node> Scroller{this, "Left/ItemScroller/Scroller"};
};

struct UIResolvePanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonBack{this, "SafeArea/ButtonBack"};
  Child<UIToggle> ToggleEquip{this, "SafeArea/ToggleGroup/ToggleEquip"};
  // The label of ToggleEquip. UICombinePanel has a field of the same name below another toggle, so
  // the two paths are not interchangeable.
  Child<Text> TextUpgrade{this, "SafeArea/ToggleGroup/ToggleEquip/TextUpgrade"};
  Child<UIToggle> ToggleRune{this, "SafeArea/ToggleGroup/ToggleRune"};
  // Likewise the label of ToggleRune here, but of ToggleEnhance in UICombinePanel.
  Child<Text> TextEnhance{this, "SafeArea/ToggleGroup/ToggleRune/TextEnhance"};
};

struct UIResolveEquipPanel : GameView {
  Child<UIScroller> ItemScroller{this, "Left/ItemScroller"};
  Child<Node> Scroller{this, "Left/ItemScroller/Scroller"};
  Child<Node> ResolveResult{this, "Right/ResolveResult"};
  Child<Node> ResultGrid{this, "Right/ResolveResult/Scroll View/Viewport/ResultGrid"};
  Child<Button> ButtonResolve{this, "Right/ButtonResolve"};
  Child<Button> ButtonAuto{this, "Right/ButtonAuto"};
};

}  // namespace UI::View
