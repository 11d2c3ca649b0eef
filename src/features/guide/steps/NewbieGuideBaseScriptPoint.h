#pragma once
#include "config/Guide.h"
#include "engine/render.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/Singlton.h"

namespace Kiv::Controllers {

/// Where a step stands. While a lesson runs, the player can touch only what its step holds. So a step that
/// has lost its target looks for it again, and fails when it does not find it in time.
enum class StepState { Ended, Looking, Holding };

/// Carries out the steps of one kind, one at a time. It tries `Action` until the step has taken hold, and
/// reports once: completed, or failed. Between steps it has no row and reports nothing.
class NewbieGuideBaseScriptPoint : public MVCController {
 public:
  using Step = Ref<ConfigNewbieGuideScriptStep>;

  // Set by the runner, before the step.
  engine::Action<int> OnComplete;  ///< with what the player has chosen
  engine::Action<> OnException;
  engine::Action<bool> OnShowMask;
  std::function<bool()> OnCheckDelayPause;  ///< whether a drama follows, for which a battle stays held
  Ref<Node> uiParent;
  Ref<Camera> newbieCamera;

  Step config;
  bool isActive = false;
  int waitCount = 0;

  void SetStep(const Step& step);
  void ScriptClear();
  bool IsActive() const { return isActive; }
  StepState State() const;
  Task<> CheckAction();
  void SetCameraBlurEffect(bool flag);

  virtual void OnCompleteHandle(int param);
  virtual void Initialize() {}
  virtual void ShowPanel(const Ref<Node>& parent) { uiParent = parent; }
  /// Tries to take hold, and sets `isActive` when it has.
  virtual void Action();
  /// The lesson ends before the step has.
  virtual void Break() { ScriptClear(); }
  virtual void AfterError() { ScriptClear(); }

 protected:
  void OnRemove() override { Break(); }

  /// Whether what it took is still there for the player.
  virtual bool keepsHold() const { return true; }
  void fail();
  /// The task ends with the step.
  void during(Task<> task);

 private:
  Task<> lookAndHold();
  bool isScreenReady() const;

  List<TaskHandle> tasks_;
};

}  // namespace Kiv::Controllers

namespace Kiv::Game {

/// A place for scripts.
class TutorialManager : public Singlton<TutorialManager> {};

}  // namespace Kiv::Game
