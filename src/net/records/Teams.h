#pragma once
#include "framework/Prelude.h"

// Teams that players save, and their ranks.

namespace Kiv::Battle3 {

/// Who fights. Records know heroes and NPC heroes.
enum class ActorType : int { None = 0, Hero = 1, Monster = 2, Boss = 3, NPC = 4 };

}  // namespace Kiv::Battle3

namespace Kiv::Model::Dao {

using Battle3::ActorType;

/// An occupied slot of a team; empty slots have no record.
struct DAOBattlePos : Object {
  int slotIndex = 0;
  std::string heroId;
  ActorType roleType = ActorType::None;
};

struct DAOHero;
struct DAONPC;
/// One of these heroes or NPC heroes; none for monsters and for whoever is not among them.
Ref<DAOHero> FindFighter(
    ActorType type, const std::string& id, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs);

struct DAORankInfo : Object {
  std::string accountId;
  int arenaScore = 0, rank = 0;
  std::string name;
};

}  // namespace Kiv::Model::Dao
