#pragma once
#include "framework/assets/ImageLoader.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

// Where the widgets of item cells, tips and rewards sit in their layouts.

namespace UI::View {

/// What the item cell and the reward cell have in common.
struct UIItemBox : GameView {
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "ImageForEquip"};
  Child<Image> New{this, "New"};
  Child<Node> Up{this, "Up"};
};

struct UICommonSimpleBox : GameView {
  Child<UIImageClip> ClipBgQuality{this, "ClipBgQuality"};
  Child<Image> Icon{this, "Icon"};
  Child<Node> Gray{this, "Gray"};
  Child<Node> AmountBg{this, "AmountBg"};
  Child<Text> LabelCount{this, "AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "ClipQuality"};
  Child<Image> Active{this, "Active"};
  Child<Image> BtnSub{this, "BtnSub"};
};

struct UICommonJudgeNumItem : GameView {
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "ItemGroup/ImgIcon"};
  Child<Node> BtnFind{this, "ItemGroup/BtnFind"};
  Child<Node> AmountBg{this, "ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "ItemGroup/ClipQuality"};
};

struct UICircelJudgeNumItem : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<Node> ImgFind{this, "ImgFind"};
};

struct UICommonSelectBox : IUIScrollItem {
  Child<Node> BlankImg{this, "BlankImg"};
  Child<Node> ItemContent{this, "ItemContent"};
  Child<Node> ItemGroup{this, "ItemContent/ItemGroup"};
  Child<UIImageClip> ClipQuality{this, "ItemContent/ItemGroup/ClipQuality"};
  Child<Image> ImgIcon{this, "ItemContent/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "ItemContent/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "ItemContent/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "ItemContent/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "ItemContent/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "ItemContent/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "ItemContent/ItemGroup/AmountBg/LabelCount"};
  Child<Node> Stars{this, "ItemContent/ItemGroup/Stars"};  // holds img1 to img5
  Child<Node> Checked{this, "ItemContent/ItemGroup/Checked"};
  Child<UIImageClip> ImgQuality{this, "ItemContent/ItemGroup/ImgQuality"};
  Child<Image> ImgActive{this, "ItemContent/ImgActive"};
};

struct UICommonConfigItem : IUIScrollItem {
  Child<Node> ItemGroup{this, "ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "ItemGroup/ImgIcon"};
  Child<Node> LvBg{this, "ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ImgQuality{this, "ItemGroup/ImgQuality"};
  Child<Image> ImgActive{this, "ImgActive"};
};

struct UICommTips : GameView {
  Child<Node> BoxCollider{this, "BoxCollider"};
  Child<Node> Box{this, "Box"};
  Child<Node> CommonItemBox{this, "Box/ItemBox/CommonItemBox"};
  Child<Node> ItemGroup{this, "Box/ItemBox/CommonItemBox/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "Box/ItemBox/CommonItemBox/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "Box/ItemBox/CommonItemBox/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "Box/ItemBox/CommonItemBox/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "Box/ItemBox/CommonItemBox/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "Box/ItemBox/CommonItemBox/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "Box/ItemBox/CommonItemBox/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "Box/ItemBox/CommonItemBox/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "Box/ItemBox/CommonItemBox/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "Box/ItemBox/CommonItemBox/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "Box/ItemBox/CommonItemBox/ImageForEquip"};
  Child<Text> LabelNeedCount{this, "Box/ItemBox/CommonItemBox/LabelNeedCount"};
  Child<Image> New{this, "Box/ItemBox/CommonItemBox/New"};
  Child<Node> Up{this, "Box/ItemBox/CommonItemBox/Up"};
  Child<Node> select{this, "Box/ItemBox/CommonItemBox/select"};
  Child<UIImageClip> Frame1{this, "Box/ItemBox/MonsterHeadItem/Frame1"};
  Child<Image> Icon{this, "Box/ItemBox/MonsterHeadItem/Icon"};
  Child<UIImageClip> Frame2{this, "Box/ItemBox/MonsterHeadItem/Frame2"};
  Child<Text> LabelName{this, "Box/LabelName"};
  Child<Text> LabelDesc{this, "Box/LabelDesc"};
  Child<Text> LabelAttr1{this, "Box/LabelAttr1"};
  Child<Text> LabelAttr2{this, "Box/LabelAttr2"};
  Child<Text> LabelAttr3{this, "Box/LabelAttr3"};
  Child<Text> LabelAttr4{this, "Box/LabelAttr4"};
};

struct UIToolTips : GameView {
  Child<Text> Txt{this, "Txt"};
};

struct UICommRewardShowcase : GameView {
  Child<Node> Rewards{this, "Rewards"};
  Child<Node> LessThanTree{this, "LessThanTree"};
  Child<Node> LessRewards{this, "LessThanTree/LessRewards"};
  Child<Node> MoreThanTree{this, "MoreThanTree"};
  Child<Node> MoreRewards{this, "MoreThanTree/MoreRewards"};
  Child<ScrollView> uiScrollView{this, "MoreThanTree/uiScrollView"};
  Child<Node> Content{this, "MoreThanTree/uiScrollView/Viewport/Content"};
  Child<Button> BtnClose{this, "BtnClose"};
};

}  // namespace UI::View
