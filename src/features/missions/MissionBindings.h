/*
 * Ties the widgets of the mission and achievement screens to nodes of their layouts, one struct
 * for each screen or list cell. A Child is given its owner and a path below it, so the logic
 * classes that derive from these structs use the widgets as plain members. The path has to match
 * the layout letter by letter, odd spellings included; the compiler cannot notice when one is
 * renamed. Nesting matters too, since some code switches or measures the parent of a bound widget
 * instead of the widget itself.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the mission screens sit in their layouts.

namespace UI::View {

struct UIMissionPopUp : GameView {
  // The tab that is not chosen is a picture to tap. That of the chosen one is only not drawn while another
  // is: its red dot is always there.
  Child<Image> TogMain{this, "TogMain"};
  Child<Image> TogDaily{this, "TogDaily"};
  Child<Image> TogActiveMain{this, "TogActiveMain"};
  Child<Image> IconRedMain{this, "TogActiveMain/IconRedMain"};
  Child<Image> TogActiveDaily{this, "TogActiveDaily"};
  Child<Image> IconRedDaily{this, "TogActiveDaily/IconRedDaily"};
  Child<Button> BtnClose{this, "BtnClose"};

  // The left halves of the two tabs are separate nodes at the top, while their right halves share
  // RightPanel.
  Child<Node> MainLeftPanel{this, "MainLeftPanel"};
  // This mission has a fixed place of its own outside MainScroller. Its parts resemble those of
  // UIMainMissionItem but are bound separately, so a change to one layout does not reach the
  // other.
  Child<Node> MainMission{this, "MainLeftPanel/ImgMainBg/MainMission"};
  Child<Image> MainItemNormal{this, "MainLeftPanel/ImgMainBg/MainMission/MainItemNormal"};
  Child<Image> MainItemSelect{this, "MainLeftPanel/ImgMainBg/MainMission/MainItemSelect"};
  Child<Text> MainItemName{this, "MainLeftPanel/ImgMainBg/MainMission/MainItemName"};
  Child<Image> MainItemIcon{this, "MainLeftPanel/ImgMainBg/MainMission/ImgIconFrame/MainItemIcon"};
  Child<Node> MainTag{this, "MainLeftPanel/ImgMainBg/MainMission/MainTag"};
  Child<Image> MainItemRedDot{this, "MainLeftPanel/ImgMainBg/MainMission/MainItemRedDot"};
  Child<Node> MainItemNpcHearts{this, "MainLeftPanel/ImgMainBg/MainMission/MainItemNpcHearts"};
  Child<UIScroller> MainScroller{this, "MainLeftPanel/ImgScrollerBg/MainScroller"};

  Child<Node> DailyLeftPanel{this, "DailyLeftPanel"};
  Child<Image> ImageProgress{this, "DailyLeftPanel/ImageProgress"};
  Child<Node> DailyScoreRewards{this, "DailyLeftPanel/DailyScoreRewards"};
  // The thumb sits below DailyScoreRewards and not below ImageProgress, so it is placed relative
  // to the chests and is hidden along with them.
  Child<Image> ImageProgressThumb{this, "DailyLeftPanel/DailyScoreRewards/ImageProgressThumb"};
  // The chests count from 0, unlike the rewards of the achievement pop-up, which count from 1.
  Child<Node> DailyReward0{this, "DailyLeftPanel/DailyScoreRewards/DailyReward0"};
  Child<Node> DailyReward1{this, "DailyLeftPanel/DailyScoreRewards/DailyReward1"};
  Child<Node> DailyReward2{this, "DailyLeftPanel/DailyScoreRewards/DailyReward2"};

  Child<Node> MainRightPanel{this, "RightPanel/MainRightPanel"};
  Child<Text> TxtGoal{this, "RightPanel/MainRightPanel/ImgGoalBg/TxtGoal"};
  // Serves the main tab only; a daily mission has its buttons in its own cell.
  Child<Button> BtnReceive{this, "RightPanel/MainRightPanel/BtnReceive"};
  Child<Button> BtnGo{this, "RightPanel/MainRightPanel/BtnGo"};
  // The blank in "Scroll View" is part of the node's name.
  Child<Text> TxtDesc{this, "RightPanel/MainRightPanel/Description/Scroll View/Viewport/Content/TxtDesc"};
  Child<Node> RewardPanel{this, "RightPanel/MainRightPanel/RewardPanel"};
  Child<Text> TxtProgress{this, "RightPanel/MainRightPanel/TxtProgress"};
  Child<Node> DailyRightPanel{this, "RightPanel/DailyRightPanel"};
  Child<UIScroller> DailyScroller{this, "RightPanel/DailyRightPanel/DailyScroller"};
  // A sibling of the two right panels, so it can be shown while both are hidden.
  Child<Node> BlankPanel{this, "RightPanel/BlankPanel"};
};

struct UIMainMissionItem : IUIScrollItem {
  Child<Image> ImgNormal{this, "ImgNormal"};
  Child<Image> ImgMainNormal{this, "ImgMainNormal"};
  Child<Image> ImgSelect{this, "ImgSelect"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Image> ImgIcon{this, "ImgIconFrame/ImgIcon"};
  Child<Node> MainTag{this, "MainTag"};
  Child<Image> ImgRedDot{this, "ImgRedDot"};
  Child<Node> NpcHearts{this, "NpcHearts"};
  // The hearts are clips, which can change their picture by index without a new one being loaded
  // by name.
  Child<UIImageClip> ImgHeart1{this, "NpcHearts/ImgHeart1"};
  Child<UIImageClip> ImgHeart2{this, "NpcHearts/ImgHeart2"};
  Child<UIImageClip> ImgHeart3{this, "NpcHearts/ImgHeart3"};
};

struct UIDailyMissionItem : IUIScrollItem {
  Child<Node> SelectedBg{this, "SelectedBg"};
  Child<Image> NormalBg{this, "NormalBg"};
  Child<Text> TxtDailyDesc{this, "TxtDailyDesc"};
  Child<Text> TxtDailyTarget{this, "TxtDailyTarget"};
  Child<Text> TxtDailyTargetDone{this, "TxtDailyTargetDone"};
  Child<Node> Rewards{this, "Rewards"};
  // The two buttons and the done mark are siblings, so each can be switched without touching the
  // others.
  Child<Button> BtnDailyGo{this, "BtnDailyGo"};
  Child<Button> BtnDailyReceive{this, "BtnDailyReceive"};
  Child<Image> ImgDailyDone{this, "ImgDailyDone"};
};

/// For scripts only.
struct UIMissionBranchItem : IUIScrollItem {
  // The paths of this struct begin with * where others name the first node.
  Child<Image> ImgBg{this, "*/ImgBg"};
  Child<Node> ImgHeightLight{this, "*/ImgHeightLight"};
  // The type is written with its namespace because the member has the same name; a bare Text would
  // change its meaning within the struct.
  Child<engine::Text> Text{this, "*/Text"};
  Child<Image> ImgReddot{this, "*/ImgReddot"};
};

