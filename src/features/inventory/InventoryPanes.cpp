#include "features/inventory/InventoryPanes.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "features/equipment/SalvageRules.h"
#include "features/equipment/shared/SetViews.h"
#include "ui/cells/InventoryItem.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int64_t hour = 3'600'000;  // milliseconds

/// A value of an attribute as the tables want it shown; empty for those that are not shown.
std::string valueText(AttrDisplayType display, int value) {
  switch (display) {
    case AttrDisplayType::Integer:
      return std::to_string(value);
    case AttrDisplayType::PercentInt:
      return std::to_string(value / 100) + "%";
    case AttrDisplayType::Percent:
      return numberText(value / 100.0) + "%";
    default:
      return {};
  }
}

/// The sign of a slot, and for weapons that of their kind.
int jobClip(const ConfigEquipment& row) {
  int position = row.GetEquipPosition();
  bool isSword = row.equipType == EquipWeaponType::SWORD;
  return position != 0 || isSword ? position : int(row.equipType) + 3;
}

}  // namespace

// Items

void InventoryItemPanel::OnInitialize() {
  Slider->setWhole(true);
  Slider->setMin(1);
  Slider->changed.add({this, [this](float value) { SetCount(int(value)); }});
  OnTap(ButtonUp, {this, [this] { Slider->setValue(Slider->value() + 1); }});
  OnTap(ButtonDown, {this, [this] { Slider->setValue(Slider->value() - 1); }});
  OnTap(BtnSell, {this, [this] { OnSale(item_, currentCount_, price()); }});
  OnTap(BtnUse, {this, [this] { OnUse(item_, currentCount_); }});
  OnTap(BtnSocket, {this, [this] { OnSocket(); }});
}

void InventoryItemPanel::RefreshView() {
  auto item = shown();
  if (!item) return;
  item_ = item;
  ItemFace face = ItemFace::Of(item);
  EquipName->setText(face.name);
  TextDesc->setText(face.desc);
  Border->ChangeClipByIndex(face.frame);
  Bg->ChangeClipByIndex(face.background);
  ShowPicture(Icon, face.icon);
  Count->node().parent()->setActive(face.amount > 1);
  Count->setText(std::to_string(face.amount));

  auto row = item->Config();
  OperatePanel->setActive(bool(row));
  ImagePrpgress->setActive(false);
  if (!row) return;
  Slider->setMax(float(item->amount));
  Slider->setSilent(float(item->amount));
  SetVisible(row->isSell == ConfigItem::ItemSellType::CanSell);
}

/// Chests can be opened until they expire. What is left of them then can only be sold.
void InventoryItemPanel::SetVisible(bool canSell) {
  auto row = item_->Config();
  int64_t left = 0;
  bool isExpired = item_->OutOfDate(left);
  bool isBundle = row->type == GlobalCategory::BUNDLE;
  ExpireTimeNode->setActive(isBundle && !isExpired);
  ExpireTimeTips->setText(
      isExpired || left == 0
          ? ""
          : format(ToLang("INVENTORY_UI_TIPS_EXPIRE_TIME"), left / (24 * hour), left / hour % 24));
  PriceTag->setActive(isBundle ? isExpired : canSell);
  BtnSell->node().setActive(canSell && (!isBundle || isExpired));
  BtnUse->node().setActive(row->CanUse() && !(isBundle && isExpired));
  BtnSocket->node().setActive(row->type == GlobalCategory::RUNE_ATTR);

  bool hasChoice =
      isBundle ? isExpired : item_->amount > 1 && (canSell || row->type == GlobalCategory::GOODS_EXP);
  ImagePrpgress->setActive(hasChoice);
  SetCount(hasChoice ? item_->amount : 1);
}

void InventoryItemPanel::SetCount(int count) {
  currentCount_ = count;
  SelectCount->setText(std::to_string(count));
  if (!item_ || !item_->Config()) return;
  TextExtentions::SetNumber(TextCoin, price());
  TxtMax->node().setActive(count == item_->amount);
}

// Equipment

void InventoryEquipPanel::OnInitialize() {
  OnTap(BtnSell, {this, [this] { OnSale(equip_, 1, equip_->Config()->coinSellValue); }});
  OnTap(BtnUpgrade, {this, [this] { OnUpgrade(equip_); }});
  OnTap(BtnEquip, {this, [this] { OnEquipPutOn(equip_); }});
  OnTap(BtnResolve, {this, [this] { OnResolve(equip_); }});
}

void InventoryEquipPanel::RefreshView() {
  auto equip = shown();
  if (!equip) return;
  equip_ = equip;
  auto row = equip->Config();
  OperatePanel->setActive(bool(row));
  EquipInfo->setActive(bool(row));
  if (!row) return;
  SetupBaseInfo();
  SetupAttributes();
  SetupRune();
  SetupEquipmeSet();
  SetupActionPanel();
  rebuildNow(Rect::of(*Attributes->parent()));
}

