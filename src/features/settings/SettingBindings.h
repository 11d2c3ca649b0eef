/*
 * Ties the parts of the settings layouts to typed members by their paths, so that the panels can
 * use them without searching. A path starts at the view and goes down by slashes, and it has to
 * change together with the layout. The classes in `SettingPanel.h` derive from these structs and
 * add the behaviour.
 */
#pragma once
#include "ui/common.h"

namespace UI::View {

struct UISettingPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Text> TextVersion{this, "TextVersion"};
  Child<Text> TextTime{this, "TextTime"};
  Children<UIToggle> TabGroup{this, "TabGroup"};

  // Lies under `reChangeName`, while the button that starts renaming hangs directly under the
  // view.
  Child<Text> PlayerName{this, "reChangeName/PlayerName"};
  Child<Button> BtnRename{this, "BtnRename"};
  Child<Image> BtnPhoto{this, "BtnPhoto"};
  Child<Image> ImagePhotoBox{this, "ImagePhotoBox"};
  Child<Text> TxtLevel{this, "TxtLevel"};
  // A child of the level text, so hiding that node hides the account's id as well.
  Child<Text> TextID{this, "TxtLevel/TextID"};
  Child<Image> ImageCopy{this, "ImageCopy"};
  Child<Button> ImageVip{this, "ImageVip"};

  // Shown for the first tab, in turn with `Setting`; whatever has this path in front disappears
  // with it.
  Child<Node> MainPage{this, "MainPage"};
  Child<Button> BtnPrivacy{this, "MainPage/BtnPrivacy"};
  Child<Button> BtnHelp{this, "MainPage/BtnHelp"};
  Child<Button> ExchangeBtn{this, "MainPage/ExchangeBtn"};
  Child<Button> ComminutyBtn{this, "MainPage/ComminutyBtn"};
  Child<Button> FaceBookBtn{this, "MainPage/FaceBookBtn"};
  Child<Text> TextFacebook{this, "MainPage/FaceBookBtn/TextFacebook"};
  Child<Image> ImageGem{this, "MainPage/FaceBookBtn/ImageGem"};

  Child<Node> Setting{this, "Setting"};
  Child<UIToggle> ToggleSfx{this, "Setting/ToggleSfx"};
  Child<UIToggle> ToggleBgm{this, "Setting/ToggleBgm"};
  Child<UIToggle> TogglePush{this, "Setting/TogglePush"};
  Child<Dropdown> DpdLanguage{this, "Setting/DpdLanguage"};
  Child<Button> BtnLogout{this, "Setting/BtnLogout"};
};

struct UISettingComminutyPopup : GameView {
  Child<Button> ButtonClose{this, "ButtonClose"};
  // The links sit in the content of a scroll view, whose node name contains a space.
  Child<Button> ButtonFaceBook{this, "Scroll View/Viewport/Content/ButtonFaceBook"};
  Child<Button> ButtonDiscord{this, "Scroll View/Viewport/Content/ButtonDiscord"};
  Child<Button> ButtonIns{this, "Scroll View/Viewport/Content/ButtonIns"};
  Child<Button> ButtonReddit{this, "Scroll View/Viewport/Content/ButtonReddit"};
  Child<Button> ButtonTwitter{this, "Scroll View/Viewport/Content/ButtonTwitter"};
  Child<Button> ButtonYouTube{this, "Scroll View/Viewport/Content/ButtonYouTube"};
};

}  // namespace UI::View

namespace UI::Template {

struct UILanguageItem : IUIScrollItem {
  Child<Text> Name{this, "Name"};
};

}  // namespace UI::Template
