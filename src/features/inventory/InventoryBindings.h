/*
 * Ties typed fields to widgets by their paths in the layout trees, one struct for each panel,
 * dialog or row. A field takes the view itself and a path within it, and the type in Child says
 * what the widget is used as. A view class names its struct as a template argument, as GetWayPanel
 * does with UIGetWayPanel. The paths are plain strings that the compiler cannot check against a
 * layout, so a node that is renamed or moved there has to be changed here in the same step.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"

// Where the widgets of the bag, of bundles and of the ways to missing things sit in their layouts.

namespace UI::View {

// BlankPanel lies inside RightPanel and ItemListPanel beside it, so hiding RightPanel takes
// BlankPanel away but leaves the list.
struct UIInventoryPanel : GameView {
  Child<Button> BtnCoin{this, "SafeArea/TopPanel/Coin/BtnCoin"};
  Child<Text> TxtCoin{this, "SafeArea/TopPanel/Coin/TxtCoin"};
  Child<Button> BtnEnergy{this, "SafeArea/TopPanel/Energy/BtnEnergy"};
  Child<Text> TxtEnergy{this, "SafeArea/TopPanel/Energy/TxtEnergy"};
  Child<Button> BtnGem{this, "SafeArea/TopPanel/Gem/BtnGem"};
  Child<Text> TxtGem{this, "SafeArea/TopPanel/Gem/TxtGem"};
  Child<Button> BtnClose{this, "SafeArea/TopPanel/BtnClose"};
  // Children, not Child: the path names the parent of the toggles, and the field stands for the
  // whole group.
  Children<UIToggle> ToggleGroup{this, "SafeArea/ToggleGroup"};
  Child<Node> RightPanel{this, "SafeArea/Frame/RightPanel"};
  Child<Node> BlankPanel{this, "SafeArea/Frame/RightPanel/BlankPanel"};
  Child<Node> ItemListPanel{this, "SafeArea/Frame/ItemListPanel"};
  Child<UIScroller> ItemScroller{this, "SafeArea/Frame/ItemListPanel/ItemScroller"};
  Child<Node> Scroller{this, "SafeArea/Frame/ItemListPanel/ItemScroller/Scroller"};
};

struct UIInventoryItemPanel : GameView {
  Child<UIImageClip> Bg{this, "Head/Item/Bg"};
  Child<Image> Icon{this, "Head/Item/Icon"};
  Child<Text> Count{this, "Head/Item/Image/Count"};
  Child<UIImageClip> Border{this, "Head/Item/Border"};
  Child<Text> EquipName{this, "Head/EquipName"};
  Child<Text> TextDesc{this, "ImageDesc/TextDesc"};
  // The spelling is part of the path, and the five fields below repeat it; if it changes, all six
  // must change together with the layout.
  Child<Node> ImagePrpgress{this, "ImagePrpgress"};
  // The type is written with engine:: because the field has the same name, and inside the struct
  // the bare name means the field.
  Child<engine::Slider> Slider{this, "ImagePrpgress/Slider"};
  Child<Button> ButtonDown{this, "ImagePrpgress/Slider/ButtonDown"};
  Child<Button> ButtonUp{this, "ImagePrpgress/Slider/ButtonUp"};
  Child<Text> SelectCount{this, "ImagePrpgress/Image/SelectCount"};
  Child<Text> TxtMax{this, "ImagePrpgress/TxtMax"};
  Child<Node> OperatePanel{this, "OperatePanel"};
  Child<Node> PriceTag{this, "OperatePanel/PriceTag"};
  Child<Text> TextCoin{this, "OperatePanel/PriceTag/TextCoin"};
  Child<Node> ExpireTimeNode{this, "OperatePanel/ExpireTimeNode"};
  Child<Text> ExpireTimeTips{this, "OperatePanel/ExpireTimeNode/ExpireTimeTips"};
  Child<Node> UseGroup{this, "OperatePanel/UseGroup"};
  Child<Button> BtnSell{this, "OperatePanel/UseGroup/BtnSell"};
  Child<Button> BtnSocket{this, "OperatePanel/UseGroup/BtnSocket"};
  Child<Button> BtnUse{this, "OperatePanel/UseGroup/BtnUse"};
};

// EquipInfo lies in the scroller's viewport and OperatePanel outside it, so the buttons stay in
// place while the details scroll.
struct UIInventoryEquipPanel : GameView {
  Child<UIScroller> Scroller{this, "Scroller"};
  Child<Node> EquipInfo{this, "Scroller/Viewport/EquipInfo"};
  Child<UIImageClip> ClipQuality{this, "Scroller/Viewport/EquipInfo/SimpleInfo/ClipQuality"};
  Child<UIImageClip> ItemAnchor{this, "Scroller/Viewport/EquipInfo/SimpleInfo/ItemAnchor"};
  Child<Image> Icon{this, "Scroller/Viewport/EquipInfo/SimpleInfo/ItemAnchor/Icon"};
  Child<Text> NameItem{this, "Scroller/Viewport/EquipInfo/SimpleInfo/NameItem"};
  Child<Node> Stars{this, "Scroller/Viewport/EquipInfo/SimpleInfo/Stars"};
  Child<Text> Lv{this, "Scroller/Viewport/EquipInfo/SimpleInfo/Lv"};
  // A node around the enhancement label, so that all of it can be hidden at once; the text to fill
  // is EnhanceLv inside it.
  Child<Node> lblEnhance{this, "Scroller/Viewport/EquipInfo/SimpleInfo/lblEnhance"};
  Child<Text> EnhanceLv{this, "Scroller/Viewport/EquipInfo/SimpleInfo/lblEnhance/EnhanceLv"};
  Child<UIImageClip> JobClip{this, "Scroller/Viewport/EquipInfo/SimpleInfo/JobClip"};
  Child<Node> Attributes{this, "Scroller/Viewport/EquipInfo/Attributes"};
  Child<Node> NoAttributes{this, "Scroller/Viewport/EquipInfo/NoAttributes"};
  Child<Node> AttrGrid{this, "Scroller/Viewport/EquipInfo/Attributes/AttrGrid"};
  Child<Node> RuneParent{this, "Scroller/Viewport/EquipInfo/RuneInfo/RuneParent"};
  Child<Node> SetInfo{this, "Scroller/Viewport/EquipInfo/SetInfo"};
  Child<Node> SetGrid{this, "Scroller/Viewport/EquipInfo/SetInfo/SetGrid"};
  Child<Text> TxtSetDesc{this, "Scroller/Viewport/EquipInfo/SetInfo/TxtSetDesc"};
  Child<Node> OperatePanel{this, "OperatePanel"};
  Child<Node> PriceTag{this, "OperatePanel/BtnGroup/PriceTag"};
  // One level deeper than in UIInventoryItemPanel, with TxtBg in between, so the two paths are not
  // interchangeable.
  Child<Text> TextCoin{this, "OperatePanel/BtnGroup/PriceTag/TxtBg/TextCoin"};
  Child<Node> ActGroup{this, "OperatePanel/BtnGroup/ActGroup"};
  // Sits in a container of its own, unlike the other three buttons of ActGroup, so hiding the
  // button leaves BtnResolveCont in the group.
  Child<Button> BtnResolve{this, "OperatePanel/BtnGroup/ActGroup/BtnResolveCont/BtnResolve"};
  Child<Button> BtnSell{this, "OperatePanel/BtnGroup/ActGroup/BtnSell"};
  Child<Button> BtnUpgrade{this, "OperatePanel/BtnGroup/ActGroup/BtnUpgrade"};
  Child<Button> BtnEquip{this, "OperatePanel/BtnGroup/ActGroup/BtnEquip"};
};

// Repeats field names of UIInventoryEquipPanel without its scroller: NameItem is at
// EquipInfo/SimpleInfo/NameItem here and at Scroller/Viewport/EquipInfo/SimpleInfo/NameItem there.
// Equal names therefore do not mean equal paths.
struct UIInventoryEquipFragmentPanel : GameView {
  Child<Node> EquipInfo{this, "EquipInfo"};
  Child<UIImageClip> ClipQuality{this, "EquipInfo/SimpleInfo/ClipQuality"};
  Child<UIImageClip> ItemAnchor{this, "EquipInfo/SimpleInfo/ItemAnchor"};
  Child<Image> Icon{this, "EquipInfo/SimpleInfo/ItemAnchor/Icon"};
  Child<Text> NameItem{this, "EquipInfo/SimpleInfo/NameItem"};
  Child<Node> Attributes{this, "EquipInfo/Attributes"};
  Child<Text> ItemDesc{this, "EquipInfo/Attributes/ItemDesc"};
  Child<Node> CheckBox{this, "EquipInfo/RuneInfo/CheckBox"};
  // A child of CheckBox: hidden alone it leaves the box standing, but it cannot be seen while
  // CheckBox is hidden.
  Child<Node> CheckBoxActive{this, "EquipInfo/RuneInfo/CheckBox/CheckBoxActive"};
  Child<Text> LabelNeedComm{this, "EquipInfo/RuneInfo/LabelNeedComm"};
  Child<Node> OperatePanel{this, "OperatePanel"};
  Child<Node> PriceTag{this, "OperatePanel/BtnGroup/PriceTag"};
  Child<Node> ActGroup{this, "OperatePanel/BtnGroup/ActGroup"};
  Child<Button> BtnCombine{this, "OperatePanel/BtnGroup/ActGroup/BtnCombine"};
};

struct UISelectBundleDlg : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnReceive{this, "BtnReceive"};
  // The space in Scroll View is part of the node's name and must stay.
  Child<Node> Content{this, "GridContent/Scroll View/Viewport/Content"};
};

struct UIBundlePopUp : GameView {
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<Button> ButtonSure{this, "ButtonSure"};
};

struct UIGetWayPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> BtnBack{this, "BtnBack"};
  Child<Node> ImgCoin{this, "Top/ImgCoin"};
  Child<Node> ImgEnergy{this, "Top/ImgEnergy"};
  Child<Button> BtnEnergyAdd{this, "Top/BtnEnergyAdd"};
  Child<Button> BtnGemAdd{this, "Top/BtnGemAdd"};
  Child<Button> BtnCoinAdd{this, "Top/BtnCoinAdd"};
  Child<Text> LabelCoin{this, "Top/LabelCoin"};
  Child<Text> LabelEnergy{this, "Top/LabelEnergy"};
  Child<Text> LabelGem{this, "Top/LabelGem"};
  Child<Node> ItemAnchor{this, "ItemDetail/ItemAnchor"};
  Child<Text> ItemName{this, "ItemDetail/ItemName"};
  Child<Text> ItemDesc{this, "ItemDetail/ItemDesc"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// One row serves several kinds of way: BuyState, StageState, LockState and CombineState are
// sibling nodes, each with its own widgets below it. Showing one does not hide the others, so code
// that fills a row has to settle all four.
struct UIGetWayItem : GameView {
  Child<Text> Title{this, "Title"};
  Child<Node> OneItem{this, "OneItem"};
  Child<Node> BuyState{this, "BuyState"};
  Child<Button> BtnBuy{this, "BuyState/BtnBuy"};
  Child<Node> MatAnchor{this, "MatAnchor"};
  Child<UIImageClip> CurrenyIcon{this, "MatAnchor/CombineNeedItem/CurrenyIcon"};
  Child<Image> MatIcon{this, "MatAnchor/CombineNeedItem/MatIcon"};
  Child<engine::Text> Text{this, "MatAnchor/CombineNeedItem/Text"};
  Child<Node> StageState{this, "StageState"};
  Child<Button> BtnStage{this, "StageState/BtnStage"};
  // Lies beside StageState and not in it, so hiding that node does not hide the name. The type
  // needs engine:: since the field Text above takes over the bare name in this struct.
  Child<engine::Text> StageName{this, "StageName"};
  Child<Node> MuliItem{this, "MuliItem"};
  Child<Image> ItemBg{this, "MuliItem/ItemBg"};
  Child<Node> ItemContent{this, "MuliItem/Scroll View/Viewport/ItemContent"};
  Child<Node> LockState{this, "LockState"};
  Child<engine::Text> LockDesc{this, "LockState/LockDesc"};
  Child<Node> CombineState{this, "CombineState"};
  Child<engine::Text> MatLackDesc{this, "CombineState/MatLackDesc"};
  Child<Button> BtnGoCombine{this, "CombineState/BtnGoCombine"};
  Child<Button> BtnCombine{this, "CombineState/BtnCombine"};
  // Outside CombineState, unlike BtnGoCombine and BtnCombine, so it has to be shown and hidden by
  // itself.
  Child<Button> BtnGoResolve{this, "BtnGoResolve"};
};

// MultiItemLack, MultiResourceLack and SimpleItemLack are three bodies for one popup; the tip and
// the buttons lie outside them and stay whichever body is shown.
struct UIShowLackPopup : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Text> LabelTip{this, "LabelTip"};
  Child<Button> BtnCancel{this, "BtnCancel"};
  Child<Node> MultiItemLack{this, "MultiItemLack"};
  Child<Node> MultiItemGroup{this, "MultiItemLack/MultiItemGroup"};
  Child<Node> MultiResourceLack{this, "MultiResourceLack"};
  Child<Node> MultiResourceGroup{this, "MultiResourceLack/MultiResourceGroup"};
  Child<UIImageClip> ImgCurrency{this, "MultiResourceLack/ImgCurrency"};
  Child<Text> LabelPay{this, "MultiResourceLack/LabelPay"};
  Child<Node> SimpleItemLack{this, "SimpleItemLack"};
  Child<Node> SimpleItemAnchor{this, "SimpleItemLack/SimpleItemAnchor"};
  Child<Button> BtnObtain{this, "BtnObtain"};
  Child<Button> BtnBuy{this, "BtnBuy"};
};

// The box is bound part by part: the eight fields after CommonSimpleBox carry its path as a
// prefix, so moving the box changes them all, while LabelName and BtnGo belong to the row itself.
struct UIShowLackItem : GameView {
  Child<Node> ItemAnchor{this, "ItemAnchor"};
  Child<Node> CommonSimpleBox{this, "ItemAnchor/CommonSimpleBox"};
  Child<UIImageClip> ClipBgQuality{this, "ItemAnchor/CommonSimpleBox/ClipBgQuality"};
  Child<Image> Icon{this, "ItemAnchor/CommonSimpleBox/Icon"};
  Child<Node> Gray{this, "ItemAnchor/CommonSimpleBox/Gray"};
  Child<Node> AmountBg{this, "ItemAnchor/CommonSimpleBox/AmountBg"};
  Child<Text> LabelCount{this, "ItemAnchor/CommonSimpleBox/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "ItemAnchor/CommonSimpleBox/ClipQuality"};
  Child<Image> Active{this, "ItemAnchor/CommonSimpleBox/Active"};
  Child<Image> BtnSub{this, "ItemAnchor/CommonSimpleBox/BtnSub"};
  Child<Text> LabelName{this, "LabelName"};
  Child<Button> BtnGo{this, "BtnGo"};
};

}  // namespace UI::View
