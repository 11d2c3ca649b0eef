#include "features/equipment/EquipmentModel.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/Ordering.h"
#include "core/UtilTools.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace {

GlobalCategory categoryOf(EquipSlotEnum slot) {
  return UtilTools::ConvertEquipSlotTypeToGlobalCategory(slot);
}

/// Whether a piece belongs to a slot; weapons also to a weapon type. NONE stands for every slot.
bool fits(const Ref<DAOEquipment>& equip, GlobalCategory category, EquipWeaponType weapon) {
  auto row = equip->Config();
  if (!row || (category != GlobalCategory::NONE && row->type != category)) return false;
  return row->type != GlobalCategory::WEAPON || row->equipType == weapon;
}

/// A piece that the tables don't know fits nowhere: no screen could show it.
bool fits(const Ref<DAOEquipment>& equip, EquipSlotEnum slot) {
  auto row = equip->Config();
  return row && (slot == EquipSlotEnum::NONE || row->type == categoryOf(slot));
}

int emptySockets(const DAOEquipment& equip) {
  return equip.sockets.count([](const Ref<DAOEquipSlot>& socket) { return socket && socket->item < 1; });
}

}  // namespace

// Keeping up with the server

const List<Ref<DAOEquipment>>& EquipmentModel::bagEquipments() const {
  static const List<Ref<DAOEquipment>> none;
  return GameAccount ? GameAccount->equipments : none;
}

void EquipmentModel::LoginReset(const Ref<DAOGameAccount>& loginPack) {
  GameAccount = loginPack;
  strongestJewels_.clear();  // the tables are new, too
}

void EquipmentModel::Sync(const ChunkNode& chunk) {
  if (!Syncable(chunk.chunk) || !GameAccount) return;
  auto equip = read<Ref<DAOEquipment>>(chunk.data);
  auto held = FindEquipment(equip->id);
  switch (chunk.op) {
    case ChunkOp::CHUNK_OPERATION_MODIFY:
      if (held) modify(held, *equip);
      break;
    case ChunkOp::CHUNK_OPERATION_DELETE:
      RemoveEquipment(held);
      break;
    case ChunkOp::CHUNK_OPERATION_ADD:
    case ChunkOp::CHUNK_OPERATION_REVERT:
      if (held)
        logError("add repeat equipId:" + equip->id);
      else
        add(equip, chunk.op == ChunkOp::CHUNK_OPERATION_ADD);
      break;
    default:
      break;
  }
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_EQUIP);
}

void EquipmentModel::modify(const Ref<DAOEquipment>& held, const DAOEquipment& update) {
  int oldRow = held->configId, oldLevel = held->enhanceLevel;
  held->Copy(update);
  if (held->configId != oldRow) notifier->SendNotify(GameNotifyIds::S2C_EQUIP_UPDATE_UPGRADE, held);
  if (held->enhanceLevel != oldLevel) notifier->SendNotify(GameNotifyIds::S2C_EQUIP_UPDATE_ENHANCE, held);
  notifier->SendNotify(GameNotifyIds::S2C_EQUIP_UPDATE, held);
}

void EquipmentModel::add(const Ref<DAOEquipment>& equip, bool isNew) {
  equip->IsNew = isNew;
  GameAccount->equipments.add(equip);
}

void EquipmentModel::RemoveEquipment(const Ref<DAOEquipment>& equip) {
  if (!equip) return;
  int index = bagEquipments().indexWhere([&](const Ref<DAOEquipment>& each) { return each->Equals(*equip); });
  if (index >= 0) GameAccount->equipments.removeAt(index);
}

// Questions

Ref<DAOEquipment> EquipmentModel::FindEquipment(const std::string& id) const {
  return bagEquipments().find([&](const Ref<DAOEquipment>& equip) { return equip->id == id; });
}

List<Ref<DAOEquipment>> EquipmentModel::FindEquipment(EquipSlotEnum slot, DressType dress) const {
  return bagEquipments().where([&](const Ref<DAOEquipment>& equip) {
    return equip->dressType == int(dress) && fits(equip, slot);
  });
}

List<Ref<DAOEquipment>> EquipmentModel::FindEquipment(
    EquipSlotEnum slot, EquipWeaponType weapon, DressType dress) const {
  return bagEquipments().where([&](const Ref<DAOEquipment>& equip) {
    return equip->dressType == int(dress) && fits(equip, categoryOf(slot), weapon);
  });
}

List<Ref<DAOEquipment>> EquipmentModel::FindEquipment(
    EquipSlotEnum slot,
    const std::function<int(const Ref<DAOEquipment>&, const Ref<DAOEquipment>&)>& compare) const {
  if (slot == EquipSlotEnum::NONE) return bagEquipments();
  auto found = bagEquipments().where([&](const Ref<DAOEquipment>& equip) { return fits(equip, slot); });
  if (compare)
    found.sort([&](const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) { return compare(a, b) < 0; });
  return found;
}

