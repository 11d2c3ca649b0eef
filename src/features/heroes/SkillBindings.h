#pragma once
#include "features/heroes/HeroBindings.h"
#include "features/heroes/shared/HeroSkillFrame.h"

// Where the widgets of skills sit in their layouts.

namespace UI::View {

struct UIHeroSkillItem : Kiv::UI::SkillDragView {
  Child<Image> Selected{this, "Selected"};
  Child<Node> SkillMask{this, "normalSkill/SkillMask"};
  Child<Node> passiveSkillMask{this, "passiveSkill/passiveSkillMask"};
  Child<Image> Lock{this, "Lock"};
  Child<Image> Equiped{this, "Equiped"};
  Child<Node> UnOpen{this, "UnOpen"};
};

struct UIHeroSkillAttrItem : GameView {
  Child<UIImageClip> ImgState{this, "ImgState"};
  Child<Text> TxtShow{this, "ImgState/TxtShow"};
};

struct UICommSkillItem : Kiv::UI::SkillFrameView {
  Child<Image> Selected{this, "Selected"};
  Child<Image> Empty{this, "Empty"};
  Child<Image> Lock{this, "Lock"};
};

struct UIArmoryEquipSkillItem : Kiv::UI::SkillDragView {
  Child<Image> Selected{this, "Selected"};
  Child<Image> Add{this, "Add"};
  Child<Image> passiveSelected{this, "passiveSelected"};
};

struct UIHeroSkillUpgradeItem : Kiv::UI::SkillFrameView {
  Child<Image> Selected{this, "Selected"};
  Child<Node> SkillMask{this, "normalSkill/SkillMask"};
  Child<Node> passiveSkillMask{this, "passiveSkill/passiveSkillMask"};
  Child<Image> passiveSelected{this, "passiveSelected"};
  Child<UIImageClip> AttrImg{this, "AttrImg"};
  Child<Text> desc{this, "desc"};
};

struct UIHeroSkillInfoPanel : Kiv::UI::SkillFrameView {
  UIHeroSkillInfoPanel()
      : SkillFrameView(
            {"SkillInfo/normalSkill", "SkillInfo/normalSkill/Icon", "SkillInfo/normalSkill/bg",
             "SkillInfo/passiveSkill", "SkillInfo/passiveSkill/mask/passiveIcon",
             "SkillInfo/passiveSkill/passiveBg"}) {}

