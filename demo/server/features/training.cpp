// What heroes learn: jobs and practice with their weapons, skills, lessons and levels.
#include "demo/server/features/training.h"

#include <algorithm>
#include <span>
#include <sstream>

#include "demo/server/features/equipment.h"
#include "demo/server/features/gm.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/opening.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int attackSlot = 1, lastSlot = 4;
constexpr int jobIsClosed = 702;  // as refusals are told
constexpr const char* skillSets[] = {"skills", "pvpAttackSkills", "pvpGuardSkills"};

// Jobs

int64_t practice(const json::object& hero, int64_t weapon) {
  for (const json::value& each : hero.at("weaponProficiencies").as_array())
    if (each.at("id") == weapon) return each.at("occLevel").as_int64();
  return 0;
}

/// What he has practised with the weapon in his hands; he begins at the first rank.
json::object& practiceNow(json::object& hero) {
  json::array& weapons = hero.at("weaponProficiencies").as_array();
  int64_t category = whole(hero, "jobCategory");
  if (auto* known = findBy(weapons, "id", category)) return *known;
  weapons.push_back({{"id", category}, {"occExps", 0}, {"occLevel", 1}});
  return weapons.back().as_object();
}

/// "3,2"
std::vector<int64_t> numbers(const json::object& row, std::string_view member) {
  std::vector<int64_t> all;
  std::istringstream text(std::string(row.at(member).as_string()));
  for (std::string number; std::getline(text, number, ',');) all.push_back(std::stoll(number));
  return all;
}

bool practised(
    const json::object& hero, const std::vector<int64_t>& weapons, const std::vector<int64_t>& levels) {
  for (size_t i = 0; i < weapons.size(); ++i)
    if (practice(hero, weapons[i]) < (i < levels.size() ? levels[i] : 0)) return false;
  return true;
}

bool mayTake(Account& account, const json::object& hero, int64_t job) {
  using enum OccupationUnlockType;
  for (const json::value& each : table("OccupationSwitch").as_array()) {
    const json::object& row = each.as_object();
    if (row.at("weaponID") != hero.at("mainWeapon") || whole(row, "occupationID") != job) continue;
    auto wanted = numbers(row, "unlockVal1");
    switch (OccupationUnlockType(whole(row, "unlockType"))) {
      case Normal:
        return true;
      case AccountLevel:
        return account.number("level") >= wanted.at(0);
      case HeroLevel:
        return hero.at("level").as_int64() >= wanted.at(0);
      case Occupation:
        return practised(hero, wanted, numbers(row, "unlockVal2"));
    }
  }
  return false;
}

// Skills

/// All skills of a job that the hero has practised enough for.
json::array skillsOf(const json::object& hero, int64_t job) {
  json::array open;
  auto* row = findRow("AbilityUnlock", job);
  if (!row) return open;
  for (const json::value& type : row->at("types").as_array())
    for (const json::value& each : type.at("items").as_array()) {
      const json::object& item = each.as_object();
      if (practised(hero, numbers(item, "weaponId"), numbers(item, "occLevel")))
        open.push_back(skill(whole(item, "abilityVal1"), 0));
    }
  return open;
}

/// Adds what the jobs that are open to the hero have taught him since.
void learn(Account& account, json::object& hero) {
  json::array& known =
      hero["unlockSkills"].is_array()
          ? hero["unlockSkills"].as_array()
          : hero["unlockSkills"].emplace_array();
  int64_t category = hero.at("jobCategory").as_int64();
  for (int64_t job = category * 3 - 2; job <= category * 3; ++job) {
    if (hero.at("job") != job && !mayTake(account, hero, job)) continue;
    for (json::value& each : skillsOf(hero, job))
      if (!findBy(known, "id", each.at("id").as_int64())) known.push_back(std::move(each));
  }
}

/// Clients show it in a large frame.
bool isGreat(const json::value& skill) {
  auto* row = findRow("New_SkillData", skill.at("id").as_int64());
  int64_t frame = row ? whole(*row, "skill_ui_facade") : 0;
  return frame == 3 || frame == 4;
}

