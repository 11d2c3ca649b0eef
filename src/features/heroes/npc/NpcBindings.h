#pragma once
#include "features/heroes/HeroBindings.h"

// Where the widgets of the NPC screens sit in their layouts.

namespace UI::View {

struct UINPCPanel : GameView {
  Child<Button> closeBtn{this, "closeBtn"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
};

struct UINPCUnlockItem : IUIScrollItem {
  Child<Image> npcClickImg{this, "npcClickImg"};
  Child<Image> mainImg{this, "mainImg"};
  Child<Image> lockImg{this, "lockImg"};
  Child<Text> npcName{this, "npcName"};
  Child<Node> bg1{this, "bg1"};
  Child<Text> descText{this, "bg1/descScroll/Viewport/Content/descText"};
  Child<Node> bg2{this, "bg2"};  // holds SkillImg1 to 3
  Child<Image> SkillImg1{this, "bg2/SkillImg1"};
  Child<Image> SkillImg2{this, "bg2/SkillImg2"};
  Child<Image> SkillImg3{this, "bg2/SkillImg3"};
  Child<Button> conditionBg{this, "conditionBg"};
  Child<UIImageClip> conditionImg{this, "conditionBg/conditionImg"};
  Child<Text> conditionText{this, "conditionBg/conditionText"};
  Child<Button> BtnReceive{this, "BtnReceive"};
};

struct UINPCModelDetailPanel : GameView {
  Child<RawImage> Avatar{this, "Avatar"};
  Child<Node> LeftPanel{this, "LeftPanel"};
  Child<Node> weaponParent{this, "LeftPanel/weaponParent"};
  Child<Text> TxtWeapon{this, "LeftPanel/ImageWeapon/TxtWeapon"};
  Child<Text> TxtNPCName{this, "LeftPanel/ImageName/TxtNPCName"};
  Child<Node> RightPanel{this, "RightPanel"};
  Child<Text> TxtNPCDesc{this, "RightPanel/ImageInfo/descScroll/Viewport/Content/TxtNPCDesc"};
  Children<UIImageClip> AttackGroup{this, "RightPanel/ImageAttrValue/Image (1)/AttackGroup"};
  Children<UIImageClip> HpGroup{this, "RightPanel/ImageAttrValue/Image (3)/HpGroup"};
  Children<UIImageClip> DefenceGroup{this, "RightPanel/ImageAttrValue/Image (4)/DefenceGroup"};
  Children<UIImageClip> SpeedGroup{this, "RightPanel/ImageAttrValue/Image (5)/SpeedGroup"};
  Child<Node> ImageSkill{this, "RightPanel/ImageSkill"};
  Child<Image> ImgSkillBg{this, "RightPanel/ImageSkill/ImgSkillBg"};
  Child<Image> SkillImg1{this, "RightPanel/ImageSkill/SkillImg1"};
  Child<Image> SkillImg2{this, "RightPanel/ImageSkill/SkillImg2"};
  Child<Image> SkillImg3{this, "RightPanel/ImageSkill/SkillImg3"};
  Child<Node> JobDesc{this, "RightPanel/ImageSkill/JobDesc"};
  Child<Text> TxtSkillName{this, "RightPanel/ImageSkill/JobDesc/TxtSkillName"};
  Child<Text> TxtSkillDesc{this, "RightPanel/ImageSkill/JobDesc/TxtSkillDesc"};
  Child<Button> conditionBg{this, "RightPanel/conditionBg"};
  Child<UIImageClip> conditionImg{this, "RightPanel/conditionBg/conditionImg"};
  Child<Text> conditionText{this, "RightPanel/conditionBg/conditionText"};
  Child<Button> BtnReceive{this, "RightPanel/BtnReceive"};
  Child<Button> closeBtn{this, "closeBtn"};
};

struct UINPCObtainSuccessPanel : GameView {
  Child<Node> effectNode{this, "effectNode"};
  Child<Image> mainImg{this, "mainImg"};
  Child<Text> nameText{this, "nameText"};
  Child<Button> BtnConfirm{this, "BtnConfirm"};
  Child<Button> BtnCheck{this, "BtnCheck"};
};

struct UINpcObtainTips : GameView {
  Child<Button> BtnClose{this, "Frame/BtnClose"};
  Child<Image> NpcIcon{this, "Frame/NpcIconBg/NpcIcon"};
  Child<Text> TxtName{this, "Frame/NpcIconBg/TxtName"};
  Child<Button> BtnCheckOut{this, "Frame/BtnCheckOut"};
};

}  // namespace UI::View