struct UIMissionSidePanel : GameView {
  // All else in this panel is below ImgBg, so switching it off takes the texts and marks along.
  Child<Image> ImgBg{this, "*/ImgBg"};
  Child<Text> TxtTittle{this, "*/ImgBg/TxtTittle"};
  Child<Text> TxtDesc{this, "*/ImgBg/TxtDesc"};
  Child<Image> ImgReddot{this, "*/ImgBg/ImgReddot"};
  // Below the dot, so the number vanishes together with it.
  Child<Text> TxtReddot{this, "*/ImgBg/ImgReddot/TxtReddot"};
  Child<Image> ImgDone{this, "*/ImgBg/ImgDone"};
};

struct UISevenDayMissionPanel : GameView {
  Child<Image> ImgTittle{this, "ImgTittle"};
  // "Image (1)" is the full name of the node, with its blank and brackets.
  Child<Text> TxtTime{this, "Panel/Image (1)/TxtTime"};
  Child<Node> Toggles{this, "Toggles"};
  Child<UIScroller> Scroller{this, "Scroller"};
};

struct UISevenDayMissionItem : IUIScrollItem {
  Child<Text> TxtTittle{this, "ImgTittle/TxtTittle"};
  // A child of the title: whatever moves or hides the title does the same to the index.
  Child<Text> TxtIndex{this, "ImgTittle/TxtTittle/TxtIndex"};
  Child<Text> TxtDesc{this, "TxtDesc"};
  Child<Image> ImgComplete{this, "ImgComplete"};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<Button> BtnClaim{this, "BtnClaim"};
  Child<Text> TxtProgress{this, "TxtProgress"};
  Child<Node> RewardPanel{this, "RewardPanel"};
};

