// What a new player owns, so that every screen has something to show. The ids are those of demo/tables.
#include "demo/server/feature.h"

namespace demo {
namespace {

struct Recruit {
  const char* name;
  int category, job, gender;
};
constexpr Recruit recruits[] = {
    {"Aldo", 4, 10, 1}, {"Mirin", 1, 1, 2}, {"Fenn", 6, 16, 1}, {"Sela", 8, 22, 2}};

json::object skill(int id, int position) {
  return {{"id", id},
          {"level", 1},
          {"canUse", true},
          {"equipPos", position},
          {"enhanceLevelList", json::array()}};
}

/// Weapon, helmet, body, gloves and shoes of the first grade; the answer is their ids by position.
json::array dress(Account& account, World& world, const Recruit& recruit, const std::string& hero) {
  json::array worn;
  for (int position = 0; position < 5; ++position) {
    std::string id = world.newId();
    account.list("equipments")
        .push_back({{"id", id},
                    {"configId", recruit.category * 1000 + 11 + position},
                    {"enhanceLevel", 0},
                    {"affixAttrs", json::array()},
                    {"sockets", json::array()},
                    {"forEquip", true},
                    {"ownerHero", hero}});
    worn.push_back(json::value(id));
  }
  return worn;
}

void recruit(Account& account, World& world, const Recruit& recruit, int slot) {
  std::string id = world.newId();
  json::array skills{skill(1000 + recruit.category, 0), skill(2001 + recruit.job * 10, 1),
                     skill(2002 + recruit.job * 10, 2)};
  json::array practice{{{"id", recruit.category}, {"occExps", 0}, {"occLevel", 1}}};
  json::array worn = dress(account, world, recruit, id);  // first: it moves what the account holds
  account.list("heros").push_back({{"id", id},
                                   {"accountId", account.data["accountId"]},
                                   {"name", recruit.name},
                                   {"mainWeapon", recruit.category},
                                   {"jobCategory", recruit.category},
                                   {"job", recruit.job},
                                   {"level", 1},
                                   {"gender", recruit.gender},
                                   {"str", 10},
                                   {"dex", 10},
                                   {"intelligence", 10},
                                   {"face", 1},
                                   {"skin", 1},
                                   {"hair", slot},
                                   {"hairColor", slot},
                                   {"eye", 1},
                                   {"eyeColor", slot},
                                   {"equipmentIds", worn},
                                   {"clothesIds", json::array{"", "", "", "", ""}},
                                   {"unlockSkills", skills},
                                   {"skills", skills},
                                   {"pvpAttackSkills", skills},
                                   {"pvpGuardSkills", skills},
                                   {"weaponProficiencies", practice}});
  for (const char* team : {"pvePos", "pvpAttackPos", "pvpGuardPos", "clanPos"})
    account.list(team).push_back({{"slotIndex", slot}, {"heroId", id}, {"roleType", 1}});
}

const NewAccount heroes{[](Account& account, World& world) {
  int slot = 0;
  for (const Recruit& each : recruits) recruit(account, world, each, ++slot);
}};

const NewAccount bag{[](Account& account, World& world) {
  for (auto [item, amount] : {std::pair{11101, 20},
                              {11103, 20},
                              {11001, 5},
                              {11201, 3},
                              {11202, 5},
                              {11203, 2},
                              {11301, 4},
                              {11311, 4},
                              {11321, 4},
                              {11112, 3},
                              {11115, 3}})
    account.list("items").push_back(
        {{"id", world.newId()}, {"configId", item}, {"amount", amount}, {"getTime", world.now()}});
}};

}  // namespace
}  // namespace demo
