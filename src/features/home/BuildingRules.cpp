/*
 * Turns config rows and the server's clock into the numbers and texts shown for buildings. Rows
 * start with level 1 at index 0, so a level is also the index of the row that follows it. Results
 * are kept within bounds here, so callers may pass times that are already over.
 */
#include "features/home/BuildingRules.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"

namespace Kiv::Game {

Ref<ConfigBuildLevel> BuildingRules::LevelRow(const Ref<ConfigBuild>& kind, int level) {
  return kind ? at(kind->levels, std::max(level, 1) - 1) : nullptr;
}

Ref<ConfigBuildLevel> BuildingRules::NextRow(const Ref<ConfigBuild>& kind, int level) {
  return kind ? at(kind->levels, std::max(level, 0)) : nullptr;
}

// 60 per hour over 90 seconds make 1.5, so 1 is ready. The small addition keeps a product just
// below a whole number from losing a unit.
int BuildingRules::Produced(const ConfigBuildLevel& row, int64_t seconds) {
  double made = double(row.produceResource) / 3600 * double(std::max<int64_t>(seconds, 0));
  return truncate(std::min(made + 1e-6, double(row.resourceCapacity)));
}

int64_t BuildingRules::SecondsSince(int64_t mills) { return (ServerTimeMills() - mills) / 1000; }

int64_t BuildingRules::SecondsUntil(int64_t mills) {
  return std::max<int64_t>(mills - ServerTimeMills(), 0) / 1000;
}

float BuildingRules::Progress(int64_t secondsLeft, int64_t secondsInAll) {
  return secondsInAll > 0 ? clamp01(ratio(double(secondsInAll - secondsLeft), double(secondsInAll))) : 1;
}

// Rounds up: 61 seconds at 60 per gem cost 2 gems.
int BuildingRules::GemPrice(int64_t secondsLeft, int secondsPerGem) {
  return saturated(std::ceil(double(secondsLeft) / std::max(secondsPerGem, 1)));
}

int BuildingRules::ItemsNeeded(int64_t millsLeft, int secondsPerItem) {
  return saturated(std::ceil(double(millsLeft) / 1000 / std::max(secondsPerItem, 1)));
}

std::string BuildingRules::NeedsAccount(int level) {
  return format(ToLang("TEXT_BUIDING_UNLOCK_NEEDACCOUNT"), level);
}

std::string BuildingRules::NeedsCastle(int level) {
  return format(ToLang("TEXT_BUIDING_UNLOCK_NEEDCASTLE"), level);
}

std::string BuildingRules::NeedsStage(int stageId) {
  auto stage = GameConfigMgr::Instance()->FindConfigStage(stageId);
  if (!stage) return ToLang("TEXT_BUILDING_TIPS");
  return format(
      ToLang(format("TEXT_BUILDINGUPGRADE_QUEST_{0}", stage->level)),
      ToLang(format("TEXT_QUEST_ISLAND_NAME_{0}", stage->island)), stage->stage);
}

}  // namespace Kiv::Game
