#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIText.h"

// The widgets of dialogs and messages. Layouts may nest them as they like.

namespace UI::View {

struct UICommonConfirmDialog : GameView {
  Child<Node> Content{this, "*/Content"};
  Child<Button> BtnClose{this, "*/BtnClose"};
};

struct UICommonDialogContentTextBasic : GameView {
  Child<Text> LabelText{this, "*/LabelText"};
  Child<Text> LabelTips{this, "*/LabelTips"};
  Child<Button> ButtonCancel{this, "*/ButtonCancel"};
  Child<UIText> LabelCancel{this, "*/LabelCancel"};
  Child<Button> ButtonOk{this, "*/ButtonOk"};
  Child<UIText> LabelYes{this, "*/LabelYes"};
};

struct UICommonDialogContentSellBasic : GameView {
  Child<UIText> Msg{this, "*/Msg"};
  Child<UIImageClip> ClipMoney{this, "*/ClipMoney"};
  Child<Text> LabelPrice{this, "*/LabelPrice"};
  Child<Node> CheckBox{this, "*/CheckBox"};
  Child<Node> CheckBoxActive{this, "*/CheckBoxActive"};
  Child<Button> ButtonOk{this, "*/ButtonOk"};
};

struct UICommonBasicOkCancelPopMsg : GameView {
  Child<Button> BtnClose{this, "*/BtnClose"};
  Child<UIText> LabelMsg{this, "*/LabelMsg"};
  Child<Button> BtnBlue{this, "*/BtnBlue"};
  Child<UIText> TextBlue{this, "*/TextBlue"};
  Child<Button> BtnGreen{this, "*/BtnGreen"};
  Child<UIText> TextGreen{this, "*/TextGreen"};
};

struct UICommonMsgDialog : GameView {
  Child<Image> ImgMsgBox{this, "*/ImgMsgBox"};
  Child<Text> LabelMsg{this, "*/LabelMsg"};
};

struct UICommonDialog : GameView {
  Child<Image> ImgMask{this, "*/ImgMask"};
};

struct UICommonAnimationResult : GameView {
  Child<Image> ImgEffect{this, "*/ImgEffect"};
  Child<Node> Profile{this, "*/Profile"};
  Child<Image> IconSuccess{this, "*/IconSuccess"};
  Child<Image> IconFailure{this, "*/IconFailure"};
};

struct UINetErrorPopup : GameView {
  Child<Button> BtnClose{this, "*/BtnClose"};
  Child<Text> LabelText{this, "*/LabelText"};
  Child<Text> LabelTips{this, "*/LabelTips"};
  Child<Button> ButtonCancel{this, "*/ButtonCancel"};
  Child<UIText> LabelCancel{this, "*/LabelCancel"};
  Child<Button> ButtonOk{this, "*/ButtonOk"};
  Child<UIText> LabelYes{this, "*/LabelYes"};
};

struct UIExitPopup : GameView {
  Child<Button> BtnClose{this, "*/BtnClose"};
  Child<Text> UITextWarnning{this, "*/UITextWarnning"};
  Child<Button> BtnNo{this, "*/BtnNo"};
  Child<Button> BtnYes{this, "*/BtnYes"};
};

struct UICommonPopMsg : GameView {
  Child<Text> LabelMsg{this, "*/LabelMsg"};
  Child<Text> CreateType{this, "*/CreateType"};
  Child<Text> CreateName{this, "*/CreateName"};
};

struct UICommBasicPopMsg : GameView {
  Child<Text> LabelMsg{this, "*/LabelMsg"};
  Child<Button> BtnClose{this, "*/BtnClose"};
  Child<Button> BtnYes{this, "*/BtnYes"};
};

struct UICommonFloatingPopUp : GameView {
  Child<Image> ImageBg{this, "*/ImageBg"};
  Child<Text> TextInfo{this, "*/ImageBg/TextInfo"};
};

struct UICommonScreenLocker : GameView {
  Child<Image> Mask{this, "*/Mask"};
  Child<Text> Txt{this, "*/Txt"};
  Child<Node> Elves{this, "*/Elves"};
};

struct UIArenaHelpPanel : GameView {
  Child<Image> BtnBack{this, "BtnBack"};
  Child<Text> TextContent{this, "Scroll View/Viewport/TextContent"};
};

}  // namespace UI::View
