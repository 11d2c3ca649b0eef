/*
 * Ties C++ members to widgets in the layouts of the building popups, the labels over buildings and
 * the mine panel. Each member is a Child that receives its owner and the widget's path, starting
 * at the root of that view. The structs hold no logic: a class such as BuildMinePanel takes one as
 * its view through Shows and then uses the widgets by name. Paths are plain strings, so the
 * compiler cannot notice when a layout node is renamed or moved, and both sides must change
 * together.
 */
#pragma once
#include "features/home/HomeBindings.h"
#include "ui/widgets/UIScroller.h"

// Where the widgets of single buildings sit in their layouts.

namespace UI::View {

/// What a building is, what its next level brings, and what that costs.
struct UIBuildingPopUp : GameView {
  Child<Button> ButtonClose{this, "ButtonClose"};
  // The path repeats the node's name in the layout letter for letter, including the odd spelling
  // and the number in brackets. Correcting it only here would point to a node that does not exist.
  Child<Text> Title{this, "TitileBg (1)/Title"};
  Child<Text> Desc{this, "Desc"};
  Child<Image> ImageBuild{this, "ImageBuild"};
  Child<Text> LevelCurrent{this, "UpgradeDesc/LevelCurrent"};
  Child<Text> LevelNext{this, "UpgradeDesc/LevelNext"};
  Child<Node> TemplateItem{this, "UpgradeDesc/TemplateItem"};
  // Lies inside TemplateItem, so renaming or moving that node in the layout changes this path as
  // well.
  Child<Node> Labels{this, "UpgradeDesc/TemplateItem/Labels"};
  Child<Node> TemplateTag{this, "UpgradeDesc/TemplateTag"};
  Child<Node> TemplateItemBox{this, "UpgradeDesc/TemplateItemBox"};
  Child<Node> TemplateEffectAdd{this, "UpgradeDesc/TemplateEffectAdd"};
  Child<Node> UpgradeDescView{this, "UpgradeDesc/UpgradeDescView"};
  // The node inside the scroll view's viewport, not the view itself. The castle has a separate
  // view and content below, so the two must not be mixed up when filling them.
  Child<Node> Content{this, "UpgradeDesc/UpgradeDescView/Viewport/Content"};
  Child<Node> CastleDescView{this, "UpgradeDesc/CastleDescView"};
  Child<Node> CastleDescContent{this, "UpgradeDesc/CastleDescView/Viewport/CastleDescContent"};
  Child<Node> TempleTemplateItem{this, "UpgradeDesc/TempleTemplateItem"};
  Child<Node> ResourceTemplateItem{this, "UpgradeDesc/ResourceTemplateItem"};
  Child<Text> maxLevel{this, "UpgradeDesc/maxLevel"};
  Child<Button> ButtonBuild{this, "ButtonBuild"};
  // Building and upgrading each have a button with its own time group. The two groups have
  // different names and lie under different buttons, so setting one time does not set the other.
  Child<Node> LeaveTimeGroupBuild{this, "ButtonBuild/LeaveTimeGroupBuild"};
  Child<Text> LeaveTimeBuild{this, "ButtonBuild/LeaveTimeGroupBuild/LeaveTimeBuild"};
  Child<Button> ButtonUpgrade{this, "ButtonUpgrade"};
  Child<Node> LeaveTimeGroup{this, "ButtonUpgrade/LeaveTimeGroup"};
  Child<Text> LeaveTime{this, "ButtonUpgrade/LeaveTimeGroup/LeaveTime"};
  Child<Node> NodeCastleLevel{this, "ResourceNeed/NodeCastleLevel"};
  Child<Text> CastleLv{this, "ResourceNeed/NodeCastleLevel/CastleLv"};
  // Holds only the resource costs. The castle and account levels lie beside it under ResourceNeed,
  // so they are not part of this group.
  Child<Node> ResourceGroup{this, "ResourceNeed/ResourceGroup"};
  Child<Node> NodeGold{this, "ResourceNeed/ResourceGroup/NodeGold"};
  Child<Text> NeedGold{this, "ResourceNeed/ResourceGroup/NodeGold/NeedGold"};
  Child<Node> NodeWood{this, "ResourceNeed/ResourceGroup/NodeWood"};
  Child<Text> NeedWood{this, "ResourceNeed/ResourceGroup/NodeWood/NeedWood"};
  Child<Node> NodeStone{this, "ResourceNeed/ResourceGroup/NodeStone"};
  Child<Text> NeedStone{this, "ResourceNeed/ResourceGroup/NodeStone/NeedStone"};
  Child<Node> NodeFe{this, "ResourceNeed/ResourceGroup/NodeFe"};
  Child<Text> NeedFe{this, "ResourceNeed/ResourceGroup/NodeFe/NeedFe"};
  Child<Node> NodeAccountLevel{this, "ResourceNeed/NodeAccountLevel"};
  Child<Image> PlayerIcon{this, "ResourceNeed/NodeAccountLevel/PlayerIcon"};
  Child<Text> AccountLv{this, "ResourceNeed/NodeAccountLevel/AccountLv"};
  // Sits at the root, outside ResourceNeed, although it also concerns a requirement.
  Child<Node> RequireLvMsg{this, "RequireLvMsg"};
  Child<UIImageClip> LvBg{this, "RequireLvMsg/LvBg"};
  Child<Text> RequireText{this, "RequireLvMsg/RequireText"};
  Child<Button> ButtonRes{this, "ButtonRes"};
  Child<Text> GetResNum{this, "ButtonRes/GetResNum"};
  Child<Image> GetRes{this, "ButtonRes/GetRes"};
};

/// Floats over a building.
struct UIBuildingState : GameView {
  // Carries the lock, ready and work states and the effects. StateUp, point and nameText lie
  // beside it at the root, so they have to be handled separately.
  Child<Node> Bg{this, "Bg"};
  Child<Node> StateLock{this, "Bg/StateLock"};
  Child<Node> StateReady{this, "Bg/StateReady"};
  Child<Node> StateWork{this, "Bg/StateWork"};
  Child<Image> StateCreate{this, "Bg/StateCreate"};
  Child<Image> NewFunction{this, "Bg/NewFunction"};
  Child<Node> EffectParent{this, "Bg/EffectParent"};
  Child<Node> StateUp{this, "StateUp"};
  Child<Node> point{this, "point"};
  // The whole progress display hangs under point, so its image, clip and text all share this
  // prefix.
  Child<Node> Progress{this, "point/Progress"};
  Child<Image> ProgressVal{this, "point/Progress/ProgressVal"};
  Child<UIImageClip> ProgressType{this, "point/Progress/ProgressType"};
  Child<Text> ProgressText{this, "point/Progress/ProgressText"};
  Child<Text> nameText{this, "nameText"};
};

/// Stands below a building.
struct UIBuildingUIName : LumoSDK::UI::IUIScrollItem {
  Child<Text> NameText{this, "NameText"};
  // The red dot and the level are children of the name's text, not its neighbours, so they belong
  // to that node in the layout and their paths run through it.
  Child<Image> RedDot{this, "NameText/RedDot"};
  Child<Text> TextRedDotNum{this, "NameText/RedDot/TextRedDotNum"};
  Child<Node> OneNumImage{this, "NameText/RedDot/OneNumImage"};
  Child<Text> TextLevel{this, "NameText/TextLevel"};
};

// The dialog that asks before a building is removed. BuildingController supplies its texts and
// icon through SetViewInfo once the view has loaded, and closes it unfilled if the building is
// already gone.
struct UIBuildingDestroyDialog : GameView {
  Child<Node> Content{this, "Content"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Text> tile{this, "tile"};
  Child<Image> icon{this, "icon"};
  Child<Text> NameDecs{this, "NameDecs"};
  Child<Button> yesButton{this, "yesButton"};
  Child<Text> BtnText{this, "yesButton/BtnText"};
};

// The view beneath BuildMinePanel. Several paths equal those in UIBuildingPopUp, but they are
// resolved in a layout of their own, so a change to one layout does not carry over to the other.
struct UIBuildMinePanel : GameView {
  Child<Button> ButtonClose{this, "ButtonClose"};
  Child<Text> Title{this, "TitileBg (1)/Title"};
  Child<Text> Desc{this, "Desc"};
  Child<Image> ImageBuild{this, "ImageBuild"};
  Child<Button> SaveBtn{this, "SaveBtn"};
  Child<Button> AutoAssignBtn{this, "AutoAssignBtn"};
  Child<Node> ResourceGroup{this, "ResourceNeed/ResourceGroup"};
  Child<Node> NodeFe{this, "ResourceNeed/ResourceGroup/NodeFe"};
  Child<Text> NeedFe{this, "ResourceNeed/ResourceGroup/NodeFe/NeedFe"};
  Child<Node> NodeWood{this, "ResourceNeed/ResourceGroup/NodeWood"};
  Child<Text> NeedWood{this, "ResourceNeed/ResourceGroup/NodeWood/NeedWood"};
  Child<Node> NodeStone{this, "ResourceNeed/ResourceGroup/NodeStone"};
  Child<Text> NeedStone{this, "ResourceNeed/ResourceGroup/NodeStone/NeedStone"};
  Child<Node> NextIncomeBg{this, "NextIncomeBg"};
  Child<Text> TimeText{this, "NextIncomeBg/TimeText"};
  // The rows have their own struct, UIResourceAllocationItem, whose paths start at the row. That
  // is why nothing below this node is listed here.
  Child<Node> ResourceAllocation{this, "ResourceAllocation"};
};

/// A row of the mine panel.
struct UIResourceAllocationItem : LumoSDK::UI::IUIScrollItem {
  Child<UIImageClip> ImageRes{this, "ImageRes"};
  Child<Text> WoodTitleText{this, "WoodTitleText"};
  // ResourceAllocationItem greys this button and AddBtn through their nodes, each on its own, so
  // one can look disabled while the other does not.
  Child<Button> ReduceBtn{this, "ReduceBtn"};
  Child<Button> AddBtn{this, "AddBtn"};
  Child<Text> CurrentValue{this, "CurrentValue"};
};

// Offers the two kinds that can go on a free plot. The nodes under GoldItem and MeatItem mirror
// each other, so a widget added to one half usually needs its twin in the other.
struct UISelectBuildingPanel : GameView {
  Child<Image> Mask{this, "Mask"};
  Child<Button> BtnBack{this, "BtnBack"};
  Child<Node> GoldItem{this, "GoldItem"};
  Child<Image> GoldIcon{this, "GoldItem/GoldIcon"};
  Child<Node> GoldNew{this, "GoldItem/GoldNew"};
  Child<Text> GoldNewText{this, "GoldItem/GoldNew/GoldNewText"};
  Child<Text> GoldOwn{this, "GoldItem/GoldOwn"};
  Child<Node> GoldActive{this, "GoldItem/GoldActive"};
  Child<Text> GoldMax{this, "GoldItem/GoldMax"};
  Child<Node> MeatItem{this, "MeatItem"};
  Child<Image> MeatIcon{this, "MeatItem/MeatIcon"};
  Child<Node> MeatNew{this, "MeatItem/MeatNew"};
  Child<Text> MeatNewText{this, "MeatItem/MeatNew/MeatNewText"};
  Child<Text> MeatOwn{this, "MeatItem/MeatOwn"};
  Child<Text> MeatMax{this, "MeatItem/MeatMax"};
  Child<Node> MeatActive{this, "MeatItem/MeatActive"};
  // The counts stand under Total, apart from the two items, and do not belong to either half.
  Child<Text> TotalCount{this, "Total/TotalCount"};
  Child<Text> MeatCount{this, "Total/MeatCount"};
  Child<Text> GoldCount{this, "Total/GoldCount"};
};

/// One way to finish sooner.
struct UISpeedBuildingItem : LumoSDK::UI::IUIScrollItem {
  Child<Node> Active{this, "Active"};
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<Image> ImgIcon{this, "ItemGroup/ImgIcon"};
  Child<Node> AmountBg{this, "ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "ItemGroup/ClipQuality"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextDetail{this, "TextDetail"};
  // Finishing, buying and using are separate buttons on the same row. They match the OnFinish,
  // OnBuy and OnUse callbacks that BuildingController attaches to the popup.
  Child<Button> ButtonFinish{this, "ButtonFinish"};
  Child<Button> ButtonBuy{this, "ButtonBuy"};
  Child<Button> ButtonUse{this, "ButtonUse"};
  // The price lies beside the buttons rather than inside ButtonFinish, so it has to be shown or
  // hidden on its own.
  Child<Node> PanelPrice{this, "PanelPrice"};
  Child<Text> TextPrice{this, "PanelPrice/TextPrice"};
};

// The window around the rows of UISpeedBuildingItem, with the progress of whatever is being sped
// up, be it a building or a schedule.
struct UISpeedBuildingPopUp : GameView {
  Child<LumoSDK::UI::UIScroller> ItemScroller{this, "ItemScroller"};
  // A plain node inside ItemScroller. The member above is the scroller component itself, despite
  // the similar names.
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Child<Text> BuildName{this, "TitileBg/BuildName"};
  Child<Button> ButtonClose{this, "ButtonClose"};
  Child<Text> BuildLevel{this, "ProgressGroup/BuildLevel"};
  Child<Image> ImgProgress{this, "ProgressGroup/ImgProgress"};
  Child<Text> LeaveTime{this, "ProgressGroup/LeaveTime"};
};

}  // namespace UI::View
