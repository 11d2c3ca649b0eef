#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"

// Where the widgets of the equipment screens sit in their layouts.

namespace UI::View {

struct UICommonEquipInfo : GameView {
  Child<Node> BoxColider{this, "BoxColider"};
  Child<Node> Box{this, "Box"};
  Child<Text> NameItem{this, "Box/HeadParent/NameItem"};
  Child<UIImageClip> ClipBgQuality{this, "Box/HeadParent/Item/ClipBgQuality"};
  Child<Image> ImgIcon{this, "Box/HeadParent/Item/ImgIcon"};
  Child<UIImageClip> ClipQuality{this, "Box/HeadParent/Item/ClipQuality"};
  Child<UIText> EquipTypeText{this, "Box/HeadParent/EquipTypeText"};
  Child<Text> Enchance{this, "Box/HeadParent/Enchance"};
  Child<Text> EnhanceLevel{this, "Box/HeadParent/EnhanceLevel"};
  Child<UIImageClip> WeaponType{this, "Box/HeadParent/WeaponType"};
  Children<Image> Stars{this, "Box/HeadParent/Stars"};
  Child<UIImageClip> ImgLock{this, "Box/HeadParent/ImgLock"};
  Child<Node> BaseAttrGrid{this, "Box/BaseAttrGrid"};
  Child<Text> WeaponDesc{this, "Box/GameObject (2)/WeaponDesc"};
  Child<Node> SetSrollerView{this, "Box/SetSrollerView"};
  Child<Node> EquipInfo{this, "Box/SetSrollerView/Viewport/EquipInfo"};
  Child<Node> SetAttrGrid{this, "Box/SetSrollerView/Viewport/EquipInfo/SetAttrGrid"};
  Child<Node> Equips{this, "Box/SetSrollerView/Viewport/EquipInfo/SetAttrGrid/Equips"};
  Child<Text> Set2Desc{this, "Box/SetSrollerView/Viewport/EquipInfo/SetAttrGrid/Image/Set2Desc"};
  Child<Text> Set4Desc{this, "Box/SetSrollerView/Viewport/EquipInfo/SetAttrGrid/Image/Set4Desc"};
};

struct UIHeroEquipInfoPanel : GameView {
  Child<Text> NameItem{this, "NameItem"};
  Child<UIImageClip> ClipBgQuality{this, "Item/ClipBgQuality"};
  Child<Image> ImgIcon{this, "Item/ImgIcon"};
  Child<UIImageClip> ClipQuality{this, "Item/ClipQuality"};
  Child<UIText> EquipTypeText{this, "EquipTypeText"};
  Child<Text> Enchance{this, "Enchance"};
  Child<Text> EnhanceLevel{this, "EnhanceLevel"};
  Child<UIImageClip> WeaponType{this, "WeaponType"};
  Children<Image> Stars{this, "Stars"};
  Child<UIImageClip> ImgLock{this, "ImgLock"};
  Child<Node> EquipInfo{this, "Scroll View/Viewport/EquipInfo"};
  Child<Node> BaseAttrGrid{this, "Scroll View/Viewport/EquipInfo/BaseAttrGrid"};
  Child<Text> WeaponDesc{this, "Scroll View/Viewport/EquipInfo/WeaponDesc"};
  Child<Node> SetAttrGrid{this, "Scroll View/Viewport/EquipInfo/SetAttrGrid"};
  Child<Node> Equips{this, "Scroll View/Viewport/EquipInfo/SetAttrGrid/Equips"};
  Child<Text> Set2Desc{this, "Scroll View/Viewport/EquipInfo/SetAttrGrid/Image/Set2Desc"};
  Child<Text> Set4Desc{this, "Scroll View/Viewport/EquipInfo/SetAttrGrid/Image/Set4Desc"};
  Child<Button> EuipButton{this, "EuipButton"};
  Child<Button> UpgradeButton{this, "UpgradeButton"};
  Child<Button> StrengthenButton{this, "StrengthenButton"};
  Child<Button> ReplaceButton{this, "ReplaceButton"};
  Child<Button> RemoveButton{this, "RemoveButton"};
};

struct UIHeroEquipmentSetView : GameView {
  Child<Node> SetTitle{this, "SetTitle"};
  Child<Text> SetName{this, "SetTitle/SetName"};
  Child<Node> Equips{this, "Equips"};
  Child<Text> Set2Desc{this, "Image/Set2Desc"};
  Child<Text> Set4Desc{this, "Image/Set4Desc"};
};

struct UIHeroEquipmentSetItem : GameView {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Image> ImgIcon{this, "ImgIcon"};
  Child<UIText> Name{this, "Name"};
};

struct UIArmoryAttrItem : IUIScrollItem {
  Child<UIImageClip> Icon{this, "Icon"};
  Child<UIText> BaseAttrName{this, "BaseAttrName"};
  Child<Text> BaseAttrValue{this, "BaseAttrValue"};
  Child<UIText> AffiAttrName{this, "AffiAttrName"};
  Child<Text> AffiAttrValue{this, "AffiAttrValue"};
  Child<UIImageClip> Compare{this, "Compare"};
};

struct UIEquipPanel : GameView {
  Child<Image> bgCloseView{this, "bgCloseView"};
  Child<Image> background{this, "background"};
  Child<Node> LeftAnchor{this, "GameObject/LeftAnchor"};
  Child<Node> HeroSimpleInfoAnchor{this, "GameObject/HeroSimpleInfoAnchor"};
  Child<Node> Content{this, "GameObject/Content"};
  Children<UIToggle> ToggleGroup{this, "GameObject/Content/ToggleGroup", Which::Active};
  Child<Node> RightAnchor{this, "GameObject/Content/RightAnchor"};
  Child<Button> BtnClose{this, "GameObject/BtnClose"};
};

struct UIEquipUpgradePanel : IUIScrollItem {
  Child<Node> ViewAnchor{this, "ViewAnchor"};
  Child<Node> EquipTree{this, "EquipTree"};
  Child<Node> equipLine1{this, "EquipTree/equipLine1"};
  Child<Node> equipLine2{this, "EquipTree/equipLine2"};
  Child<Node> UpTwoAnchor{this, "EquipTree/UpTwoAnchor"};
  Child<Node> UpThreeAnchor{this, "EquipTree/UpThreeAnchor"};
  Child<Node> CurrentAnchor{this, "EquipTree/CurrentAnchor"};
  Child<Node> UpOneAnchor{this, "EquipTree/UpOneAnchor"};
  Child<Node> EffectAnchor{this, "EquipTree/EffectAnchor"};
  Child<Node> harmerEffectNode{this, "EquipTree/harmerEffectNode"};
  Child<Node> harmerEffect{this, "EquipTree/harmerEffectNode/harmerEffect"};
  Child<Node> EquipTreeMax{this, "EquipTreeMax"};
  Child<Node> CurrentMaxAnchor{this, "EquipTreeMax/CurrentMaxAnchor"};
  Child<Text> equipHeroTips{this, "equipHeroTips"};
  Child<Text> equipHeroText{this, "equipHeroTips/equipHeroText"};
  Child<Node> BtnAnchor1{this, "BtnAnchor1"};
  Child<Node> BtnAnchor2{this, "BtnAnchor2"};
  Child<Button> BtnUpgrade{this, "BtnAnchor2/BtnUpgrade"};
  Child<Node> StateSecond{this, "StateSecond"};
  Child<Node> itemEquip{this, "StateSecond/Material/itemEquip"};
  Child<Node> item1{this, "StateSecond/Material/item1"};
  Child<Node> item2{this, "StateSecond/Material/item2"};
  Child<Text> Gold{this, "StateSecond/Gold"};
  Child<Image> BtnIllu{this, "BtnIllu"};
  Child<Node> NoShowPanel{this, "NoShowPanel"};
  Child<Text> TextTips{this, "NoShowPanel/TextTips"};
};

struct UIEquipUpCell : GameView {
  Child<UIImageClip> BigBg{this, "BigBg"};
  Child<UIImageClip> ClipBgQuality{this, "ClipBgQuality"};
  Child<Image> Icon{this, "Icon"};
  Child<Node> Gray{this, "Gray"};
  Child<Node> EnhanceBg{this, "EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "EnhanceBg/LabelEnhanceLevel"};
  Children<Image> Stars{this, "Stars", Which::Active};
  Child<UIImageClip> ClipQuality{this, "ClipQuality"};
  Child<Image> Active{this, "Active"};
};

struct UIEquipUpgradeView : GameView {
  Child<Text> NextLvl{this, "Title/NextLvl"};
  Child<Node> AttrGroup{this, "Scroll View/Viewport/VerGroup/AttrGroup"};
  Child<Node> LblSpecial{this, "Scroll View/Viewport/VerGroup/LblSpecial"};
  Child<Text> NextDesc{this, "Scroll View/Viewport/VerGroup/NextDesc"};
};

struct UIEquipEnhancePanel : GameView {
  Child<Node> BaseAttrGrid{this, "BaseAttrGrid"};
  Child<Text> NextDesc{this, "NextDesc"};
  Child<Button> BtnEnhance{this, "BtnEnhance"};
  Child<Node> CostPanel{this, "CostPanel"};
  Child<Node> ItemContainer{this, "CostPanel/ItemContainer"};
  Child<Text> TextCoin{this, "CostPanel/TextCoin"};
  Child<Node> FailPanel{this, "FailPanel"};
  Child<Node> SuccessPanel{this, "SuccessPanel"};
  Child<Text> TextSuccessLevel{this, "SuccessPanel/TextSuccessLevel"};
  Child<Button> BtnInfo{this, "BtnInfo"};
  Child<Node> Head{this, "Head"};
  Child<UIImageClip> ClipBgQuality{this, "Head/ClipBgQuality"};
  Child<Image> ImageIcon{this, "Head/ImageIcon"};
  Child<UIImageClip> ClipQuality{this, "Head/ClipQuality"};
  Child<Text> TextLvl{this, "Head/TextLvl"};
  Child<Text> equipHeroTips{this, "Head/equipHeroTips"};
  Child<Text> equipHeroText{this, "Head/equipHeroTips/equipHeroText"};
  Child<Text> TextProbability{this, "Head/UpContainer/TextProbability"};
  Child<Image> ImageUp{this, "Head/UpContainer/ImageUp"};
  Child<Text> EquipName{this, "Head/EquipName"};
  Children<Image> Stars{this, "Head/Stars", Which::Active};
  Child<Node> NoShowPanel{this, "NoShowPanel"};
  Child<Text> TextTips{this, "NoShowPanel/TextTips"};
  Child<Node> Tips{this, "Tips"};
};

struct UIEquipTreeCell : GameView {
  Child<UIImageClip> bg{this, "bg"};
  Child<Image> Icon{this, "Icon"};
  Child<Image> Active{this, "Active"};
  Child<Node> bk{this, "bk"};
  Child<Image> Get{this, "Get"};
  Child<Text> Lv{this, "Lv"};
  Child<Text> Name{this, "Name"};
  Child<Node> Stars{this, "Stars"};
};

struct UIEquipUpBaseAttrItem : GameView {
  Child<UIImageClip> AttrImg{this, "AttrImg"};
  Child<Text> AttrName{this, "AttrName"};
  Child<Text> currAttrValue{this, "currAttrValue"};
  Child<Text> newAttrValue{this, "newAttrValue"};
  Child<Image> Compare{this, "Compare"};
  Child<UIImageClip> arrow{this, "arrow"};
};

struct UIEquipTreePanel : GameView {
  Child<Image> Background{this, "Background"};
  Child<Node> Cells{this, "Scroll View/Viewport/Content/Cells"};  // a place for each position
  Child<Node> BtnClose{this, "BtnClose"};
};

struct UIWeaponTreePanel : UIEquipTreePanel {
  Child<Node> Unknown{this, "Scroll View/Viewport/Content/Cells/Unknown"};
};
struct UINPCWeaponTreePanel : UIEquipTreePanel {};
struct UIDefenseTreePanel : UIEquipTreePanel {};

}  // namespace UI::View
