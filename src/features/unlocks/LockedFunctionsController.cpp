#include "features/unlocks/LockedFunctionsController.h"

#include "battle/BattleScene.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

constexpr int announced = 1;  // of a row's type

void LockedFunctionsController::OnRegister() {
  model = mvc->Find<LockedFunctionsModel>();
  notifier->AddNotify(C2C_FUNCTIONS_UNLOCKED, {this, &LockedFunctionsController::OnFunctionUnlocked})
      .AddNotify(BATTLE_EFFECT_COMPLETE, {this, &LockedFunctionsController::OnBattleEffectFinished});
}

void LockedFunctionsController::OnFunctionUnlocked() { InTurn({this, &LockedFunctionsController::showNews}); }

void LockedFunctionsController::showNews() {
  if (!mvc->scene().is<BattleScene>()) DisplayNewFuncUnlockTip(0);
}

void LockedFunctionsController::DisplayNewFuncUnlockTip(int delay) {
  auto ids = model->GetUnpromptedNewFunction().where([this](FunctionID id) {
    auto row = model->configFunctions().find(int(id));
    return row && row->type == announced;
  });
  if (ids.empty()) return;
  viewManager->ShowView<FunctionUnlockTips>()->onStart = {
      this, [this, ids, delay](FunctionUnlockTips& tips) { wire(tips, ids, delay); }};
  model->MarkFunctionPrompted(ids);
}

void LockedFunctionsController::wire(FunctionUnlockTips& tips, const List<FunctionID>& ids, int delay) {
  tips.OnCheck = {this, &LockedFunctionsController::OnCheck};
  tips.OnClose = {this, &LockedFunctionsController::OnPopupTipsClose};
  tips.Setup(ids, delay != 0);
  if (delay != 0) timer(&tips, float(delay), {&tips, [tips = &tips] { tips->Acitve(true); }});
}

void LockedFunctionsController::OnCheck(const List<FunctionID>& ids) {
  viewManager->CloseView<FunctionUnlockTips>();
  if (ids.empty()) return;
  notifier->SendNotify(JUMP_2_UI, model->configFunctions()[int(std::ranges::min(ids.items()))]->jumpPoint);
}

void LockedFunctionsController::OnPopupTipsClose(FunctionUnlockTips& view) {
  viewManager->CloseView(view);
  if (mvc->Find<IHomeBuildings>()) notifier->SendNotify(SHOW_HOME);  // only at home
}

}  // namespace Kiv::Controllers
