/*
 * Ties the widgets of the tower's screens to C++ members. Each struct stands for one layout, and
 * each member gets the view itself and a path, with slashes leading from parent to child. Classes
 * such as PagodaRankingPanel derive from these structs and use the members as widgets. The
 * compiler can't check the paths, so they must change together with the layout, odd spellings and
 * spaces included.
 */
#pragma once
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

// Where the widgets of the climbing tower sit in their layouts.

namespace UI::View {

// Floors sit below PagodaLevelAni and the details below PagodaInfoAni, so either branch can move
// as a whole; the menu buttons, coins and gems stay outside both.
struct UIClimbingTowerPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> TowerLevelItem0{this, "PagodaLevelAni/TowerLevels/TowerLevelItem0"};
  Child<Node> TowerLevelItem1{this, "PagodaLevelAni/TowerLevels/TowerLevelItem1"};
  Child<Node> TowerLevelItem2{this, "PagodaLevelAni/TowerLevels/TowerLevelItem2"};
  Child<Node> TowerLevelItem3{this, "PagodaLevelAni/TowerLevels/TowerLevelItem3"};
  // Lies inside the first floor's item, so it moves and hides with TowerLevelItem0.
  Child<Node> ReviceReward{this, "PagodaLevelAni/TowerLevels/TowerLevelItem0/ReviceReward"};
  Child<Node> ItemContent{this, "PagodaInfoAni/Scroll View/Viewport/ItemContent"};
  Child<Node> MonsterHeadBgs{this, "PagodaInfoAni/MonsterHeadBgs"};
  Child<Button> BtnTeam{this, "PagodaInfoAni/BtnTeam"};
  Child<Button> BtnGo{this, "PagodaInfoAni/BtnGo"};
  // From here to ImageKey everything lies inside BtnGo, so switching the button off takes its
  // label and prices with it.
  Child<Text> LabelGo{this, "PagodaInfoAni/BtnGo/LabelGo"};
  Child<Node> ImageEntry{this, "PagodaInfoAni/BtnGo/ImageEntry"};
  Child<Text> EntryPay{this, "PagodaInfoAni/BtnGo/EntryPay"};
  Child<Text> KeyPay{this, "PagodaInfoAni/BtnGo/KeyPay"};
  Child<Image> ImageKey{this, "PagodaInfoAni/BtnGo/ImageKey"};
  Child<Image> LevelBg{this, "PagodaInfoAni/LevelBg"};
  // Children binds a group below one path, where Child binds a single widget. Nothing here links
  // an icon to its text but their order.
  Children<Image> BuffIcons{this, "PagodaInfoAni/LevelBg/BuffIcons"};
  Children<Text> BuffTexts{this, "PagodaInfoAni/LevelBg/BuffTexts"};
  Child<Button> BtnBuffInfo{this, "PagodaInfoAni/LevelBg/BtnBuffInfo"};
  Child<Button> MenuShop{this, "MenuShop"};
  Child<Button> MenuRule{this, "MenuRule"};
  Child<Button> MenuRank{this, "MenuRank"};
  Child<Button> MenuHome{this, "MenuHome"};
  Child<Node> ImgCoin{this, "Coin/ImgCoin"};
  Child<Text> LabelCoin{this, "Coin/LabelCoin"};
  Child<Button> BtnCoinAdd{this, "Coin/BtnCoinAdd"};
  Child<Node> ImgGem{this, "Gem/ImgGem"};
  Child<Text> LabelGem{this, "Gem/LabelGem"};
  Child<Button> BtnGemAdd{this, "Gem/BtnGemAdd"};
  Child<Text> TextTime{this, "Image/TextTime"};
  Child<Button> BtnRevice{this, "BtnRevice"};
};

struct UIClimbingTowerChooseBuffPop : GameView {
  Child<Button> BtnChoose{this, "BtnChoose"};
  Child<Node> BuffGrid{this, "BuffGrid"};
};