/// Nobody carries a skill twice, or two great ones.
bool canJoin(const json::value& skill, const json::array& carried) {
  return std::ranges::none_of(carried, [&](const json::value& other) {
    return other.at("id") == skill.at("id") || (isGreat(other) && isGreat(skill));
  });
}

/// Free slots get what the hero's job offers.
void fillSlots(json::object& hero) {
  for (const char* set : skillSets) {
    json::array& carried = hero[set].is_array() ? hero[set].as_array() : hero[set].emplace_array();
    int64_t slot = attackSlot;
    for (const json::value& each : skillsOf(hero, hero.at("job").as_int64())) {
      while (findBy(carried, "equipPos", slot)) ++slot;
      if (slot > lastSlot) break;
      if (!canJoin(each, carried)) continue;
      json::object known = *findBy(hero.at("unlockSkills").as_array(), "id", each.at("id").as_int64());
      known["equipPos"] = slot;
      carried.push_back(std::move(known));
    }
  }
}

/// The weapon that the hero lays down and the skills that he has chosen for it wait with his practice, until
/// he comes back to them.
void changeWeapon(Call& call, json::object& hero, int64_t category) {
  json::object& before = practiceNow(hero);
  before["weapon"] = hero.at("equipmentIds").at(0);
  for (const char* set : skillSets) before[set] = std::exchange(hero[set], json::array());
  hero["jobCategory"] = category;
  const json::object& now = practiceNow(hero);
  for (const char* set : skillSets)
    if (auto* chosen = now.if_contains(set)) hero[set] = *chosen;
  auto* weapon = now.if_contains("weapon");
  takeWeapon(call, hero, weapon ? weapon->as_string() : "");
}

json::array& skillSet(json::object& hero, int64_t team) {
  switch (team) {
    case 1:
      return hero.at("skills").as_array();
    case 2:
      return hero.at("pvpAttackSkills").as_array();
    case 3:
      return hero.at("pvpGuardSkills").as_array();
    default:
      throw Refusal{badRequest};
  }
}

