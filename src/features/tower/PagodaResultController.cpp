/*
 * Reports the end of a tower fight to the server and shows the answer. When the game is over, the
 * outcome and the state of the heroes go out; the reply reaches OnSuccess, which keeps it and
 * opens the victory or the defeat view. Both views call back here for going on or going home, and
 * those clicks are tracked with the kept result before the scene changes.
 */
#include "features/tower/PagodaResultController.h"

#include "features/stages/BattleModel.h"
#include "features/stages/QuestModel.h"
#include "features/tower/shared/ScenePagoda.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using ::UI::Battle::PagodaDefeatView;

void PagodaResultController::OnRegister() {
  BattleResultController::OnRegister();
  notifier->AddNotify(S2C_PAGODA_BATTLE_RESULT_SUCCESS, {this, &PagodaResultController::OnSuccess})
      .AddNotify(GAME_OVER, {this, &PagodaResultController::CommitBattleResult});
}

/// For scripts that end a battle themselves. Those who were summoned are left out.
void PagodaResultController::CommitBattleResult(NotifyArg&) {
  auto outcome = make<BattlePagodaRequstData>();
  outcome->result = int(fightModel->battleResult);
  for (const Ref<Battle3::AvatarInfo>& avatar : fightModel->hostAvatars()) {
    if (!avatar->daoHero) continue;
    auto climber = outcome->heroList.add(make<DAOPagodaHero>());
    climber->id = avatar->daoHero->id;
    // Health travels as a share of the full bar, held between 0 and 1: 300 of 1200 becomes 0.25.
    climber->hp = clamp01(ratio(avatar->hp(), avatar->maxHp()));
    climber->slotIndex = avatar->slot->slot;
  }
  notifier->SendNotify(C2S_PAGODA_BATTLE_RESULT, outcome);
}

// Defeats arrive here too: the result inside the message decides, and whatever is not WIN opens
// the defeat view.
void PagodaResultController::OnSuccess(NotifyArg& arg) {
  // Kept as a field because TrackBattleClickEvent reads it when a button is tapped later; a view
  // opens only once it is set.
  battleResult = arg.Params.to<Ref<PagodaLevelResult>>();
  if (!battleResult) return;
  if (battleResult->result == BattleResultType::WIN)
    showResult<PagodaVictoryView>(battleResult, {this, &PagodaResultController::OnVictoryViewCreated});
  else
    showResult<PagodaDefeatView>(battleResult, {this, &PagodaResultController::OnDefeatViewCreated});
}

void PagodaResultController::OnError(NotifyArg&) { BackToPrevScene(); }

void PagodaResultController::OnVictoryViewCreated(PagodaVictoryView& view) {
  view.starNum = fightModel->currentStars();
  view.OnContinue = {this, &PagodaResultController::OnContinue};
  view.OnBackHome = {this, &PagodaResultController::OnBackHome};
}

void PagodaResultController::OnDefeatViewCreated(PagodaDefeatView& view) {
  view.OnContinue = {this, &PagodaResultController::OnContinue};
  view.OnBackHome = {this, &PagodaResultController::OnBackHome};
  view.JumpTo = {this, &PagodaResultController::JumpTo};
}

void PagodaResultController::OnContinue() {
  TrackBattleClickEvent("battle.result.map");
  // Set before the scene changes, so that it is in place for whatever the tower scene opens.
  mvc->Find<QuestModel>()->isFromBattleSuccessfulView = 1;
  ChangeScene<Scene::View::ScenePagoda>();
}

void PagodaResultController::OnBackHome() {
  TrackBattleClickEvent("battle.result.gohome");
  BackToPrevScene();
}

void PagodaResultController::JumpTo(const Ref<ConfigJumpPoint>& target) { jump(target); }

void PagodaResultController::TrackBattleClickEvent(const std::string& buttonNamed) {
  trackClick(buttonNamed, battleResult->result);
}

}  // namespace Kiv::Controllers
