/*
 * Ties the widgets of the chapter map and its popups to named nodes, so that view classes can use
 * them as typed fields. Each struct is the base for one view, and each field holds a path that
 * starts at that view's own root. The paths are plain strings that the compiler cannot check
 * against the layout, so a node that is renamed or moved there needs the same change here. Child
 * binds one widget, Children a group under one path.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

// Where the widgets of the chapter map sit in their layouts.

namespace UI::View {

// The Area branch carries the map itself: pictures, stages, the dungeon and the hidden stage lie
// side by side in it and so share its scrolling.
struct UIQuestPanel : GameView {
  Child<Image> ImgOcean{this, "ImgOcean"};
  Child<Node> ScrollViewNormal{this, "Bg/ScrollViewNormal"};
  Child<Node> Area{this, "Bg/ScrollViewNormal/Viewport/Area"};
  Child<Node> Imgs{this, "Bg/ScrollViewNormal/Viewport/Area/Imgs"};
  Child<Node> Stages{this, "Bg/ScrollViewNormal/Viewport/Area/Stages"};
  Child<Node> DungeonImg{this, "Bg/ScrollViewNormal/Viewport/Area/DungeonImg"};
  Child<Node> HideImg{this, "Bg/ScrollViewNormal/Viewport/Area/HideImg"};
  Child<Node> ScrollViewBig{this, "Bg/ScrollViewBig"};
  Child<Node> Top{this, "TopBox/Top"};
  // The doubled Top is meant: this node lies in a second Top inside the first, unlike Home and
  // BtnMission, which hang directly below the outer one.
  Child<Button> BtnEnergyAdd{this, "TopBox/Top/Top/BtnEnergyAdd"};
  Child<Text> LabelEnergy{this, "TopBox/Top/Top/LabelEnergy"};
  Child<Node> HomeAnchor{this, "TopBox/Top/HomeAnchor"};
  Child<Image> Home{this, "TopBox/Top/Home"};
  Child<Image> BtnMission{this, "TopBox/Top/BtnMission"};
  // The show and hide anchors lie at the root, outside the boxes they are named after, so moving
  // TopBox does not move them.
  Child<Node> TopHideAnchor{this, "TopHideAnchor"};
  Child<Node> TopShowAnchor{this, "TopShowAnchor"};
  // Each difficulty has the same three parts below its image: a text, a Zhezhao node and a lock. A
  // change to one branch usually has to be repeated in the other two.
  Child<Image> Easy{this, "Model/Easy"};
  Child<Image> Normal{this, "Model/Normal"};
  Child<Image> Infernal{this, "Model/Infernal"};
  Child<Text> TextEasy{this, "Model/Easy/TextEasy"};
  Child<Text> TextNormal{this, "Model/Normal/TextNormal"};
  Child<Text> TextInfernal{this, "Model/Infernal/TextInfernal"};
  Child<Node> ZhezhaoEasy{this, "Model/Easy/ZhezhaoEasy"};
  Child<Node> ZhezhaoNormal{this, "Model/Normal/ZhezhaoNormal"};
  Child<Node> ZhezhaoInfernal{this, "Model/Infernal/ZhezhaoInfernal"};
  Child<Node> LockEasy{this, "Model/Easy/LockEasy"};
  Child<Node> LockNormal{this, "Model/Normal/LockNormal"};
  Child<Node> LockInfernal{this, "Model/Infernal/LockInfernal"};
  Child<Node> ScrollViewIsland{this, "ScrollViewIsland"};
  Child<Node> Content{this, "ScrollViewIsland/Viewport/Content"};
  Child<Node> BottomShowAnchor{this, "BottomShowAnchor"};
  Child<Node> BottomHideAnchor{this, "BottomHideAnchor"};
  Child<Node> StageInfoHideAnchor{this, "StageInfoHideAnchor"};
  Child<Node> StageInfoShowAnchor{this, "StageInfoShowAnchor"};
  Child<Node> SelectStageEffectBak{this, "SelectStageEffectBak"};
  Child<Node> SelectStageEffect{this, "SelectStageEffect"};
  Child<Node> PhotoObj{this, "SelectStageEffect/PhotoObj"};
  Child<Image> BtnPhoto{this, "SelectStageEffect/PhotoObj/BtnPhoto"};
  Child<Image> ImagePhotoBox{this, "SelectStageEffect/PhotoObj/ImagePhotoBox"};
  // Not one of the three Zhezhao nodes under Model: QuestController::ShowRewardView switches this
  // one on while a chest effect plays, and off afterwards.
  Child<Node> Zhezhao{this, "Zhezhao"};
  Child<Node> EffectAnchor{this, "EffectAnchor"};
  Child<Node> ImgCrt{this, "ImgCrt"};
};

struct UIStageBar : GameView {
  Child<UIImageClip> ObjState{this, "ObjState"};
  Children<UIImageClip> Stars{this, "Stars"};
  Child<Image> BossImg{this, "BossImg"};
  Child<Text> StageIndex{this, "StageIndex"};
  Child<Node> ImgCrtAnchor{this, "ImgCrtAnchor"};
};

// Everything here lies below ButtonIcon, so renaming that one node breaks every path of the
// struct.
struct UIIslandItem : GameView {
  Child<Button> ButtonIcon{this, "ButtonIcon"};
  Child<UIImageClip> Icon{this, "ButtonIcon/Icon"};
  Child<Node> Normal{this, "ButtonIcon/Normal"};
  Child<Text> LabelStarCount{this, "ButtonIcon/LabelStarCount"};
  Child<Text> Name{this, "ButtonIcon/Name"};
  Child<Node> Lock{this, "ButtonIcon/Lock"};
};

// The chests are written out as fields numbered 1 to 3, in step with MAX_REWARD in
// BundleRewardView. Another chest would need its node, image and label here as well.
struct UIBundleRewardView : GameView {
  Child<Image> SliderStar{this, "SliderStar"};
  Child<Node> bundle1{this, "bundle1"};
  Child<Node> bundle2{this, "bundle2"};
  Child<Node> bundle3{this, "bundle3"};
  Child<UIImageClip> BundleImage1{this, "bundle1/BundleImage1"};
  Child<UIImageClip> BundleImage2{this, "bundle2/BundleImage2"};
  Child<UIImageClip> BundleImage3{this, "bundle3/BundleImage3"};
  Child<Text> LabelStarCount1{this, "bundle1/LabelStarCount1"};
  Child<Text> LabelStarCount2{this, "bundle2/LabelStarCount2"};
  Child<Text> LabelStarCount3{this, "bundle3/LabelStarCount3"};
  Child<Node> EffectAnchor{this, "EffectAnchor"};
};

struct UIShowBundlePopUp : GameView {
  Child<Text> LabelTip{this, "LabelTip"};
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<Button> BtnClose{this, "BtnClose"};
  // ShowBundlePopUp::ChangeBox picks the picture of this clip by the index of the chest.
  Child<UIImageClip> Box{this, "Box"};
};

struct UIBundleRewardItem : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<Text> Count{this, "Count"};
};

// Holds two layouts in one panel, Normal and Hide, with the buttons shared between them.
// StageName, ChapterDesc, IslandImg and Rewards without a suffix belong to Hide; their twins end
// in Normal.
struct UIStageInfoPanel : GameView {
  Child<Image> BtnClose{this, "BtnClose"};

  Child<Node> Normal{this, "Normal"};
  Child<Text> StageNameNormal{this, "Normal/StageNameNormal"};
  Child<Text> ChapterDescNormal{this, "Normal/ChapterDescNormal"};
  Child<Image> IslandImgNormal{this, "Normal/IslandImgNormal"};
  Children<Image> BuffIcons{this, "Normal/IslandImgNormal/BuffIcons"};
  Children<Text> BuffTexts{this, "Normal/IslandImgNormal/BuffTexts"};
  Child<Button> BtnBuffInfo{this, "Normal/IslandImgNormal/BtnBuffInfo"};
  Child<Node> StarConds{this, "Normal/StarConds"};
  // The space in "Scroll View" is part of the node's name.
  Child<Node> Monsters{this, "Normal/MonsterCont/Scroll View/Viewport/Monsters"};
  Child<Node> RewardsNormal{this, "Normal/RewardCont/Scroll View/Viewport/RewardsNormal"};

  Child<Node> Hide{this, "Hide"};
  Child<Text> StageName{this, "Hide/StageName"};
  Child<Text> ChapterDesc{this, "Hide/ChapterDesc"};
  Child<Image> IslandImg{this, "Hide/IslandImg"};
  Child<Image> HideLevelBg{this, "Hide/HideLevelBg"};
  Child<Node> HiddenMonstersCont{this, "Hide/MonsterCont"};
  Child<Node> HiddenMonsters{this, "Hide/MonsterCont/Scroll View/Viewport/HiddenMonsters"};
  Child<Node> Rewards{this, "Hide/RewardCont/Scroll View/Viewport/Rewards"};
  // This field and the next share one path: here the images are reached one by one, there the node
  // that holds them.
  Children<Image> fragments{this, "Hide/fragments"};
  Child<Node> fragmentsObj{this, "Hide/fragments"};

  Child<Button> BtnTeam{this, "Buttons/BtnTeam"};
  Child<Button> BtnGo{this, "Buttons/BtnGo"};
  Child<Text> LabelGo{this, "Buttons/BtnGo/LabelGo"};
  Child<Node> ImageEntry{this, "Buttons/BtnGo/ImageEntry"};
  Child<Text> EntryPay{this, "Buttons/BtnGo/ImageEntry/EntryPay"};
  Child<Text> RefreshTime{this, "Buttons/BtnGo/RefreshTime"};
  Child<Text> KeyPay{this, "Buttons/BtnGo/KeyPay"};
  // The key picture hangs below the KeyPay text, whereas for energy the EntryPay text hangs below
  // its picture.
  Child<Image> ImageKey{this, "Buttons/BtnGo/KeyPay/ImageKey"};
};

struct UIStarCondItem : GameView {
  Child<UIImageClip> Star{this, "Star"};
  Child<Text> Desc{this, "Desc"};
};

struct UIStageBuffDialog : GameView {
  Child<Image> ImgBoss{this, "ImgBoss"};
  Child<Text> TxtBossName{this, "TxtBossName"};
  Children<Image> BuffIcons{this, "BuffIcons"};
  Children<Text> BuffTexts{this, "BuffTexts"};
  Children<UIImageClip> ImgClips{this, "ImgClips"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnObtain{this, "Buttons/BtnObtain"};
  Child<Button> BtnBattle{this, "Buttons/BtnBattle"};
};

}  // namespace UI::View
