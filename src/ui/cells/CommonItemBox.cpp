#include "ui/cells/CommonItemBox.h"

#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "framework/kits/Pointers.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

std::string needText(int have, int need) {
  return AmountsText(
      have, need, have < need ? GameConstants::COLOR_CODE16_RED : GameConstants::COLOR_CODE16_GREEN);
}

}  // namespace

void ItemBox::OnInitialize() {
  auto pointer = ImgIcon->node().componentOrAdd<TouchPointer>();
  pointer->OnLongPressBegin = {this, &ItemBox::OnPressBegin};
  pointer->OnLongPressUpdate = {this, &ItemBox::OnPressUpdate};
  pointer->OnLongPressEnd = {this, &ItemBox::OnPressEnd};
  OnTap(ImgIcon, {this, &ItemBox::OnIconClick});
  ShowPicture(ImgIcon, "");
}

void ItemBox::RefreshView() {
  bool hadData = std::exchange(showsData_, !Data().none());
  if (showsData_ || hadData) UpdateView(Data());
}

void ItemBox::UpdateView(const Ref<ConfigItem>& config, int id, int amount) {
  Show(ItemFace::Of(config, id, amount));
}

void ItemBox::UpdateView(RewardCategory type, int, int id, int amount) {
  Show(ItemFace::Of(make<AwardInfo>(type, id, amount)));
}

void ItemBox::UpdateView(GlobalCategory type, int subType, int id, int amount) {
  Show(ItemFace::Of(type, type == GlobalCategory::RES_CURRENCY ? subType : id, amount));
}

void ItemBox::Show(const ItemFace& face) {
  ShowPicture(ImgIcon, face.icon);
  ClipQuality->ChangeClipByIndex(face.frame);
  ClipBgQuality->ChangeClipByIndex(face.background);
  EnhanceBg->setActive(face.enhanceLevel > 0);
  if (face.enhanceLevel > 0) LabelEnhanceLevel->setText(format("+{0}", face.enhanceLevel));
  LvBg->setActive(false);
  AmountBg->setActive(face.amount > 1);
  LabelCount->setText(amountText(face.amount));
  Up->setActive(face.canRise());
  ImageForEquip->node().setActive(face.isWorn);
  New->node().setActive(face.isNew);
}

void ItemBox::SetAmount(int count) {
  Amount = count;
  AmountBg->setActive(count != 1);
  LabelCount->setText(count > 1 ? amountText(count) : "<color=red>0</color>");
}

void ItemBox::RefreshAmountLabel(int amount) {
  LabelCount->setText(amount < 1 ? "" : TextExtentions::NumberText(amount, true));
}

// Taps

void ItemBox::OnIconClick() {
  clicked();
  if (!AllowTips) return;
  ItemFace face = describesEquipment(Data()) ? ItemFace::Of(Data()) : ItemFace();
  if (face.tipType() == ShowTipType::Equipment)
    ShowTips(face.thing, ShowTipType::Equipment);
  else
    ShowTips(Data(), ShowTipType::Item);
}

void ItemBox::ShowTips(Value param, ShowTipType type) {
  ShowTipsData::For(type, std::move(param), Ref<Image>(ImgIcon))->Post();
}

bool ItemBox::describesEquipment(const Value& data) const {
  return data.to<Ref<ConfigEquipment>>() || data.to<Ref<DAOEquipment>>() || data.to<Ref<ConfigDropItem>>();
}

// The item cell

void CommonItemBox::RefreshView() {
  ItemBox::RefreshView();
  LabelNeedCount->setText("");
  select->setActive(isSelect);
}

std::string CommonItemBox::amountText(int amount) const { return ToMNumber(amount); }

void CommonItemBox::SetNeedAmount(int have, int need) {
  LabelCount->setText("");
  LabelNeedCount->setText(needText(have, need));
}

void CommonItemBox::clicked() {
  OnClick(*this);
  if (IsSelectType) OnSelect(*this);
}

bool CommonItemBox::describesEquipment(const Value& data) const {
  return data.to<Ref<AwardItem>>() || ItemBox::describesEquipment(data);
}

// The reward cell

void CommonRewardItemBox::RefreshView() {
  ItemBox::RefreshView();
  // A reward that is no single thing still has a frame.
  auto reward = Data().to<Ref<ConfigReward>>();
  if (!reward || ItemFace::Of(reward).kind != ItemFace::Kind::Nothing) return;
  ClipQuality->ChangeClipByIndex(1);
  ClipBgQuality->ChangeClipByIndex(1);
}

void CommonRewardItemBox::Show(const ItemFace& face) {
  ItemBox::Show(face);
  if (TxtItemName) TxtItemName->setText(face.name);
}

void CommonRewardItemBox::SetNeedAmount(int have, int need) {
  LabelCount->setText("");
  TxtItemName->setText(needText(have, need));
}

bool CommonRewardItemBox::describesEquipment(const Value& data) const {
  return data.to<Ref<ConfigBundleItem>>() || ItemBox::describesEquipment(data);
}

}  // namespace Kiv::UI
