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
  Child<Text> TextProgress{this, "TextProgress"};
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
