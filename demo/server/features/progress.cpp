// How far the player has come: levels and stages.
#include "demo/server/features/progress.h"

#include "demo/server/features/energy.h"
#include "demo/server/features/missions.h"
#include "demo/server/tables.h"

namespace demo {

/// A new level also brings some energy, but does not fill it: an evening shall have an end.
void earnExp(Call& call, int64_t amount) {
  constexpr int64_t energyOfALevel = 10;
  Account& account = call.account();
  int64_t level = account.number("level"), exp = account.number("exp") + amount;
  for (;;) {
    auto* next = findRow("ConfigCharacter", level + 1);
    if (!next || exp < whole(*next, "exp")) break;
    exp -= whole(*next, "exp");
    account.data["level"] = ++level;
    account.data["maxEnergy"] = energyCapOf(account, call.world);
    account.data["curEnergy"] = account.number("curEnergy") + energyOfALevel;
  }
  account.data["exp"] = exp;
  account.data["totalExp"] = account.number("totalExp") + amount;
  call.syncBasic();
  beginMissions(call);
}

bool passedStage(Account& account, int64_t stage) {
  if (stage == 0) return true;
  for (const json::value& won : account.list("stageList"))
    if (won.at("configId") == stage && won.at("star").as_int64() > 0) return true;
  return false;
}

namespace {

/// The record of a list that has this number; made when it is missing.
json::object& counterOf(json::object& flags, std::string_view list, int64_t configId) {
  json::value& all = flags[list];
  if (!all.is_array()) all = json::array();
  for (json::value& each : all.as_array())
    if (each.at("configId") == configId) return each.as_object();
  all.as_array().push_back({{"configId", configId}});
  return all.as_array().back().as_object();
}

void addOne(json::object& counter, std::string_view member) { counter[member] = whole(counter, member) + 1; }

const Veteran seasoned{[](Call& call) {
  constexpr int64_t level = 15;
  while (call.account().number("level") < level) {
    auto* next = findRow("ConfigCharacter", call.account().number("level") + 1);
    if (!next) break;
    earnExp(call, whole(*next, "exp") - call.account().number("exp"));
  }
  json::object& flags = call.account().flags();
  for (auto& [_, row] : table("QuestStage").as_object()) {
    const json::object& stage = row.as_object();
    if (whole(stage, "island") != 1 || whole(stage, "level") != 0) continue;
    call.account().list("stageList").push_back({{"configId", stage.at("id")}, {"star", 3}});
    addOne(counterOf(flags, "pveStageFlags", whole(stage, "id")), "winCount");
  }
}};

}  // namespace

void countWin(Call& call, std::string_view kind, const json::object& row) {
  json::object& ever = call.account().flags();
  json::object& today = call.account().dayFlags();
  const char* list =
      kind == "stage" ? "pveStageFlags"
      : kind == "dungeon"
          ? "dungeonStageFlags"
          : "hiddenStageFlags";
  addOne(counterOf(ever, list, whole(row, "id")), "winCount");
  if (kind == "stage") {
    json::object& counter = counterOf(today, "pveDayCountList", whole(row, "id"));
    counter["level"] = whole(row, "level");
    counter["chapter"] = whole(row, "island");
    counter["stage"] = whole(row, "stage");
    addOne(counter, "count");
  } else if (kind == "dungeon") {
    json::object& counter = counterOf(today, "dungeonCountList", whole(row, "sort"));
    addOne(counter, "count");
    addOne(counter, "freeCount");
  }
  call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, ever);
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, today);
}

}  // namespace demo
