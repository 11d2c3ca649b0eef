/*
 * Binds the widgets of the dungeon screens to fields, so that code can use them without looking up
 * nodes by name. Each struct is a GameView, and each field is given that view and a
 * slash-separated path below it. The views in ScriptViews.h derive from four of these structs and
 * add the behaviour. A path has to agree with the node names of the layout, so renaming a node
 * there means changing the string here.
 */
#pragma once
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

// Bindings of dungeons that only scripts use.

namespace UI::View {

struct UIDungeonIslandEnter : GameView {
  Child<Image> BossPic{this, "BossPic"};
  Child<Node> Right{this, "Right"};
  Child<Text> Desc{this, "Right/Desc"};
  Child<Text> Name{this, "Right/Name"};
  // Not to be confused with Rewards in the scroll view, which is the node that
  // DungeonIslandEnter::SetData fills with today's drops.
  Child<Node> _1Rewards{this, "Right/_1Rewards"};
  Child<UIImageClip> KeyImg{this, "Right/KeyImg"};
  Child<Text> TxtKey{this, "Right/TxtKey"};
  Child<Text> TxtEnergy{this, "Right/TxtEnergy"};
  Child<Button> BtnGo{this, "Right/BtnGo"};
  Child<Node> Rewards{this, "Right/Scroll View/Viewport/Rewards"};
  // Bound as a plain node, not as a Button like BtnGo; DungeonIslandEnter passes both to OnTap all
  // the same.
  Child<Node> BtnClose{this, "BtnClose"};
  Child<Button> BtnAdd{this, "Top/Energy/BtnAdd"};
  Child<Text> TotalEnergy{this, "Top/Energy/TotalEnergy"};
  Child<Text> GoldKeyCount{this, "Top/Key/GoldKeyCount"};
  Child<Text> SilverKeyCount{this, "Top/Key/SilverKeyCount"};
  Child<Text> CuKeyCount{this, "Top/Key/CuKeyCount"};
};

struct UIDungeonIslandItem : GameView {
  Child<Text> Title{this, "Title"};
  Child<Image> Bg{this, "Bg"};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<Text> LblDesc{this, "LblDesc"};
  Child<Text> LblTips{this, "LblTips"};
};

struct UIDungeonLevelItem : GameView {
  Child<Text> Title{this, "Title"};
  Child<Text> LblDesc{this, "LblDesc"};
  Child<Node> MuliItem{this, "MuliItem"};
  Child<Image> ItemBg{this, "MuliItem/ItemBg"};
  Child<Node> ItemContent{this, "MuliItem/ItemContent"};
  // The root of one item box. DungeonLevelItem hands this node to BindViewComponent to get a
  // CommonSimpleBox, while the fields that follow reach the parts of the same box directly, so
  // both work on the same nodes.
  Child<Node> CommonSimpleBox{this, "MuliItem/ItemContent/CommonSimpleBox"};
  Child<UIImageClip> ClipBgQuality{this, "MuliItem/ItemContent/CommonSimpleBox/ClipBgQuality"};
  Child<Image> Icon{this, "MuliItem/ItemContent/CommonSimpleBox/Icon"};
  Child<Node> Gray{this, "MuliItem/ItemContent/CommonSimpleBox/Gray"};
  Child<Node> AmountBg{this, "MuliItem/ItemContent/CommonSimpleBox/AmountBg"};
  Child<Text> LabelCount{this, "MuliItem/ItemContent/CommonSimpleBox/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "MuliItem/ItemContent/CommonSimpleBox/ClipQuality"};
  Child<Image> Active{this, "MuliItem/ItemContent/CommonSimpleBox/Active"};
  Child<Image> BtnSub{this, "MuliItem/ItemContent/CommonSimpleBox/BtnSub"};
  Child<Button> BtnFormation{this, "BtnGroup/BtnFormation"};
  Child<Button> BtnGo{this, "BtnGroup/BtnGo"};
};

struct UIDungeonLevelPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> BtnBack{this, "BtnBack"};
  Child<Button> BtnEnergyAdd{this, "Top/BtnEnergyAdd"};
  Child<Button> BtnCoinAdd{this, "Top/BtnCoinAdd"};
  Child<Text> LabelEnergy{this, "Top/LabelEnergy"};
  Child<Text> LabelKey{this, "Top/LabelKey"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
  Child<Text> LblAmount{this, "LblAmount"};
  Child<Text> LblEnergyNeed{this, "LblEnergyNeed"};
};

struct UIDungeonListPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> BtnBack{this, "BtnBack"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// The confirm button lies below DungeonState, while BtnHome and BtnMap lie below ButtonBack, which
// has no field of its own.
struct UIDungeonBattleVictory : GameView {
  Child<Node> Rewards{this, "Rewards"};
  Child<Node> Heros{this, "Heros"};
  Child<Node> DungeonState{this, "DungeonState"};
  Child<Node> ZoneAccExp{this, "ZoneAccExp"};
  Child<Button> BtnHome{this, "ButtonBack/BtnHome"};
  Child<Button> BtnMap{this, "ButtonBack/BtnMap"};
  Child<Button> ButtonDungeonConfirm{this, "DungeonState/ButtonDungeonConfirm"};
  Child<Text> LabelAccAddExp{this, "ZoneAccExp/LabelAccAddExp"};
  Child<Text> LabelAccLV{this, "ZoneAccExp/LabelAccLV"};
  Child<Image> FillImage{this, "ZoneAccExp/Exp/FillImage"};
  Child<Image> HandleImage{this, "ZoneAccExp/Exp/HandleImage"};
  Child<Image> HandleImage2{this, "ZoneAccExp/Exp/HandleImage2"};
};

// DungeonState, its confirm button, BtnHome and BtnMap have the same paths as in
// UIDungeonBattleVictory, so a change to that common part of the layouts concerns both structs.
struct UIDungeonBattleFailure : GameView {
  Child<Text> Desc{this, "ImproveGroup/Icon/Desc"};
  Child<Text> Name{this, "ImproveGroup/Icon/Name"};
  Child<Node> ImproveGroup{this, "ImproveGroup"};
  Child<Node> DungeonState{this, "DungeonState"};
  Child<Button> ButtonDungeonConfirm{this, "DungeonState/ButtonDungeonConfirm"};
  Child<Button> BtnHome{this, "ButtonBack/BtnHome"};
  Child<Button> BtnMap{this, "ButtonBack/BtnMap"};
};

}  // namespace UI::View
