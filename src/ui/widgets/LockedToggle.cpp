/*
 * Covers a tab with an effect that shows whether its function is locked, newly available or just
 * being opened. SetupWithFunctionID must come first, as it stores the function that the handlers
 * ask about. A locked function makes the cover wait for the unlock notification, which swaps the
 * lock for the available effect. A tap then marks the function as unlocked and goes through to the
 * tab.
 */
#include "ui/widgets/LockedToggle.h"

#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "framework/Framework.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void LockedToggle::OnInitialize() {
  OnTap(Button, {this, &LockedToggle::OnClickLock});
  SetActive(false);
}

void LockedToggle::OnDestroy() {
  listen(false);
  UILockedToggle::OnDestroy();
}

Ref<IFunctionLocks> LockedToggle::locks() const { return mvc->Find<IFunctionLocks>(); }

Ref<LockedToggle> LockedToggle::SetupWithFunctionID(
    FunctionID functionID, const Ref<ToggleMgr>& toggleMgr, Action<> action) {
  functionID_ = functionID;
  toggleMgr_ = toggleMgr;
  action_ = std::move(action);
  bool isLocked = locks()->IsFunctionLocked(functionID), isNew = locks()->IsFunctionNew(functionID);
  SetActive(isLocked || isNew);
  node().setLocalScale(Vec3(1));
  Rect::of(node()).stretch();
  // New wins over locked: a function that is both shows AvailableEffect and doesn't listen for the
  // notification.
  if (isNew) {
    CheckFunction();
  } else if (isLocked) {
    showOnly(LockEffect);
    listen(true);
  }
  return this;
}

void LockedToggle::CheckFunction() {
  if (locks()->IsFunctionNew(functionID_)) showOnly(AvailableEffect);
}

void LockedToggle::showOnly(const Ref<Node>& effect) {
  for (auto* each : {&LockEffect, &AvailableEffect, &UnLockEffect}) (*each)->setActive(*each == effect);
}

void LockedToggle::listen(bool on) {
  auto center = NotifyCenter::Instance();
  NotifyHandler handler{this, &LockedToggle::OnFunctionUnlocked};
  if (on)
    center->Receive(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED, handler);
  else
    center->Delete(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED, handler);
}

void LockedToggle::OnFunctionUnlocked(NotifyArg&) { CheckFunction(); }

void LockedToggle::OnClickLock() {
  if (TellIfLocked(functionID_)) return;
  showOnly(UnLockEffect);
  locks()->MarkFunctionUnLocked({functionID_});
  listen(false);
  // The cover stays active until the delay ends so that UnLockEffect can be seen, while the tap
  // reaches the tab at once.
  mvc->runner->Delay({this, &LockedToggle::OnEffectDone}, 1);
  PenetrateClick();
}

bool LockedToggle::TellIfLocked(FunctionID function) {
  auto mvc = Framework::Instance()->mvc;
  if (!mvc->Find<IFunctionLocks>()->IsFunctionLocked(function)) return false;
  auto row = GameConfigMgr::Instance()->conditionFunctions().find(int(function));
  // Without a row or a description nothing is told, but the result is still true, so the caller
  // stops either way.
  auto text = row ? mvc->Find<GameCondition>()->GetConditionDesc(row->condition) : Opt<std::string>();
  if (text) Ask::Tell(*text);
  return true;
}

void LockedToggle::PenetrateClick() {
  // The tab is the UIToggle on the parent node, so the cover has to be a direct child of it.
  auto tab = node().parent() ? node().parent()->component<UIToggle>() : Ref<UIToggle>();
  if (toggleMgr_) toggleMgr_->Active(tab);
  action_();
}

}  // namespace Kiv::UI
