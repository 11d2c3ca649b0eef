/*
 * Ties the parts of each view's layout to typed members, so that code reaches a node through a
 * member instead of searching for it. Each member gets the view itself and a path, in which a
 * slash steps down to a nested node. The structs hold no behaviour; classes such as
 * ArmorySocketItem derive from some of them and fill them. The path strings are the contract with
 * the layouts: a node renamed or moved there needs its string changed here, while the member name
 * can stay.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"

// Bindings that only scripts use: sockets and jewels, recalibration, details.

namespace UI::View {

// The parts hang under separate groups: four anchors lie in EquipTree, while EquipTreeMax has one
// of its own. StateSecond and NoShowPanel also hold their own parts, so a part moved to another
// group needs a new path.
struct UIEquipUpgradeDetailPanel : IUIScrollItem {
  Child<Node> EquipTree{this, "EquipTree"};
  Child<Node> CurrentAnchor{this, "EquipTree/CurrentAnchor"};
  Child<Node> UpOneAnchor{this, "EquipTree/UpOneAnchor"};
  Child<Node> UpTwoAnchor{this, "EquipTree/UpTwoAnchor"};
  Child<Node> UpThreeAnchor{this, "EquipTree/UpThreeAnchor"};
  Child<Node> EquipTreeMax{this, "EquipTreeMax"};
  Child<Node> CurrentMaxAnchor{this, "EquipTreeMax/CurrentMaxAnchor"};
  Child<Node> BaseAttrGrid{this, "BaseAttrGrid"};
  Child<Text> CurrentLv{this, "CurrentLv"};
  Child<Text> NextLv{this, "NextLv"};
  Child<Text> HeroName{this, "HeroName"};
  Child<Text> LevelRequire{this, "LevelRequire"};
  Child<Button> BtnUpgrade{this, "BtnUpgrade"};
  Child<Node> StateSecond{this, "StateSecond"};
  // Material is a step in the path without a member of its own. Gold lies directly under
  // StateSecond, outside it.
  Child<Node> itemEquip{this, "StateSecond/Material/itemEquip"};
  Child<Node> item1{this, "StateSecond/Material/item1"};
  Child<Node> item2{this, "StateSecond/Material/item2"};
  Child<Text> Gold{this, "StateSecond/Gold"};
  Child<Node> NoShowPanel{this, "NoShowPanel"};
  Child<Text> TextTips{this, "NoShowPanel/TextTips"};
  // Bound as a Node, and BtnIllu below as an Image, so neither member gives access to a Button as
  // BtnUpgrade does.
  Child<Node> BtnQuest{this, "NoShowPanel/BtnQuest"};
  Child<Image> BtnIllu{this, "BtnIllu"};
};

// NotSelect and IsSelect are sibling groups with their own parts. EquipAnchor, ItemScroller and
// BtnClose lie outside both, so switching either group leaves them as they are.
struct UIEquipmentRecalibrate : GameView {
  Child<Image> bg_left{this, "Background/bg_left"};
  Child<Node> EquipAnchor{this, "EquipAnchor"};
  Child<Node> NotSelect{this, "NotSelect"};
  Child<Node> bg_notselect{this, "NotSelect/bg_notselect"};
  Child<Node> bg_notselect1{this, "NotSelect/bg_notselect1"};
  Child<Text> Text_ToSelect{this, "NotSelect/Text_ToSelect"};
  Child<Node> IsSelect{this, "IsSelect"};
  Child<Image> bg_name{this, "IsSelect/bg_name"};
  Child<Text> Equip_name{this, "IsSelect/Equip_name"};
  Child<Node> Equip_Attrs{this, "IsSelect/Equip_Attrs"};
  Child<Node> Equip_Attrs_Grid{this, "IsSelect/Equip_Attrs/Equip_Attrs_Grid"};
  Child<Node> Equip_Attrs_Next{this, "IsSelect/Equip_Attrs_Next"};
  Child<Node> Equip_Attrs_Next_Grid{this, "IsSelect/Equip_Attrs_Next/Equip_Attrs_Next_Grid"};
  // The engine prefix is needed because a member further down is called Button. Inside the class
  // that name then means the member, and C++ does not let the plain name stand for the type in one
  // declaration and for the member later.
  Child<engine::Button> BtnRecalibrate{this, "IsSelect/BtnRecalibrate"};
  // Here Gold is a node around the coin and the price, while in UIEquipUpgradeDetailPanel the
  // member of that name is the Text itself.
  Child<Node> Gold{this, "IsSelect/Gold"};
  Child<UIImageClip> coin{this, "IsSelect/Gold/coin"};
  Child<Text> LabelPrice{this, "IsSelect/Gold/LabelPrice"};
  Child<engine::Button> BtnCancel{this, "IsSelect/BtnCancel"};
  Child<engine::Button> BtnConfirm{this, "IsSelect/BtnConfirm"};
  Child<engine::Button> BtnAgain{this, "IsSelect/BtnAgain"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  // ItemScroller is the UIScroller and this is only a Node inside it. In UIJewelSocketPanel the
  // member called Scroller is the UIScroller itself.
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Child<Image> Handle{this, "ItemScroller/Scrollbar/Sliding Area/Handle"};
  Child<engine::Button> Button{this, "ItemScroller/Scrollbar/Sliding Area/Handle/Button"};
  Child<engine::Button> BtnClose{this, "BtnClose"};
};

// The parts are split among Head, AttrConfirm and StateConfirm. The numbered backgrounds, arrows
// and icons are siblings within AttrConfirm, so each can be switched without touching the others.
struct UIEquipRecalibrateConfirmPanel : GameView {
  Child<Node> Head{this, "Head"};
  Child<Text> EquipName{this, "Head/EquipName"};
  Child<UIImageClip> ClipBgQuality{this, "Head/ClipBgQuality"};
  Child<UIImageClip> ClipQuality{this, "Head/ClipQuality"};
  Child<Image> ImageIcon{this, "Head/ImageIcon"};
  Child<Text> HeroName{this, "Head/HeroName"};
  Child<Node> AttrConfirm{this, "AttrConfirm"};
  Child<Image> Bg1{this, "AttrConfirm/Bg1"};
  Child<Image> Bg2{this, "AttrConfirm/Bg2"};
  Child<Image> Bg3{this, "AttrConfirm/Bg3"};
  Child<Node> Arrow1{this, "AttrConfirm/Arrow1"};
  Child<Node> Arrow2{this, "AttrConfirm/Arrow2"};
  Child<Node> Arrow3{this, "AttrConfirm/Arrow3"};
  Child<Node> Arrow4{this, "AttrConfirm/Arrow4"};
  Child<Node> AttrGridLeft{this, "AttrConfirm/AttrGridLeft"};
  Child<Node> NewIcon1{this, "AttrConfirm/NewIcon1"};
  Child<Node> NewIcon2{this, "AttrConfirm/NewIcon2"};
  Child<Node> NewIcon3{this, "AttrConfirm/NewIcon3"};
  Child<Node> AttrGridRight{this, "AttrConfirm/AttrGridRight"};
  Child<Node> StateConfirm{this, "StateConfirm"};
  Child<Button> ButtonCancel{this, "StateConfirm/ButtonCancel"};
  Child<Button> ButtonReplace{this, "StateConfirm/ButtonReplace"};
};

struct UIJewelSocketPanel : GameView {
  // Gathers several toggles instead of one, and asks for the active ones, so an index into this
  // list need not match a position among all the children.
  Children<UIToggle> EquipFilterPanel{this, "EquipListPanel/EquipFilterPanel", Which::Active};
  // EquipListPanel stands twice because a node of that name lies inside another one. With one step
  // dropped, the path would no longer lead to the same node.
  Child<UIScroller> Scroller{this, "EquipListPanel/EquipListPanel/Scroller"};
  Child<Image> JewelLevelPanel{this, "JewelLevelPanel"};
  Child<Text> TxtJewelTitle{this, "JewelLevelPanel/JewelLevelsPanel/TxtJewelTitle"};
  Child<Node> JewelLevelsContent{this, "JewelLevelPanel/JewelLevelsPanel/JewelLevelsContent"};
  Child<Node> MainPanel{this, "MainPanel"};
  Child<Image> ImgEquipment{this, "MainPanel/ImgEquipment"};
  Child<Button> BtnSwitch{this, "MainPanel/BtnSwitch"};
  Child<Node> DetailPanel{this, "DetailPanel"};
  Child<Node> InfoPanel{this, "DetailPanel/InfoPanel"};
  Child<Node> ShortAttrs{this, "DetailPanel/InfoPanel/Viewport/Content/ShortAttrs"};
  Child<Node> LongAttrs{this, "DetailPanel/InfoPanel/Viewport/Content/LongAttrs"};
  Child<Node> JewelPanel{this, "DetailPanel/JewelPanel"};
  Child<Node> JewelGropPanel{this, "DetailPanel/JewelPanel/JewelGropPanel"};
  Child<Node> JewelTypePanel{this, "DetailPanel/JewelPanel/JewelTypePanel"};
  Child<Node> EmptyPanel{this, "EmptyPanel"};
};

struct UIJewelSocketEquipItem : IUIScrollItem {
  Child<Node> ImgHalo{this, "ImgHalo"};
  Child<Image> ImgBg{this, "ImgBg"};
  Child<UIImageClip> ItemBg{this, "ItemPanel/ItemBg"};
  Child<Image> ImgIcon{this, "ItemPanel/ImgIcon"};
  Child<Node> ImgEnhance{this, "ItemPanel/ImgEnhance"};
  // Qualified because the member Text, declared below, takes over the plain name inside this
  // struct.
  Child<engine::Text> TxtEnhance{this, "ItemPanel/ImgEnhance/TxtEnhance"};
  Child<UIImageClip> Frame{this, "ItemPanel/Frame"};
  Child<Node> ImgWear{this, "ItemPanel/ImgWear"};
  Child<engine::Text> Text{this, "Text"};
  Child<Node> JewePanel{this, "JewePanel"};
  Child<Node> ImgNew{this, "ImgNew"};
};

struct UICombineCrystalPanel : GameView {
  Child<Node> CrystalCombineNeed{this, "CrystalCombineNeed"};
  Child<Node> SrcCrystal{this, "CrystalCombineNeed/SrcCrystal"};
  Child<Node> CombineCrystal{this, "CrystalCombineNeed/CombineCrystal"};
  Child<Button> ButtonCombine{this, "ButtonCombine"};
  Child<Text> TextCombine{this, "ButtonCombine/TextCombine"};
  Child<Node> Lock{this, "Lock"};
  Child<Text> TextUnlock{this, "Lock/TextUnlock"};
  // The member bears the name of its own type, so the type has to be written with its namespace.
  Child<engine::Slider> Slider{this, "Slider"};
  Child<Node> GroupNeed{this, "GroupNeed"};
  Child<Text> TextNum{this, "TextNum"};
};

struct UIArmoryAttributePanel : GameView {
  // The spaces, the brackets and the number belong to the node names and have to match the layout
  // exactly.
  Child<Node> tile{this, "Scroll View/Viewport/Content/Image (2)/tile"};
  Child<Node> PrimaryAttr{this, "Scroll View/Viewport/Content/PrimaryAttr"};
  Child<Node> AttrShow{this, "Scroll View/Viewport/Content/AttrShow"};
  Child<Node> ForeignAttr{this, "Scroll View/Viewport/Content/ForeignAttr"};
  Child<Node> Set{this, "Scroll View/Viewport/Content/Set"};
  Child<Node> SetTitleImage{this, "Scroll View/Viewport/Content/SetTitleImage"};
  Child<Text> SetTitle{this, "Scroll View/Viewport/Content/SetTitleImage/SetTitle"};
  Child<Button> attrButton{this, "attrButton"};
  Child<Button> BoxCon{this, "BoxCon"};
};

struct UIArmoryEquipPanel : GameView {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Children<UIToggle> EquipToggles{this, "EquipToggles", Which::Active};
};

struct UIArmoryEquipInfo : GameView {
  Child<Text> NameItem{this, "NameItem"};
  Child<UIImageClip> ClipBgQuality{this, "Item/ClipBgQuality"};
  Child<Image> ImgIcon{this, "Item/ImgIcon"};
  Child<UIImageClip> ClipQuality{this, "Item/ClipQuality"};
  Child<Text> Level{this, "Level"};
  Child<Text> Enchance{this, "Enchance"};
  Child<Text> EnhanceLevel{this, "EnhanceLevel"};
  Child<UIImageClip> WeaponType{this, "WeaponType"};
  Children<Image> Stars{this, "Stars", Which::Active};
  // EquipInfo lies straight under Viewport, without the Content step that the paths of
  // UIArmoryAttributePanel have, so paths cannot be copied from one to the other.
  Child<Node> EquipInfo{this, "Scroll View/Viewport/EquipInfo"};
  Child<Node> BaseAttrGrid{this, "Scroll View/Viewport/EquipInfo/BaseAttrGrid"};
  Child<Node> AddiAttrGrid{this, "Scroll View/Viewport/EquipInfo/AddiAttrGrid"};
  Child<Node> EquipSlotGroup{this, "Scroll View/Viewport/EquipInfo/EquipSlotGroup"};
  Child<Text> SetTitle{this, "Scroll View/Viewport/EquipInfo/SetTitle"};
  Child<Node> SetAttrGrid{this, "Scroll View/Viewport/EquipInfo/SetAttrGrid"};
};

struct UIArmoryDetailTitleWhite : GameView {
  Child<Text> LabelTitle{this, "LabelTitle"};
};

struct UIEquipSetDetailItem : GameView {
  Child<Node> SetParent{this, "SetParent"};
  Child<Node> SetAttrGrid{this, "SetAttrGrid"};
  Child<Node> SelectState{this, "SelectState"};
};

struct UIEnhanceLuckyItem : GameView {
  Child<Image> Lucky{this, "Lucky"};
  Child<Image> ImageIcon{this, "ImageIcon"};
  // The node between the view and TextNum has no member; it only serves as a step in the path.
  Child<Text> TextNum{this, "Image (1)/TextNum"};
  Child<Text> TextName{this, "TextName"};
  Child<Image> ImageActive{this, "ImageActive"};
};

// Binds no children, but has to exist as a type of its own for its entry in the class tables.
struct UIHeroAttrItem : GameView {};

// Of the views in ScriptCells.h

struct UIEquipEnhanceAttrItem : GameView {
  Child<UIImageClip> AttrImg{this, "AttrImg"};
  Child<Text> BaseAttrName{this, "BaseAttrName"};
  Child<Text> BaseAttrAddValue{this, "BaseAttrAddValue"};
};

struct UIRejustMuliItem : GameView {
  Child<UIImageClip> AttrImg{this, "AttrImg"};
  // RejustMuliItem only switches this on and off, so a Node is enough. Lock also changes its
  // picture and is therefore a UIImageClip.
  Child<Node> Max{this, "Max"};
  Child<Text> Name{this, "Name"};
  Child<Text> Val{this, "Val"};
  Child<UIImageClip> Lock{this, "Lock"};
};

struct UIArmorySocketItem : GameView {
  Child<UIImageClip> ImageBg{this, "ImageBg"};
  // Add lies inside ImageBg, so hiding that would take Add with it. ArmorySocketItem only changes
  // the clip of ImageBg and leaves it active.
  Child<Image> Add{this, "ImageBg/Add"};
  Child<Image> IconRun{this, "IconRun"};
  Child<Image> Unclock{this, "Unclock"};
};

struct UIArmoryPopMsg : GameView {
  Child<Text> LabelMsg{this, "LabelMsg"};
};

// The views that describe the piece hang below ArmoryEquipItem/ItemInfo, while the buttons and
// ContentText are direct children of the dialog.
struct UIHeroExchangeEquipView : GameView {
  Child<Node> ItemInfo{this, "ArmoryEquipItem/ItemInfo"};
  Child<UIImageClip> ImageBg{this, "ArmoryEquipItem/ItemInfo/ImageBg"};
  Child<UIImageClip> ClipBgQuality{this, "ArmoryEquipItem/ItemInfo/ClipBgQuality"};
  Child<Image> ImgIcon{this, "ArmoryEquipItem/ItemInfo/ImgIcon"};
  Child<UIImageClip> ClipQuality{this, "ArmoryEquipItem/ItemInfo/ClipQuality"};
  Child<UIText> TextName{this, "ArmoryEquipItem/ItemInfo/TextName"};
  Child<Text> TextLevel{this, "ArmoryEquipItem/ItemInfo/TextLevel"};
  Child<UIText> JobText{this, "ArmoryEquipItem/ItemInfo/JobText"};
  Child<Button> CancelButton{this, "CancelButton"};
  Child<Button> Replace{this, "Replace"};
  Child<Text> ContentText{this, "ContentText"};
  Child<Button> CloseButton{this, "CloseButton"};
};

struct UICombineNeedItem : GameView {
  // CurrenyIcon and MatIcon are alternatives: ShowCostSign switches one on and the other off for
  // the line it draws.
  Child<UIImageClip> CurrenyIcon{this, "CurrenyIcon"};
  Child<Image> MatIcon{this, "MatIcon"};
  Child<engine::Text> Text{this, "Text"};
};

struct UIItemCombineSubItem : GameView {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Image> Icon{this, "Icon"};
  Child<UIImageClip> Frame{this, "Frame"};
  // Lock and Selected are independent marks. A refresh of ItemCombineSubItem clears Selected but
  // leaves Lock as SetLock last put it.
  Child<Image> Lock{this, "Lock"};
  Child<Image> Selected{this, "Selected"};
};

}  // namespace UI::View
