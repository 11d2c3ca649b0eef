#pragma once
#include "core/IFunctionLocks.h"
#include "framework/messages/NotifyArg.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIToggle.h"

namespace UI::View {

struct UILockedToggle : GameView {
  Child<Button> Button{this, "Button"};
  Child<Node> LockEffect{this, "LockEffect"};
  Child<Node> AvailableEffect{this, "AvailableEffect"};
  Child<Node> UnLockEffect{this, "UnLockEffect"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Lies over a tab whose function the player may not have yet, and tells what is missing.
///
///   InstantiateViewComponent<LockedToggle>(GetDependency("UI/Common/LockedToggle"), TogEnhance->node())
///       ->SetupWithFunctionID(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE, tabs);
class LockedToggle : public UI::View::UILockedToggle {
 public:
  void OnInitialize() override;
  void OnDestroy() override;
  /// `action` runs after a tap that went through to the tab.
  Ref<LockedToggle> SetupWithFunctionID(
      FunctionID functionID, const Ref<ToggleMgr>& toggleMgr = {}, Action<> action = {});
  void CheckFunction();
  void OnFunctionUnlocked(NotifyArg& arg);
  void OnClickLock();
  void PenetrateClick();
  void OnEffectDone() { SetActive(false); }
  /// Tells the player what is missing for a function. False when he has it.
  static bool TellIfLocked(FunctionID function);

 private:
  Ref<IFunctionLocks> locks() const;
  void showOnly(const Ref<Node>& effect);
  void listen(bool on);

  FunctionID functionID_{};
  Ref<ToggleMgr> toggleMgr_;
  Action<> action_;
};

}  // namespace Kiv::UI
