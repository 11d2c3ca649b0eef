// The player's teams. A save is a whole team: who stands where, up to four of the heroes and companions.
#include "demo/server/features/teams.h"

#include <algorithm>
#include <set>

#include "demo/server/features/heroes.h"
#include "demo/server/features/townsfolk.h"

namespace demo {
namespace {

enum PosType { Stages = 1, ArenaAttack = 2, ArenaGuard = 3, Tower = 4, ClanHunt = 5, Dungeons = 99 };
constexpr size_t mostMembers = 4;
constexpr int slots = 6;

struct ArenaTeam {
  const char* list;
  ChunkType chunk;
};
constexpr ArenaTeam attackers{"pvpAttackPos", ChunkType::CHUNK_TYPE_PVP_HERO_ATTACK_POS},
    guards{"pvpGuardPos", ChunkType::CHUNK_TYPE_PVP_HERO_GUARD_POS};

std::vector<std::string> parts(const std::string& text) {
  std::vector<std::string> all;
  for (size_t begin = 0; begin < text.size();) {
    size_t end = std::min(text.find(',', begin), text.size());
    all.push_back(text.substr(begin, end - begin));
    begin = end + 1;
  }
  return all;
}

int slotFrom(const std::string& text) {
  if (text.size() != 1 || text[0] < '1' || text[0] > '0' + slots) throw Refusal{badRequest};
  return text[0] - '0';
}

json::array teamFrom(Call& call) {
  enum ActorType { Hero = 1, Npc = 4 };
  auto ids = parts(call.text("heroIds")), places = parts(call.text("heroPoses"));
  if (ids.empty() || ids.size() > mostMembers || ids.size() != places.size()) throw Refusal{badRequest};
  std::set<std::string> members, taken;
  json::array team;
  for (size_t i = 0; i < ids.size(); ++i) {
    const json::object& hero = heroOf(call, ids[i]);
    if (!members.insert(ids[i]).second || !taken.insert(places[i]).second) throw Refusal{badRequest};
    team.push_back(
        {{"slotIndex", slotFrom(places[i])},
         {"heroId", ids[i]},
         {"roleType", int(hero.contains("npcId") ? Npc : Hero)}});
  }
  return team;
}

void keep(Call& call, const char* list, ChunkType chunk, const json::array& team) {
  call.account().list(list) = team;
  call.sync(chunk, ChunkOp::CHUNK_OPERATION_ALL, team);
}

/// Once it differs from the team for stages it is the arena's own, also while both happen to be the same.
void noteOwnTeams(Account& account) {
  for (const ArenaTeam& arena : {attackers, guards}) {
    const json::array& saved = account.list(arena.list);
    if (!saved.empty() && saved != account.list("pvePos")) account.hidden[arena.list] = "own";
  }
}

const Answer save{
    ProtocolIds::BATTLE_DEPLOY, [](Call& call) {
      json::array team = teamFrom(call);
      switch (call.number("posType")) {
        case ArenaAttack:
          keep(call, attackers.list, attackers.chunk, team);
          break;
        case ArenaGuard:
          keep(call, guards.list, guards.chunk, team);
          break;
        case ClanHunt:  // is fought with the team for stages: both are the same
          keep(call, "clanPos", ChunkType::CHUNK_TYPE_PVE_CLAN_POS, team);
          [[fallthrough]];
        case Stages:
        case Tower:
        case Dungeons:
          keepStageTeam(call, team);
          break;
        default:
          throw Refusal{badRequest};
      }
      noteOwnTeams(call.account());
      return json::value();
    }};

/// For accounts that are older than this rule.
const NewDay arenaTeams{[](Account& account, World&) {
  for (const ArenaTeam& arena : {attackers, guards})
    if (account.list(arena.list).empty()) account.list(arena.list) = json::array(account.list("pvePos"));
}};

// The older arena team, which only scripts keep: heroes without places.

const Answer saveArenaTeam{
    ProtocolIds::ARENA_CHANGETEAM, [](Call& call) -> json::value {
      auto ids = parts(call.text("team"));
      if (ids.size() > mostMembers || std::set(ids.begin(), ids.end()).size() != ids.size())
        throw Refusal{badRequest};
      json::array team;
      for (const std::string& id : ids) team.push_back(heroOf(call, id).at("id"));
      call.account().list("arenaTeam") = team;
      return {{"team", team}};
    }};

/// Of the player with this account id; without one, of the caller.
const Answer arenaTeam{
    ProtocolIds::ARENA_GET_TEAM, [](Call& call) -> json::value {
      Account* player = &call.account();
      if (!call.text("id").empty()) player = findPlayer(call.world, "accountId", call.text("id"));
      if (!player) throw Refusal{badRequest};
      return {{"team", player->list("arenaTeam")}};
    }};

}  // namespace

void keepStageTeam(Call& call, const json::array& team) {
  noteOwnTeams(call.account());
  keep(call, "pvePos", ChunkType::CHUNK_TYPE_PVE_HERO_POS, team);
  for (const ArenaTeam& arena : {attackers, guards})
    if (!call.account().hidden.contains(arena.list)) keep(call, arena.list, arena.chunk, team);
}

}  // namespace demo
