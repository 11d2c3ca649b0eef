#include "ui/cells/ItemFace.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/script/known.h"
#include "framework/assets/ImageLoader.h"

namespace Kiv::UI {

namespace {

constexpr const char* unknownIcon = "Icon/unknown";
constexpr const char *nameKey = "TEXT_CURRENCY_NAME_{0}", *titleKey = "NAME_CURRENCY_{0}";

Ref<GameConfigMgr> tables() { return GameConfigMgr::Instance(); }

ItemFace unknown(const char* what, int id, int amount = 0) {
  logError(format("cannot find {0},Id:{1}", what, id));
  return {.kind = ItemFace::Kind::Unknown, .id = id, .icon = unknownIcon, .name = "?", .amount = amount};
}

/// Content may lack one of the two texts.
std::string currencyName(int currency, const char* key, const char* otherKey) {
  std::string wanted = format(key, currency), name = ToLang(wanted);
  return name == wanted ? ToLang(format(otherKey, currency)) : name;
}

}  // namespace

std::string IconAddress(int icon) { return "Icon/" + std::to_string(icon); }

ItemFace ItemFace::Of(const Ref<ConfigItem>& row, int id, int amount) {
  if (!row) return unknown("item", id, amount);
  return {
      .kind = Kind::Item,
      .id = row->id,
      .icon = IconAddress(row->icon),
      .frame = row->frameColor - 1,
      .background = row->bgColor - 1,
      .name = row->name(),
      .desc = row->desc(),
      .amount = amount,
      .level = row->level,
      .thing = row};
}

ItemFace ItemFace::Of(const Ref<ConfigEquipment>& row, int id) {
  if (!row) return unknown("equipment", id);
  return {
      .kind = Kind::Equipment,
      .id = row->id,
      .icon = IconAddress(row->icon),
      .frame = row->frameColor - 1,
      .background = row->bgColor - 1,
      .name = ToLang(row->name),
      .level = row->level,
      .thing = row};
}

ItemFace ItemFace::Of(const Ref<DAOEquipment>& equip) {
  ItemFace face = Of(equip->Config(), equip->configId);
  face.enhanceLevel = equip->enhanceLevel;
  face.isNew = equip->IsNew;
  face.isWorn = equip->forEquip;
  face.thing = equip;
  return face;
}

bool ItemFace::canRise() const {
  auto piece = thing.to<Ref<DAOEquipment>>();
  return kind == Kind::Equipment && piece && UtilTools::CheckEquipRise(piece);
}

std::string ItemFace::title() const {
  return kind == Kind::Currency ? currencyName(id, titleKey, nameKey) : name;
}

ShowTipType ItemFace::tipType() const {
  bool isEquipment = thing.to<Ref<DAOEquipment>>() || thing.to<Ref<ConfigEquipment>>();
  return isEquipment ? ShowTipType::Equipment : ShowTipType::Item;
}

ItemFace ItemFace::Of(const Ref<DAOItem>& item) {
  ItemFace face = Of(item->Config(), item->configId, item->amount);
  face.isNew = item->IsNew;
  return face;
}

ItemFace ItemFace::Of(Currency currency, int amount) {
  int id = int(currency);
  return {
      .kind = Kind::Currency,
      .id = id,
      .icon = IconAddress(id),
      .name = currencyName(id, nameKey, titleKey),
      .desc = ToLang(format("DESC_CURRENCY_{0}", id)),
      .amount = amount,
      .thing = Money(currency, amount)};
}

ItemFace ItemFace::Of(RewardCategory type, int id, int amount) {
  switch (type) {
    case RewardCategory::EQUIPMENT:
      return Of(tables()->FindEquipment(id), id);
    case RewardCategory::ITEM:
      return Of(tables()->FindItem(id), id, amount);
    case RewardCategory::CURRENCY:
      return Of(Currency(id), amount);
    case RewardCategory::NONE:
    case RewardCategory::BUNDLE:
    case RewardCategory::CONSTELLATION_PIECE:
      break;
  }
  return {};
}

ItemFace ItemFace::Of(GlobalCategory type, int id, int amount) {
  if (type == GlobalCategory::RES_CURRENCY) return Of(Currency(id), amount);
  if (!GameConstants::EQUIP_CATEGORY.contains(type)) return Of(tables()->FindItem(id), id, amount);
  // An ornament of a helmet looks like the item of its id, where the tables have one.
  auto item = type == GlobalCategory::HELMET_ACC ? tables()->FindItem(id) : nullptr;
  if (!item) return Of(tables()->FindEquipment(id), id);
  ItemFace face = Of(item, id, amount);
  if (auto ornament = tables()->FindEquipment(id)) face.thing = ornament;
  return face;
}

ItemFace ItemFace::Of(const Ref<AwardInfo>& award) {
  ItemFace face = Of(award->Type, award->Id, award->Amount);
  // What has no face of its own may be told by its item, as a bundle is.
  auto item = face.kind == Kind::Nothing ? tables()->FindItem(award->Id) : nullptr;
  return item ? Of(item, award->Id, award->Amount) : face;
}
ItemFace ItemFace::Of(const Ref<AwardItem>& award) {
  return Of(award->type, award->rewardId, award->rewardAmount);
}
ItemFace ItemFace::Of(const Ref<RewardItem>& reward) {
  return Of(reward->type, reward->rewardId, reward->rewardAmount);
}
ItemFace ItemFace::Of(const Ref<ConfigReward>& reward) {
  return Of(reward->rewardType, reward->rewardId, reward->rewardAmount);
}
ItemFace ItemFace::Of(const Ref<ConfigDropItem>& drop) {
  return Of(drop->dropType, drop->dropId, drop->dropNum);
}
ItemFace ItemFace::Of(const Ref<ConfigBundleItem>& entry) {
  return Of(entry->itemType, entry->itemId, entry->itemNum);
}

ItemFace ItemFace::Of(const Value& value, int amount) {
  if (auto id = value.to<int>()) {
    auto reward = tables()->FindReward(*id);
    return reward ? Of(reward) : unknown("reward", *id);
  }
  if (value.isText())
    if (auto currency = enumeratorNamed(typeid(Currency), value.text()))
      return Of(Currency(*currency), amount);
  if (auto equip = value.to<Ref<DAOEquipment>>()) return Of(equip);
  if (auto item = value.to<Ref<DAOItem>>()) return Of(item);
  if (auto row = value.to<Ref<ConfigItem>>()) return Of(row, row->id, amount);
  if (auto row = value.to<Ref<ConfigEquipment>>()) return Of(row);
  if (auto award = value.to<Ref<AwardInfo>>()) {
    ItemFace face = Of(award);
    if (face.kind == Kind::Currency && face.amount == 0) face.amount = std::max(amount, 0);
    return face;
  }
  if (auto award = value.to<Ref<AwardItem>>()) return Of(award);
  if (auto reward = value.to<Ref<RewardItem>>()) return Of(reward);
  if (auto reward = value.to<Ref<ConfigReward>>()) return Of(reward);
  if (auto drop = value.to<Ref<ConfigDropItem>>()) return Of(drop);
  if (auto entry = value.to<Ref<ConfigBundleItem>>()) return Of(entry);
  return {};
}

Ref<AwardInfo> ItemFace::Money(Currency currency, int amount) {
  return make<AwardInfo>(RewardCategory::CURRENCY, int(currency), amount);
}

void ShowPicture(const Ref<Image>& image, const std::string& address) {
  auto loader = image->node().componentOrAdd<ImageLoader>();
  auto show = [image = image.raw()] { image->setEnabled(bool(image->sprite())); };  // never a white square
  loader->onLoad.set({image, show});
  if (loader->address() != address) {
    image->setSprite(nullptr);  // that of something else
    loader->Load(address);
  }
  image->setEnabled(!address.empty() && image->sprite());
}

void ShowIcon(const Ref<Image>& image, const Value& icon) { ShowPicture(image, "Icon/" + icon.text()); }

}  // namespace Kiv::UI
