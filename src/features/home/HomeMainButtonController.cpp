/*
 * Keeps the home buttons in step with the functions that the player has unlocked, and then starts
 * what greets him. Notifications drive it: once the panel is shown, known functions get their
 * buttons at once, while new ones are marked as unlocked and flown in one by one by a task. When
 * no new button is left to show, a lesson or the greeting follows, and later the hints. The panel
 * may be gone at any of these steps, so it is looked up each time instead of being kept.
 */
#include "features/home/HomeMainButtonController.h"

#include "core/FuncPanelType.h"
#include "features/activities/shared/IActivityCentre.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/guide/NewbieGuideWeakModel.h"
#include "features/guide/shared/INewbieGuideController.h"
#include "features/home/HomeMainButtonsPanel.h"
#include "features/missions/AchievementModel.h"
#include "features/missions/MissionModel.h"
#include "features/shop/MallModel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum FunctionID;

constexpr int arrival = int(NewbieGuideTriggerTimeType::ENTER_CITY);
constexpr float secondsBeforeHints = 3;
constexpr int islandsJumpPoint = 3;  // of the tables
constexpr const char* comingSoon = "COMMON_TIP_COMING_SOON";

void HomeMainButtonController::OnRegister() {
  MVCController::OnRegister();
  lockedFunctionModel = mvc->Find<LockedFunctionsModel>();
  // This replaces the whole map, so a feature has to add its entries to residedFunctions after
  // registration; drawerFunctions is left as it is.
  residedFunctions = {
      {FUNCTION_ID_SHOP, {this, &HomeMainButtonController::GotoShop}},
      {FUNCTION_ID_ACTIVITY, {this, &HomeMainButtonController::GotoActivity}}};

  notifier->AddNotify(NotifyIds::SCENE_CHANGED, {this, &HomeMainButtonController::OnShowButtonsPanel})
      .AddNotify(SHOW_HOME, {this, &HomeMainButtonController::CheckAndShowUnlockedFunctions})
      .AddNotify(C2C_FUNCTIONS_UNLOCKED, {this, &HomeMainButtonController::OnNewFunctionUnlocked})
      .AddNotify(REFRESH_HOME_BUTTONS, {this, &HomeMainButtonController::OnRefreshButton})
      .AddNotify(BUILDING_FOCOUS, {this, &HomeMainButtonController::OnBuildingFocus})
      .AddNotify(REDDOT_ACTIVITY, {this, [this] { SetRedDot(FUNCTION_ID_ACTIVITY); }})
      .AddNotify(REDDOT_SHOP, {this, [this] { SetRedDot(FUNCTION_ID_SHOP); }});
}

Ref<HomeMainButtonsPanel> HomeMainButtonController::panel() const {
  return viewManager->FindView<HomeMainButtonsPanel>();
}

void HomeMainButtonController::OnShowButtonsPanel() {
  viewManager->ShowOnce<HomeMainButtonsPanel>()->onComplete = {
      this, &HomeMainButtonController::OnViewShowDone};
}

void HomeMainButtonController::OnViewShowDone(HomeMainButtonsPanel& shown) {
  // Set before new functions are checked, since their buttons report back through it.
  shown.onNewButtonShown = {this, &HomeMainButtonController::OnNewButtonShown};
  addKnownButtons();
  CheckAndShowUnlockedFunctions();
  notifier->SendNotify(SHOW_MISSION_SIDE_PANEL);
}

void HomeMainButtonController::OnBuildingFocus(NotifyArg& arg) {
  // A true argument slides the drawer away, a false one brings it back; the buttons outside the
  // drawer stay.
  if (auto shown = panel()) shown->ShowDrawerButtons(!arg.As<bool>(), true);
}

void HomeMainButtonController::OnRefreshButton() {
  if (!panel()) return;
  addKnownButtons();
  CheckAndShowUnlockedFunctions();
}

// Passes over locked functions and also new ones, which CheckAndShowUnlockedFunctions brings in
// with their animation. The panel has to exist, as it is used without a test.
void HomeMainButtonController::addKnownButtons() {
  auto shown = panel();
  for (auto* functions : {&drawerFunctions, &residedFunctions})
    for (const auto& [function, action] : *functions) {
      if (lockedFunctionModel->IsFunctionLocked(function) || lockedFunctionModel->IsFunctionNew(function))
        continue;
      shown->AddButton(function, action, false);
      // The panel turns the dot off when it first registers a button, so the true state is set
      // after AddButton.
      SetRedDot(function);
    }
  shown->LayoutDrawerButtons();
}

// New functions

void HomeMainButtonController::OnNewFunctionUnlocked() {
  CheckAndShowUnlockedFunctions();
  RedDotNewFunction();
}

void HomeMainButtonController::OnNewButtonShown(FunctionID) {
  RedDotNewFunction();
  notifier->SendNotify(REFRESH_PANEL);
}

// An action of the drawer goes before one of the staying buttons. With neither, the result is
// empty and tests as false, which is how CheckAndShowUnlockedFunctions leaves out functions that
// have no action here.
Action<> HomeMainButtonController::actionOf(FunctionID function) const {
  auto action = drawerFunctions.find(function);
  return action ? *action : residedFunctions.orElse(function, {});
}

