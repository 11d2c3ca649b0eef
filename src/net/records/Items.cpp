/*
 * Gives owned items and pieces of equipment their behaviour: they find their configuration rows,
 * take over updates, judge expiry, and compute prices and attributes. Rows are looked up at first
 * use and kept in the record. A piece can change its kind through Copy, so its row getters start
 * with forgetForeignRows, which drops what was kept for another configId. Enhancing bonuses run
 * from GetAttrEnhanceAdd through Enhance to GetAttrAddByType, band by band.
 */
#include "net/records/Items.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "engine/data/record_places.h"
#include "framework/ServerClock.h"
#include "net/records/Attributes.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOItemBase, (), ((configId, "configId", "ConfigId")))
ENGINE_CLASS(Kiv::Model::Dao::DAOItem, (Kiv::Model::Dao::DAOItemBase),
             (id, amount, level, getTime, expireType, expireTime, ForSocket))
ENGINE_CLASS(Kiv::Model::Dao::EquipmentAttr, (), (id, type, value, lockup))
ENGINE_CLASS(Kiv::Model::Dao::DAOEquipSlot, (), (shape, item, itemLevel))
ENGINE_CLASS(Kiv::Model::Dao::DAOEquipment, (Kiv::Model::Dao::DAOItemBase),
             (id, enhanceLevel, affixAttrs, sockets, forEquip, ownerHero, forLock, dressType))
ENGINE_CLASS(Kiv::Model::Dao::DAOCombine, (), (id, configId, order, timeAt, num))

