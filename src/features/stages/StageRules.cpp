/*
 * Compares an account with what a stage demands and names the first demand that isn't met, or
 * gives nullptr when all are. The account is only read.
 */
#include "features/stages/StageRules.h"

namespace Kiv::Game {

const char* StageRefusal(const DAOGameAccount& account, const ConfigStage& stage, bool isUnlocked) {
  if (!isUnlocked) return "TEXT_QUEST_UNLOCK_STAGE";
  // Below 1 there is no daily limit. With a limit of 3, the fourth try is refused.
  if (stage.challengeTimes >= 1 && AttemptsToday(account, stage) >= stage.challengeTimes)
    return "TEXT_QUEST_ENTER_LIMIT";
  // Energy equal to the cost is enough.
  if (stage.entryCostAmount > account.curEnergy) return "TEXT_ENERGY_NOT_ENOUGH";
  return nullptr;
}

const char* HiddenStageRefusal(const AccountModel& account, const ConfigQuestHidden& stage) {
  auto lacks = [&](int item) { return account.FindItemAmountByConfig(item) < 1; };
  // Fragments are asked for on this island only; elsewhere the key comes first.
  if (stage.islandId == IslandOfFragments && stage.fragmentPay.any(lacks))
    return "TEXT_HIDDEN_LEVEL_MAP_FRAGMENT_NOT_ENOUGH";
  if (lacks(stage.keyPay)) return "TEXT_HIDDEN_LEVEL_KEY_NOT_ENOUGH";
  if (stage.energyPay > account.GameAccount->curEnergy) return "TEXT_ENERGY_NOT_ENOUGH";
  return nullptr;
}

int AttemptsToday(const DAOGameAccount& account, const ConfigStage& stage) {
  // No record for the day, or none for this stage, counts as no attempts.
  if (!account.dayFlags) return 0;
  auto today = account.dayFlags->pveDayCountList.find([&](const Ref<BattleDayCount>& each) {
    return each->chapter == stage.island && each->level == stage.level && each->stage == stage.stage;
  });
  return today ? today->count : 0;
}

}  // namespace Kiv::Game
