#pragma once
#include "config/Battles.h"
#include "config/Items.h"
#include "config/Stages.h"
#include "core/Actors.h"
#include "core/Rewards.h"

// What requests for battles, scene changes and the chapter map hand to each other.

namespace Kiv::Models {
struct ArenaBattleInfo;
}

namespace Kiv::Model::Domain {

/// The server's ticket for a battle that has begun.
class BattleToken : public Object {
 public:
  int64_t id = 0;
  List<Ref<ConfigDropItem>> awardList;
};

class WorldBossBattleToken : public BattleToken {
 public:
  int map = 0;
  Ref<MonsterInfo> boss;
};

/// What a battle is about. The chapter map opens at `waveInfo`, or at the newest stage for who comes from
/// home.
struct BattleInfo : Object {
  Ref<BattleToken> Token;
  BattleType battleType{};
  int pveId = 0;  // a stage, dungeon or hidden stage
  Ref<Models::ArenaBattleInfo> arenaInfo;
  Ref<ConfigShowWaveInfo> waveInfo;
  const ClassInfo* battleFrom = nullptr;  // the scene that the player left
};

/// How a battle ended for the player.
struct BattleResult : Object {
  List<Ref<AwardItem>> awardList;
  List<int> heroExpRewardList;
  List<std::string> heroRewardList, upgradeHeroIdList;
  bool playerUpgrade = false;
  int coinReward = 0;
  bool capacityStatus = false;
  int userExpReward = 0, totalRewardCost = 0, star = 0, arenaScore = 0, arenaScoreAdd = 0, arenaMedal = 0;
  int damageVal = 0;
  List<int> heroDamageVal;
  BattleResultType result{};
  int64_t battleId = 0;
  BattleType battleType{};
  int chapter = 0, stage = 0;
  StageLevel level{};
  int winCount = 0;
};

/// A stage on the chapter map.
struct StageInfo : Object {
  int Star = 0;
  DateTime Cooldown;
  bool Unlock = false, IsHide = false;
  int NewStars = 0;          ///< those won since the map was last seen
  bool IsNewlyOpen = false;  ///< since then, too
  Ref<ConfigStage> configStage;
};

struct ChapterInfo : Object {
  int Island = 0;
  StageLevel Level{};
  List<Ref<StageInfo>> Stages;
  bool IsComplete = false, Unlock = false;
  std::string Name;
  int TotalStar = 0;
};

/// A picture on a map, placed by whoever draws maps.
struct MapItemInfo : Object {
  std::string Name, TextureName;
  Vec3 Position{0};
  int MapId = 0, SiblingIndex = 0;
};

struct MapInfo : Object {
  int Id = 0;
  List<Ref<MapItemInfo>> MapItems, MapTextInfo;
};

}  // namespace Kiv::Model::Domain