namespace Kiv::Model::Dao {

/// Requests name a socket by its number, and null is one that is still closed.
[[maybe_unused]] static const bool socketsHaveNumbers = keepPlaces(classOf<DAOEquipSlot>());

// The id check makes a changed configId fetch a new row. A row that was not found is sought again
// at the next call.
Ref<ConfigItem> DAOItem::Config() {
  if (!config_ || config_->id != configId) config_ = GameConfigMgr::Instance()->FindItem(configId);
  return config_;
}

GlobalCategory DAOItem::Category() { return Config() ? Config()->type : GlobalCategory::NONE; }

// Only amount and level move over; the id, the configId and the expiry of the held record stay.
void DAOItem::Copy(const DAOItemBase& value) {
  if (auto* item = dynamic_cast<const DAOItem*>(&value)) {
    amount = item->amount;
    level = item->level;
  }
}

// With type 1 and an end at 10000, a clock of 7000 gives 3000 left and false; at 10000 exactly the
// item has expired. Types other than 0, 1 and 2 count as expired.
bool DAOItem::OutOfDate(int64_t& left) const {
  left = 0;
  if (expireType == 0) return false;
  if (expireType != 1 && expireType != 2) return true;
  int64_t rest = expireTime - ServerTimeMills();
  if (expireType == 1) left = rest;
  return rest <= 0;
}

bool DAOEquipment::Equals(const DAOItemBase& other) const {
  auto* equipment = dynamic_cast<const DAOEquipment*>(&other);
  return equipment && equipment->id == id;
}

// Changing configId here leaves the kept rows in place until the next getter notices. The refresh
// of the computed info stands last, so that it meets the piece with its new values.
void DAOEquipment::Copy(const DAOItemBase& value) {
  auto* other = dynamic_cast<const DAOEquipment*>(&value);
  if (!other) return;
  enhanceLevel = other->enhanceLevel;
  affixAttrs = other->affixAttrs;
  sockets = other->sockets;
  configId = other->configId;
  id = other->id;
  forEquip = other->forEquip;
  ownerHero = other->ownerHero;
  forLock = other->forLock;
  if (info_) info_->Refresh(this);
}

// These rows and the fixed attributes belong to one configId and must go together. A new field
// that is derived from the configuration has to be cleared here too.
void DAOEquipment::forgetForeignRows() {
  if (rowsOf_ == configId) return;
  rowsOf_ = configId;
  config_ = nullptr;
  group_ = nullptr;
  enhance_ = nullptr;
  fixedAttrs_.reset();
}

Ref<ConfigEquipment> DAOEquipment::Config() {
  forgetForeignRows();
  if (!config_) config_ = GameConfigMgr::Instance()->FindEquipment(configId);
  return config_;
}

GlobalCategory DAOEquipment::Category() { return Config() ? Config()->type : GlobalCategory::NONE; }

int DAOEquipment::Star() { return Config() ? Config()->star : 0; }

Ref<ConfigEquipGroup> DAOEquipment::EquipGroup() {
  forgetForeignRows();
  if (!group_) group_ = GameConfigMgr::Instance()->FindEquipGroupByChildId(configId);
  return group_;
}

Ref<ConfigEquipEnhanceNew> DAOEquipment::Enhance() {
  forgetForeignRows();
  if (!enhance_) enhance_ = GameConfigMgr::Instance()->FindEnhance(configId);
  // The empty row is kept like a found one, so callers may dereference the result. ResetEnhance or
  // another configId makes the search start again.
  if (!enhance_) enhance_ = make<ConfigEquipEnhanceNew>();
  return enhance_;
}

int DAOEquipment::SocketAmount() const {
  return sockets.count([](const Ref<DAOEquipSlot>& socket) { return socket && socket->item > 0; });
}

int DAOEquipment::SalePrice() {
  if (!Config()) return 0;
  int price = Config()->coinSellValue;
  // Each enhance level adds half of the base price: 10 coins at level 3 become (1 + 1.5) * 10 =
  // 25.
  return enhanceLevel < 1 ? price : int(roundEven((1 + float(enhanceLevel) * 0.5f) * float(price)));
}

const List<Ref<EquipmentAttr>>& DAOEquipment::FixedAttrs() {
  // This must come before the list is made. Config() below calls it again, and then finds the
  // configId unchanged and does not clear the list that `attrs` refers to.
  forgetForeignRows();
  if (fixedAttrs_) return *fixedAttrs_;
  auto& attrs = fixedAttrs_.emplace();
  auto row = Config();
  if (!row) return attrs;
  const std::pair<AttributeName, int> values[] = {
      {AttributeName::Atk, row->attack},         {AttributeName::Speed, row->speed},
      {AttributeName::Crit, row->crit},          {AttributeName::Hp, row->maxHp},
      {AttributeName::Armor, row->armor},        {AttributeName::Evasion, row->evasion},
      {AttributeName::CritMult, row->critMult},  {AttributeName::Accuracy, row->accuracy},
      {AttributeName::Defence, row->str},        {AttributeName::Dexterity, row->dex},
      {AttributeName::Damage, row->intelligence}};
  for (auto [id, value] : values) {
    if (value <= 0) continue;
    auto attr = attrs.add(make<EquipmentAttr>());
    attr->id = id;
    attr->type = EquipAttrValueType::BASIC;
    attr->value = value;
  }
  return attrs;
}

// Caps the level at the highest of the piece; the overload with a given row leaves that to its
// caller.
int DAOEquipment::GetAttrEnhanceAdd(int level, AttributeName type) {
  auto enhance = Enhance();
  return GetAttrEnhanceAdd(std::min(level, enhance->maxEnhanceLevel), type, *enhance);
}

// A band gives its value once for each level that it covers, both ends included. With attack 2 for
// levels 1 to 5 and 3 for levels 6 to 10, level 7 adds 5 * 2 + 2 * 3 = 16. At level 3 the second
// band would count -2 levels, which the max turns into 0.
int DAOEquipment::GetAttrEnhanceAdd(
    int level, AttributeName type, const ConfigEquipEnhanceNew& enhance) const {
  if (level < 1) return 0;
  int sum = 0;
  for (auto& band : enhance.attrs)
    sum += GetAttrAddByType(*band, type) * std::max(0, std::min(level, band->maxLevel) - band->minLevel + 1);
  return sum;
}

int DAOEquipment::GetAttrAddByType(const ConfigEnhanceAttr& band, AttributeName type) {
  switch (type) {
    case AttributeName::Hp:
      return band.hp;
    case AttributeName::Atk:
      return band.attack;
    case AttributeName::Armor:
      return band.armor;
    case AttributeName::Accuracy:
      return band.accuracy;
    case AttributeName::Speed:
      return band.speed;
    case AttributeName::Evasion:
      return band.evasion;
    case AttributeName::Crit:
      return band.crit;
    case AttributeName::CritMult:
      return band.critMult;
    // Defence, Dexterity and Damage, which FixedAttrs can list, end here: enhancing adds nothing
    // to them.
    default:
      return 0;
  }
}

Ref<Domain::EquipmentInfo> DAOEquipment::Info() {
  if (!info_) info_ = make<Domain::EquipmentInfo>(this);
  return info_;
}

}  // namespace Kiv::Model::Dao
