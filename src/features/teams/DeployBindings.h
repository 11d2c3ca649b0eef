/*
 * Ties typed fields to layout nodes for the deploy panel, its hero and head items, a hero's
 * details and a row of attributes. Each field gets its owner and a path of node names joined by
 * slashes. The paths are plain strings that the compiler cannot check against a layout, so a node
 * renamed or moved there needs the same change here.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the deploy screen sit in their layouts.

namespace UI::View {

struct UIDeployPanel : GameView {
  Child<Node> Bg{this, "Bg"};  // a place for each hero point, with its touch area
  // The number runs through field, place and node alike: ModelClick3 lies under Bg/Pos3.
  Child<Image> ModelClick1{this, "Bg/Pos1/ModelClick1"};
  Child<Image> ModelClick2{this, "Bg/Pos2/ModelClick2"};
  Child<Image> ModelClick3{this, "Bg/Pos3/ModelClick3"};
  Child<Image> ModelClick4{this, "Bg/Pos4/ModelClick4"};
  Child<Image> ModelClick5{this, "Bg/Pos5/ModelClick5"};
  Child<Image> ModelClick6{this, "Bg/Pos6/ModelClick6"};
  Child<Node> canCheckImage{this, "canCheckImage"};
  Child<Node> ImgHero{this, "ImgHero"};
  Child<Image> OverUI{this, "OverUI"};
  Child<Node> Content{this, "HeroList/Scroll View/Viewport/Content"};
  Child<ScrollView> Scroll{this, "HeroList/Scroll View"};
  Child<Image> RightArrow{this, "HeroList/RightArrow"};
  Child<Image> LeftArrow{this, "HeroList/LeftArrow"};
  Child<Button> BtnBattle{this, "BattleOper/BtnBattle"};
  // This text, ImgPay and EntryPay are children of BtnBattle, so moving the button in the layout
  // changes all of their paths.
  Child<UIText> BtnBattleText{this, "BattleOper/BtnBattle/BtnBattleText"};
  Child<UIImageClip> ImgPay{this, "BattleOper/BtnBattle/ImgPay"};
  Child<Text> EntryPay{this, "BattleOper/BtnBattle/EntryPay"};
  Child<Image> BtnBack{this, "BtnBack"};
  Child<Node> Heads{this, "Heads"};
  Child<Node> FormationType{this, "FormationType"};
  Child<UIText> FormationTypeText{this, "FormationType/FormationTypeText"};
};

struct UIDeployHeroItem : GameView {
  Child<Node> Content{this, "Content"};
  Child<Image> IconEye{this, "Content/IconEye"};
  Child<Image> IconFace{this, "Content/IconFace"};
  Child<Image> IconHair{this, "Content/IconHair"};
  Child<Node> SelectImg{this, "Content/SelectImg"};
  Child<UIImageClip> Job{this, "Content/Job"};
  Child<Text> Lv{this, "Content/Lv"};
  Child<Text> Name{this, "Content/Name"};
  Child<Node> JoinImg{this, "Content/JoinImg"};
  // A sibling of Content, not a part of it, unlike the icons and texts above.
  Child<Node> DragObj{this, "DragObj"};
};

struct UIDeployHeadItem : GameView {
  Child<UIImageClip> Job{this, "Job"};
  Child<Text> Name{this, "Name"};
};

struct UIDeployHeroPanel : GameView {
  // Lies beside Box; the fields after Box have paths that lead through it.
  Child<Node> BoxColider{this, "BoxColider"};
  Child<Rect> Box{this, "Box"};
  Child<Node> PrimaryAttr{this, "Box/Scroll View/Viewport/Content/PrimaryAttr"};
  Child<Node> ForeignAttr{this, "Box/Scroll View/Viewport/Content/ForeignAttr"};
  Child<Node> Skills{this, "Box/Scroll View/Viewport/Content/imghead (2)/Skills"};
  Child<Image> Tips{this, "Box/Tips"};
  Child<UIText> LabelSkillDesc{this, "Box/Tips/LabelSkillDesc"};
};

struct UIArmoryHeroAttrItem : IUIScrollItem {
  Child<Node> bottomBg{this, "bottomBg"};
  Child<UIImageClip> Icon{this, "Icon"};
  // One row has room for two pairs of name and value, a primary and a foreign one.
  Child<Text> PrimaryAttrName{this, "PrimaryAttrName"};
  Child<Text> PrimaryAttrValue{this, "PrimaryAttrValue"};
  Child<Text> ForeignAttrName{this, "ForeignAttrName"};
  Child<Text> ForeignAttrValue{this, "ForeignAttrValue"};
};

}  // namespace UI::View
