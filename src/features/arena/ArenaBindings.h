/*
 * Ties the fields of the arena's views to nodes of their layouts by path. Each field registers
 * with its view through `this` and names a path from the root of that view, with a slash for each
 * level down. The last part of each path equals the field's name, so a node that is renamed or
 * moved in the layout needs its path changed here. The type in the brackets is the component
 * expected on that node, or Node where only the node itself is used. The structs hold no logic;
 * panels and rows derive from them.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the arena's own screens sit in their layouts.

namespace UI::View {

// The fields follow the groups of the layout: the two balances, the menu, the player's standing,
// the switch between the formations, and the two blocks that belong to them.
struct UIArenaPanel : GameView {
  Child<Node> ImgCoin{this, "Coin/ImgCoin"};
  Child<Text> LabelCoin{this, "Coin/LabelCoin"};
  Child<Button> BtnCoinAdd{this, "Coin/BtnCoinAdd"};
  Child<Node> ImgEnergy{this, "Energy/ImgEnergy"};
  Child<Text> LabelEnergy{this, "Energy/LabelEnergy"};
  Child<Button> BtnEnergyAdd{this, "Energy/BtnEnergyAdd"};
  Child<Button> BtnBack{this, "BtnBack"};

  Child<Button> MenuShop{this, "Menu/MenuShop"};
  Child<Button> MenuRule{this, "Menu/MenuRule"};
  Child<Button> MenuDefenseLog{this, "Menu/MenuDefenseLog"};
  Child<Button> MenuRank{this, "Menu/MenuRank"};
  Child<Button> MenuTierReward{this, "Menu/MenuTierReward"};

  Child<UIImageClip> TierImg{this, "ArenaInfo/TierImg"};
  Child<Text> TxtScore{this, "ArenaInfo/TxtScore"};
  Child<Text> TxtRank{this, "ArenaInfo/TxtRank"};
  Child<Text> TxtChallengeCount{this, "ArenaInfo/TxtChallengeCount"};
  Child<Text> TxtWinCount{this, "ArenaInfo/TxtWinCount"};

  // Parent of the icons, the text and the red mark below, so hiding it hides them all.
  Child<Node> FormationToggle{this, "FormationToggle"};
  Child<Image> DefenseIcon{this, "FormationToggle/DefenseIcon"};
  Child<Image> AttackIcon{this, "FormationToggle/AttackIcon"};
  // The active state of each icon is a node of its own beside the plain one, not another picture
  // of it.
  Child<Node> DefenseIconActive{this, "FormationToggle/DefenseIconActive"};
  Child<Node> AttackIconActive{this, "FormationToggle/AttackIconActive"};
  Child<Text> TxtDeployType{this, "FormationToggle/TxtDeployType"};
  Child<Image> TeamRed{this, "FormationToggle/TeamRed"};

  Child<Node> AttackInfo{this, "AttackInfo"};
  Child<Button> BtnAttackDeploy{this, "AttackInfo/BtnAttackDeploy"};
  Child<Button> BtnMatch{this, "AttackInfo/BtnMatch"};
  // Lies inside the button, so the price moves and disappears with it.
  Child<Text> MatchPay{this, "AttackInfo/BtnMatch/MatchPay"};
  // The layout spells this block with a "c" but the button and the time in it with an "s". The
  // paths must keep both spellings.
  Child<Node> DefenceInfo{this, "DefenceInfo"};
  Child<Button> BtnDefenseDeploy{this, "DefenceInfo/BtnDefenseDeploy"};
  Child<Text> TxtDefenseTime{this, "DefenceInfo/TxtDefenseTime"};
  // Children, not Child: it stands for a group of buttons under one node, while the other fields
  // stand for one widget each.
  Children<Button> SetSkillGroup{this, "SetSkillGroup"};
};

// Binds just the roots of the two sides; what is inside them has no field here.
struct UIArenaMatchPopup : GameView {
  Child<Node> Player{this, "Player"};
  Child<Node> Enemy{this, "Enemy"};
};

struct UIArenaTierPanel : GameView {
  // An Image here, though the node of the same name in UIArenaPanel is a Button, so the two fields
  // can't be swapped.
  Child<Image> BtnBack{this, "BtnBack"};
  // The path passes through "Scroll View", whose space is part of the name.
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// One tier in the list. Its three clips change their pictures by index, and ItemGroup is only a
// parent to put things in.
struct UIArenaTierItem : GameView {
  Child<UIImageClip> BgState{this, "BgState"};
  Child<UIImageClip> ImgState{this, "ImgState"};
  Child<UIImageClip> Icon{this, "Icon"};
  Child<Text> TxtRange{this, "TxtRange"};
  Child<Node> ItemGroup{this, "ItemGroup"};
};

// Serves both directions: the texts for up and down are separate nodes, so the view has to choose
// between them.
struct UIArenaTierChangePopup : GameView {
  Child<Node> EffectParent{this, "EffectParent"};
  Child<Text> Tier{this, "Tier"};
  Child<Text> TextTierUp{this, "TextTierUp"};
  Child<UIImageClip> IconTier{this, "IconTier"};
  Child<Text> TextTierDown{this, "TextTierDown"};
};

struct UIBattleArenaResultPopup : GameView {
  // Parent of the two counts, which disappear together with it.
  Child<Node> GoReward{this, "GoReward"};
  Child<Text> TxtMedalCount{this, "GoReward/TxtMedalCount"};
  Child<Text> TxtPoints{this, "GoReward/TxtPoints"};
  // The four places are single fields with numbers from 0, so code that wants to loop over them
  // must first put them in a list.
  Child<Node> HeroInfoPos0{this, "HeroInfoPositions/HeroInfoPos0"};
  Child<Node> HeroInfoPos1{this, "HeroInfoPositions/HeroInfoPos1"};
  Child<Node> HeroInfoPos2{this, "HeroInfoPositions/HeroInfoPos2"};
  Child<Node> HeroInfoPos3{this, "HeroInfoPositions/HeroInfoPos3"};
  Child<Node> WinEffect{this, "WinEffect"};
  Child<Button> BtnContinue{this, "BtnContinue"};
};

struct UIGlobalRankingPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  // The fields under "Myself" are the player's own line, which stands outside the scroller and
  // does not scroll with the rows.
  Child<UIImageClip> TierImage{this, "Myself/TierImage"};
  Child<Text> TextName{this, "Myself/TextName"};
  Child<Text> TextPoint{this, "Myself/TextPoint"};
  Child<Text> TextRank{this, "Myself/TextRank"};
};

// A row and not a screen, hence the other base. Four of its names also occur in the panel's own
// line, but these paths start at the root of the row.
struct UIGlobalRankingItem : IUIScrollItem {
  Child<UIImageClip> BgImage{this, "BgImage"};
  Child<UIImageClip> TierImage{this, "TierImage"};
  Child<Button> CheckBtn{this, "CheckBtn"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextPoint{this, "TextPoint"};
  Child<Text> TextRank{this, "TextRank"};
};

struct UIDefenseLogPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  // Holds TxtTop, so switching this node switches the text too.
  Child<Node> BlankPanel{this, "BlankPanel"};
  Child<Text> TxtTop{this, "BlankPanel/TxtTop"};
};

struct UIDefenseLogItem : IUIScrollItem {
  Child<UIImageClip> WinOrLose{this, "WinOrLose"};
  Child<Button> RevengeBtn{this, "RevengeBtn"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextLevel{this, "TextLevel"};
  Child<Text> TextPoint{this, "TextPoint"};
  Child<Text> TextDays{this, "TextDays"};
  Child<Node> HeroGrid{this, "HeroGrid"};
  Child<Node> ImageWin{this, "ImageWin"};

  // The portrait is part of the row's layout. Its pieces are bound one by one, and the hair lies a
  // level deeper under Mask, so it follows that node when it is hidden or moved.
  Child<Node> ArenaPlayerTemplate{this, "ArenaPlayerTemplate"};
  Child<Node> SelectObj{this, "ArenaPlayerTemplate/SelectObj"};
  Child<Button> BgCircle{this, "ArenaPlayerTemplate/BgCircle"};
  Child<Image> IconEye{this, "ArenaPlayerTemplate/IconEye"};
  Child<Image> IconFace{this, "ArenaPlayerTemplate/IconFace"};
  Child<Node> Mask{this, "ArenaPlayerTemplate/Mask"};
  Child<Image> IconHair{this, "ArenaPlayerTemplate/Mask/IconHair"};
  Child<UIImageClip> BgClip{this, "ArenaPlayerTemplate/BgClip"};
  Child<UIImageClip> HeadIcon{this, "ArenaPlayerTemplate/HeadIcon"};
};

}  // namespace UI::View
