// What players get: equipment, items, currencies, and bundles of them.
#include "demo/server/features/rewards.h"

#include "demo/server/features/arena.h"
#include "demo/server/features/equipment.h"
#include "demo/server/features/tower.h"
#include "demo/server/tables.h"

namespace demo {

const char* currencyMember(Currency currency) {
  switch (currency) {
    case Currency::GEM:
      return "gem";
    case Currency::COIN:
      return "coin";
    case Currency::ENERGY:
      return "curEnergy";
    case Currency::WOOD:
      return "wood";
    case Currency::STONE:
      return "stone";
    case Currency::IRON:
      return "iron";
    case Currency::PVP_ENERGY:
      return "arenaEnergy";
    default:
      return nullptr;
  }
}

namespace {

void giveEquipment(Call& call, int64_t configId) {
  json::array& pieces = call.account().list("equipments");
  pieces.push_back(newPiece(call.world, configId));
  call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_ADD, pieces.back());
}

/// Those that offer a choice give what stands first.
json::array giveBundle(Call& call, int64_t id) {
  const json::object* bundle = findRow("ConfigBundle", id);
  if (!bundle) throw Refusal{badRequest};
  const json::array& items = bundle->at("items").as_array();
  bool givesAll = BundleType(whole(*bundle, "rewardType")) == BundleType::ALL;
  size_t count = givesAll ? items.size() : size_t(whole(*bundle, "amount"));
  json::array all;
  for (size_t i = 0; i < std::min(count, items.size()); ++i) {
    const json::object& item = items[i].as_object();
    for (json::value& given :
         give(call, RewardCategory(whole(item, "itemType")), whole(item, "itemId"), whole(item, "itemNum")))
      all.push_back(std::move(given));
  }
  return all;
}

}  // namespace

int64_t categoryOf(RewardCategory reward, int64_t id) {
  if (reward == RewardCategory::CURRENCY) return int(GlobalCategory::RES_CURRENCY);
  return whole(*findRow(reward == RewardCategory::ITEM ? "Items" : "ConfigEquipments", id), "type");
}

json::array give(Call& call, RewardCategory category, int64_t id, int64_t amount) {
  switch (category) {
    case RewardCategory::EQUIPMENT:
      giveEquipment(call, id);
      break;
    case RewardCategory::ITEM:
      call.earnItem(int(id), amount);
      break;
    case RewardCategory::CURRENCY:
      if (Currency(id) == Currency::MEDAL) earnMedals(call, amount);
      if (Currency(id) == Currency::PAGODA) earnTowerMedals(call, amount);
      if (auto* member = currencyMember(Currency(id))) call.earn(member, amount);
      break;
    case RewardCategory::BUNDLE:
      return giveBundle(call, id);
    default:
      throw Refusal{badRequest};
  }
  return {json::object{{"type", int(category)}, {"rewardId", id}, {"rewardAmount", amount}}};
}

json::array giveAll(Call& call, const json::object& row, std::string_view member) {
  json::array all;
  auto* rewards = row.if_contains(member);
  if (!rewards) return all;
  for (const json::value& each : rewards->as_array()) {
    const json::object& reward = each.as_object();
    for (json::value& given :
         give(call, RewardCategory(whole(reward, "rewardType")), whole(reward, "rewardId"),
              whole(reward, "rewardAmount")))
      all.push_back(std::move(given));
  }
  return all;
}

}  // namespace demo
