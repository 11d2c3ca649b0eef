/*
 * Chooses between the first two easy stages of island 1 and requests that battle, or returns to
 * the previous scene if there is none to play.
 */
#include "features/guide/shared/FirstBattles.h"

#include "battle/requests/BattleRequestModel.h"
#include "config/GameConfigMgr.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/stages/QuestModel.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {
namespace {

Ref<ConfigStage> guidedStage(const MVCContext& mvc) {
  constexpr int island = 1;
  auto isWon = [&](int stage) {
    return mvc.Find<QuestModel>()->CheckStageComplete(StageLevel::EASY, island, stage);
  };
  // A won stage 2 ends the guided battles; otherwise a won stage 1 leads to 2, and a new player
  // gets 1.
  if (!mvc.Find<NewbieGuideModel>()->NewbieGuideEnable() || isWon(2)) return {};
  return GameConfigMgr::Instance()->FindConfigStage(island, int(StageLevel::EASY), isWon(1) ? 2 : 1);
}

}  // namespace

void GoToFirstBattleOrHome(MVCController& from) {
  auto stage = guidedStage(*from.mvc.lock());
  if (!stage) return from.BackToPrevScene();
  // Added before the request goes out, so that a refusal finds its listener.
  from.mvc->Find<Battle3::BattleRequestModel>()->StartFailed.add({&from, &MVCController::BackToPrevScene});
  from.notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_START, BattleType::PVE, stage->id);
}

}  // namespace Kiv::Controllers
