/*
 * Ties the nodes of the mail pop-up and of a mail row to typed members by their paths in the
 * layout. MailPopUp and MailItem derive from these structs, so a path has to be spelled just as
 * the layout spells it.
 */
#pragma once
#include "ui/common.h"

namespace UI::View {

struct UIMailPopUp : GameView {
  Child<UIScroller> ItemScroller{this, "Background/LeftPanel/ItemScroller"};
  Child<Node> ScrolRect{this, "Background/LeftPanel/ItemScroller/ScrolRect"};
  Child<Button> BtnClose{this, "Background/BtnClose"};
  Child<Node> ShowPanel{this, "Background/ShowPanel"};
  Child<Text> TextSubject{this, "Background/ShowPanel/Tittle/TextSubject"};
  Child<Text> TextName{this, "Background/ShowPanel/Scroll View/Viewport/Content/TextName"};
  Child<Text> TextContent{this, "Background/ShowPanel/Scroll View/Viewport/Content/Image/TextContent"};
  Child<Node> Attachs{this, "Background/ShowPanel/Scroll View/Viewport/Content/Attachs"};
  Child<Node> AttachContent{this, "Background/ShowPanel/Scroll View/Viewport/Content/Attachs/AttachContent"};
  Child<Button> BtnClaim{this, "Background/ShowPanel/Scroll View/Viewport/Content/BtnClaim"};
  Child<Node> NoShowPanel{this, "Background/NoShowPanel"};
  Child<Text> TextTips{this, "Background/NoShowPanel/TextTips"};
};

struct UIMailItem : IUIScrollItem {
  // The texts inside the backgrounds have no members here; MailItem looks them up by name in the
  // one that shows.
  Child<Image> Bg0{this, "Bg0"}, Bg1{this, "Bg1"}, Bg2{this, "Bg2"};
  Child<Node> Flags{this, "Flags"};
  // MailItem builds these names from the numbers 0 to 4, so the series must stay unbroken.
  Child<Image> ImgFlag0{this, "Flags/ImgFlag0"};
  Child<Image> ImgFlag1{this, "Flags/ImgFlag1"};
  Child<Image> ImgFlag2{this, "Flags/ImgFlag2"};
  Child<Image> ImgFlag3{this, "Flags/ImgFlag3"};
  Child<Image> ImgFlag4{this, "Flags/ImgFlag4"};
  Child<Image> ImgRedDot{this, "Flags/ImgRedDot"};
};

}  // namespace UI::View
