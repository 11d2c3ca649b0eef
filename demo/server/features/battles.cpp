// Battles that clients compute: stages of the story, dungeons and hidden stages. The server lets them begin,
// and rewards their end.
#include "demo/server/features/battles.h"

#include <algorithm>

#include "demo/server/features/energy.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/training.h"
#include "demo/server/tables.h"

namespace demo {

Lesson Lesson::of(const json::object& row) {
  const json::object* result = findRow("WaveSettlements", whole(row, "resultId"));
  if (!result) return {};
  return {whole(*result, "charExpReward"), whole(*result, "heroExpReward"), whole(*result, "occExp")};
}

json::object Lesson::teach(Call& call, json::object& fighter) const {
  int64_t practised = practise(call.account(), fighter, practice);
  int64_t learned = earnHeroExp(call, fighter, hero);  // and tells the client of both
  return {{"expUp", learned}, {"occExpUp", practised}};
}

/// The first thing of each record: nothing here is left to chance.
json::array loot(Call& call, int64_t drop) {
  constexpr int otherDrop = 4;  // beside the categories of rewards
  json::array all;
  const json::object* row = findRow("ConfigDrop", drop);
  if (!row) return all;
  for (const json::value& record : row->at("dropItems").as_array()) {
    const json::object& first = record.at("dropItems").at(0).as_object();
    int64_t category = whole(record.as_object(), "type"), id = whole(first, "dropId");
    if (category == otherDrop) {
      for (json::value& each : loot(call, id)) all.push_back(std::move(each));
      continue;
    }
    give(call, RewardCategory(category), id, whole(first, "dropNum"));
    all.push_back(
        {{"type", categoryOf(RewardCategory(category), id)},
         {"rewardId", id},
         {"rewardAmount", whole(first, "dropNum")}});
  }
  return all;
}

namespace {

constexpr int won = 1, dungeonKey = 121;

/// A number of the record with this "configId" in a list of the account's flags; 0 without one.
int64_t counted(Account& account, const char* flags, const char* list, int64_t id, const char* member) {
  auto* records = account.data[flags].as_object().if_contains(list);
  if (!records) return 0;
  for (const json::value& each : records->as_array())
    if (each.at("configId") == id) return whole(each.as_object(), member);
  return 0;
}

bool owns(Account& account, int64_t item) {
  return std::ranges::any_of(account.list("items"), [&](auto& each) { return each.at("configId") == item; });
}

/// Of an island at a difficulty; -1 stands for any.
int64_t starsOf(Account& account, int64_t island, int64_t level) {
  int64_t stars = 0;
  for (const json::value& record : account.list("stageList")) {
    const json::object* row = findRow("QuestStage", record.at("configId").as_int64());
    if (row && (island < 0 || whole(*row, "island") == island) &&
        (level < 0 || whole(*row, "level") == level))
      stars += record.at("star").as_int64();
  }
  return stars;
}

// Who may enter. Each answers the item that the entry takes, or 0.

int admitToStage(Call& call, const json::object& row) {
  enum { AllStars = 2, OfDifficulty, OfIsland };
  int64_t by = whole(row, "unlockType"), limit = whole(row, "challengeTimes");
  int64_t stars = starsOf(
      call.account(), by == OfIsland ? whole(row, "island") : -1,
      by == OfDifficulty ? whole(row, "level") : -1);
  int64_t today = counted(call.account(), "dayFlags", "pveDayCountList", whole(row, "id"), "count");
  if (by >= AllStars && stars < whole(row, "unlockValue")) throw Refusal{badRequest};
  if (limit > 0 && today >= limit) throw Refusal{badRequest};
  return 0;
}

int admitToDungeon(Call& call, const json::object& row) {
  constexpr int64_t firstWeekday = 3, vipEntries = 330;  // 1970 began on a Thursday
  Account& account = call.account();
  int64_t weekday = (call.world.now() / day + firstWeekday) % 7, before = whole(row, "preconditionId");
  if (row.at("openTime").at(size_t(weekday)) != 1) throw Refusal{badRequest};
  if (before && !counted(account, "flags", "dungeonStageFlags", before, "winCount"))
    throw Refusal{badRequest};
  int64_t entries = whole(row, "dailyFrequency");
  if (account.isVip(call.world)) entries += whole(*findRow("ConfigInitArgs", vipEntries), "value");
  return counted(account, "dayFlags", "dungeonCountList", whole(row, "sort"), "freeCount") < entries
             ? 0
             : dungeonKey;
}

int admitToHidden(Call& call, const json::object& row) {
  if (counted(call.account(), "flags", "hiddenStageFlags", whole(row, "id"), "winCount"))
    throw Refusal{badRequest};
  for (const json::value& piece : row.at("fragmentPay").as_array())
    if (!owns(call.account(), piece.as_int64())) throw Refusal{notEnough};
  return int(whole(row, "keyPay"));
}

/// One kind of battle, and where its rows tell what it costs and brings.
struct Kind {
  const char* name;
  const char* table;
  const char* energy;
  const char* condition;  // the stage to clear first
  int (*admit)(Call&, const json::object& row);
};
constexpr Kind stage{"stage", "QuestStage", "entryCostAmount", "preconditionId", admitToStage};
constexpr Kind dungeon{"dungeon", "Dungeons", "energyPay", "stageReq", admitToDungeon};
constexpr Kind hidden{"hidden", "QuestHiddens", "energyPay", "unlockStageId", admitToHidden};

json::value begin(Call& call, const Kind& kind, int64_t id) {
  const json::object* row = findRow(kind.table, id);
  if (!row || !passedStage(call.account(), whole(*row, kind.condition))) throw Refusal{badRequest};
  int key = kind.admit(call, *row);
  if (key && !owns(call.account(), key)) throw Refusal{notEnough};
  payEnergy(call, whole(*row, kind.energy));
  if (key && kind.name != hidden.name) call.payItem(key, 1);  // there only the winner gives it away
  int64_t battle = std::stoll(call.world.newId());
  call.account().hidden["battle"] = {{"id", battle}, {"kind", kind.name}, {"configId", id}};
  return {{"id", battle}};
}

// Rewards

/// Heroes and companions who took part learn something.
json::array teachHeroes(Call& call, const Lesson& lesson) {
  json::array lessons;
  for (const json::value& place : call.account().list("pvePos")) {
    json::object* hero = call.account().find("heros", place.at("heroId").as_string());
    if (!hero) hero = call.account().find("npcs", place.at("heroId").as_string());
    if (!hero) continue;
    json::object learned = lesson.teach(call, *hero);
    learned["actorType"] = place.at("roleType");
    learned["heroId"] = place.at("heroId");
    lessons.push_back(std::move(learned));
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
  const char* rating = call.has("star") ? "star" : "stars";  // scripts use the older name
  int64_t stars = kind.name == stage.name ? std::clamp<int64_t>(call.number(rating), 0, 3) : 0;
  call.account().hidden.erase("battle");

  json::object reply{
      {"result", result},
      {"userExp", 0},
      {"winCount", result == won ? 1 : 0},
      {"awardList", json::array()},
      {"heroBattleResultList", json::array()}};
  if (result != won) return reply;
  const json::object& row = rowOf(kind.table, id);
  if (kind.name == stage.name) rate(call, id, stars);
  if (kind.name == hidden.name) call.payItem(int(whole(row, "keyPay")), 1);
  Lesson lesson = Lesson::of(row);
  countWin(call, kind.name, row);
  earnExp(call, lesson.account);
  reply["userExp"] = lesson.account;
  reply["awardList"] = loot(call, whole(row, "dropId"));
  reply["heroBattleResultList"] = teachHeroes(call, lesson);
  return reply;
}

template <const Kind& kind>
json::value beginning(Call& call) {
  return begin(call, kind, call.number("configId"));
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
json::value ticketInUse(Call& call) {
  auto* battle = call.account().hidden.if_contains("battle");
  if (!battle) throw Refusal{badRequest};
  return {{"id", battle->at("id")}};
}
const Answer recovery{ProtocolIds::BATTLE_INIT_INFORMATION, ticketInUse};

// Older requests, which only scripts send

/// The id of the first row that fits.
int64_t idWhere(const Kind& kind, const std::function<bool(const json::object&)>& fits) {
  const json::value& rows = table(kind.table);
  if (rows.is_array()) {
    for (const json::value& row : rows.as_array())
      if (fits(row.as_object())) return whole(row.as_object(), "id");
  } else {
    for (const auto& [key, row] : rows.as_object())
      if (fits(row.as_object())) return whole(row.as_object(), "id");
  }
  throw Refusal{badRequest};
}

int64_t stageAtPlace(Call& call) {
  return idWhere(stage, [&](const json::object& row) {
    return whole(row, "island") == call.number("cid") && whole(row, "stage") == call.number("sid") &&
           whole(row, "level") == call.number("level");
  });
}

/// Names a battle by its place on the map. A hidden stage goes by the stage that unlocks it.
const Answer ticketByPlace{
    ProtocolIds::BATTLE_REQ, [](Call& call) {
      enum { Story = 256, Retry = 257, Dungeon = 512, Hidden = 2048 };
      switch (call.number("type")) {
        case Story:
          return begin(call, stage, stageAtPlace(call));
        case Retry:
          return ticketInUse(call);
        case Dungeon:
          return begin(call, dungeon, call.number("cid"));
        case Hidden: {
          int64_t door = stageAtPlace(call);
          auto isBehind = [&](const json::object& row) { return whole(row, hidden.condition) == door; };
          return begin(call, hidden, idWhere(hidden, isBehind));
        }
        default:
          throw Refusal{badRequest};
      }
    }};

/// What the entry has cost is lost.
const Answer giveUp{
    ProtocolIds::BATTLE_QUIT, [](Call& call) {
      if (!call.account().hidden.erase("battle")) throw Refusal{badRequest};
      return json::value();
    }};

/// What a client reports from a battle that it computes: the battle must run, and the row exist.
json::value noteInBattle(Call& call, const char* rows) {
  if (!call.account().hidden.contains("battle") || !findRow(rows, call.number("id")))
    throw Refusal{badRequest};
  return {};
}
const Answer reports[] = {
    {ProtocolIds::CALL_SUMMONGOD, [](Call& call) { return noteInBattle(call, "SummonGods"); }},
    {ProtocolIds::BATTLE_KILLNPC, [](Call& call) { return noteInBattle(call, "ConfigMonsterShape"); }}};

// Star chests

bool hasStarsFor(Account& account, int64_t bundle) {
  for (const json::value& island : table("ConfigQuestStarReward").as_array())
    for (const json::value& mode : island.at("questModeRewards").as_array())
      for (const json::value& chest : mode.at("RewardStarItems").as_array())
        if (chest.at("itemId") == bundle)
          return starsOf(account, island.at("id").as_int64(), mode.at("mode").as_int64()) >=
                 chest.at("totalStar").as_int64();
  return false;
}

const Answer starChest{
    ProtocolIds::CLAIM_STARREWARD, [](Call& call) {
      int64_t bundle = call.number("id");
      if (!hasStarsFor(call.account(), bundle)) throw Refusal{badRequest};
      json::array& claimed = call.account().list("rewardBundle");
      if (std::ranges::count(claimed, json::value(bundle))) throw Refusal{badRequest};
      claimed.push_back(bundle);
      call.sync(ChunkType::CHUNK_TYPE_REWARD_BUNDLE, ChunkOp::CHUNK_OPERATION_MODIFY, claimed);
      give(call, RewardCategory::BUNDLE, bundle, 1);
      return json::value{{"Id", bundle}};
    }};

}  // namespace
}  // namespace demo
