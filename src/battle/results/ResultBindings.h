#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

// Where the widgets of the screens after a battle sit in their layouts.

namespace UI::View {

struct UIBattleFailure : GameView {
  Child<Button> BtnHome{this, "ButtonBack/BtnHome"};
  Child<Node> ImproveGroup{this, "ImproveGroup"};
  Child<Button> ImprvAddHero{this, "ImproveGroup/ImprvAddHero"};
  Child<Button> ImprvEquipment{this, "ImproveGroup/ImprvEquipment"};
  Child<Button> ImprvHero{this, "ImproveGroup/ImprvHero"};
  Child<Button> ImprvAltar{this, "ImproveGroup/ImprvAltar"};
  Child<Node> NormalState{this, "NormalState"};
  Child<Text> Desc{this, "NormalState/Desc"};
  Child<Button> ButtonAgain{this, "NormalState/GameObject/ButtonAgain"};
  Child<Node> EntryPayBox{this, "NormalState/GameObject/ButtonAgain/EntryPayBox"};
  Child<Text> EntryPay{this, "NormalState/GameObject/ButtonAgain/EntryPayBox/EntryPay"};
  Child<Button> ButtonContinue{this, "NormalState/GameObject/ButtonContinue"};
};

struct UIImproveItem : GameView {
  Child<UIImageClip> Icon{this, "Icon"};
  Child<Text> Name{this, "Name"};
  Child<Node> Lock{this, "Lock"};
};

struct UIBattleResultCamera : GameView {
  Child<Node> Camera{this, "Camera"};
  Child<Node> pos0{this, "pos0"};
  Child<Node> pos1{this, "pos1"};
  Child<Node> pos2{this, "pos2"};
  Child<Node> pos3{this, "pos3"};
};

struct UIHeroResultInfoPanel : GameView {
  Child<Image> HeroExpProgress{this, "Image (1)/HeroExpProgress"};
  Child<Image> HeroLevelUpMark{this, "HeroLevelUpMark"};
  Child<Text> TxtLevel{this, "TxtLevel"};
  Child<Text> TxtAddExp{this, "TxtAddExp"};
  Child<Node> OccPanel{this, "OccPanel"};
  Child<Image> HeroOccProgress{this, "OccPanel/Image (2)/HeroOccProgress"};
  Child<Image> HeroOccLevelUpMark{this, "OccPanel/HeroOccLevelUpMark"};
  Child<Text> TxtAddOcc{this, "OccPanel/TxtAddOcc"};
  Child<Node> UnlockSkillPanel{this, "OccPanel/UnlockSkillPanel"};
  Child<Image> UnlockSkillItem{this, "OccPanel/UnlockSkillPanel/UnlockSkillItem"};
  Child<Text> HeroOccLevel{this, "OccPanel/HeroOccLevel"};
  Child<UIImageClip> HeroOccIcon{this, "OccPanel/HeroOccIcon"};
};

struct UIBattleResultHero : GameView {
  Child<Image> ImgLvUp{this, "ImgLvUp"};
  Child<Image> IconEye{this, "IconEye"};
  Child<Image> IconFace{this, "IconFace"};
  Child<Image> IconHair{this, "IconHair"};
  Child<UIImageClip> IconJob{this, "IconJob"};
  Child<Image> ImgOccProgress{this, "ImgOccProgress"};
  Child<Text> LabelName{this, "LabelName"};
  Child<Text> LabelLevel{this, "LabelLevel"};
  Child<Text> LabelOccLevel{this, "LabelOccLevel"};
  Child<Text> LabelOccAddValue{this, "LabelOccAddValue"};
  Child<Node> MaxMark{this, "MaxMark"};
};

struct UIBattleUnlockNewSkillPopup : GameView {
  Child<UIScroller> SkillList{this, "SkillList"};
  Child<Node> Bg{this, "SkillList/Bg"};
  Child<Button> CloseBtn{this, "SkillList/CloseBtn"};
  Child<Node> Content{this, "SkillList/Viewport/Content"};
};

struct UIBattleSkillUnlockItemRender : IUIScrollItem {
  Child<Image> ImageJob{this, "ImageJob"};
  Child<Image> IconEye{this, "AvatarBox/IconEye"};
  Child<Image> IconFace{this, "AvatarBox/IconFace"};
  Child<Image> IconHair{this, "AvatarBox/IconHair"};
  Child<Text> TextName{this, "TextName"};
  Child<Image> ImageSKillIcon{this, "ImageSKillIcon"};
  Child<Text> TextSkillName{this, "TextSkillName"};
  Child<Text> TextDesc{this, "TextDesc"};
};

struct UIBattleVictoryNew : GameView {
  Child<Node> HeroInfoPos0{this, "HeroInfoPositions/HeroInfoPos0"};
  Child<Node> HeroInfoPos1{this, "HeroInfoPositions/HeroInfoPos1"};
  Child<Node> HeroInfoPos2{this, "HeroInfoPositions/HeroInfoPos2"};
  Child<Node> HeroInfoPos3{this, "HeroInfoPositions/HeroInfoPos3"};
  Child<Node> RewardPos0{this, "RewardLayout/RewardPos0"};
  Child<Node> RewardPos1{this, "RewardLayout/RewardPos1"};
  Child<Node> RewardPos2{this, "RewardLayout/RewardPos2"};
  Child<Node> RewardPos3{this, "RewardLayout/RewardPos3"};
  Child<Node> RewardPos4{this, "RewardLayout/RewardPos4"};
  Child<Node> RewardPos5{this, "RewardLayout/RewardPos5"};
  Child<Node> WinEffect{this, "WinEffect"};
  Child<Button> BtnHome{this, "BtnHome"};
  Child<Button> BtnAagin{this, "BtnLayout/BtnAagin"};
  Child<Node> EntryPayBox{this, "BtnLayout/BtnAagin/EntryPayBox"};
  Child<Text> AgainEntryNum{this, "BtnLayout/BtnAagin/EntryPayBox/AgainEntryNum"};
  Child<Button> BtnContinue{this, "BtnLayout/BtnContinueCont/BtnContinue"};
  Child<Node> BattleWinAnim_03{this, "BattleWinAnim_03"};
};

/// An older victory screen, which only scripts open.
struct UIBattleVictory : GameView {
  Child<Node> Rewards{this, "Rewards"};
  Child<Node> Heros{this, "Heros"};
  Child<Node> NormalState{this, "NormalState"};
  Child<Node> DungeonState{this, "DungeonState"};
  Child<Node> ArenaState{this, "ArenaState"};
  Child<Node> ZoneAccExp{this, "ZoneAccExp"};
  Child<Node> Zhezhao{this, "Zhezhao"};
  Child<Button> ButtonAgain{this, "ButtonAgain"};
  Child<Button> ButtonNext{this, "ButtonNext"};
  Child<Button> ButtonDungeonAgain{this, "ButtonDungeonAgain"};
  Child<Button> ButtonDungeonConfirm{this, "ButtonDungeonConfirm"};
  Child<Button> ButtonArenaConfirm{this, "ButtonArenaConfirm"};
  Child<Button> BtnMap{this, "BtnMap"};
  Child<Button> BtnHome{this, "BtnHome"};
  Child<Text> AgainEntryNum{this, "AgainEntryNum"};
  Child<Text> nextEntryPay{this, "nextEntryPay"};
  Child<Text> DungeonAgainEntryNum{this, "DungeonAgainEntryNum"};
  Child<Text> ArenaScore{this, "ArenaScore"};
  Child<Text> ArenaMedal{this, "ArenaMedal"};
  Child<Text> LabelAccAddExp{this, "LabelAccAddExp"};
  Child<Text> LabelAccLV{this, "LabelAccLV"};
  Child<Image> Mask{this, "Mask"};
  Child<Image> FillImage{this, "FillImage"};
  Child<Image> HandleImage{this, "HandleImage"};
  Child<Image> HandleImage2{this, "HandleImage2"};
};

}  // namespace UI::View
