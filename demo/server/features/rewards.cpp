// What players get: equipment, items, currencies, and bundles of them.
#include "demo/server/features/rewards.h"

#include "demo/server/features/arena.h"
#include "demo/server/features/equipment.h"
#include "demo/server/features/tower.h"
#include "demo/server/tables.h"

namespace demo {

const char* currencyMember(int64_t currency) {
  switch (currency) {
    case 1:
      return "gem";
    case 2:
      return "coin";
    case 8:
      return "curEnergy";
    case 9:
      return "wood";
    case 10:
      return "stone";
    case 11:
      return "iron";
    case 12:
      return "arenaEnergy";
    default:
      return nullptr;
  }
}

namespace {

constexpr int64_t arenaMedals = 3, towerMedals = 15;  // currencies

void giveEquipment(Call& call, int64_t configId) {
  json::array& pieces = call.account().list("equipments");
  pieces.push_back(newPiece(call.world, configId));
  call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_ADD, pieces.back());
}

/// Those that offer a choice give what stands first.
json::array giveBundle(Call& call, int64_t id) {
  constexpr int64_t everything = 3;
  const json::object* bundle = findRow("ConfigBundle", id);
  if (!bundle) throw Refusal{badRequest};
  const json::array& items = bundle->at("items").as_array();
  size_t count = whole(*bundle, "rewardType") == everything ? items.size() : size_t(whole(*bundle, "amount"));
  json::array all;
  for (size_t i = 0; i < std::min(count, items.size()); ++i) {
    const json::object& item = items[i].as_object();
    for (json::value& given :
         give(call, whole(item, "itemType"), whole(item, "itemId"), whole(item, "itemNum")))
      all.push_back(std::move(given));
  }
  return all;
}

}  // namespace

json::array give(Call& call, int64_t category, int64_t id, int64_t amount) {
  switch (category) {
    case RewardEquipment:
      giveEquipment(call, id);
      break;
    case RewardItem:
      call.earnItem(int(id), amount);
      break;
    case RewardCurrency:
      if (id == arenaMedals) earnMedals(call, amount);
      if (id == towerMedals) earnTowerMedals(call, amount);
      if (auto* member = currencyMember(id)) call.earn(member, amount);
      break;
    case RewardBundle:
      return giveBundle(call, id);
    default:
      throw Refusal{badRequest};
  }
  return {json::object{{"type", category}, {"rewardId", id}, {"rewardAmount", amount}}};
}

json::array giveAll(Call& call, const json::object& row, std::string_view member) {
  json::array all;
  auto* rewards = row.if_contains(member);
  if (!rewards) return all;
  for (const json::value& each : rewards->as_array()) {
    const json::object& reward = each.as_object();
    for (json::value& given :
         give(call, whole(reward, "rewardType"), whole(reward, "rewardId"), whole(reward, "rewardAmount")))
      all.push_back(std::move(given));
  }
  return all;
}

}  // namespace demo
