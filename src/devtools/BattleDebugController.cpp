/*
 * Puts a person in the place of the battle's input: the view opens only under debug input, each
 * round shows it and leaves IsComplete false, and OnGo hands the choice to the model and sets it
 * true.
 */
#include "devtools/BattleDebugController.h"

#include "battle/playback/BattleMsgID.h"
#include "devtools/BattleDebugView.h"

namespace Kiv::Battle3 {

void BattleDebugController::OnRegister() {
  model = mvc->Find<BattleModel>();
  if (model->isDebugInput())
    viewManager->ShowView<BattleDebugView>()->onComplete = {this, &BattleDebugController::OnViewCreated};
  notifier->AddNotify(BattleMsgID::GIVE_UP_BATTLE, {this, &BattleDebugController::OnGiveUpBattle});
}

void BattleDebugController::OnViewCreated(BattleDebugView& view) {
  view.OnClose = {this, &BattleDebugController::OnClose};
  view.OnGo = {this, &BattleDebugController::OnGo};
  view.BtnGo->setInteractable(false);
  view.SetActive(false);
}

void BattleDebugController::OnRoundInput() {
  auto view = viewManager->FindView<BattleDebugView>();
  // Without a view nobody could choose, so the round counts as complete at once.
  IsComplete = !view;
  if (!view) return;
  view->SetActive(true);
  view->node().moveToFront();
  view->SetupActors(model->allAvatars());
}

void BattleDebugController::OnGo() {
  // Between rounds a tap only shows a message, so the model's input is not overwritten.
  if (IsComplete) return Ask::Tell("数值演算中...");
  auto view = viewManager->FindView<BattleDebugView>();
  model->caster = view->caster;
  model->targetSlot = view->targetSlot;
  model->castSkill = view->skill;
  model->inputOption = BattleInputType::Cast;
  view->EndRound();
  IsComplete = true;
}

void BattleDebugController::OnClose() {
  if (!model->isDebugInput()) return;  // the player's own retreat is complete without us
  model->InputGiveUp();
  IsComplete = true;
}

}  // namespace Kiv::Battle3
