/*
 * Maps the widgets of the hero head and of the player card to typed members, each found by its
 * path below the view's node. ArenaPlayer and CheckRankInfoPanel build on these structs and decide
 * what is shown. The strings have to follow the node names in the layouts.
 */
#pragma once
#include "ui/common.h"

// Where the widgets sit in the layouts that the arena shares with other features.

namespace UI::View {

struct UIArenaPlayer : GameView {
  Child<Node> SelectObj{this, "SelectObj"};
  Child<Button> BgCircle{this, "BgCircle"};
  Child<Image> IconEye{this, "IconEye"};
  Child<Image> IconFace{this, "IconFace"};
  Child<Node> Mask{this, "Mask"};
  // The hair lies under Mask, unlike the eyes and the face, so switching Mask off hides the hair
  // alone.
  Child<Image> IconHair{this, "Mask/IconHair"};
  Child<UIImageClip> BgClip{this, "BgClip"};
  // May be missing from a layout, so test it before use.
  Child<Node> NpcBg{this, "NpcBg"};
  Child<UIImageClip> HeadIcon{this, "HeadIcon"};
};

struct UICheckRankInfoPanel : GameView {
  Child<Image> Bg{this, "Image (1)/Bg"};
  Child<RawImage> AvatarShowcase{this, "AvatarShowcase"};
  Child<Button> CloseBtn{this, "CloseBtn"};
  Child<Node> CommHeroInfoHud{this, "CommHeroInfoHud"};
  Child<Image> ImgExp{this, "CommHeroInfoHud/ImgExp"};
  Child<Text> LabelHeroLevel{this, "CommHeroInfoHud/LabelHeroLevel"};
  Child<Text> LabelHeroName{this, "CommHeroInfoHud/LabelHeroName"};
  Child<Image> ImageJob{this, "CommHeroInfoHud/ImageJob"};
  Child<Text> JobDesc{this, "CommHeroInfoHud/JobDesc"};
  // A single marker for the whole row: it is moved under the SelectObj of the chosen head.
  Child<Node> SelectEffect{this, "SelectEffect"};

  Child<Node> EquipSlots{this, "EquipSlots"};
  Child<Node> Slot_Weapon{this, "EquipSlots/Slot_Weapon"};
  Child<Node> Slot_Head{this, "EquipSlots/Slot_Head"};
  Child<Node> Slot_Hand{this, "EquipSlots/Slot_Hand"};
  Child<Node> Slot_Body{this, "EquipSlots/Slot_Body"};
  Child<Node> Slot_Feet{this, "EquipSlots/Slot_Feet"};

  Child<Node> HeroContent{this, "HeroContent"};
  Child<Text> Textlevel{this, "Textlevel"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextPoint{this, "TextPoint"};

  // LookState and InviteState exclude each other: the card shows the first for looking at a player
  // and the second for answering his invitation. Each has its own button group, which is switched
  // along with it.
  Child<Node> LookState{this, "LookState"};
  Child<Node> SKills{this, "LookState/SKills"};
  Child<Button> DeleteBtn{this, "LookState/BtnGroup/DeleteBtn"};
  Child<Button> SparBtn{this, "LookState/BtnGroup/SparBtn"};
  Child<Button> AddBtn{this, "LookState/BtnGroup/AddBtn"};

  Child<Node> Pos{this, "Pos"};
  // The number in the name is the guard slot's index in the player's data, which counts from 1.
  Child<UIImageClip> GuardPos1{this, "Pos/GuardPos1"};
  Child<UIImageClip> GuardPos2{this, "Pos/GuardPos2"};
  Child<UIImageClip> GuardPos3{this, "Pos/GuardPos3"};
  Child<UIImageClip> GuardPos4{this, "Pos/GuardPos4"};
  Child<UIImageClip> GuardPos5{this, "Pos/GuardPos5"};
  Child<UIImageClip> GuardPos6{this, "Pos/GuardPos6"};

  // The box that explains a skill while its cell is pressed; it is moved to stand by that cell.
  Child<Node> ZoneTips{this, "ZoneTips"};
  Child<Text> SkillDesc{this, "ZoneTips/Image/SkillDesc"};
  Child<Text> SkillName{this, "ZoneTips/SkillName"};
  Child<Text> SkillType{this, "ZoneTips/SkillType"};

  Child<Node> InviteState{this, "InviteState"};
  Child<Button> ConfirmBtn{this, "InviteState/BtnGroup/ConfirmBtn"};
  Child<Button> CancelBtn{this, "InviteState/BtnGroup/CancelBtn"};
};

}  // namespace UI::View
