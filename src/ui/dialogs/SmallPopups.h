/*
 * Binds the nodes of several small layouts to typed members by their paths, and builds two popups
 * on the first two bindings. The popups collect a code or a set of ticks and hand it out through
 * callbacks. The other bindings have no logic here.
 */
#pragma once
#include "ui/widgets/UIScroller.h"

namespace UI::View {

struct UIRedemptionCodePopup : GameView {
  // The type needs its namespace here: the member takes the same name, and C++ does not let a name
  // change its meaning within a class.
  Child<engine::InputField> InputField{this, "Box/InputField"};
  Child<Button> CancelBtn{this, "Box/Buttons/CancelBtn"};
  Child<Button> ConfirmBtn{this, "Box/Buttons/ConfirmBtn"};
};

struct UISelectOptionPanel : GameView {
  Child<Image> CheckBox1{this, "Box/CheckBox1"};
  // The tick is a child of its box, so hiding it leaves the box there to be tapped.
  Child<Image> CheckBox1Active{this, "Box/CheckBox1/CheckBox1Active"};
  Child<Image> CheckBox2{this, "Box/CheckBox2"};
  Child<Image> CheckBox2Active{this, "Box/CheckBox2/CheckBox2Active"};
  Child<Image> CheckBox3{this, "Box/CheckBox3"};
  Child<Image> CheckBox3Active{this, "Box/CheckBox3/CheckBox3Active"};
  Child<Image> CheckBox4{this, "Box/CheckBox4"};
  Child<Image> CheckBox4Active{this, "Box/CheckBox4/CheckBox4Active"};
  Child<Button> BtnConfirm{this, "Box/BtnConfirm"};
  Child<Image> BtnClose{this, "Box/BtnClose"};
};

// Bindings that only scripts use.

struct UIReplaceConfirmDialog : GameView {
  Child<Image> Icon1{this, "Item1/Icon1"};
  Child<Text> TxtItem1{this, "Item1/TxtItem1"};
  Child<Image> Icon2{this, "Item2/Icon2"};
  Child<Text> TxtItem2{this, "Item2/TxtItem2"};
  Child<Button> BtnOK{this, "BtnOK"};
  Child<Button> BtnCancel{this, "BtnCancel"};
  Child<Image> CheckBox{this, "CheckBox"};
  Child<Node> CheckBoxActive{this, "CheckBox/CheckBoxActive"};
};

struct UISelectLuckyPopUp : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnConfirm{this, "BtnConfirm"};
  Child<Node> Content{this, "Content"};
};

struct UIHelpPanel : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  Child<Text> Desc{this, "Scroll/Viewport/Content/Desc"};
  Child<Text> RewardDesc{this, "Scroll/Viewport/Content/RewardDesc"};
};

struct UIHistoryMainItem : IUIScrollItem {
  Child<Node> ImgSplit{this, "ImgSplit"};
  Child<Image> ImgBg{this, "ImgBg"};
  // Qualified for the same reason as the input field above.
  Child<engine::Text> Text{this, "Text"};
};

struct UIHistorySubItem : IUIScrollItem {
  Child<Image> ImgBg{this, "ImgBg"};
  Child<Node> ImgHeightLight{this, "ImgHeightLight"};
  Child<engine::Text> Text{this, "Text"};
  Child<Node> ImgSplit{this, "ImgSplit"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Takes a gift code. Its opener closes it when the server has answered.
class RedemptionCodePopup : public UI::View::UIRedemptionCodePopup {
 public:
  static constexpr int LongestCode = 64;

  // Called with the field's text, from the button and from the enter key alike.
  Action<const std::string&> OnConfirm;
  void OnInitialize() override;
  void OnShown() override { InputField->focus(); }
};

/// Lets the player tick some of four options. Its opener closes it.
class SelectOptionPanel : public UI::View::UISelectOptionPanel {
 public:
  Action<const List<int>&> OnConfirm;  ///< the ticked ones, from 1
  Action<> OnClose;                    ///< its close button was tapped

  void OnInitialize() override;
  void OnCheckBox1Click() { flip(mark_[0], *CheckBox1Active); }
  void OnCheckBox2Click() { flip(mark_[1], *CheckBox2Active); }
  void OnCheckBox3Click() { flip(mark_[2], *CheckBox3Active); }
  void OnCheckBox4Click() { flip(mark_[3], *CheckBox4Active); }

 private:
  // The mark decides and the image follows, so the two agree after each tap.
  static void flip(bool& mark, Image& tick);
  void confirm();

  // All begin unticked, and the images are first set by a tap, so the layout has to start with its
  // ticks hidden.
  bool mark_[4] = {};
};

}  // namespace Kiv::UI