void InventoryEquipPanel::SetupBaseInfo() {
  const ConfigEquipment& row = *equip_->Config();
  ItemFace face = ItemFace::Of(equip_);
  ItemAnchor->ChangeClipByIndex(face.frame);
  ClipQuality->ChangeClipByIndex(face.background);
  ShowPicture(Icon, face.icon);
  NameItem->setText(face.name);
  lblEnhance->setActive(face.enhanceLevel != 0);
  EnhanceLv->setText(format("+{0}", face.enhanceLevel));
  ShowStars(Stars, equip_->isFashion() ? 0 : row.star);
  JobClip->ChangeClipByIndex(jobClip(row));
}

/// The layout has a row for each attribute that it shows, named by its number: name and value are the second
/// and the third child.
void InventoryEquipPanel::SetupAttributes() {
  Attributes->setActive(!equip_->isFashion());
  NoAttributes->setActive(equip_->isFashion());
  if (equip_->isFashion()) return;
  for (const Ref<Node>& row : AttrGrid->children()) {
    auto id = parseNumber<int>(row->name);
    if (!id) continue;
    std::string value = attributeText(AttributeName(*id));
    row->setActive(!value.empty());
    if (value.empty()) continue;
    row->child(1)->component<Text>()->setText(GetNickName(AttributeName(*id)));
    row->child(2)->component<Text>()->setText(value);
  }
}

std::string InventoryEquipPanel::attributeText(AttributeName attribute) {
  auto isIt = [&](const Ref<EquipmentAttr>& each) { return each->id == attribute; };
  auto base = equip_->FixedAttrs().find(isIt), extra = equip_->affixAttrs.find(isIt);
  auto definition = GameConfigMgr::Instance()->FindAttribute(int(attribute));
  if ((!base && !extra) || !definition || definition->display == AttrDisplayType::None) return {};
  std::string text = "<color=#FFFFFF>";
  if (base)
    text += valueText(
        definition->display, base->value + equip_->GetAttrEnhanceAdd(equip_->enhanceLevel, attribute));
  text += "</color>";
  if (extra) text += "<color=#37e675>   +" + valueText(definition->display, extra->value) + "</color>";
  return text;
}

/// The bag shows no jewels.
void InventoryEquipPanel::SetupRune() { RuneParent->parent()->setActive(false); }

void InventoryEquipPanel::SetupEquipmeSet() {
  const ConfigEquipment& row = *equip_->Config();
  auto group = row.type == GlobalCategory::WEAPON ? nullptr : equip_->EquipGroup();
  SetInfo->setActive(group && !group->properties.empty());
  if (!group || group->properties.empty()) return;
  for (int i = 0; auto place = SetGrid->child(std::to_string(i)); ++i) {
    auto piece =
        group->itemsShow.hasIndex(i)
            ? GameConfigMgr::Instance()->FindEquipment(group->itemsShow[i])
            : nullptr;
    place->setActive(bool(piece));
    if (!piece) continue;
    place->child("frame")->component<UIImageClip>()->ChangeClipByIndex(piece->frameColor - 1);
    place->child("bg")->component<UIImageClip>()->ChangeClipByIndex(piece->bgColor - 1);
    ShowPicture(place->child("icon")->component<Image>(), IconAddress(piece->icon));
    place->child("on")->setActive(piece->type == row.type);  // a set has its pieces for each weapon
  }
  auto bonuses = group->properties.map([](const Ref<ConfigEquipGroupProtpertie>& bonus) {
    return SetBonusText(*bonus);
  });
  TxtSetDesc->setText(join(bonuses, "\n"));
}

void InventoryEquipPanel::SetupActionPanel() {
  const ConfigEquipment& row = *equip_->Config();
  BtnSell->node().setActive(row.coinSellValue > 0);
  PriceTag->setActive(row.coinSellValue > 0);
  TextCoin->setText(std::to_string(row.coinSellValue));
  BtnResolve->node().parent()->setActive(CanBeSalvaged(*equip_));
  BtnUpgrade->node().setActive(!equip_->isFashion());
  Scroller->SetNormalizedPosition(1, 1);
}

// Fragments

void InventoryEquipFragmentPanel::OnInitialize() {
  OnTap(BtnCombine, {this, [this] { OnCombine(item_, useCommon_); }});
  OnTap(CheckBox, {this, &InventoryEquipFragmentPanel::CheckBoxClick});
}

void InventoryEquipFragmentPanel::CheckBoxClick() {
  useCommon_ = !useCommon_;
  CheckBoxActive->setActive(useCommon_);
}

void InventoryEquipFragmentPanel::RefreshView() {
  auto item = shown();
  if (!item) return;
  item_ = item;
  ItemFace face = ItemFace::Of(item);
  ItemAnchor->ChangeClipByIndex(face.frame);
  ClipQuality->ChangeClipByIndex(face.background);
  ShowPicture(Icon, face.icon);
  NameItem->setText(face.name);
  ItemDesc->setText("    " + face.desc);
}

}  // namespace Kiv::UI
