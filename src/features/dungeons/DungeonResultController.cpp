/*
 * Turns the server's answer to a dungeon battle into a victory or defeat view and wires its
 * buttons. Rounds, stars and the reported outcome come from fightModel, while the level comes from
 * the battle's display info. From the view the player goes on to the dungeon scene, back to the
 * previous scene, or into the same level again if FightCondsCheck allows it. When the server
 * answers with a failure no view appears, and the previous scene returns.
 */
#include "features/dungeons/DungeonResultController.h"

#include "features/dungeons/shared/SceneDungeon.h"
#include "features/stages/BattleModel.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using ::UI::Battle::DungeonDefeatView;

void DungeonResultController::OnRegister() {
  // Keeps the registration of the base class; the handlers below are added to it.
  BattleResultController::OnRegister();
  notifier->AddNotify(S2C_PVE_BATTLE_RESULT_SUCCESS, {this, &DungeonResultController::OnSuccess})
      .AddNotify(S2C_PVE_BATTLE_RESULT_FAILURE, {this, &DungeonResultController::OnError})
      .AddNotify(GAME_OVER, {this, &DungeonResultController::CommitBattleResult});
}

/// For scripts that end a battle themselves.
void DungeonResultController::CommitBattleResult(NotifyArg&) {
  // Reports just the outcome and the rounds. The view has to wait for the server's answer, which
  // arrives in OnSuccess.
  auto outcome = make<BattleDungeonRequestData>();
  outcome->result = int(fightModel->battleResult);
  outcome->round = fightModel->totalRoundCount();
  notifier->SendNotify(C2S_DUNGEON_BATTLE_RESULT, outcome);
}

void DungeonResultController::OnSuccess(NotifyArg& arg) {
  pveBattleResult = arg.Params.to<Ref<PveLevelResult>>();
  // Without a result neither view is shown.
  if (!pveBattleResult) return;
  // Success means that the server took the report, not that the battle was won. Whatever is not a
  // win counts as a defeat.
  if (pveBattleResult->result == BattleResultType::WIN)
    showResult<DungeonVictoryView>(pveBattleResult, {this, &DungeonResultController::OnVictoryViewCreated});
  else
    showResult<DungeonDefeatView>(pveBattleResult, {this, &DungeonResultController::OnDefeatViewCreated});
}

void DungeonResultController::OnError(NotifyArg&) { BackToPrevScene(); }

void DungeonResultController::OnVictoryViewCreated(DungeonVictoryView& view) {
  // The stars are taken from the local fight, not from the server's result.
  view.starNum = fightModel->currentStars();
  view.OnContinue = {this, &DungeonResultController::OnContinue};
  view.OnBackHome = {this, &DungeonResultController::OnBackHome};
  view.OnFightAgain = {this, &DungeonResultController::OnFightAgain};
}

void DungeonResultController::OnDefeatViewCreated(DungeonDefeatView& view) {
  view.OnContinue = {this, &DungeonResultController::OnContinue};
  view.OnBackHome = {this, &DungeonResultController::OnBackHome};
  view.OnFightAgain = {this, &DungeonResultController::OnFightAgain};
  // Offered after a defeat alone; the victory view gets no such action.
  view.JumpTo = {this, &DungeonResultController::JumpTo};
}

void DungeonResultController::OnContinue() {
  TrackBattleClickEvent("battle.result.map");
  ChangeScene<Scene::View::SceneDungeon>();
}

void DungeonResultController::OnBackHome() {
  TrackBattleClickEvent("battle.result.gohome");
  BackToPrevScene();
}

void DungeonResultController::JumpTo(const Ref<ConfigJumpPoint>& target) { jump(target); }

DungeonResultController::FightCheckResult DungeonResultController::FightCondsCheck() const {
  auto level = dungeon();
  // The first failed test decides the message. A player who lacks both entries and energy hears of
  // the entries here, whereas DungeonRefusal names energy first.
  if (!accountModel->IsDungeonOpen(level->id)) return FightCheckResult::StageIsLocked;
  // Either will do, an entry left or enough keys; the refusal needs both to be missing.
  if (!accountModel->IsEnoughDungeons(level->sort) && !accountModel->IsKeyEnough())
    return FightCheckResult::NotEnoughChallengeTime;
  if (!accountModel->isDungeonEnoughEnergy(level->id)) return FightCheckResult::NotEnoughEnergy;
  return FightCheckResult::Success;
}

void DungeonResultController::OnFightAgain() {
  switch (FightCondsCheck()) {
    case FightCheckResult::Success:
      // This request does not pass through DungeonController::MeetConditions, so the check above
      // has to come first.
      return notifier->SendNotify(REQUEST_BATTLE_START, BattleType::DUNGEON, dungeon()->id);
    case FightCheckResult::NotEnoughEnergy:
      return ShowPopupMsg("TEXT_ENERGY_NOT_ENOUGH");
    case FightCheckResult::NotEnoughChallengeTime:
      return ShowPopupMsg("TEXT_DUNGEON_ENTER_LIMIT");
    case FightCheckResult::StageIsLocked:
      // A locked level gets the same text as a dungeon that is closed today.
      return ShowPopupMsg("TEXT_QUEST_DUNGEON_UI_OPEN");
  }
}

}  // namespace Kiv::Controllers