// A cell and not a screen, as the base class shows; its paths start at the cell's own root.
struct UIChooseBuffItem : IUIScrollItem {
  Child<Button> BtnSelect{this, "BtnSelect"};
  Child<Image> BuffIcon{this, "BuffIcon"};
  Child<Text> TextDesc{this, "TextDesc"};
  Child<Node> ImageQuatity{this, "ImageQuatity"};
  Child<Text> TextQuatity{this, "ImageQuatity/TextQuatity"};
  Child<UIImageClip> QuatityClip{this, "ImageQuatity/QuatityClip"};
  Child<Node> Select{this, "Select"};
};

struct UIPagodaRankingPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  // PagodaRankingPanel fills the list through ItemScroller, not through this node inside it.
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Child<UIImageClip> TierImage{this, "Myself/TierImage"};
  Child<Text> TextName{this, "Myself/TextName"};
  Child<Text> TextPoint{this, "Myself/TextPoint"};
  Child<Text> TextRank{this, "Myself/TextRank"};
};

// PagodaRankingItem builds on this and is the prototype given to ItemScroller. The paths start at
// the row, so the same ones serve every row.
struct UIPagodaRankingItem : IUIScrollItem {
  Child<UIImageClip> BgImage{this, "BgImage"};
  Child<UIImageClip> TierImage{this, "TierImage"};
  Child<Button> CheckBtn{this, "CheckBtn"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextPoint{this, "TextPoint"};
  Child<Text> TextRank{this, "TextRank"};
};

struct UIClimbingTowerDeployPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  // Six places, numbered from 1 in both the parent and the image, so an index that starts at 0
  // needs one added.
  Child<Image> ModelClick1{this, "Bg/Pos1/ModelClick1"};
  Child<Image> ModelClick2{this, "Bg/Pos2/ModelClick2"};
  Child<Image> ModelClick3{this, "Bg/Pos3/ModelClick3"};
  Child<Image> ModelClick4{this, "Bg/Pos4/ModelClick4"};
  Child<Image> ModelClick5{this, "Bg/Pos5/ModelClick5"};
  Child<Image> ModelClick6{this, "Bg/Pos6/ModelClick6"};
  Child<Node> canCheckImage{this, "canCheckImage"};
  Child<Image> OverUI{this, "OverUI"};
  Child<Node> ImgHero{this, "ImgHero"};
  Child<Node> Content{this, "HeroList/Scroll View/Viewport/Content"};
  Child<Image> RightArrow{this, "HeroList/RightArrow"};
  Child<Image> LeftArrow{this, "HeroList/LeftArrow"};
  Child<Button> BtnBattle{this, "BattleOper/BtnBattle"};
  Child<Text> BtnBattleText{this, "BattleOper/BtnBattle/BtnBattleText"};
  // The price text lies in this image and the image in the button, so hiding ImgPay hides the
  // price but leaves BtnBattleText.
  Child<UIImageClip> ImgPay{this, "BattleOper/BtnBattle/ImgPay"};
  Child<Text> EntryPay{this, "BattleOper/BtnBattle/ImgPay/EntryPay"};
  Child<Button> BtnBack{this, "BtnBack"};
  Child<Button> BtnHeal{this, "BtnHeal"};
  Child<Button> BtnBuffCheck{this, "BtnBuffCheck"};
  Child<Node> Heads{this, "Heads"};
  Child<Node> FormationType{this, "FormationType"};
  Child<Text> FormationTypeText{this, "FormationType/FormationTypeText"};
};

struct UIClimbingTowerDeployHeroItem : GameView {
  Child<Node> Content{this, "Content"};
  Child<Image> IconEye{this, "Content/IconEye"};
  Child<Image> IconFace{this, "Content/IconFace"};
  Child<Image> IconHair{this, "Content/IconHair"};
  Child<Node> SelectImg{this, "Content/SelectImg"};
  Child<UIImageClip> Job{this, "Content/Job"};
  Child<Text> Lv{this, "Content/Lv"};
  Child<Text> Name{this, "Content/Name"};
  Child<Node> JoinImg{this, "Content/JoinImg"};
  Child<Image> HpBar{this, "Content/HpBar"};
  // Sits beside Content, not in it, so it can move without the rest of the card.
  Child<Node> DragObj{this, "DragObj"};
};

}  // namespace UI::View
