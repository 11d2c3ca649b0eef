#pragma once
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

// Bindings of the chapter map that only scripts use.

namespace UI::View {

struct UIIslandBar : GameView {
  Child<Node> Lock{this, "Lock"};
  Child<Text> EntryName{this, "Lock/EntryName"};
  Child<Text> LevelLimit{this, "Lock/LevelLimit"};
  Child<Text> StarLimit{this, "Lock/StarLimit"};
  Child<Node> Star{this, "Star"};
  Child<Text> LabelStar{this, "Star/LabelStar"};
  Child<Text> EntryName2{this, "Star/EntryName2"};
};

struct UIQuestAreaPanel : GameView {
  Child<Image> bg{this, "bg"};
  Child<Image> Area{this, "Area"};
  Child<Button> ButtonReward{this, "ButtonReward"};
  Child<Text> text{this, "ButtonReward/text"};
  Child<Button> BtnEnergyAdd{this, "info/BtnEnergyAdd"};
  Child<Text> LabelEnergy{this, "info/LabelEnergy"};
  Child<Image> Island{this, "Island"};
  Child<Image> Home{this, "Home"};
  Child<Text> TextEnergy{this, "Image/TextEnergy"};
  Child<Text> TextStar{this, "TextStar"};
};

struct UIAreaBar : GameView {
  Child<Node> Lock{this, "Lock"};
  Child<Image> Bg{this, "Lock/Bg"};
  Child<Text> TextUnlock{this, "Lock/TextUnlock"};
  Child<Text> LabelName{this, "Lock/LabelName"};
  Child<Node> Entry{this, "Entry"};
  Child<Image> Point{this, "Entry/Point"};
  Child<Text> EntryName{this, "Entry/EntryName"};
  Child<Text> EntryDungeonName{this, "Entry/EntryDungeonName"};
  Child<Node> CurrentArea{this, "Entry/CurrentArea"};
};

struct UIQuestBattleStarPanel : GameView {
  Child<Node> PopPanel{this, "PopPanel"};
  Child<Image> FoldImg{this, "PopPanel/Image/FoldImg"};
  Children<Text> DesArr{this, "TextMaskBox/DesArr"};
  Children<UIImageClip> StarArr{this, "StarArr"};
};

struct UIStageItem : IUIScrollItem {
  Child<UIImageClip> ActiveBg{this, "ActiveBg"};
  Child<Node> Bg{this, "Bg"};
  Child<Text> Num{this, "Bg/Icon/Num"};
  Child<Node> bg_gem{this, "bg_gem"};
  Child<Node> bg_point{this, "bg_point"};
  Child<Text> Points{this, "Points"};

  void SetData(Value) override {}
};

struct UIStageRewardItem : IUIScrollItem {
  Child<Text> LabelName{this, "LabelName"};
  Child<Node> Group{this, "Group"};
};

struct UIStagePanel : GameView {
  Child<Text> PlayerTier{this, "PlayerTier"};
  Child<Text> PlayerName{this, "PlayerName"};
  Child<Text> ArenaScore{this, "ArenaScore"};
  Child<Node> StageScroll{this, "StageScroll"};
  Child<Node> Content{this, "StageScroll/Viewport/Content"};
  Child<Button> ButtonClose{this, "ButtonClose"};
};

struct UIStageRewardPopup : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> Scroller{this, "Scroller"};
};

struct UIStageUpPanel : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  Child<Text> CurrentStage{this, "CurrentStage"};
};

struct UIStageDownPanel : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  Child<Text> CurrentStage{this, "CurrentStage"};
};

struct UIHideLevelIslandEnter : GameView {
  Child<Text> StageName{this, "StageName"};
  Child<Text> ChapterDesc{this, "ChapterDesc"};
  Child<Text> GoText{this, "BtnGo/GoText"};
  Child<Text> KeyPay{this, "BtnGo/KeyPay"};
  Child<Image> IslandImg{this, "IslandImg"};
  Child<Image> ImageKey{this, "BtnGo/ImageKey"};
  Child<Image> HideLevelBg{this, "HideLevelBg"};
  Child<Image> BtnClose{this, "BtnClose"};
  Child<Node> Rewards{this, "Scroll View/Viewport/Rewards"};
  Child<Button> BtnTeam{this, "BtnTeam"};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<Button> UnBtnGo{this, "UnBtnGo"};
  Children<Image> fragments{this, "fragments"};
};

}  // namespace UI::View
