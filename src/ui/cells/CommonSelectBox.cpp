#include "ui/cells/CommonSelectBox.h"

#include "ui/cells/InventoryItem.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CommonSelectBox::OnInitialize() { OnTap(ItemContent, {this, &CommonSelectBox::OnItemClick}); }

void CommonSelectBox::Item(Value item) {
  item_ = std::move(item);
  ItemContent->setActive(!item_.none());
  BlankImg->setActive(item_.none());
}

void CommonSelectBox::SetData(Value item) {
  destroy(effect_.node());  // it was for what the cell showed
  Item(std::move(item));
  Refresh();
}

void CommonSelectBox::OnItemClick() {
  OnClick(*this);
  Click();
}

void CommonSelectBox::SetActive(bool value) {
  Node& mark = IsMulti() ? *Checked : ImgActive->node();
  mark.setActive(value);
}

void CommonSelectBox::RefreshView() {
  Item(item_);
  auto group = item_.to<Ref<ConfigCombine>>();
  auto recipe =
      group && !group->subCombines.empty() ? group->subCombines.first() : item_.to<Ref<ConfigSubCombine>>();
  if (recipe)
    showRecipe(recipe);
  else if (auto equip = item_.to<Ref<DAOEquipment>>())
    showEquipment(equip);
}

void CommonSelectBox::showRecipe(const Ref<ConfigSubCombine>& recipe) {
  show(ItemFace::Of(RewardCategory::ITEM, recipe->itemId, 0));
  Stars->setActive(false);
}

void CommonSelectBox::showEquipment(const Ref<DAOEquipment>& equip) {
  show(ItemFace::Of(equip));
  Stars->setActive(true);
  ShowStars(Stars, equip->Star());
}

void CommonSelectBox::show(const ItemFace& face) {
  ShowPicture(ImgIcon, face.icon);
  ImgQuality->ChangeClipByIndex(face.frame);
  ClipQuality->ChangeClipByIndex(face.background);
  EnhanceBg->setActive(face.enhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", face.enhanceLevel));
  for (auto* unused : {&LvBg, &AmountBg, &Checked}) (*unused)->setActive(false);
}

void CommonSelectBox::PlayEffect() {
  Vec3 middle(Rect::of(node()).center(), 0);
  effect_ = CommonEffectMgr::Instance()->Play("Effect/ui_combine_02", root(), middle, 0.9f);
}

void CommonConfigItem::OnInitialize() { OnTap(ImgQuality, {this, &CommonConfigItem::OnItemClick}); }

void CommonConfigItem::IsActive(bool value) {
  isActive_ = value;
  ImgActive->node().setActive(value);
}

void CommonConfigItem::RefreshView() {
  auto entry = shown();
  if (!entry) return;
  Item = entry;
  UpdateView(entry);
}

void CommonConfigItem::UpdateView(const Ref<ConfigBundleItem>& config) {
  ItemFace face = ItemFace::Of(config);
  if (auto equipment = face.thing.to<Ref<ConfigEquipment>>())
    UpdateView(equipment);
  else if (auto item = face.thing.to<Ref<ConfigItem>>())
    UpdateView(item, face.id, face.amount);
  else if (face.kind == ItemFace::Kind::Currency)
    UpdateView(Currency(face.id), face.amount);
  else if (face.kind == ItemFace::Kind::Nothing)
    logInfo("itemType类型错误: " + nameOf(config->itemType));
  else
    show(face);
}

void CommonConfigItem::show(const ItemFace& face) {
  bool isItem = face.kind == ItemFace::Kind::Item;
  LabelCount->setText(isItem ? std::to_string(face.amount) : TextExtentions::NumberText(face.amount, true));
  ImgQuality->ChangeClipByIndex(isItem ? face.level - 1 : 0);
  ClipBgQuality->ChangeClipByIndex(face.background);
  ImgIcon->node().setActive(true);
  ShowPicture(ImgIcon, face.icon);
  AmountBg->setActive(face.amount > 1);
}

}  // namespace Kiv::UI
