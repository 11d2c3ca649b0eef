#pragma once
#include "engine/ui.h"
#include "framework/mvc/MVCViewBase.h"

namespace UI::View {

struct UISlashPanel : GameView {
  Child<Text> TextVersion{this, "TextVersion"};
  Child<Node> Effect{this, "Effect"};
};

struct UIUpdatePanel : GameView {
  Child<Slider> Progressbar{this, "Progressbar"};
  Child<Image> Fill{this, "Progressbar/FillAera/Fill"};
  Child<Text> TextProgress{this, "Progressbar/TextProgress"};
  Child<Text> TextDesc{this, "TextDesc"};
};

struct UISlashDialog : GameView {
  Child<Button> BtnYes{this, "FrameBg/Btns/BtnYes"};
  Child<Button> BtnNo{this, "FrameBg/Btns/BtnNo"};
  Child<Text> TextDesc{this, "TextDesc"};
};

struct UILoginPanel : GameView {
  Child<Button> BtnAnnouncement{this, "BtnAnnouncement"};
  Child<Node> ButtonsPanel{this, "ButtonsPanel"};
  Child<Button> BtnGuestLogin{this, "ButtonsPanel/BtnGuestLogin"};
  Child<Button> BtnContinue{this, "ButtonsPanel/BtnContinue"};
  Child<Button> BtnFBLogin{this, "ButtonsPanel/BtnFBLogin"};
};

struct UIAnnouncementPanel : GameView {
  Child<Node> Content{this, "Image/Scroll View/Viewport/Content"};
  Child<Text> TxtTittle{this, "Image/Scroll View/Viewport/Content/TxtTittle"};
  Child<Text> TxtContent{this, "Image/Scroll View/Viewport/Content/TxtContent"};
  Child<Button> BtnJumpFB{this, "Image/BtnJumpFB"};
  Child<Button> BtnClose{this, "Image/BtnClose"};
};

}  // namespace UI::View

namespace UI::Template {

/// A choice between the account of this device and one in the cloud. Only scripts offer it.
struct UILoginChoosePanel : GameView {
  Child<Image> PlayerIconDevice{this, "device/PlayerHud/PlayerIconDevice"};
  Child<Image> ImgExpDevice{this, "device/PlayerHud/ImgExpDevice"};
  Child<Text> LabelNameDevice{this, "device/PlayerHud/LabelNameDevice"};
  Child<Text> LabelLvlDevice{this, "device/PlayerHud/LabelLvlDevice"};
  Child<Button> BtnChooseDevice{this, "device/BtnChooseDevice"};
  Child<Image> PlayerIcon{this, "cloud/PlayerHud/PlayerIcon"};
  Child<Image> ImgExp{this, "cloud/PlayerHud/ImgExp"};
  Child<Text> LabelName{this, "cloud/PlayerHud/LabelName"};
  Child<Text> LabelLvl{this, "cloud/PlayerHud/LabelLvl"};
  Child<Button> BtnChooseCloud{this, "cloud/BtnChooseCloud"};
};

}  // namespace UI::Template
