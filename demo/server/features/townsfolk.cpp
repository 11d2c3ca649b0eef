#include "demo/server/features/townsfolk.h"

#include <algorithm>
#include <utility>

#include "demo/server/features/heroes.h"

namespace demo {
namespace {

constexpr struct {
  const char* name;
  int face;
} players[] = {
    {"Poppy", 2},    {"Tansy", 4},  {"Old Wick", 1}, {"Bramble", 2}, {"Nettle", 4},   {"Corin", 3},
    {"Juniper", 2},  {"Moss", 1},   {"Hazel", 4},    {"Tobbin", 3},  {"Wren", 2},     {"Garrick", 1},
    {"Marigold", 4}, {"Flint", 3},  {"Odile", 2},    {"Bertram", 1}, {"Saffron", 4},  {"Quill", 3},
    {"Isolde", 2},   {"Rook", 1},   {"Thistle", 4},  {"Dunstan", 3}, {"Briar", 2},    {"Leofric", 1},
    {"Yarrow", 3},   {"Morwen", 4}, {"Halvard", 1},  {"Sorrel", 2},  {"Ashgrove", 3}, {"Queen Maud", 4}};
constexpr const char* men[] = {"Bram", "Osric", "Tam", "Edwin", "Joss", "Hale", "Perrin", "Ulric", "Col"};
constexpr const char* women[] = {"Ada", "Nell", "Rowan", "Ysolt", "Greta", "Linnet", "Maeve"};

/// Weapon lines, front to back.
constexpr int lineUps[][4] = {{4, 1, 6, 8}, {1, 2, 3, 8}, {4, 2, 6, 3}, {1, 4, 3, 6}, {4, 2, 1, 8}};
constexpr int placings[][4] = {{1, 2, 4, 5}, {2, 3, 5, 6}, {1, 3, 4, 6}};

std::string uuidOf(size_t index) { return "townsfolk-" + std::to_string(index + 1); }

/// The better the player, the more pieces are of the second grade, and the further they are enhanced.
void improveGear(Account& account, int strength) {
  constexpr int nextGrade = 10, piecesOfAHero = 5;
  int place = 0;
  for (json::value& piece : account.list("equipments")) {
    if (place++ % piecesOfAHero >= (strength - 6) / 4) continue;
    piece.at("configId") = piece.at("configId").as_int64() + nextGrade;
    piece.at("enhanceLevel") = strength / 10;
  }
}

void raiseTeam(Account& account, World& world, int strength) {
  constexpr const char* teams[] = {"pvePos", "pvpAttackPos", "pvpGuardPos", "clanPos"};
  for (const char* list : {"heros", "equipments"}) account.list(list).clear();
  for (const char* team : teams) account.list(team).clear();
  int members = std::min(2 + strength / 3, 4);
  for (int i = 0; i < members; ++i) {
    int look = strength * 5 + i * 3, category = lineUps[size_t(strength) % std::size(lineUps)][i];
    bool isMan = (strength + i) % 2 == 0;
    Recruit one{
        .name = isMan ? men[size_t(strength + i) % std::size(men)]
                      : women[size_t(strength + i) % std::size(women)],
        .category = category,
        .job = category * 3 - 2,
        .gender = isMan ? 1 : 2,
        .face = 1 + look % 3,
        .skin = 1 + (look / 2) % 3,
        .hair = 1 + look % 4,
        .hairColor = 1 + (strength + i) % 5,
        .eye = 1 + look % 3,
        .eyeColor = 1 + (look / 3) % 4};
    json::value id = enlist(account, world, one, 1 + strength / 2).at("id");
    int slot = placings[size_t(strength) % std::size(placings)][i];
    for (const char* team : teams)
      account.list(team).push_back({{"slotIndex", slot}, {"heroId", id}, {"roleType", 1}});
  }
  improveGear(account, strength);
}

void settle(World& world, size_t index) {
  constexpr int64_t hour = 3'600'000;
  int strength = int(index);
  bool madeVeterans = std::exchange(world.makesVeterans, false);
  Account& account = world.accountBy("uuid", uuidOf(index));
  world.makesVeterans = madeVeterans;

  account.hidden["townsfolk"] = true;
  account.data["name"] = players[index].name;
  account.data["level"] = 3 + strength * 3 / 5;
  account.data["icon"] = players[index].face;
  account.data["border"] = 1 + strength / 10;
  account.data["lastLoginTime"] = world.now() - (strength * 7 % 50) * hour;
  arenaRecord(account)["arenaPanelScore"] = 640 + strength * 43;
  raiseTeam(account, world, strength);
}

/// Adds the member to his list in the profile, and what he wears to its equipment.
void showMember(Account& account, std::string_view id, json::object& profile) {
  const json::object* hero = account.find("heros", id);
  const json::object* member = hero ? hero : account.find("npcs", id);
  if (!member) return;
  profile[hero ? "heroList" : "npcList"].as_array().push_back(*member);
  for (const char* slots : {"equipmentIds", "clothesIds"})
    for (const json::value& worn : member->at(slots).as_array())
      if (auto* piece = account.find("equipments", worn.as_string()))
        profile["equipmentList"].as_array().push_back(*piece);
}

}  // namespace

std::vector<Account*> townsfolk(World& world) {
  std::vector<Account*> all;
  for (size_t i = 0; i < std::size(players); ++i) {
    if (!world.accounts().contains(uuidOf(i))) settle(world, i);
    all.push_back(&world.accounts().at(uuidOf(i)));
  }
  return all;
}

bool isTownsfolk(const Account& account) { return account.hidden.contains("townsfolk"); }

std::vector<Account*> everybody(World& world) {
  std::vector<Account*> all = townsfolk(world);
  for (auto& [id, account] : world.accounts())
    if (!isTownsfolk(account)) all.push_back(&account);
  return all;
}

Account* findPlayer(World& world, std::string_view member, std::string_view value) {
  for (Account* account : everybody(world))
    if (auto* text = account->data.if_contains(member);
        text && text->is_string() && text->as_string() == value)
      return account;
  return nullptr;
}

std::string idFor(const Account& reader, const Account& player) {
  return &player == &reader ? player.id() : std::string(player.data.at("idCode").as_string());
}

json::object& arenaRecord(Account& account) {
  constexpr int firstScore = 900;
  json::value& record = account.hidden["arena"];
  if (!record.is_object()) record = json::object{{"arenaPanelScore", firstScore}};
  return record.as_object();
}

json::object profileOf(Account& account) {
  json::object profile;
  for (const char* member : {"accountId", "idCode", "name", "level", "icon", "border"})
    profile[member] = account.data.at(member);
  profile["uuid"] = account.data.at("idCode");
  profile["point"] = arenaRecord(account).at("arenaPanelScore");
  for (const char* list : {"heroList", "npcList", "equipmentList"}) profile[list] = json::array();
  json::array team = account.list("pvpGuardPos");
  for (const json::value& place : team) showMember(account, place.at("heroId").as_string(), profile);
  profile["pvpGuardPos"] = std::move(team);
  return profile;
}

}  // namespace demo
