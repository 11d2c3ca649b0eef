// The guide's lessons: which ones a player has had, and what they give him.
#include "demo/server/features/opening.h"

#include <algorithm>

#include "demo/server/features/missions.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/training.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int64_t lessonWithWeapon = 122, lessonInWearingIt = 123, lessonWithPractice = 124;
constexpr int64_t savedOnDevices[] = {106, 111, 113};

bool has(const json::array& lessons, int64_t id) { return std::ranges::find(lessons, id) != lessons.end(); }

const json::object& saveStepOf(const json::object& lesson) {
  for (const json::value& script : table("NewbieGuideScript").as_array())
    if (script.at("mainLineId") == lesson.at("id"))
      return script.at("steps").at(size_t(whole(lesson, "savePoint")) - 1).as_object();
  throw Refusal{badRequest};
}

/// The bundle that the player has chosen, else the one that the step has for everybody. 0 is none.
int64_t bundleOf(const json::object& step, int64_t choice) {
  if (NewbieGuideScriptType(whole(step, "type")) != NewbieGuideScriptType::REWARD_DRAMA)
    return whole(step, "reward");
  std::vector<int64_t> offered;
  for (const char* member : {"param2", "param3", "param4"})
    if (whole(step, member) > 0) offered.push_back(whole(step, member));
  if (choice < 1 || choice > int64_t(offered.size())) throw Refusal{badRequest};
  return offered[size_t(choice) - 1];
}

/// The row of the weapon that the smith gives to the first hero.
int64_t smithsWeaponFor(const json::object& hero) {
  constexpr int64_t secondGrade = 21;
  return whole(hero, "jobCategory") * 1000 + secondGrade;
}

bool wearsOneAsGood(Account& account) {
  json::array& heroes = account.list("heros");
  if (heroes.empty()) return false;
  const json::object& first = heroes.front().as_object();
  auto* worn = account.find("equipments", first.at("equipmentIds").at(0).as_string());
  auto* row = worn ? findRow("ConfigEquipments", whole(*worn, "configId")) : nullptr;
  return row && whole(*row, "star") >= whole(rowOf("ConfigEquipments", smithsWeaponFor(first)), "star");
}

/// Whoever wears such a weapon has nothing to learn from putting it on. Answers whether that is new.
bool skipLessonInWearing(Account& account) {
  json::array& had = account.list("newbieGuideMainLine");
  if (!has(had, lessonWithWeapon) || has(had, lessonInWearingIt) || !wearsOneAsGood(account)) return false;
  had.push_back(lessonInWearingIt);
  return true;
}

void tellLessons(Call& call) {
  call.sync(ChunkType::CHUNK_TYPE_NEWBIE_GUIDE, ChunkOp::CHUNK_OPERATION_ALL,
            json::value(json::serialize(call.account().list("newbieGuideMainLine"))));
}

/// In fours: kind, 0, id, amount.
json::array giveFor(Call& call, const json::object& lesson) {
  json::array given;
  if (int64_t bundle = bundleOf(saveStepOf(lesson), call.number("select")))
    given = give(call, RewardCategory::BUNDLE, bundle, 1);
  if (json::array& heroes = call.account().list("heros"); !heroes.empty()) {
    json::object& first = heroes.front().as_object();
    if (lesson.at("id") == lessonWithWeapon)
      given = give(call, RewardCategory::EQUIPMENT, smithsWeaponFor(first), 1);
    if (lesson.at("id") == lessonWithPractice) practiseUpTo(call, first, 2);
  }
  json::array numbers;
  for (const json::value& each : given)
    numbers.insert(numbers.end(), {each.at("type"), 0, each.at("rewardId"), each.at("rewardAmount")});
  return numbers;
}

/// Of what the client lists, only those count that it may save by itself.
void takeFromDevice(json::array& had, const std::string& listed) {
  json::error_code error;
  json::value known = json::parse(listed, error);
  if (!known.is_array()) return;
  for (int64_t id : savedOnDevices)
    if (has(known.as_array(), id) && !has(had, id)) had.push_back(id);
}

const NewAccount allLessons{[](Account& account, World&) {
  for (const json::value& lesson : table("NewbieGuideMainLine").as_array())
    account.list("newbieGuideMainLine").push_back(lesson.at("id"));
}};

const Answer save{
    ProtocolIds::NEWBIE_GUIDE_COMPLETE, [](Call& call) {
      int64_t id = call.number("id");
      auto* lesson = findRow("NewbieGuideMainLine", id);
      if (!lesson) throw Refusal{badRequest};
      bool isNew = !has(call.account().list("newbieGuideMainLine"), id);
      json::array rewards = isNew ? giveFor(call, *lesson) : json::array();

      json::array& had = call.account().list("newbieGuideMainLine");
      takeFromDevice(had, call.text("clientCache"));
      if (!has(had, id)) had.push_back(id);
      skipLessonInWearing(call.account());
      if (isNew) beginMissions(call);
      tellLessons(call);
      return json::value{{"rewards", rewards}};
    }};

const Answer progress{
    ProtocolIds::NEWBIE_GUIDE_STATE_SYNC, [](Call& call) {
      call.account().hidden["lessonStep"] = {call.number("id"), call.number("step")};
      return json::value();
    }};

}  // namespace

void noteWhatHeroesWear(Call& call) {
  if (skipLessonInWearing(call.account())) tellLessons(call);
}

void beginAsNewcomer(Account& account) {
  for (const char* list :
       {"heros", "equipments", "pvePos", "pvpAttackPos", "pvpGuardPos", "clanPos", "newbieGuideMainLine"})
    account.list(list).clear();
}

}  // namespace demo
