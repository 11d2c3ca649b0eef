#pragma once
#include "net/records/Items.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

namespace UI::View {

struct UIInventoryItem : IUIScrollItem {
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
  Child<UIImageClip> ImgQuality{this, "ItemContent/ItemGroup/ImgQuality"};
  Child<Image> ImageForEquip{this, "ItemContent/ImageForEquip"};
  Child<Image> ImgActive{this, "ItemContent/ImgActive"};
  Child<Image> New{this, "ItemContent/New"};
  Child<Node> Up{this, "ItemContent/Up"};
  Child<Node> Stars{this, "ItemContent/Stars"};  // holds img1 to img5
  Child<UIImageClip> ImgLock{this, "ItemContent/ImgLock"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// A list's cell for what the player owns: a stack of items, a piece of equipment, or an empty place.
class InventoryItem : public UI::View::UIInventoryItem {
 public:
  Action<InventoryItem&> OnClick;

  const Ref<DAOItemBase>& Item() const { return item_; }
  void Item(Ref<DAOItemBase> item);
  void SetNew(bool isNew) { New->node().setActive(isNew); }

  void OnInitialize() override;
  void SetData(Value item) override;
  void SetActive(bool value) override { ImgActive->node().setActive(value); }
  void RefreshView() override;
  void OnItemClick();

 private:
  Ref<DAOItemBase> item_;
};

/// Shows as many of the children img1 to img5 as there are stars.
void ShowStars(const Ref<Node>& place, int stars);

}  // namespace Kiv::UI