  Child<Node> ImageCd{this, "SkillInfo/ImageCd"};
  Child<Text> cooldownText{this, "SkillInfo/ImageCd/cooldownText"};
  Child<Text> TextName{this, "SkillInfo/TextName"};
  Child<Node> RequireObj{this, "SkillInfo/RequireObj"};
  Child<Node> Content{this, "HeroSkillLevelUpScroll/Viewport/Content"};
  Child<Text> TextDesc{this, "TextDesc"};
  Child<Node> VideoContent{this, "VideoContent"};
  Child<Image> VideoBg{this, "VideoContent/VideoBg"};
  Child<Button> ButtonPlay{this, "VideoContent/ButtonPlay"};
  Child<Node> talentEhanceItemGroup{this, "talentEhanceItemGroup"};
  Child<Node> goldGroup{this, "goldGroup"};
  Child<Text> goldText{this, "goldGroup/goldText"};
  Child<Button> ApplyButton{this, "ApplyButton"};
  Child<Button> EquipButton{this, "EquipButton"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> scrollItemParent{this, "scrollItemParent"};  // a row of the tree, to copy
  Child<Node> skillLineNode{this, "skillLineNode"};        // a line in it
  Child<Button> skillLine{this, "skillLineNode/skillLine"};
};

struct UIHeroSkillShowPanel : UIHeroHead {
  Child<UIImageClip> ImgOccLevel{this, "SafeArea/HeroInfo/ImgOccLevel"};
  Child<Node> Content{this, "SafeArea/RightPanel/HeroIconScrollPanel/Viewport/Content"};
  Child<Node> heroSkillPanel{this, "SafeArea/RightPanel/heroSkillPanel"};
  Child<Node> heroAttributePanel{this, "SafeArea/RightPanel/heroAttributePanel"};  // holds attr1 to attr7
  Child<Node> heroIconSelectEffect{this, "SafeArea/RightPanel/heroIconSelectEffect"};
  Child<Node> SkillTreeNode{this, "SafeArea/SkillTreeNode"};
  Child<Button> closeBtn{this, "SafeArea/closeBtn"};
};

// Bindings that only scripts use.

struct UIArmorySkillInfo : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  Child<Text> SkillName{this, "SkillText/SkillName"};
  Child<Text> SkillDesc{this, "SkillText/SkillDesc"};
  Child<Node> SkillUpgradeDescGroup{this, "ItemScroller/SkillUpgradeDescGroup"};
  Child<Node> SkillUpgradeItemGroup{this, "SkillUpgradeItemGroup"};
  Child<UIImageClip> ClipQuality{this, "SkillUpgradeItemGroup/CommonItemBox/ClipQuality"};
  Child<Image> ImgIcon{this, "SkillUpgradeItemGroup/CommonItemBox/ImgIcon"};
  Child<Image> ImgStar{this, "SkillUpgradeItemGroup/CommonItemBox/ImgStar"};
  Child<Text> LabelStar{this, "SkillUpgradeItemGroup/CommonItemBox/LabelStar"};
  Child<Text> LabelLevel{this, "SkillUpgradeItemGroup/CommonItemBox/LabelLevel"};
  Child<Text> LabelCount{this, "SkillUpgradeItemGroup/CommonItemBox/LabelCount"};
  Child<Text> LabelNeedCount{this, "SkillUpgradeItemGroup/CommonItemBox/LabelNeedCount"};
  Child<Node> Gold{this, "Gold"};
  Child<UIImageClip> CurrencyType{this, "Gold/CurrencyType"};
  Child<Text> LabelPrice{this, "Gold/LabelPrice"};
  Child<Button> ButtonUpgrade{this, "ButtonUpgrade"};
  Child<Node> SkillAnchor{this, "SkillAnchor"};
};

struct UIArmorySkillPanel : GameView {
  Child<Text> TextName{this, "Desc/TextName"};
  Child<Text> TextDesc{this, "Desc/TextDesc"};
  Child<Text> TextLock{this, "Desc/TextLock"};
  Child<Node> VideoContent{this, "VideoContent"};
  Child<Image> VideoBg{this, "VideoContent/VideoBg"};
  Child<Button> ButtonPlay{this, "VideoContent/ButtonPlay"};
  Child<Image> ShowSkillIcon{this, "ShowSkill/ShowSkillIcon"};
  Child<Node> ImageCd{this, "ShowSkill/ImageCd"};
  Child<Text> cooldownText{this, "ShowSkill/ImageCd/cooldownText"};
  Child<Node> EquipAnchor0{this, "EquipSkills/EquipAnchor0"};
  Child<Image> AttackIcon{this, "EquipSkills/EquipAnchor0/Attack/AttackIcon"};
  Child<Button> AttackBg{this, "EquipSkills/EquipAnchor0/Attack/AttackBg"};
  Child<Node> EquipAnchor1{this, "EquipSkills/EquipAnchor1"};
  Child<Node> EquipAnchor2{this, "EquipSkills/EquipAnchor2"};
  Child<Node> EquipAnchor3{this, "EquipSkills/EquipAnchor3"};
  Child<Node> ShowTipsAnchor{this, "ShowTipsAnchor"};
  Child<Node> Skills{this, "Skills"};
  Child<Button> EquipButton{this, "EquipButton"};
  Child<Button> HeroButton{this, "HeroButton"};
  Child<Node> FirstRow{this, "Scroll View/Viewport/Content/FirstRow"};
  Child<Node> Line1{this, "Scroll View/Viewport/Content/Line1"};
  Child<Node> Line2{this, "Scroll View/Viewport/Content/Line2"};
  Child<Node> Line3{this, "Scroll View/Viewport/Content/Line3"};
  Child<Text> SkillTree1Text{this, "SkillTree1Text"};
  Child<Text> SkillTree2Text{this, "SkillTree2Text"};
  Child<Text> SkillTree3Text{this, "SkillTree3Text"};
  Child<Button> RemoveButton{this, "RemoveButton"};
  Child<Button> LockButton{this, "LockButton"};
  Child<Button> ReqlevelButton{this, "ReqlevelButton"};
  Child<Text> ReqText{this, "ReqlevelButton/ReqText"};
  Child<Image> Selected{this, "Selected"};
  Child<Button> UnEquipButton{this, "UnEquipButton"};
  Child<Node> ctlIcon{this, "ctlIcon"};
};

}  // namespace UI::View

namespace UI::Template {

/// Also holds the places "treeNode1_1" to "treeNode4_1" and the lines between them.
struct UIHeroSkillTreePanel : GameView {
  Child<Node> jobSubTypeBtn1{this, "jobSubTypeBtn1"};
  Child<Node> jobSubTypeBtn2{this, "jobSubTypeBtn2"};
  Child<Node> jobSubTypeBtn3{this, "jobSubTypeBtn3"};
};

}  // namespace UI::Template
