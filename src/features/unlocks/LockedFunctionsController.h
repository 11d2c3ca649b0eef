#pragma once
#include "features/unlocks/FunctionUnlockTips.h"
#include "features/unlocks/LockedFunctionsModel.h"

namespace Kiv::Controllers {

/// Tells the player of functions that have opened: at once, or when the result of a battle has been shown.
class LockedFunctionsController : public MVCController {
 public:
  void OnFunctionUnlocked();
  void OnBattleEffectFinished() { DisplayNewFuncUnlockTip(0); }
  /// `delay` is in seconds.
  void DisplayNewFuncUnlockTip(int delay);
  void OnCheck(const List<FunctionID>& ids);
  void OnPopupTipsClose(FunctionUnlockTips& view);

 protected:
  void OnRegister() override;

 private:
  void showNews();
  void remember(const List<FunctionID>& ids);
  void wire(FunctionUnlockTips& tips, const List<FunctionID>& ids, int delay);

  Ref<LockedFunctionsModel> model;
};

}  // namespace Kiv::Controllers