void HomeMainButtonController::CheckAndShowUnlockedFunctions() {
  auto fresh = lockedFunctionModel->GetNewFunctions().where([this](FunctionID function) {
    return bool(actionOf(function));
  });
  if (fresh.empty()) return CheckAfterHomePanelComplete();
  // Marking comes before the animation, so it holds even if the player leaves before the last
  // button has flown in.
  lockedFunctionModel->MarkFunctionUnLocked(fresh);
  start(DisplayAddMainButtonAnim(fresh), EndWith{this});
}

/// One after the other. The player may leave the scene meanwhile.
Task<> HomeMainButtonController::DisplayAddMainButtonAnim(List<FunctionID> functions) {
  co_await seconds(0.2f);
  for (int i = 0; i < functions.size(); ++i) {
    auto shown = panel();
    if (!shown) co_return;
    shown->AddButton(functions[i], actionOf(functions[i]), true);
    SetRedDot(functions[i]);
    float time = shown->GetAddButtonAnimDuration(functions[i]) + 0.2f;
    // Lets go of the panel before the wait, so that the sleeping task does not hold it; the next
    // round looks it up again.
    shown = nullptr;
    co_await seconds(time);
    if (functions[i] == FUNCTION_ID_MISSION) notifier->SendNotify(SHOW_MISSION_SIDE_PANEL);
  }
  if (panel()) CheckAfterHomePanelComplete();
}

/// Whoever is being taught is not greeted behind his lesson, but at his next visit.
void HomeMainButtonController::CheckAfterHomePanelComplete() {
  notifier->SendNotify(PANEL_LOADING_COMPLETE, FuncPanelType::HOME_PANEL);
  if (!mvc->Find<NewbieGuideModel>()->IsNewbieGuiding()) {
    mvc->Find<INewbieGuideController>()->CancelMask();  // news may come before the greeting
    // A refresh or a new function leads here again, so a greeting that still waits is dropped
    // before the next one is queued.
    welcome_.stop();
    welcome_ = InTurn({this, &HomeMainButtonController::welcome}, Turn::Greeting);
  }
  // Stands outside the condition: the hints are timed even while a lesson runs.
  timer(this, secondsBeforeHints, {this, &HomeMainButtonController::showHints});
}

/// With a lesson, or with what the day brings.
void HomeMainButtonController::welcome() {
  auto guide = mvc->Find<NewbieGuideModel>();
  // A lesson that starts here takes the place of the check-in panel.
  if (guide->CheckTriggerTime(arrival, {})) return;
  mvc->Find<INewbieGuideController>()->CancelMask();
  mvc->Find<IActivityCentre>()->CheckCheckInPanel();
}

void HomeMainButtonController::showHints() {
  if (panel()) mvc->Find<NewbieGuideWeakModel>()->CheckTriggerTime(arrival, {});
}

// Red dots

int HomeMainButtonController::GetFunctionRedDotCount(FunctionID function) const {
  switch (function) {
    case FUNCTION_ID_SHOP:
      return mvc->Find<MallModel>()->RedDotCount();
    case FUNCTION_ID_MISSION:
      return mvc->Find<MissionModel>()->redDotCount();
    case FUNCTION_ID_ACTIVITY:
      return mvc->Find<CheckInModel>()->redDotCount();
    case FUNCTION_ID_ACHIEVEMENT:
      return mvc->Find<AchievementModel>()->redDotCount();
    // Functions not listed above count 0, so SetRedDot turns their dot off.
    default:
      return 0;
  }
}

void HomeMainButtonController::SetRedDot(FunctionID function) {
  if (auto shown = panel()) shown->SetRedDot(function, GetFunctionRedDotCount(function) > 0);
}

/// A new function shows on the button that it is behind.
void HomeMainButtonController::RedDotNewFunction() {
  for (FunctionID function : lockedFunctionModel->GetNewFunctions()) {
    auto row = lockedFunctionModel->configFunctions().find(int(function));
    // The dot is set on the function above, by that function's own count, and not on the new one
    // itself.
    if (row && row->uperId != FUNCTION_ID_NONE) SetRedDot(row->uperId);
  }
}

// Ways

void HomeMainButtonController::GotoShop() { notifier->SendNotify(SHOW_SHOP_PANEL); }
void HomeMainButtonController::GotoActivity() { notifier->SendNotify(SHOW_CHECK_IN); }
void HomeMainButtonController::GotoMail() { notifier->SendNotify(SHOW_MAIL); }
void HomeMainButtonController::GotoFriend() { notifier->SendNotify(SCENE_SHOWPOPMSG, comingSoon); }
void HomeMainButtonController::GotoCombine() { notifier->SendNotify(SHOW_COMBINE); }
void HomeMainButtonController::GotoQuest() { notifier->SendNotify(JUMP_2_UI, islandsJumpPoint); }
void HomeMainButtonController::GotoInventory() { notifier->SendNotify(SHOW_INVENTORY); }
void HomeMainButtonController::GotoConstellation() { notifier->SendNotify(SCENE_SHOWPOPMSG, comingSoon); }
void HomeMainButtonController::GotoArena() { notifier->SendNotify(SCENE_SHOWPOPMSG, comingSoon); }
void HomeMainButtonController::GotoArmory() { notifier->SendNotify(SHOW_HEROLIST); }
void HomeMainButtonController::GotoEquip() { notifier->SendNotify(SHOW_EQUIP); }
void HomeMainButtonController::GotoMission() { notifier->SendNotify(SHOW_MISSION); }
void HomeMainButtonController::GotoAchievement() { notifier->SendNotify(SHOW_ACHIEVEMENT); }

}  // namespace Kiv::Controllers
