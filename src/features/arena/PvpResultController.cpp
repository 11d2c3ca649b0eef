/*
 * Takes an arena battle from its end to the way back to the former scene. GAME_OVER makes it send
 * the commit that fits the battle type; each of the three server answers opens the result view.
 * After a ranked match it compares the tier before with the tier now and, if they differ, shows a
 * popup for a few seconds. Continuing from the result view changes the scene.
 */
#include "features/arena/PvpResultController.h"

#include "config/GameConfigMgr.h"
#include "features/arena/ArenaResultViews.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Battle3::ArenaTierChangePopup;
using Battle3::BattleArenaResultView;

void PvpResultController::OnRegister() {
  battleModel = mvc->Find<Battle3::BattleModel>();
  arenaModel = mvc->Find<ArenaModel>();
  for (NotifyId outcome :
       {S2C_ARENA_BATTLE_COMMIT, S2C_ARENA_BATTLE_SPAR_COMMIT, S2C_ARENA_BATTLE_REVENGE_COMMIT})
    notifier->AddNotify(outcome, {this, &PvpResultController::OnPvpBattleResult});
  notifier->AddNotify(GAME_OVER, {this, &PvpResultController::CommitBattleResult});
}

int PvpResultController::GetTierLevel(int score) {
  // The search takes the first match, so the tiers must be listed from the lowest up. With upper
  // ends 100 and 200, a score of 100 finds the first and 101 the second.
  auto tier = GameConfigMgr::Instance()->GetArenaLevel().find([&](auto& each) {
    return each->tierScoreMax >= score;
  });
  return tier ? tier->level : 0;
}

void PvpResultController::OnPvpBattleResult(NotifyArg& arg) {
  constexpr float afterVictory = 1.5f, afterDefeat = 2;  // seconds
  auto result = arg.Params.to<Ref<ArenaBattleResult>>();
  auto request = viewManager->ShowOnce<BattleArenaResultView>(result);
  request->onStart = {this, &PvpResultController::OnPvpBattleResultViewShown};
  // Revenge and spar battles get the result view but no tier popup.
  if (!result || battleModel->dataProvider->battleType() != BattleType::PVP) return;

  // prevTier is looked up like a score, not used as a level. The current score comes from the
  // model, so the model must already hold the new one here.
  int before = GetTierLevel(result->prevTier), now = GetTierLevel(arenaModel->DetailData()->arenaPanelScore);
  if (before == now) return;
  LumoTimer::SetTimeout(
      result->result != 0 ? afterVictory : afterDefeat,
      {this, [this, before, now] { showTierChange(before, now); }});
}

void PvpResultController::OnPvpBattleResultViewShown(BattleArenaResultView& view) {
  // The view's own handler is captured before it is replaced, so it still runs, and it runs before
  // the scene changes.
  view.OnContinue = {
      this, [this, own = view.OnContinue] {
        own();
        BackToArenaScene();
      }};
}

void PvpResultController::showTierChange(int before, int now) {
  constexpr float shownFor = 3;  // seconds
  auto request = viewManager->ShowView<ArenaTierChangePopup>(List<int>{before, now});
  request->onStart = [](ArenaTierChangePopup& popup) {
    LumoTimer::SetTimeout(shownFor, {&popup, [&popup] { popup.viewManager()->CloseView(popup); }});
  };
}

void PvpResultController::BackToArenaScene() {
  ChangeScene(*LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->FromSceneType);
}

/// For scripts that end a battle themselves. The client's own battles end through the battle requests.
void PvpResultController::CommitBattleResult() {
  // Anything but a win is sent as 0.
  int won = battleModel->battleResult == BattleResultType::WIN;
  switch (battleModel->dataProvider->battleType()) {
    case BattleType::PVP_REVENGE:
      return notifier->SendNotify(C2S_ARENA_BATTLE_REVENGE_COMMIT, won);
    case BattleType::PVP_SPAR:
      return notifier->SendNotify(C2S_ARENA_BATTLE_SPAR_COMMIT, won);
    default:
      // Kept before the commit goes out, while the model still has the score from before the
      // answer.
      prevArenaScore = arenaModel->DetailData()->arenaPanelScore;
      return notifier->SendNotify(C2S_ARENA_BATTLE_COMMIT, won);
  }
}

}  // namespace Kiv::Controllers