const Veteran trainedHeroes{[](Call& call) {
  for (json::value& hero : call.account().list("heros")) earnHeroExp(call, hero.as_object(), 5'000);
}};

// Requests

const Answer changeSkill{
    ProtocolIds::HERO_SKILL_CHANGE, [](Call& call) {
      enum { PutOn = 1, TakeOff = 2 };
      json::object& hero = heroOf(call, call.text("heroId"));
      int64_t id = call.number("skillId"), slot = call.number("position"), type = call.number("type");
      learn(call.account(), hero);
      auto* known = findBy(hero.at("unlockSkills").as_array(), "id", id);
      if (slot < attackSlot || slot > lastSlot || (type != PutOn && type != TakeOff))
        throw Refusal{badRequest};
      if (!known) throw Refusal{jobIsClosed};
      json::array& skills = skillSet(hero, call.number("posType"));
      auto* worn = findBy(skills, "id", id);
      auto* other = type == PutOn ? findBy(skills, "equipPos", slot) : nullptr;
      if (worn && other) std::swap(worn->at("equipPos"), other->at("equipPos"));
      auto leaves = [&](const json::value& each) {
        return each.at("id") == id || (type == PutOn && each.at("equipPos") == slot);
      };
      skills.erase(std::remove_if(skills.begin(), skills.end(), leaves), skills.end());
      if (type == PutOn) {
        json::object carried = *known;
        carried["equipPos"] = slot;
        skills.push_back(std::move(carried));
      }
      tellOfHero(call, hero);
      return json::value();
    }};

const Answer changeJob{
    ProtocolIds::HERO_JOB_TRANSFER, [](Call& call) {
      json::object& hero = heroOf(call, call.text("heroId"));
      int64_t job = call.number("jobId"), category = call.number("jobCategory");
      if (category != (job - 1) / 3 + 1 || hero.at("job") == job || !mayTake(call.account(), hero, job))
        throw Refusal{badRequest};
      hero["job"] = job;
      if (hero.at("jobCategory") != category) changeWeapon(call, hero, category);
      learn(call.account(), hero);
      fillSlots(hero);
      tellOfHero(call, hero);
      noteWhatHeroesWear(call);
      return json::value();
    }};

const Answer enhanceSkill{
    ProtocolIds::HERO_SKILL_ENHANCE, [](Call& call) {
      json::object& hero = heroOf(call, call.text("heroId"));
      int64_t id = call.number("skillId"), level = call.number("enhanceLevel");
      learn(call.account(), hero);
      auto* known = findBy(hero.at("unlockSkills").as_array(), "id", id);
      if (!known) throw Refusal{badRequest};
      json::array& bought = known->at("enhanceLevelList").as_array();
      auto has = [&](const json::value& wanted) { return std::ranges::find(bought, wanted) != bought.end(); };

      const json::object* talent = nullptr;
      for (const auto& [key, row] : table("SkillUpgrade").as_object())
        if (row.at("abilityId") == id && row.at("skillEnhanceLevel") == level) talent = &row.as_object();
      if (!talent || has(level) || !std::ranges::all_of(talent->at("unlockCondition").as_array(), has))
        throw Refusal{badRequest};
      for (const auto& [key, each] : table("ConfigSkillUpgradeCost").as_object()) {
        const json::object& cost = each.as_object();
        if (cost.at("skillUpgradeId") != talent->at("id")) continue;
        auto type = RewardCategory(whole(cost, "costType"));
        if (type == RewardCategory::ITEM) call.payItem(int(whole(cost, "costId")), whole(cost, "costNum"));
        if (type == RewardCategory::CURRENCY) call.pay("coin", whole(cost, "costNum"));
      }
      bought.push_back(level);
      for (const char* set : skillSets)
        if (auto* carried = findBy(hero.at(set).as_array(), "id", id))
          (*carried)["enhanceLevelList"] = bought;
      tellOfHero(call, hero);
      return json::value();
    }};

const Answer learnLessons{
    ProtocolIds::ITEM_USE_EXP, [](Call& call) {
      json::object& hero = heroOf(call, call.text("heroId"));
      json::value ids = json::parse(call.text("ids")), counts = json::parse(call.text("counts"));
      if (ids.as_array().size() != counts.as_array().size()) throw Refusal{badRequest};
      int64_t exp = 0;
      for (size_t i = 0; i < ids.as_array().size(); ++i) {
        int64_t count = counts.at(i).as_int64();
        auto* item = findRow("Items", ids.at(i).as_int64());
        if (!item || count < 1) throw Refusal{badRequest};
        call.payItem(int(whole(*item, "id")), count);
        exp += whole(*item, "attrValue") * count;
      }
      earnHeroExp(call, hero, exp);
      return json::value();
    }};

/// They watch the others train: nobody who stays at home falls behind the team.
void takeCompanionsAlong(Call& call) {
  int64_t level = levelOfTeam(call.account());
  for (json::value& each : call.account().list("npcs")) {
    json::object& companion = each.as_object();
    if (whole(companion, "level") >= level) continue;
    companion["level"] = level;
    companion["exp"] = 0;
    companion["totalExp"] = expToNext(companion);
    tellOfHero(call, companion);
  }
}

// For developers

/// The hero with this number, from 1; all for -1.
std::span<json::value> chosenHeroes(Call& call, std::string_view field) {
  json::array& heroes = call.account().list("heros");
  int64_t number = call.number(field);
  if (number == -1) return heroes;
  if (number < 1 || number > int64_t(heroes.size())) throw Refusal{badRequest};
  return {&heroes[size_t(number - 1)], 1};
}

/// As far as the castle allows.
json::value addLevels(Call& call) {
  int64_t limit = whole(castleRow(call.account()), "heroLvLimit");
  for (json::value& each : chosenHeroes(call, "p2")) {
    json::object& hero = each.as_object();
    hero["level"] = std::clamp<int64_t>(whole(hero, "level") + call.number("p1"), 1, limit);
    earnHeroExp(call, hero, -whole(hero, "exp"));
  }
  return {};
}

json::value addPractice(Call& call) {
  constexpr int64_t master = 5;
  for (json::value& hero : chosenHeroes(call, "p1")) {
    for (json::value& weapon : hero.at("weaponProficiencies").as_array())
      weapon.at("occLevel") =
          std::clamp<int64_t>(weapon.at("occLevel").as_int64() + call.number("p2"), 1, master);
    learn(call.account(), hero.as_object());
    tellOfHero(call, hero.as_object());
  }
  return {};
}

const GmCommand trainingCommands[] = {
    {GmCommand::AddHeroLevels, addLevels}, {GmCommand::AddPracticeLevels, addPractice}};

}  // namespace

