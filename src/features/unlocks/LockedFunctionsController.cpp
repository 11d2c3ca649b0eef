/*
 * Picks which newly opened functions to announce, shows them in one popup and records that they
 * were told. Both notifications end in DisplayNewFuncUnlockTip, which filters the model's new
 * functions, opens the view and calls remember; wire fills the view when it starts. What was told
 * lives in two places: a stored list for the low numbers, and the model's status for the others.
 */
#include "features/unlocks/LockedFunctionsController.h"

#include "battle/BattleScene.h"
#include "core/AccountPrefs.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

namespace {

constexpr int announced = 1;       // of a row's type
constexpr int firstPrompted = 12;  // those before it stay new until their features have shown them
constexpr const char* told = "announced_functions";

}  // namespace

void LockedFunctionsController::OnRegister() {
  model = mvc->Find<LockedFunctionsModel>();
  notifier->AddNotify(C2C_FUNCTIONS_UNLOCKED, {this, &LockedFunctionsController::OnFunctionUnlocked})
      .AddNotify(BATTLE_EFFECT_COMPLETE, {this, &LockedFunctionsController::OnBattleEffectFinished});
}

void LockedFunctionsController::OnFunctionUnlocked() { InTurn({this, &LockedFunctionsController::showNews}); }

void LockedFunctionsController::showNews() {
  // During a battle nothing is shown or recorded, so the functions stay new until the end of the
  // battle effect brings them up.
  if (!mvc->scene().is<BattleScene>()) DisplayNewFuncUnlockTip(0);
}

void LockedFunctionsController::DisplayNewFuncUnlockTip(int delay) {
  auto before = split(AccountPrefs::GetString(told), ";");
  // The stored list is needed because low numbers stay New in the model and would be announced
  // again each time. Numbers without a row are dropped here, so the popup finds a row for each id
  // it gets.
  auto ids = model->GetUnpromptedNewFunction().where([&](FunctionID id) {
    auto row = model->configFunctions().find(int(id));
    return row && row->type == announced && !before.contains(numberText(int64_t(id)));
  });
  if (ids.empty()) return;
  viewManager->ShowView<FunctionUnlockTips>()->onStart = {
      this, [this, ids, delay](FunctionUnlockTips& tips) { wire(tips, ids, delay); }};
  remember(ids);
}

/// So that each is announced once, though a lesson may still ask whether it is new.
void LockedFunctionsController::remember(const List<FunctionID>& ids) {
  auto isEarly = [](FunctionID id) { return int(id) < firstPrompted; };
  // With 5 and 14 opened and "3;" stored, 5 makes the list "3;5;" and 14 becomes Prompted in the
  // model below.
  for (FunctionID id : ids.where(isEarly))
    AccountPrefs::SetString(told, AccountPrefs::GetString(told) + numberText(int64_t(id)) + ";");
  AccountPrefs::Save();
  model->MarkFunctionPrompted(ids.where([&](FunctionID id) { return !isEarly(id); }));
}

void LockedFunctionsController::wire(FunctionUnlockTips& tips, const List<FunctionID>& ids, int delay) {
  tips.OnCheck = {this, &LockedFunctionsController::OnCheck};
  tips.OnClose = {this, &LockedFunctionsController::OnPopupTipsClose};
  tips.Setup(ids, delay != 0);
  // Setup has hidden the parts in this case, and this timer is what brings them back.
  if (delay != 0) timer(&tips, float(delay), {&tips, [tips = &tips] { tips->Acitve(true); }});
}

void LockedFunctionsController::OnCheck(const List<FunctionID>& ids) {
  viewManager->CloseView<FunctionUnlockTips>();
  if (ids.empty()) return;
  // One button serves all the ids, so the lowest number decides: 14 and 9 lead to the jump point
  // of 9.
  notifier->SendNotify(JUMP_2_UI, model->configFunctions()[int(std::ranges::min(ids.items()))]->jumpPoint);
}

void LockedFunctionsController::OnPopupTipsClose(FunctionUnlockTips& view) {
  viewManager->CloseView(view);
  if (mvc->Find<IHomeBuildings>()) notifier->SendNotify(SHOW_HOME);  // only at home
}

}  // namespace Kiv::Controllers
