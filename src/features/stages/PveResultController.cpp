/*
 * Opens a victory or defeat view when a battle's result arrives, and carries out what the player
 * picks there: on to the map, back, or the same fight again. OnSuccess stores the result before it
 * opens a view, since OnContinue and the click tracking read it later. The fought stage itself
 * comes from display(), and a rematch is requested only after FightCondsCheck has passed.
 */
#include "features/stages/PveResultController.h"

#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using Scene::MapJump;
using Scene::SceneQuest;
using ::UI::Battle::PveDefeatView;

void PveResultController::OnRegister() {
  BattleResultController::OnRegister();
  questModel = mvc->Find<QuestModel>();
  // A lost battle also comes in as SUCCESS, with a result other than WIN. FAILURE opens no view
  // and goes straight back to the previous scene.
  notifier->AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, {this, &PveResultController::OnSuccess})
      .AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_FAILURE, {this, &PveResultController::OnError});
}

void PveResultController::OnSuccess(NotifyArg& arg) {
  pveBattleResult = arg.Params.to<Ref<PveLevelResult>>();
  // No view may open without a result, because its buttons dereference pveBattleResult.
  if (!pveBattleResult) return;
  if (pveBattleResult->result == BattleResultType::WIN)
    showResult<PveVictoryView>(pveBattleResult, {this, &PveResultController::OnVictoryViewCreated});
  else
    showResult<PveDefeatView>(pveBattleResult, {this, &PveResultController::OnDefeatViewCreated});
}

void PveResultController::OnError(NotifyArg&) { BackToPrevScene(); }

void PveResultController::OnVictoryViewCreated(PveVictoryView& view) {
  view.starNum = fightModel->currentStars();
  view.OnContinue = {this, &PveResultController::OnContinue};
  view.OnBackHome = {this, &PveResultController::OnBackHome};
  view.OnFightAgain = {this, &PveResultController::OnFightAgain};
}

void PveResultController::OnDefeatViewCreated(PveDefeatView& view) {
  view.OnContinue = {this, &PveResultController::OnContinue};
  view.OnBackHome = {this, &PveResultController::OnBackHome};
  view.OnFightAgain = {this, &PveResultController::OnFightAgain};
  view.JumpTo = {this, &PveResultController::JumpTo};
}

/// To the map: after a victory at the stage that follows.
void PveResultController::OnContinue() {
  TrackBattleClickEvent("battle.result.map");
  questModel->isFromBattleSuccessfulView = 1;
  // Hidden stages go first: they return to their island on easy, won or lost, and skip the
  // cfgStageInfo lookup below.
  if (auto hidden = display().to<Battle3::BattleHiddenLevelDisplayInfo>())
    return ChangeScene<SceneQuest>(
        SceneQuest::JumpPoint(MapJump::Island, int(StageLevel::EASY), hidden->cfgHiddenLevel->islandId));
  auto stage = display()->cfgStageInfo;
  // A defeat keeps the stage that was fought. When no stage follows, FindNextConfigStage falls
  // back to the first easy stage.
  if (pveBattleResult->result == BattleResultType::WIN) stage = questModel->FindNextConfigStage(stage->id);
  ChangeScene<SceneQuest>(SceneQuest::JumpPoint(MapJump::Island, stage->level, stage->island, stage->stage));
}

void PveResultController::OnBackHome() {
  TrackBattleClickEvent("battle.result.gohome");
  BackToPrevScene();
}

void PveResultController::JumpTo(const Ref<ConfigJumpPoint>& target) { jump(target); }

void PveResultController::TrackBattleClickEvent(const std::string& buttonNamed) {
  trackClick(buttonNamed, pveBattleResult->result);
}

PveResultController::FightCheckResult PveResultController::FightCondsCheck() const {
  auto stage = display()->cfgStageInfo;
  auto known = questModel->FindStage(StageLevel(stage->level), stage->island, stage->stage);
  if (!known || !known->Unlock) return FightCheckResult::StageIsLocked;
  if (accountModel->GameAccount->curEnergy < stage->entryCostAmount) return FightCheckResult::NotEnoughEnergy;
  int today = 0, most = 0;
  questModel->GetChallengeCount(StageLevel(stage->level), stage->island, stage->stage, today, most);
  // With a limit of 3, two fights today allow another and three do not.
  return today < most ? FightCheckResult::Success : FightCheckResult::NotEnoughChallengeTime;
}

void PveResultController::OnFightAgain() {
  switch (FightCondsCheck()) {
    case FightCheckResult::Success:
      return notifier->SendNotify(
          GameNotifyIds::REQUEST_BATTLE_START, BattleType::PVE, display()->cfgStageInfo->id);
    case FightCheckResult::NotEnoughEnergy:
      return ShowPopupMsg("TEXT_ENERGY_NOT_ENOUGH");
    case FightCheckResult::NotEnoughChallengeTime:
      return ShowPopupMsg("TEXT_QUEST_ENTER_LIMIT");
    case FightCheckResult::StageIsLocked:
      // This label must stay last: a case below it would jump past the initialisation of wave,
      // which C++ forbids.
      auto wave = display()->cfgWaveInfo;
      return ShowPopupMsg(questModel->GetChapterLockString(StageLevel(wave->level), wave->islandId));
  }
}

}  // namespace Kiv::Controllers
