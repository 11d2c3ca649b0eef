#include "ui/cells/InventoryItem.h"

#include "ui/cells/ItemFace.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void ShowStars(const Ref<Node>& place, int stars) {
  for (int star = 1; star <= 5; ++star)
    if (auto picture = place->child("img" + std::to_string(star))) picture->setActive(stars >= star);
}

void InventoryItem::OnInitialize() { OnTap(ImgQuality, {this, &InventoryItem::OnItemClick}); }

void InventoryItem::Item(Ref<DAOItemBase> item) {
  item_ = std::move(item);
  ItemContent->setActive(bool(item_));
  BlankImg->setActive(!item_);
}

void InventoryItem::SetData(Value item) {
  Item(item.to<Ref<DAOItemBase>>());
  IUIScrollItem::SetData(std::move(item));
}

void InventoryItem::OnItemClick() {
  OnClick(*this);
  Click();
}

void InventoryItem::RefreshView() {
  Item(item_);
  if (!item_) return;
  ItemFace face = ItemFace::Of(Value(item_));
  ShowPicture(ImgIcon, face.icon);
  ImgQuality->ChangeClipByIndex(face.frame);
  ClipQuality->ChangeClipByIndex(face.background);
  EnhanceBg->setActive(face.enhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", face.enhanceLevel));
  LvBg->setActive(false);
  AmountBg->setActive(face.amount > 1);
  LabelCount->setText(std::to_string(face.amount));
  ImageForEquip->node().setActive(face.isWorn);
  SetNew(face.isNew && !face.isWorn);
  Up->setActive(face.canRise());
  auto piece = item_.to<DAOEquipment>();
  Stars->setActive(piece && !piece->isFashion());
  if (piece) ShowStars(Stars, piece->Star());
  ImgLock->ChangeClipByIndex(piece && piece->forLock ? 1 : 0);
}

}  // namespace Kiv::UI