List<Ref<DAOEquipment>> EquipmentModel::FindInventoryEquipments(EquipSlotEnum slot, DressType dress) const {
  return FindEquipment(slot, dress).where([](const Ref<DAOEquipment>& equip) { return !equip->forEquip; });
}

List<Ref<DAOEquipment>> EquipmentModel::FindInventoryEquipments(
    EquipSlotEnum slot, EquipWeaponType weapon) const {
  return bagEquipments().where([&](const Ref<DAOEquipment>& equip) {
    return !equip->forEquip && fits(equip, categoryOf(slot), weapon);
  });
}

int EquipmentModel::FindEquipmentAmount(int configId) const {
  return bagEquipments().count([&](const Ref<DAOEquipment>& equip) { return equip->configId == configId; });
}

int EquipmentModel::FindEquipmentAmountWithoutHero(int configId) const {
  return bagEquipments().count([&](const Ref<DAOEquipment>& equip) {
    return equip->configId == configId && equip->ownerHero.empty();
  });
}

Ref<DAOEquipment> EquipmentModel::GetIdleWeapon(HeroJobCategory job, int /*level*/) const {
  EquipWeaponType weapon = GameConstants::JobWeapon(job);
  Ref<DAOEquipment> best;
  for (auto& equip : bagEquipments()) {
    if (equip->forEquip || !equip->Config() || equip->Config()->equipType != weapon) continue;
    bool isNoBetter =
        best && best->Star() >= equip->Star() && best->enhanceLevel >= equip->enhanceLevel &&
        best->SocketAmount() >= equip->SocketAmount();
    if (!isNoBetter || equip->configId > best->configId) best = equip;
  }
  return best;
}

int EquipmentModel::RedDotCount() const {
  if (!GameAccount) return 0;
  auto anyWorn = [&](bool (*check)(const Ref<DAOEquipment>&)) {
    return GameAccount->heros.any([&](const Ref<DAOHero>& hero) {
      return hero->equipments.any([&](const Ref<DAOEquipment>& equip) { return equip && check(equip); });
    });
  };
  if (anyWorn(&UtilTools::CheckUpgrade)) return 1;
  return anyWorn(&UtilTools::CheckEnhance) ? 2 : 0;
}

// Jewels

const List<Ref<ConfigItem>>& EquipmentModel::strongestJewels() {
  if (!strongestJewels_.empty()) return strongestJewels_;
  for (auto& row :
       GameConfigMgr::Instance()->FindItems(GlobalCategory::RUNE_ATTR, 0, AttributeName::None, 0)) {
    int known = strongestJewels_.indexWhere([&](const Ref<ConfigItem>& jewel) {
      return jewel->subType == row->subType && jewel->attr == row->attr;
    });
    if (known < 0)
      strongestJewels_.add(row);
    else if (row->level > strongestJewels_[known]->level)
      strongestJewels_[known] = row;
  }
  return strongestJewels_;
}

List<Ref<ConfigItem>> EquipmentModel::GetEquipmentJewelTypes(const Ref<ConfigEquipment>& equip) {
  auto kinds = GameConfigMgr::Instance()->FindEquipSocketRelative(int(equip->type)).orElse({});
  auto fitting = strongestJewels().where([&](const Ref<ConfigItem>& jewel) {
    return kinds.contains(jewel->subType);
  });
  auto ofKind = [&](int kind) {
    return fitting.count([&](const Ref<ConfigItem>& jewel) { return jewel->subType == kind; });
  };
  fitting.sortBy([&](const Ref<ConfigItem>& jewel) {
    return std::tuple(-ofKind(jewel->subType), jewel->subType, int(jewel->attr));
  });
  return fitting;
}

int EquipmentModel::SortForJewel(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) {
  bool bothIdle = !a->forEquip && !b->forEquip;
  auto level = [](const Ref<DAOEquipment>& equip) { return equip->Config() ? equip->Config()->level : 0; };
  return FirstDifference(
      {int(a->Category()) - int(b->Category()), b->forEquip - a->forEquip, bothIdle ? b->IsNew - a->IsNew : 0,
       b->enhanceLevel - a->enhanceLevel, level(b) - level(a), emptySockets(*b) - emptySockets(*a),
       b->id.compare(a->id)});
}

void EquipmentModel::AddJewelOnEquipement(int jewelId, const std::string& equipId, int position) {
  Post(ProtocolIds::EQUIP_ADDRUNE, {"id", equipId, "runeId", jewelId, "position", position});
}

}  // namespace Kiv::Models
