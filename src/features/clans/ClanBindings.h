/*
 * Ties typed fields to widgets by their path in a layout, so that the panels and rows of the clan
 * screens need no lookups of their own. A path starts at the node of the struct that holds it: a
 * GameView is a whole screen, an IUIScrollItem one repeated entry. The strings must match the node
 * names letter for letter, and a node renamed in a layout has to be renamed in each path that runs
 * through it. There is no logic here; what the widgets show and do is up to the classes that use
 * these structs.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the clan list, the hall and its pop-ups sit in their layouts.

namespace UI::View {

struct UIClanMainPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// One entry with an icon and a caption. It binds no Button, although its fields are called btn.
struct UIClanMainBtn : IUIScrollItem {
  Child<Image> btnIcon{this, "btnIcon"};
  Child<Text> btnName{this, "btnName"};
};

// Holds two surfaces in one view: the searchable list under SafeArea, and the form for founding a
// clan under CreateClanPanel. The form lies beside SafeArea rather than in it, so the two can be
// shown and hidden independently.
struct UIClanInfoPanel : GameView {
  Child<Image> Background{this, "Background"};
  Child<Button> closeBtn{this, "SafeArea/closeBtn"};
  // No toggle is named here. The entries are the active UIToggle children of the node, so
  // switching one off in the layout changes how many there are.
  Children<UIToggle> selectButtonGroup{this, "SafeArea/selectButtonGroup", Which::Active};
  Child<UIScroller> ItemScroller{this, "SafeArea/ItemScroller"};
  Child<Node> Scroller{this, "SafeArea/ItemScroller/Scroller"};
  Child<InputField> SearchInputField{this, "SafeArea/SearchInputField"};
  Child<Text> Placeholder{this, "SafeArea/SearchInputField/Placeholder"};
  Child<Button> BtnRefresh{this, "SafeArea/BtnRefresh"};
  Child<Button> BtnOpenCreateClanPanel{this, "SafeArea/BtnOpenCreateClanPanel"};
  Child<Node> CreateClanPanel{this, "CreateClanPanel"};
  Child<Button> BtnCloseCreatePanel{this, "CreateClanPanel/BtnCloseCreatePanel"};
  Child<Image> AvatarFrame{this, "CreateClanPanel/AvatarBg/AvatarFrame"};
  Child<Image> AvatarIcon{this, "CreateClanPanel/AvatarBg/AvatarIcon"};
  Child<InputField> InputClanName{this, "CreateClanPanel/InputClanName"};
  // Bound as an Image, so this field offers nothing of a Button, and a tap on it has to be handled
  // in another way.
  Child<Image> BtnInfo{this, "CreateClanPanel/InputClanName/BtnInfo"};
  Child<Button> BtnCreateClan{this, "CreateClanPanel/BtnCreateClan"};
  Child<Text> TxtCreanteClanCost{this, "CreateClanPanel/BtnCreateClan/TxtCreanteClanCost"};
  // Lies beside the name input, not below it, and so does not follow when the input is hidden.
  Child<Node> NameTipsPanel{this, "CreateClanPanel/NameTipsPanel"};
  Child<Text> TxtTips{this, "CreateClanPanel/NameTipsPanel/TxtTips"};
};

// The single button has its own label field, so code can change the caption along with what a
// press does.
struct UIClanInfoItem : IUIScrollItem {
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Button> Btn{this, "Btn"};
  Child<Text> TxtBtn{this, "Btn/TxtBtn"};
  Child<Text> TxtFamilyName{this, "TxtFamilyName"};
  Child<Text> TxtFamilyLv{this, "TxtFamilyLv"};
  Child<Text> TxtFamilyMemberInfo{this, "TxtFamilyMemberInfo"};
  Child<Text> TxtFamilyDeclaration{this, "TxtFamilyDeclaration"};
  Child<Text> TxtFamilyHeadName{this, "TxtFamilyHeadName"};
  Child<Text> TxtFamilyReject{this, "TxtFamilyReject"};
  Child<Text> TxtApplyRequire{this, "TxtApplyRequire"};
};

// The left side shows the clan as a whole, the right side is a scroller for entries.
// UpgradeInfoPanel is a third part at the root, so it can cover both sides without being clipped
// by either.
struct UIClanManPanel : GameView {
  Child<Button> BtnUpgrade{this, "TopBtn/BtnUpgrade"};
  Child<Button> BtnRule{this, "TopBtn/BtnRule"};
  Child<Button> BtnLog{this, "TopBtn/BtnLog"};
  Child<Button> BtnPeerages{this, "TopBtn/BtnPeerages"};
  Child<Button> BtnManager{this, "TopBtn/BtnManager"};
  Child<Button> BtnClose{this, "TopBtn/BtnClose"};
  Child<Slider> SliderClanLvProgress{this, "LeftPanel/SliderClanLvProgress"};
  // A child of the slider, so it moves and disappears with the bar.
  Child<Text> TxtClanLvProgress{this, "LeftPanel/SliderClanLvProgress/TxtClanLvProgress"};
  Child<Image> btnLvProgress{this, "LeftPanel/btnLvProgress"};
  Child<Text> TxtClanName{this, "LeftPanel/TxtClanName"};
  Child<Text> TxtPatriarch{this, "LeftPanel/TxtPatriarch"};
  Child<Text> TxtWealth{this, "LeftPanel/TxtWealth"};
  Child<Text> TxtMembers{this, "LeftPanel/TxtMembers"};
  Child<Text> TxtHonor{this, "LeftPanel/TxtHonor"};
  Child<Text> TxtClanNotice{this, "LeftPanel/TxtClanNotice"};
  Child<Image> AvatarFrame{this, "LeftPanel/AvatarBg/AvatarFrame"};
  Child<Image> AvatarIcon{this, "LeftPanel/AvatarBg/AvatarIcon"};
  Child<UIScroller> ItemScroller{this, "RightPanel/ItemScroller"};
  Child<Node> Scroller{this, "RightPanel/ItemScroller/Scroller"};
  // Compares two levels: it has a title image and a level text for the current one and for the
  // next. Both pairs need filling together, or one side keeps what it showed before.
  Child<Node> UpgradeInfoPanel{this, "UpgradeInfoPanel"};
  Child<Image> imgCurTitle{this, "UpgradeInfoPanel/imgCurTitle"};
  Child<Image> imgNextTitle{this, "UpgradeInfoPanel/imgNextTitle"};
  Child<Text> TxtLvCurrent{this, "UpgradeInfoPanel/TxtLvCurrent"};
  Child<Text> TxtLvNext{this, "UpgradeInfoPanel/TxtLvNext"};
  Child<Text> TxtUpper{this, "UpgradeInfoPanel/TxtUpper"};
  Child<Text> TxtUpLvNeed{this, "UpgradeInfoPanel/TxtUpLvNeed"};
};

// Notice, Setting and Record are sibling pages beside the common frame with its row of toggles.
// They share one view, so whoever shows one page has to hide the others.
struct UIClanManPopPanel : GameView {
  Child<Button> BtnClose{this, "Common/BtnClose"};
  Children<UIToggle> TopBtn{this, "Common/TopBtn", Which::Active};
  Child<Node> Notice{this, "Notice"};
  Child<Button> BtnQuit{this, "Notice/BtnQuit"};
  Child<Button> BtnDismiss{this, "Notice/BtnDismiss"};
  Child<InputField> TxtNotice{this, "Notice/TxtNotice"};
  Child<InputField> TxtDeclaration{this, "Notice/TxtDeclaration"};
  Child<Node> Setting{this, "Setting"};
  // Two separate groups, each with its own list, so an index in one says nothing about the other.
  Children<UIToggle> ToggleGroup{this, "Setting/ToggleGroup", Which::Active};
  Children<UIToggle> ToggleGroup2{this, "Setting/ToggleGroup2", Which::Active};
  // Both level limits are input fields, so what they hold is text that must be turned into a
  // number before use.
  Child<InputField> TxtPlayerLv{this, "Setting/TxtPlayerLv"};
  Child<InputField> TxtCastleLv{this, "Setting/TxtCastleLv"};
  Child<UIScroller> Record{this, "Record"};
  Child<Node> Scroller{this, "Record/Scroller"};
  // A prompt outside the three pages, so it can stay up whichever of them is showing. It has a
  // single text and a single confirm button, so what the button does has to fit the text last set.
  Child<Node> Tips{this, "Tips"};
  Child<Button> BtnCloseTips{this, "Tips/BtnCloseTips"};
  Child<Button> BtnSure{this, "Tips/BtnSure"};
  Child<Text> TxtTips{this, "Tips/TxtTips"};
};

// An entry for one member. It shares most of its field names with UIClanPeeragesRankItem, but the
// two are unrelated types and a change to one layout does not carry over.
struct UIClanMemberInfoItem : IUIScrollItem {
  Child<Image> bg{this, "bg"};
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Image> imgTitle{this, "imgTitle"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Text> TxtHonor{this, "TxtHonor"};
  Child<Text> TxtPosition{this, "TxtPosition"};
  Child<Text> TxtOfflineTime{this, "TxtOfflineTime"};
  Child<Text> TxtActivity{this, "TxtActivity"};
};

// Two groups of buttons, MemberBtns and ManBtns, hang at the root. Hiding a group node hides its
// buttons at once, while single buttons can still be hidden within a group.
struct UIClanMemberOperatePanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> ImgBg{this, "ImgBg"};
  Child<Button> BtnOut{this, "ImgBg/BtnOut"};
  Child<Node> MemberBtns{this, "MemberBtns"};
  Child<Button> BtnLookInfo{this, "MemberBtns/BtnLookInfo"};
  Child<Button> BtnAddFriend{this, "MemberBtns/BtnAddFriend"};
  Child<Button> BtnDelFriend{this, "MemberBtns/BtnDelFriend"};
  Child<Button> BtnPointDepudy{this, "MemberBtns/BtnPointDepudy"};
  Child<Button> BtnPointCommander{this, "MemberBtns/BtnPointCommander"};
  Child<Button> BtnCancelPoint{this, "MemberBtns/BtnCancelPoint"};
  Child<Button> BtnKickClan{this, "MemberBtns/BtnKickClan"};
  Child<Node> ManBtns{this, "ManBtns"};
  Child<Button> BtnLookClan{this, "ManBtns/BtnLookClan"};
  Child<Button> BtnQuitClan{this, "ManBtns/BtnQuitClan"};
};

struct UIClanPeeragesRankPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> RankScroller{this, "RankScroller"};
  Child<Node> Scroller{this, "RankScroller/Scroller"};
};

// Unlike a member entry it has imgHonor and ImgRankChange, and neither bg nor imgTitle.
struct UIClanPeeragesRankItem : IUIScrollItem {
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Image> imgHonor{this, "imgHonor"};
  Child<Image> ImgRankChange{this, "ImgRankChange"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Text> TxtHonor{this, "TxtHonor"};
  Child<Text> TxtPosition{this, "TxtPosition"};
  Child<Text> TxtOfflineTime{this, "TxtOfflineTime"};
  Child<Text> TxtActivity{this, "TxtActivity"};
};

// Each entry carries its own pair of answer buttons. Where entries are reused while scrolling, the
// buttons must be bound again to the applicant now shown.
struct UIClanApplyRecordItem : IUIScrollItem {
  Child<Image> AvatarFrame{this, "AvatarBg/AvatarFrame"};
  Child<Image> AvatarIcon{this, "AvatarBg/AvatarIcon"};
  Child<Button> BtnCancel{this, "BtnCancel"};
  Child<Button> BtnApproval{this, "BtnApproval"};
  Child<Text> TxtOfflineTime{this, "TxtOfflineTime"};
  Child<Text> TxtName{this, "TxtName"};
};

struct UIClanLogPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> LogScroller{this, "LogScroller"};
  Child<Node> Scroller{this, "LogScroller/Scroller"};
};

// Text and time are separate labels, so a long entry does not push the time away.
struct UIClanLogItem : IUIScrollItem {
  Child<Text> TxtLog{this, "TxtLog"};
  Child<Text> TxtTime{this, "TxtTime"};
};

}  // namespace UI::View
