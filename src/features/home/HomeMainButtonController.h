#pragma once
#include "config/Enums.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class LockedFunctionsModel;
}
namespace Kiv::UI {
class HomeMainButtonsPanel;
}

namespace Kiv::Controllers {

/// Shows a button for each function that is open, lets new ones fly in, and welcomes the player home.
class HomeMainButtonController : public MVCController {
 public:
  // Functions with their buttons: some slide away with the drawer, some stay. Features may add theirs.
  Map<FunctionID, Action<>> drawerFunctions, residedFunctions;

  void OnShowButtonsPanel();
  void OnViewShowDone(HomeMainButtonsPanel& shown);
  void OnRefreshButton();
  void OnBuildingFocus(NotifyArg& arg);
  void OnNewFunctionUnlocked();
  void OnNewButtonShown(FunctionID function);
  void CheckAndShowUnlockedFunctions();
  void CheckAfterHomePanelComplete();
  void SetRedDot(FunctionID function);
  int GetFunctionRedDotCount(FunctionID function) const;
  void RedDotNewFunction();

  void GotoShop();
  void GotoActivity();

  // For scripts
  void GotoMail();
  void GotoFriend();
  void GotoCombine();
  void GotoInventory();
  void GotoConstellation();
  void GotoArena();
  void GotoArmory();
  void GotoEquip();
  void GotoMission();
  void GotoAchievement();
  void GotoQuest();

 protected:
  void OnRegister() override;

 private:
  Ref<HomeMainButtonsPanel> panel() const;
  Action<> actionOf(FunctionID function) const;
  void addKnownButtons();
  void welcome();
  void showHints();
  Task<> DisplayAddMainButtonAnim(List<FunctionID> functions);

  Ref<LockedFunctionsModel> lockedFunctionModel;
  TaskHandle welcome_;
};

}  // namespace Kiv::Controllers
