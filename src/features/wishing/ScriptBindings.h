#pragma once
#include "ui/common.h"

// Bindings that only scripts use.

namespace UI::View {

struct UICommonWishingItemBox : GameView {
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
  Child<Text> LabelNeedCount{this, "LabelNeedCount"};
  Child<Node> select{this, "select"};
};

struct UIEquipExtractRewardPanel : GameView {
  Child<Node> LessThanTree{this, "LessThanTree"};
  Child<Node> LessRewards{this, "LessThanTree/LessRewards"};
  Child<Node> MoreThanTree{this, "MoreThanTree"};
  Child<Node> MoreRewards{this, "MoreThanTree/MoreRewards"};
  Child<Button> BtnClose{this, "BtnClose"};
};

}  // namespace UI::View
