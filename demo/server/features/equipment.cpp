// Equipment: wearing it, improving it, and taking it apart; and combining materials.
#include "demo/server/features/equipment.h"

#include <algorithm>
#include <string>

#include "demo/server/features/arena_teams.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/missions.h"
#include "demo/server/features/opening.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

/// Pieces that no hero of a new player wears yet.
const NewAccount spareParts{[](Account& account, World& world) {
  for (int64_t row : {1021, 4022, 4023, 6012, 8011, 8014, 2011})
    account.list("equipments").push_back(newPiece(world, row));
}};

int64_t rowId(const json::object& piece) { return piece.at("configId").as_int64(); }

// Wearing

/// Whether the piece belongs into this place, from 0 to 4, and a weapon into these hands.
bool fits(const json::object& piece, const json::object& hero, int64_t place) {
  auto* row = findRow("ConfigEquipments", rowId(piece));
  return row && whole(*row, "type") == int(GlobalCategory::WEAPON) + place &&
         (place != 0 || whole(*row, "equipType") == hero.at("jobCategory").as_int64());
}

void wear(Call& call, json::object& piece, std::string_view hero) {
  piece["forEquip"] = !hero.empty();
  piece["ownerHero"] = hero;
  tellPiece(call, piece);
}

/// Whoever wore the piece before goes without it.
void takeFromOthers(Call& call, const std::string& id, std::string_view newOwner) {
  for (const char* list : {"heros", "npcs"})
    for (json::value& each : call.account().list(list)) {
      if (each.at("id").as_string() == newOwner) continue;
      for (const char* slots : {"equipmentIds", "clothesIds"})
        for (json::value& worn : each.at(slots).as_array())
          if (worn.as_string() == id) {
            worn = "";
            call.sync(
                each.as_object().contains("npcId") ? ChunkType::CHUNK_TYPE_NPC : ChunkType::CHUNK_TYPE_HERO,
                ChunkOp::CHUNK_OPERATION_MODIFY, each);
          }
    }
}

const Answer dress{
    ProtocolIds::HERO_EQUIP, [](Call& call) {
      constexpr const char* places[] = {"weaponId", "headId", "bodyId", "handId", "feetId"};
      json::object& hero = heroOf(call, call.text("id"));
      std::string owner(hero.at("id").as_string());
      bool asOutfit = call.number("dressType") == 1;
      json::array& worn = hero.at(asOutfit ? "clothesIds" : "equipmentIds").as_array();
      for (int place = 0; place < 5; ++place) {
        std::string id = call.text(places[place]);
        if (id.empty()) continue;
        const json::object& piece = pieceOf(call, id);
        if (!fits(piece, hero, place) || isOutfit(rowId(piece)) != asOutfit) throw Refusal{badRequest};
      }
      for (int place = 0; place < 5; ++place) {
        std::string id = call.text(places[place]), old(worn.at(size_t(place)).as_string());
        if (id == old) continue;
        if (auto* piece = call.account().find("equipments", old)) wear(call, *piece, "");
        if (!id.empty()) {
          takeFromOthers(call, id, owner);
          wear(call, pieceOf(call, id), owner);
        }
        worn.at(size_t(place)) = id;
      }
      call.sync(hero.contains("npcId") ? ChunkType::CHUNK_TYPE_NPC : ChunkType::CHUNK_TYPE_HERO,
                ChunkOp::CHUNK_OPERATION_MODIFY, hero);
      noteWhatHeroesWear(call);
      return json::value();
    }};

const Answer lock{
    ProtocolIds::EQUIP_LOCK, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("equipId"));
      auto* locked = piece.if_contains("forLock");
      piece["forLock"] = !(locked && locked->as_bool());
      tellPiece(call, piece);
      return json::value();
    }};

// Improving

const Answer enhance{
    ProtocolIds::EQUIP_ENHANCE, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("id"));
      int64_t level = piece.at("enhanceLevel").as_int64() + 1;
      const json::object* limits = nullptr;
      for (const json::value& each : table("Enhances").as_array())
        if (each.at("equip") == rowId(piece)) limits = &each.as_object();
      auto* cost = findRow("EnhanceCosts", level);
      if (!limits || !cost || level > whole(*limits, "maxEnhanceLevel")) throw Refusal{badRequest};
      call.payItem(int(whole(*cost, "material")), whole(*cost, "num"));
      call.pay("coin", whole(*cost, "coin"));
      piece["enhanceLevel"] = level;
      tellPiece(call, piece);
      countGoal(call, MissionTarget::MISSION_TARGET_EQUIP_ENHANCE);
      return json::value();
    }};

const Answer upgrade{
    ProtocolIds::EQUIP_UPGRADE, [](Call& call) {
      json::object& piece = pieceOf(call, call.text("id"));
      int64_t wanted = call.number("parentId");
      auto* row = findRow("ConfigEquipUpgrade", rowId(piece));
      const json::object* way = nullptr;
      if (row)
        for (const json::value& each : row->at("parents").as_array())
          if (each.at("second") == wanted) way = &each.as_object();
      if (!way) throw Refusal{badRequest};
      for (const char* item : {"item1", "item2"}) {
        int64_t count = whole(*way, std::string(item) + "Count");
        if (count > 0) call.payItem(int(whole(*way, std::string(item) + "Id")), count);
      }
      call.pay("coin", whole(*way, "count"));
      piece["configId"] = wanted;
      tellPiece(call, piece);
      countGoal(call, MissionTarget::MISSION_TARGET_EQUIP_UPGRADE);
      return json::value();
    }};

