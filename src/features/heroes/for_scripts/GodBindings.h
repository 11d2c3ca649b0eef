#pragma once
#include "features/heroes/HeroBindings.h"

// Where the widgets of the god screens sit in their layouts. Scripts fill them.

namespace UI::View {

/// The frame of the god screens.
struct UISummonGodPopUp : GameView {
  Child<Image> BackGround{this, "BackGround"};
  Children<UIToggle> ToggleGroup{this, "ToggleGroup"};
  Child<Node> Other{this, "Other"};
  Child<Node> AvatarImg{this, "Other/AvatarImg"};
  Child<UIImageClip> GodIcon{this, "Other/Head/GodIcon"};
  Child<Text> LabelName{this, "Other/Head/LabelName"};
  Child<Image> ExpVal{this, "Other/Head/ExpVal"};
  Child<Text> LabelLv{this, "Other/Head/LabelLv"};
  Child<Node> BtnRight{this, "Other/BtnRight"};
  Child<Node> BtnLeft{this, "Other/BtnLeft"};
  Child<Node> GodInfoPos{this, "Other/GodInfoPos"};
  Child<Node> GodUpgradePos{this, "Other/GodUpgradePos"};
  Child<Node> GodSkillPos{this, "Other/GodSkillPos"};
  Child<Button> BtnClose{this, "BtnClose"};
};

/// All gods, with what shortens their rest.
struct UIGodBriefPanel : GameView {
  Child<Node> GodParent{this, "GodParent"};
  Child<Text> CommonCDItemCount{this, "TopCommonItem/CommonCDItemCount"};
  Child<Text> God1CDItemCount{this, "TopCommonItem (1)/God1CDItemCount"};
  Child<Text> God2CDItemCount{this, "TopCommonItem (2)/God2CDItemCount"};
  Child<Text> God3CDItemCount{this, "TopCommonItem (3)/God3CDItemCount"};
};

/// A god, in one of four states.
struct UIGodBriefItem : GameView {
  Child<Image> Icon{this, "Mask/Icon"};
  Child<Text> GodName{this, "GodName"};
  Child<Text> Desc{this, "Desc"};
  Child<Node> StateNormal{this, "StateNormal"};
  Child<Text> CDTime{this, "StateNormal/CDTime"};
  Child<Node> CommonCDItem{this, "StateNormal/CommonCDItem"};
  Child<Node> SpecialCDItem{this, "StateNormal/SpecialCDItem"};
  Child<Node> StateLockLevel{this, "StateLockLevel"};
  Child<Text> LockLevelLabel1{this, "StateLockLevel/LockLevelLabel1"};
  Child<Node> StateLockLevelOrGem{this, "StateLockLevelOrGem"};
  Child<Text> LockLevelLabel2{this, "StateLockLevelOrGem/LockLevelLabel2"};
  Child<Text> GemLabel{this, "StateLockLevelOrGem/GemLabel"};
  Child<Button> GemUnlock{this, "StateLockLevelOrGem/GemUnlock"};
  Child<Node> StateLockActive{this, "StateLockActive"};
  Child<Button> LevelUnlock{this, "StateLockActive/LevelUnlock"};
  Child<Node> LastTime{this, "LastTime"};
  Child<Text> LastTimeLabel{this, "LastTime/LastTimeLabel"};
};

/// What a god can do.
struct UIGodInfoPanel : GameView {
  Child<Text> GodDesc{this, "GodDesc"};
  Child<Text> LabelATk{this, "Image (1)/LabelATk"};
  Child<Text> LabelHp{this, "Image (1)/LabelHp"};
  Child<Text> LabelArm{this, "Image (1)/LabelArm"};
  Child<Text> LabelSpd{this, "Image (1)/LabelSpd"};
  Child<Text> CDTime{this, "Image (2)/CDTime"};
  Child<Node> Skills{this, "Image (3)/Skills"};
  Child<Image> Tips{this, "Tips"};
  Child<Text> LabelSkillDesc{this, "Tips/LabelSkillDesc"};
};

/// A god now and at his next level.
struct UIGodUpgradePanel : GameView {
  Child<Text> LabelLvl{this, "Attr/Head/LabelLvl"};
  Child<Text> LabelUpLvl{this, "Attr/Head/LabelUpLvl"};
  Child<Text> LabelATk{this, "Attr/LabelATk"};
  Child<Text> LabelHp{this, "Attr/LabelHp"};
  Child<Text> LabelArm{this, "Attr/LabelArm"};
  Child<Text> LabelSpd{this, "Attr/LabelSpd"};
  Child<Text> LabelUpATk{this, "Attr/LabelUpATk"};
  Child<Text> LabelUpHp{this, "Attr/LabelUpHp"};
  Child<Text> LabelUpArm{this, "Attr/LabelUpArm"};
  Child<Text> LabelUpSpd{this, "Attr/LabelUpSpd"};
  Child<Image> ImgProgress{this, "Exp/ImgProgress"};
  Child<Text> LabelExp{this, "Exp/LabelExp"};
  Child<Node> UpgradeItem{this, "Upgrade/UpgradeItem"};
  Child<Node> MaxLevel{this, "MaxLevel"};
  Child<Text> tesss{this, "MaxLevel/tesss"};
};

/// An item that a god learns from.
struct UIGodExpItem : GameView {
  Child<Node> ItemPos{this, "ItemPos"};
  Child<Text> LabelName{this, "LabelName"};
  Child<Text> LabelExp{this, "LabelExp"};
};

/// The skills of a god.
struct UIGodSkillPanel : GameView {
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

/// A skill, and what opens it.
struct UIGodSkillItem : GameView {
  Child<Image> SkillIcon{this, "Skill/SkillIcon"};
  Child<Node> Lock{this, "Skill/Lock"};
  Child<Node> Table{this, "Table"};
  Child<Text> SkillDesc{this, "Table/SkillDesc"};
  Child<Text> UnlockText{this, "Table/UnlockText"};
  Child<Node> ItemGroup{this, "Table/ItemGroup"};
  Child<Image> ImgIcon{this, "Table/ItemGroup/ImgIcon"};
  Child<Node> AmountBg{this, "Table/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "Table/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "Table/ItemGroup/ClipQuality"};
  Child<Button> BtnUnlock{this, "Table/ItemGroup/BtnUnlock"};
};

}  // namespace UI::View
