#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIText.h"

// Where the widgets of dialogs and messages sit in their layouts.

namespace UI::View {

struct UICommonConfirmDialog : GameView {
  Child<Node> Content{this, "Box/Content"};
  Child<Button> BtnClose{this, "Box/BtnClose"};
};

struct UICommonDialogContentTextBasic : GameView {
  Child<Text> LabelText{this, "LabelText"};
  Child<Text> LabelTips{this, "LabelTips"};
  Child<Button> ButtonCancel{this, "Buttons/ButtonCancel"};
  Child<UIText> LabelCancel{this, "Buttons/ButtonCancel/LabelCancel"};
  Child<Button> ButtonOk{this, "Buttons/ButtonOk"};
  Child<UIText> LabelYes{this, "Buttons/ButtonOk/LabelYes"};
};

struct UICommonDialogContentSellBasic : GameView {
  Child<UIText> Msg{this, "Msg"};
  Child<UIImageClip> ClipMoney{this, "Price/ClipMoney"};
  Child<Text> LabelPrice{this, "Price/LabelPrice"};
  Child<Node> CheckBox{this, "CheckBox"};
  Child<Node> CheckBoxActive{this, "CheckBox/CheckBoxActive"};
  Child<Button> ButtonOk{this, "ButtonOk"};
};

struct UICommonBasicOkCancelPopMsg : GameView {
  Child<Button> BtnClose{this, "Box/BtnClose"};
  Child<UIText> LabelMsg{this, "Box/LabelMsg"};
  Child<Button> BtnBlue{this, "Box/Buttons/BtnBlue"};
  Child<UIText> TextBlue{this, "Box/Buttons/BtnBlue/TextBlue"};
  Child<Button> BtnGreen{this, "Box/Buttons/BtnGreen"};
  Child<UIText> TextGreen{this, "Box/Buttons/BtnGreen/TextGreen"};
};

struct UICommonMsgDialog : GameView {
  Child<Image> ImgMsgBox{this, "ImgMsgBox"};
  Child<Text> LabelMsg{this, "ImgMsgBox/LabelMsg"};
};

struct UICommonDialog : GameView {
  Child<Image> ImgMask{this, "ImgMask"};
};

struct UICommonAnimationResult : GameView {
  Child<Image> ImgEffect{this, "ImgEffect"};
  Child<Node> Profile{this, "Profile"};
  Child<Image> IconSuccess{this, "IconSuccess"};
  Child<Image> IconFailure{this, "IconFailure"};
};

struct UINetErrorPopup : GameView {
  Child<Button> BtnClose{this, "Box/BtnClose"};
  Child<Text> LabelText{this, "Box/LabelText"};
  Child<Text> LabelTips{this, "Box/LabelTips"};
  Child<Button> ButtonCancel{this, "Box/Buttons/ButtonCancel"};
  Child<UIText> LabelCancel{this, "Box/Buttons/ButtonCancel/LabelCancel"};
  Child<Button> ButtonOk{this, "Box/Buttons/ButtonOk"};
  Child<UIText> LabelYes{this, "Box/Buttons/ButtonOk/LabelYes"};
};

struct UIExitPopup : GameView {
  Child<Button> BtnClose{this, "Box/BtnClose"};
  Child<Text> UITextWarnning{this, "Box/UITextWarnning"};
  Child<Button> BtnNo{this, "Box/Buttons/BtnNo"};
  Child<Button> BtnYes{this, "Box/Buttons/BtnYes"};
};

struct UICommonPopMsg : GameView {
  Child<Text> LabelMsg{this, "LabelMsg"};
  Child<Text> CreateType{this, "CreateType"};
  Child<Text> CreateName{this, "CreateName"};
};

struct UICommBasicPopMsg : GameView {
  Child<Text> LabelMsg{this, "LabelMsg"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnYes{this, "BtnYes"};
};

struct UICommonFloatingPopUp : GameView {
  Child<Image> ImageBg{this, "ImageBg"};
  Child<Text> TextInfo{this, "ImageBg/TextInfo"};
};

struct UICommonScreenLocker : GameView {
  Child<Image> Mask{this, "Mask"};
  Child<Text> Txt{this, "Txt"};
  Child<Node> Elves{this, "Elves"};
};

}  // namespace UI::View