// Taking apart and putting together

/// Nothing comes back of a kind that the tables have lost since.
void giveBack(Call& call, int64_t item, int64_t amount, json::array& awards) {
  auto* row = findRow("Items", item);
  if (!row) return;
  call.earnItem(int(item), amount);
  awards.push_back({{"type", whole(*row, "type")}, {"rewardId", item}, {"rewardAmount", amount}});
}

/// What a piece was made of, and what was in it, as rewards. Outfits and the weapons of companions are made
/// of nothing, and stay whole.
void salvage(Call& call, json::object& piece, json::array& awards) {
  auto* row = findRow("ConfigEquipments", rowId(piece));
  auto* items = row ? row->if_contains("decomposeType") : nullptr;
  if (!items || items->as_array().empty()) throw Refusal{badRequest};
  json::array content = giveAway(call, piece);
  for (size_t i = 0; i < items->as_array().size(); ++i)
    giveBack(call, items->at(i).as_int64(), row->at("decomposeNum").at(i).as_int64(), awards);
  awards.insert(awards.end(), content.begin(), content.end());
}

const Answer resolve{
    ProtocolIds::EQUIP_RESOLVE, [](Call& call) -> json::value {
      json::array awards;
      salvage(call, pieceOf(call, call.text("equipId")), awards);
      return {{"awardItemList", awards}};
    }};

const Answer resolveMany{
    ProtocolIds::RESOLVE_EQUIP_BATCH, [](Call& call) -> json::value {
      json::array awards;
      for (const std::string& id : call.list("id")) salvage(call, pieceOf(call, id), awards);
      return {{"awardItemList", awards}};
    }};

const Answer combine{
    ProtocolIds::COMBINE_QUICK, [](Call& call) {
      const json::object& recipe = payForRecipe(call);
      call.earnItem(int(whole(recipe, "itemId")), whole(recipe, "count") * call.number("num"));
      return json::value();
    }};

}  // namespace

json::object newPiece(World& world, int64_t row) {
  return {
      {"id", world.newId()},      {"configId", row},
      {"enhanceLevel", 0},        {"affixAttrs", json::array()},
      {"sockets", json::array()}, {"forEquip", false},
      {"ownerHero", ""},          {"dressType", int(isOutfit(row))}};
}

json::object& pieceOf(Call& call, std::string_view id) {
  auto* piece = call.account().find("equipments", id);
  if (!piece) throw Refusal{badRequest};
  return *piece;
}

void tellPiece(Call& call, const json::object& piece) {
  call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_MODIFY, piece);
}

const json::object& payForRecipe(Call& call) {
  auto* group = findRow("Combines", call.number("id"));
  int64_t times = call.number("num");
  if (!group || times < 1 || times > mostAtOnce) throw Refusal{badRequest};
  const json::object* recipe = nullptr;
  for (const json::value& each : group->at("subCombines").as_array())
    if (each.at("order") == call.number("order")) recipe = &each.as_object();
  if (!recipe || call.account().number("level") < whole(*recipe, "charLvl")) throw Refusal{badRequest};
  for (const char* number : {"1", "2", "3"})
    if (int64_t item = whole(*recipe, std::string("material") + number))
      call.payItem(int(item), whole(*recipe, std::string("num") + number) * times);
  bool forGems = Currency(whole(*recipe, "currency")) == Currency::GEM;
  call.pay(forGems ? "gem" : "coin", whole(*recipe, "currencyNum") * times);
  for (const char* resource : {"wood", "stone", "iron"}) call.pay(resource, whole(*recipe, resource) * times);
  return *recipe;
}

json::array giveAway(Call& call, json::object& piece) {
  auto* locked = piece.if_contains("forLock");
  if (piece.at("forEquip").as_bool() || (locked && locked->as_bool())) throw Refusal{badRequest};
  json::array content;
  for (int64_t level = 1; level <= whole(piece, "enhanceLevel"); ++level)
    if (auto* cost = findRow("EnhanceCosts", level))
      giveBack(call, whole(*cost, "material"), whole(*cost, "num"), content);
  for (const json::value& socket : piece.at("sockets").as_array())
    giveBack(call, whole(socket.as_object(), "item"), 1, content);
  call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_DELETE, piece);
  json::array& all = call.account().list("equipments");
  std::string id(piece.at("id").as_string());
  all.erase(std::ranges::find_if(all, [&](auto& each) { return each.at("id").as_string() == id; }));
  return content;
}

void takeWeapon(Call& call, json::object& hero, std::string_view wanted) {
  json::value& inHand = hero.at("equipmentIds").at(0);
  if (auto* old = call.account().find("equipments", inHand.as_string())) wear(call, *old, "");

  auto rank = [&](const json::object& piece) {
    return std::pair(piece.at("id").as_string() == wanted, attackOf(piece));
  };
  json::array& pieces = call.account().list("equipments");
  json::object* best = nullptr;
  for (json::value& each : pieces) {
    json::object& piece = each.as_object();
    bool isFree = !piece.at("forEquip").as_bool() && fits(piece, hero, 0);
    if (isFree && (!best || rank(piece) > rank(*best))) best = &piece;
  }
  if (!best) {
    constexpr int64_t firstGrade = 11;
    give(call, RewardCategory::EQUIPMENT, whole(hero, "jobCategory") * 1000 + firstGrade, 1);
    best = &pieces.back().as_object();
  }
  wear(call, *best, hero.at("id").as_string());
  inHand = best->at("id");
}

}  // namespace demo
