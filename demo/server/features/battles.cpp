// Battles that clients compute: stages of the story, dungeons and hidden stages. The server lets them begin,
// and rewards their end.
#include <algorithm>

#include "demo/server/feature.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/progress.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int won = 1;
constexpr int64_t experience = 10, heroExperience = 40;

/// One kind of battle, and where its rows tell what it costs and brings.
struct Kind {
  const char* name;
  const char* table;
  const char* energy;
  const char* condition;  // the stage to clear first
};
constexpr Kind stage{"stage", "QuestStage", "entryCostAmount", "preconditionId"};
constexpr Kind dungeon{"dungeon", "Dungeons", "energyPay", "stageReq"};
constexpr Kind hidden{"hidden", "QuestHiddens", "energyPay", "unlockStageId"};

json::value begin(Call& call, const Kind& kind) {
  int64_t id = call.number("configId");
  const json::object* row = findRow(kind.table, id);
  if (!row || !passedStage(call.account(), whole(*row, kind.condition))) throw Refusal{badRequest};
  call.pay("curEnergy", whole(*row, kind.energy));
  int64_t battle = std::stoll(call.world.newId());
  call.account().hidden["battle"] = {{"id", battle}, {"kind", kind.name}, {"configId", id}};
  return {{"id", battle}};
}

// Rewards

constexpr int item = 2, currency = 3;  // categories of a drop
constexpr int currencyCategory = 21;

json::value award(Call& call, int64_t category, const json::object& drop) {
  int64_t id = whole(drop, "dropId"), amount = whole(drop, "dropNum");
  if (category == currency) {
    call.earn(id == 1 ? "gem" : "coin", amount);
    return {{"type", currencyCategory}, {"rewardId", id}, {"rewardAmount", amount}};
  }
  const json::object* row = findRow("Items", id);
  if (!row) return {};
  call.earnItem(int(id), amount);
  return {{"type", whole(*row, "type")}, {"rewardId", id}, {"rewardAmount", amount}};
}

/// The first thing of each kind that the battle can bring. Equipment stays with the monsters.
json::array awards(Call& call, int64_t drop) {
  json::array all;
  const json::object* row = findRow("ConfigDrop", drop);
  if (!row) return all;
  for (const json::value& record : row->at("dropItems").as_array()) {
    int64_t category = whole(record.as_object(), "type");
    if (category != item && category != currency) continue;
    json::value given = award(call, category, record.at("dropItems").at(0).as_object());
    if (!given.is_null()) all.push_back(std::move(given));
  }
  return all;
}

/// Heroes who took part learn something.
json::array teachHeroes(Call& call) {
  json::array lessons;
  for (const json::value& place : call.account().list("pvePos")) {
    json::object* hero = call.account().find("heros", place.at("heroId").as_string());
    if (!hero) continue;
    earnHeroExp(call, *hero, heroExperience);
    lessons.push_back(
        {{"actorType", place.at("roleType")},
         {"heroId", place.at("heroId")},
         {"expUp", heroExperience},
         {"occExpUp", 0}});
  }
  return lessons;
}

void rate(Call& call, int64_t id, int64_t stars) {
  json::array& stages = call.account().list("stageList");
  auto known = std::ranges::find_if(stages, [&](auto& each) { return each.at("configId") == id; });
  if (known == stages.end()) {
    stages.push_back(json::object{{"configId", id}, {"star", 0}});
    known = stages.end() - 1;
  }
  known->at("star") = std::max(known->at("star").as_int64(), stars);
  call.sync(ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_MODIFY, json::array{*known});
}

json::value finish(Call& call, const Kind& kind) {
  auto* battle = call.account().hidden.if_contains("battle");
  if (!battle || battle->at("kind") != kind.name) throw Refusal{badRequest};
  int64_t id = battle->at("configId").as_int64(), result = call.number("result");
  int64_t stars = kind.name == stage.name ? std::clamp<int64_t>(call.number("stars"), 0, 3) : 0;
  call.account().hidden.erase("battle");

  json::object reply{{"result", result}, {"userExp", 0}, {"winCount", result == won ? 1 : 0}};
  reply["awardList"] = reply["heroBattleResultList"] = json::array();
  if (result != won) return reply;
  if (kind.name == stage.name) rate(call, id, stars);
  countWin(call, kind.name, *findRow(kind.table, id));
  earnExp(call, experience);
  reply["userExp"] = experience;
  reply["awardList"] = awards(call, whole(*findRow(kind.table, id), "dropId"));
  reply["heroBattleResultList"] = teachHeroes(call);
  return reply;
}

template <const Kind& kind>
json::value beginning(Call& call) {
  return begin(call, kind);
}
template <const Kind& kind>
json::value ending(Call& call) {
  return finish(call, kind);
}

const Answer answers[] = {
    {ProtocolIds::BATTLE_PVE_ASK, beginning<stage>},
    {ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, ending<stage>},
    {ProtocolIds::BATTLE_DUNGEON_ASK, beginning<dungeon>},
    {ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT, ending<dungeon>},
    {ProtocolIds::BATTLE_HIDDEN_ASK, beginning<hidden>},
    {ProtocolIds::BATTLE_HIDDEN_RESULT_SUBMIT, ending<hidden>}};

/// A client that was interrupted asks for its battle. It begins anew, and costs nothing more.
const Answer recovery{
    ProtocolIds::BATTLE_INIT_INFORMATION, [](Call& call) {
      auto* battle = call.account().hidden.if_contains("battle");
      if (!battle) throw Refusal{badRequest};
      return json::value{{"id", battle->at("id")}};
    }};

}  // namespace
}  // namespace demo