struct UIAchievementPopup : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  // The tabs are not bound one by one. The pop-up collects the toggles below this node, and their
  // order decides which type each stands for.
  Child<Node> PanelToggle{this, "PanelToggle"};
  Child<Button> BtnInfo{this, "ImgBg/BtnInfo"};
  // The pop-up hides the score panel through the parent of this node, so its depth in the layout
  // must stay as it is.
  Child<Node> PanelScoreProgrese{this, "ImgBg/ScoreRewardPanel/PanelScoreProgrese"};
  Child<Image> ImgScoreProg{this, "ImgBg/ScoreRewardPanel/PanelScoreProgrese/ImgScoreProg"};
  Child<Text> TxtScoreProg{this, "ImgBg/ScoreRewardPanel/PanelScoreProgrese/TxtScoreProg"};
  Child<Node> Reward1{this, "ImgBg/ScoreRewardPanel/Reward1"};
  // SetReward switches the parent of this image, which has to be the slot that holds the amount
  // too.
  Child<Image> ImgScoreRwd1{this, "ImgBg/ScoreRewardPanel/Reward1/ImgScoreRwd1"};
  Child<Text> TxtScoreRwd1{this, "ImgBg/ScoreRewardPanel/Reward1/TxtScoreRwd1"};
  Child<Node> Reward2{this, "ImgBg/ScoreRewardPanel/Reward2"};
  Child<Image> ImgScoreRwd2{this, "ImgBg/ScoreRewardPanel/Reward2/ImgScoreRwd2"};
  Child<Text> TxtScoreRwd2{this, "ImgBg/ScoreRewardPanel/Reward2/TxtScoreRwd2"};
  Child<Node> Reward3{this, "ImgBg/ScoreRewardPanel/Reward3"};
  Child<Image> ImgScoreRwd3{this, "ImgBg/ScoreRewardPanel/Reward3/ImgScoreRwd3"};
  Child<Text> TxtScoreRwd3{this, "ImgBg/ScoreRewardPanel/Reward3/TxtScoreRwd3"};
  Child<Button> BtnReceive{this, "ImgBg/ScoreRewardPanel/BtnReceive"};
  Child<UIScroller> Scroller{this, "ImgBg/ImgScrollerBg/Scroller"};
};

struct UIAchievementItem : IUIScrollItem {
  Child<Image> ImgGlow{this, "ImgGlow"};
  Child<Image> ImgBg{this, "ImgBg"};
  // The level icons are children of this frame with numbers for names, and the cell finds them by
  // those names.
  Child<UIImageClip> ImgLevelFrame{this, "ImgLevelFrame"};
  Child<Text> TxtTittle{this, "TxtTittle"};
  Child<Text> TxtDesc{this, "TxtDesc"};
  Child<Image> ImgRwd1{this, "RewardPanel/ImgRwd1"};
  Child<Text> TxtRwd1{this, "RewardPanel/ImgRwd1/TxtRwd1"};
  Child<Image> ImgRwd2{this, "RewardPanel/ImgRwd2"};
  // Below its picture, so a level without a further reward hides both at once.
  Child<Text> TxtRwd2{this, "RewardPanel/ImgRwd2/TxtRwd2"};
  Child<Button> BtnReceive{this, "BtnReceive"};
  Child<Node> ProgressPanel{this, "ProgressPanel"};
  // The parent must be the panel that spans the full bar, because its width is what the progress
  // is a share of.
  Child<Image> ImgProg{this, "ProgressPanel/ImgProg"};
  Child<Text> TxtProg{this, "ProgressPanel/TxtProg"};
  Child<Image> ImgComplete{this, "ImgComplete"};
};

struct UIAchievementInfoPopup : GameView {
  Child<Button> BtnClose{this, "ImgBg/BtnClose"};
  Child<Image> ImgProg{this, "ImgBg/ProgressPanel/ImgProg"};
  Child<Node> RewardPanel{this, "ImgBg/ProgressPanel/RewardPanel"};
  // The pattern for the markers of the ladder. Its copies are put into RewardPanel, next to it.
  Child<Node> ScoreReward{this, "ImgBg/ProgressPanel/RewardPanel/ScoreReward"};
};

}  // namespace UI::View
