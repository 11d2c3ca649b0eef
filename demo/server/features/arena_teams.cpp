// What heroes bring into a match: their level, what they wear, their talents, and the skills chosen for that
// team.
#include "demo/server/features/arena_teams.h"

#include <algorithm>

#include "demo/server/tables.h"

namespace demo {
namespace {

enum Camp { Attackers = 1, Guards = 2 };

struct Attribute {
  int64_t id;            // in affixes, jewels, sets and talents
  const char* key;       // in battles
  const char* column;    // in the tables of levels and equipment
  const char* enhanced;  // in the table of enhancements
};
// clang-format off
constexpr Attribute attributes[] = {
    {11, "11", "maxHp",     "hp"},
    {12, "12", "attack",    "attack"},
    {13, "13", "armor",     "armor"},
    {14, "14", "accuracy",  "accuracy"},
    {15, "15", "speed",     "speed"},
    {16, "16", "evasion",   "evasion"},
    {17, "17", "crit",      "crit"},
    {18, "18", "critMult",  "critMult"},
    {20, "19", "reduceDmg", "reduceDmg"}};
// clang-format on

/// By the id of the attribute.
using Bonuses = std::map<int64_t, int64_t>;

bool holds(const json::value& list, const json::value& wanted) {
  return std::ranges::find(list.as_array(), wanted) != list.as_array().end();
}

const json::object* rowWith(std::string_view name, std::string_view member, const json::value& value) {
  for (const json::value& row : table(name).as_array())
    if (row.at(member) == value) return &row.as_object();
  return nullptr;
}

std::vector<const json::object*> wornBy(Account& account, const json::object& hero) {
  std::vector<const json::object*> pieces;
  for (const json::value& id : hero.at("equipmentIds").as_array())
    if (auto* piece = account.find("equipments", id.as_string())) pieces.push_back(piece);
  return pieces;
}

int64_t addedBy(const json::object& piece, const Attribute& attribute) {
  auto* row = findRow("ConfigEquipments", whole(piece, "configId"));
  int64_t sum = row ? whole(*row, attribute.column) : 0;
  if (auto* steps = rowWith("Enhances", "equip", piece.at("configId")))
    for (const json::value& each : steps->at("attrs").as_array()) {
      const json::object& step = each.as_object();
      int64_t last = std::min(whole(piece, "enhanceLevel"), whole(step, "maxLevel"));
      sum += std::max<int64_t>(last - whole(step, "minLevel") + 1, 0) * whole(step, attribute.enhanced);
    }
  return sum;
}

void addAffixesAndJewels(Bonuses& bonuses, const json::object& piece) {
  for (const json::value& affix : piece.at("affixAttrs").as_array())
    bonuses[whole(affix.as_object(), "id")] += whole(affix.as_object(), "value");
  for (const json::value& socket : piece.at("sockets").as_array())
    if (auto* jewel = findRow("Items", whole(socket.as_object(), "item")))
      bonuses[whole(*jewel, "attr")] += whole(*jewel, "attrValue");
}

void addSets(Bonuses& bonuses, const std::vector<const json::object*>& pieces) {
  constexpr int flat = int(EquipGroupEffectType::BaseAttr);
  for (const json::value& set : table("EquipGroups").as_array()) {
    auto worn = std::ranges::count_if(pieces, [&](auto* piece) {
      return holds(set.at("items"), piece->at("configId"));
    });
    for (const json::value& step : set.at("properties").as_array())
      for (const json::value& effect : step.at("effects").as_array())
        if (worn >= step.at("num").as_int64() && effect.at("type") == flat)
          bonuses[effect.at("effectId").as_int64()] += effect.at("attrValue").as_int64();
  }
}

void addTalents(Bonuses& bonuses, const json::object& hero) {
  constexpr int raisesAttribute = int(SkillUpgradeType::Attr);
  for (const json::value& skill : hero.at("unlockSkills").as_array())
    for (const auto& [key, talent] : table("SkillUpgrade").as_object())
      if (talent.at("abilityId") == skill.at("id") && talent.at("type") == raisesAttribute &&
          holds(skill.at("enhanceLevelList"), talent.at("skillEnhanceLevel")))
        bonuses[talent.at("val1").as_int64()] += talent.at("val2").as_int64();
}

json::object attributesOf(Account& account, const json::object& hero) {
  const json::value& levels = findRow("HeroLevels", whole(hero, "jobCategory"))->at("levels");
  const json::object& level = entryOfLevel(levels, whole(hero, "level"));
  auto pieces = wornBy(account, hero);
  Bonuses bonuses;
  for (const json::object* piece : pieces) addAffixesAndJewels(bonuses, *piece);
  addSets(bonuses, pieces);
  addTalents(bonuses, hero);

  json::object values;
  for (const Attribute& attribute : attributes) {
    int64_t sum = whole(level, attribute.column) + bonuses[attribute.id];
    for (const json::object* piece : pieces) sum += addedBy(*piece, attribute);
    values[attribute.key] = sum;
  }
  return values;
}

json::array skillsOf(Account& account, const json::object& hero, Camp camp) {
  constexpr int64_t fists = 10000;  // plus the category
  json::array skills;
  auto add = [&](int64_t id, int64_t slot, int64_t level) {
    if (auto* row = findRow("New_SkillData", id))
      skills.push_back({{"id", id}, {"cd", whole(*row, "initi_cd")}, {"slot", slot}, {"level", level}});
  };
  if (hero.at("equipmentIds").at(0) == "") {
    add(fists + whole(hero, "jobCategory"), 1, 1);
  } else {
    for (const json::value& skill :
         hero.at(camp == Attackers ? "pvpAttackSkills" : "pvpGuardSkills").as_array())
      add(skill.at("id").as_int64(), skill.at("equipPos").as_int64(), skill.at("level").as_int64());
  }
  for (const json::object* piece : wornBy(account, hero))
    if (auto* row = findRow("ConfigEquipments", whole(*piece, "configId"))) add(whole(*row, "skill"), 0, 1);
  return skills;
}

void addTeam(json::array& actors, Account& account, Camp camp) {
  for (const json::value& place :
       json::array(account.list(camp == Attackers ? "pvpAttackPos" : "pvpGuardPos"))) {
    const json::object* hero =
        account.find(place.at("roleType") == 1 ? "heros" : "npcs", place.at("heroId").as_string());
    if (!hero) continue;
    auto* job = rowWith("HeroJobs", "job", hero->at("job"));
    actors.push_back(
        {{"camp", int(camp)},
         {"slot", place.at("slotIndex")},
         {"wave", 1},
         {"actorType", place.at("roleType")},
         {"gender", hero->at("gender")},
         {"configId", hero->at("id")},
         {"ai", job ? job->at("ai") : "fighter"},
         {"inputType", int(camp)},  // the player chooses for the first, behaviour trees for the second
         {"attrs", attributesOf(account, *hero)},
         {"skills", skillsOf(account, *hero, camp)}});
  }
}

}  // namespace

json::array setUpOf(Account& attacker, Account& defender, int64_t battleId) {
  constexpr int whoFights = 201;
  json::array actors;
  addTeam(actors, attacker, Attackers);
  addTeam(actors, defender, Guards);
  return {json::object{{"type", whoFights}, {"gameOver", 1}, {"battleId", battleId}, {"actors", actors}}};
}

int64_t attackOf(const json::object& weapon) {
  return addedBy(weapon, *std::ranges::find(attributes, std::string_view("attack"), &Attribute::column));
}

}  // namespace demo