json::object skill(int64_t id, int64_t position) {
  return {
      {"id", id},
      {"level", 1},
      {"canUse", true},
      {"equipPos", position},
      {"enhanceLevelList", json::array()}};
}

void beginTraining(Account& account, json::object& hero) {
  practiceNow(hero);
  hero["totalExp"] = expToNext(hero);
  learn(account, hero);
  fillSlots(hero);
}

int64_t expToNext(const json::object& hero) {
  auto* category = findRow("HeroLevels", hero.at("jobCategory").as_int64());
  size_t next = size_t(hero.at("level").as_int64());
  if (!category || next >= category->at("levels").as_array().size()) return 0;
  return whole(category->at("levels").at(next).as_object(), "exp");
}

int64_t earnHeroExp(Call& call, json::object& hero, int64_t amount) {
  int64_t limit = whole(castleRow(call.account()), "heroLvLimit");
  int64_t level = hero.at("level").as_int64(), exp = hero.at("exp").as_int64() + amount;
  for (int64_t needed; level < limit && (needed = expToNext(hero)) > 0 && exp >= needed;) {
    exp -= needed;
    hero["level"] = ++level;
  }
  hero["totalExp"] = expToNext(hero);
  int64_t most = std::max<int64_t>(expToNext(hero) - 1, 0), lost = std::max<int64_t>(exp - most, 0);
  hero["exp"] = exp - lost;  // he waits for a larger castle
  tellOfHero(call, hero);
  if (!hero.contains("npcId")) takeCompanionsAlong(call);
  return std::max<int64_t>(amount - lost, 0);
}

int64_t levelOfTeam(Account& account) {
  int64_t sum = 0, heroes = 0;
  for (const json::value& place : account.list("pvePos"))
    if (auto* hero = account.find("heros", place.at("heroId").as_string())) {
      sum += whole(*hero, "level");
      ++heroes;
    }
  return heroes ? sum / heroes : 1;
}

int64_t practise(Account& account, json::object& hero, int64_t points) {
  const json::object* job = findRow("OccJob", whole(hero, "job"));
  if (!job || hero.contains("npcId")) return 0;
  json::object& weapon = practiceNow(hero);
  const json::array& ranks = job->at("levels").as_array();
  auto beginOf = [&](int64_t rank) { return whole(ranks.at(size_t(rank) - 1).as_object(), "exp"); };
  int64_t rank = whole(weapon, "occLevel"), last = int64_t(ranks.size());
  if (rank < 1 || rank >= last) return 0;

  int64_t all = beginOf(rank) + whole(weapon, "occExps") + points;
  while (rank < last && all >= beginOf(rank + 1)) ++rank;
  weapon["occLevel"] = rank;
  weapon["occExps"] = rank < last ? all - beginOf(rank) : 0;
  learn(account, hero);
  return points;
}

void practiseUpTo(Call& call, json::object& hero, int64_t level) {
  json::object& weapon = practiceNow(hero);
  if (whole(weapon, "occLevel") < level) weapon["occLevel"] = level;
  learn(call.account(), hero);
  tellOfHero(call, hero);
}

}  // namespace demo
