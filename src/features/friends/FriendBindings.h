/*
 * Gives the code of the friends' views typed handles on the nodes of their layouts. A struct
 * stands for one screen, one bubble or one list cell, and its members bind a path in that view's
 * layout to the component wanted there. The classes with logic derive from these structs, as
 * FriendChatPanel does, and reach the widgets through the inherited members. The paths are plain
 * strings, so the compiler can't notice when a layout and its struct drift apart.
 */
#pragma once
#include "ui/common.h"

namespace UI::View {

struct UIFriendPanel : GameView {
  // Bound as an Image despite its name. OnTap takes images as well as buttons, as FriendChatPanel
  // shows with AvatarIcon.
  Child<Image> BtnClose{this, "BtnClose"};
  // A chosen tab reaches FriendController as an index that it casts to FriendPanelType, so the
  // tabs must stand in the order list, search, invitations.
  Children<UIToggle> ToggleGroup{this, "ToggleGroup"};
};

struct UIFriendListPanel : GameView {
  Child<Text> TxtFriendCount{this, "TxtFriendCount"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  // The path leads through the node of ItemScroller, so renaming that node breaks both bindings.
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Child<Node> RightPanel{this, "RightPanel"};
  Child<Button> BtnFacebook{this, "RightPanel/BtnFacebook"};
};

struct UIFriendItem : IUIScrollItem {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Image> PlayerIcon{this, "Bg/AvatarBg/PlayerIcon"};
  Child<Image> AvatarFrame{this, "Bg/AvatarBg/AvatarFrame"};
  Child<Node> FacebookMark{this, "FacebookMark"};
  Child<Text> PlayerName{this, "PlayerName"};
  Child<Text> PlayerLv{this, "PlayerLv"};
  Child<Node> RedBg{this, "RedBg"};
  Child<Text> RedNum{this, "RedBg/RedNum"};
};

struct UIFindFriendPanel : GameView {
  Child<InputField> SearchInputField{this, "SearchInputField"};
  Child<Text> Placeholder{this, "SearchInputField/Placeholder"};
  Child<Button> BtnFind{this, "BtnFind"};
  // The panel's SetOtherInfo takes an id code, not an account id, despite the name here.
  Child<Text> TxtSelfAccountID{this, "TxtSelfAccountID"};
  Child<UIScroller> ItemScroller{this, "Image/ItemScroller"};
  Child<Node> Scroller{this, "Image/ItemScroller/Scroller"};
  Child<Text> TxtAcceptCount{this, "TxtAcceptCount"};
  Child<Text> TxtFriendCount{this, "TxtFriendCount"};
};

// A list cell, so its base is IUIScrollItem; FindFriendPanel::wireRow receives its rows as that
// type.
struct UIFriendAcceptItem : IUIScrollItem {
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Text> TxtAccountId{this, "TxtAccountId"};  ///< shows how old the request is
  Child<Text> TxtTime{this, "TxtTime"};            ///< shows the level
  Child<Button> BtnAccept{this, "BtnAccept"};
  Child<Button> BtnRefuse{this, "BtnRefuse"};
};

// Chat

struct UIFriendChatPanel : GameView {
  Child<Image> AvatarIcon{this, "Head/AvatarBg/AvatarIcon"};
  Child<Image> AvatarFrame{this, "Head/AvatarBg/AvatarFrame"};
  Child<Text> AvatarName{this, "Head/AvatarName"};
  // FriendChatPanel doesn't set the scroll position through this member; it looks up the engine's
  // ScrollView above Content.
  Child<UIScroller> ScrollView{this, "ScrollView"};
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
  // The pattern for time labels: FriendChatPanel copies this node when it has no idle label left.
  Child<Text> ChatTime{this, "ChatTime"};
  // Moved between Content and Pool by FriendChatPanel, so it doesn't stay at this path; the panel
  // keeps its own reference in errObj.
  Child<Node> ChatTips{this, "ChatTips"};
  Child<InputField> InputChat{this, "InputChat"};
  Child<Text> Placeholder{this, "InputChat/Placeholder"};
  Child<Button> BtnSend{this, "BtnSend"};
  // Parent of the bubbles and labels that are not in use. They are switched off and kept here for
  // the next drawing, not destroyed.
  Child<Node> Pool{this, "Pool"};
};

struct UILeftChatItem : GameView {
  Child<Image> AvatarHead{this, "AvatarHead"};
  Child<Image> AvatarIcon{this, "AvatarHead/AvatarIcon"};
  Child<Image> AvatarFrame{this, "AvatarHead/AvatarFrame"};
  Child<Node> ChatBg{this, "ChatBg"};
  Child<Text> ChatContent{this, "ChatBg/ChatContent"};
};

// For the player's own messages. The left bubble has no BtnError, since only what the player sends
// can be sent again.
struct UIRightChatItem : GameView {
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Node> ChatBg{this, "ChatBg"};
  Child<Text> ChatContent{this, "ChatBg/ChatContent"};
  Child<Image> BtnError{this, "ChatBg/BtnError"};
};

// Invitations

struct UIInviteFriendPanel : GameView {
  Child<Image> BtnInfoTop{this, "Image/BtnInfoTop"};
  Child<Node> ScrollView{this, "ScrollView"};
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
  Child<Text> TxtInviteCode{this, "InviteFriendCode/TxtInviteCode"};
  Child<Button> BtnCopy{this, "InviteFriendCode/BtnCopy"};
  Child<Image> BtnCodeInfo{this, "InviteFriendCode/BtnCodeInfo"};
  // Hidden by FriendController::wireInvitations when the link service is absent or not ready.
  Child<Button> BtnShare{this, "BtnShare"};
  Child<Image> PopupMask{this, "PopupMask"};
  Child<Image> PopupBg{this, "PopupMask/PopupBg"};
  Child<Text> PopupTips{this, "PopupMask/PopupBg/PopupTips"};
};

struct UIInviteFriendItem : GameView {
  Child<Image> PlayerIcon{this, "AvatarBg/PlayerIcon"};
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Text> PlayerName{this, "PlayerName"};
  Child<Text> PlayerLv{this, "Image/PlayerLv"};
  Child<Button> BtnPoke{this, "BtnPoke"};
  Child<Image> SliderVal{this, "RewardArea/SliderVal"};
  Children<Text> TxtLvGroup{this, "RewardArea/TxtLvGroup"};
  Child<Image> RewardItem1{this, "RewardArea/RewardGroup/RewardItem1"};
  Child<Image> RewardItem2{this, "RewardArea/RewardGroup/RewardItem2"};
  Child<Image> RewardItem3{this, "RewardArea/RewardGroup/RewardItem3"};
  Child<Image> RewardItem4{this, "RewardArea/RewardGroup/RewardItem4"};
};

struct UIInviteFriendGem : GameView {
  Child<Text> TxtTotalGem{this, "TxtTotalGem"};
  Child<Text> TxtTodayGem{this, "TxtTodayGem"};
  Child<Button> BtnGetGem{this, "BtnGetGem"};
  Child<Image> BtnGemInfo{this, "BtnGemInfo"};
};

struct UIInvitedFriendRewardPanel : GameView {
  Child<Image> BtnClose{this, "BtnClose"};
  // The controller trims the code that the panel reports and drops a blank one.
  Child<InputField> CodeInputField{this, "CodeInputField"};
  Child<Text> Placeholder{this, "CodeInputField/Placeholder"};
  Child<Button> BtnConfirm{this, "BtnConfirm"};
  Child<Node> RewardGroup{this, "RewardGroup"};
};

}  // namespace UI::View
