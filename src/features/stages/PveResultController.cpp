#include "features/stages/PveResultController.h"

#include "battle/results/DefeatViews.h"
#include "config/Missions.h"
#include "core/GameContext.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/SceneAttribute.h"

namespace Kiv::Controllers {

void PveResultController::OnRegister() {
  fightModel_ = mvc->Find<Battle3::BattleModel>();
  questModel_ = mvc->Find<QuestModel>();
  notifier->AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, {this, &PveResultController::OnSuccess})
      .AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_FAILURE, {this, [this] { BackToPrevScene(); }});
}

void PveResultController::OnSuccess(NotifyArg& arg) {
  result_ = arg.Params.to<Ref<PveLevelResult>>();
  if (!result_) return;
  if (result_->result == BattleResultType::WIN) {
    auto request = viewManager->ShowView<PveVictoryView>();
    request->data = result_;
    request->onStart = {this, &PveResultController::OnVictoryViewCreated};
  } else {
    auto request = viewManager->ShowView<::UI::Battle::PveDefeatView>();
    request->data = result_;
    request->onStart = {this, &PveResultController::OnDefeatViewCreated};
  }
}

void PveResultController::OnVictoryViewCreated(PveVictoryView& view) {
  view.starNum = fightModel_->currentStars();
  view.OnContinue = {this, &PveResultController::OnContinue};
  view.OnBackHome = {this, [this] { BackToPrevScene(); }};
  view.OnFightAgain = {this, &PveResultController::OnFightAgain};
}

void PveResultController::OnDefeatViewCreated(::UI::Battle::PveDefeatView& view) {
  view.OnContinue = {this, &PveResultController::OnContinue};
  view.OnBackHome = {this, [this] { BackToPrevScene(); }};
  view.OnFightAgain = {this, &PveResultController::OnFightAgain};
  view.JumpTo = {
      this, [this](const Ref<ConfigJumpPoint>& target) {
        notifier->SendNotify(GameNotifyIds::JUMP_2_UI, target->id);
      }};
}

/// To the map: after a victory at the stage that follows.
void PveResultController::OnContinue() {
  questModel_->isFromBattleSuccessfulView = 1;
  auto target = make<ConfigJumpPoint>();
  constexpr int toStage = 2;
  target->level4 = toStage;
  if (auto hidden = display().to<Battle3::BattleHiddenLevelDisplayInfo>()) {
    target->level2 = hidden->cfgHiddenLevel->islandId;
  } else {
    auto stage = display()->cfgStageInfo;
    if (result_->result == BattleResultType::WIN) stage = questModel_->FindNextConfigStage(stage->id);
    target->level1 = stage->level;
    target->level2 = stage->island;
    target->level3 = stage->stage;
  }
  auto* map = findSceneAttribute("SceneQuest");
  map ? ChangeScene(map->Scene(), target) : BackToPrevScene();
}

PveResultController::FightCheckResult PveResultController::FightCondsCheck() const {
  auto stage = display()->cfgStageInfo;
  auto known = questModel_->FindStage(StageLevel(stage->level), stage->island, stage->stage);
  if (!known || !known->Unlock) return FightCheckResult::StageIsLocked;
  if (mvc->Find<AccountModel>()->GameAccount->curEnergy < stage->entryCostAmount)
    return FightCheckResult::NotEnoughEnergy;
  int today = 0, most = 0;
  questModel_->GetChallengeCount(StageLevel(stage->level), stage->island, stage->stage, today, most);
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
      auto wave = display()->cfgWaveInfo;
      return ShowPopupMsg(questModel_->GetChapterLockString(StageLevel(wave->level), wave->islandId));
  }
}

}  // namespace Kiv::Controllers
