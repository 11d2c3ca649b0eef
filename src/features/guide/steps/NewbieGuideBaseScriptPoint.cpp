#include "features/guide/steps/NewbieGuideBaseScriptPoint.h"

#include "engine/input.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/scenes/MVCScene.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/widgets/CameraBlurEffect.h"

namespace Kiv::Controllers {

constexpr int mostPolls = 15;
constexpr float pollSeconds = 0.2f;

void NewbieGuideBaseScriptPoint::SetStep(const Step& step) {
  ScriptClear();
  config = step;
  Action();
  if (config) during(lookAndHold());
}

StepState NewbieGuideBaseScriptPoint::State() const {
  if (!config) return StepState::Ended;
  return isActive && keepsHold() ? StepState::Holding : StepState::Looking;
}

Task<> NewbieGuideBaseScriptPoint::lookAndHold() {
  while (State() != StepState::Ended) {
    co_await CheckAction();
    co_await until([this] { return State() != StepState::Holding; });
    isActive = false;
    waitCount = 0;
    co_await nextFrame();  // what was let go finds its place with everything else
  }
}

void NewbieGuideBaseScriptPoint::ScriptClear() {
  waitCount = 0;
  isActive = false;
  config = nullptr;
  for (TaskHandle& task : std::exchange(tasks_, {})) task.stop();
}

void NewbieGuideBaseScriptPoint::during(Task<> task) { tasks_.add(start(std::move(task), EndWith{this})); }

/// Nobody can touch anything behind a closed gate, and what is still opening there has neither its place nor
/// its size yet. A question covers all else.
bool NewbieGuideBaseScriptPoint::isScreenReady() const {
  return !gate().closed() && !viewManager->IsOpen<CommonConfirmDialog>();
}

Task<> NewbieGuideBaseScriptPoint::CheckAction() {
  while (State() == StepState::Looking) {
    co_await until([this] { return isScreenReady(); });
    if (++waitCount >= mostPolls) {
      logWarning(format("等待时间超过3s,第{0}步结束 {1}", config->step, config->button));
      co_return fail();
    }
    logDebug(format("CheckAction:{0}", config->step));
    if (!guard(this, "Action", [this] { Action(); })) co_return fail();
    if (State() == StepState::Looking) co_await seconds(pollSeconds);
  }
}

void NewbieGuideBaseScriptPoint::Action() {
  if (!config) logDebug(format("action,config==null,{0},{1}", className(*this), waitCount));
}

void NewbieGuideBaseScriptPoint::OnCompleteHandle(int param) {
  if (!config) return;
  ScriptClear();
  OnComplete(param);
}

void NewbieGuideBaseScriptPoint::fail() {
  if (!config) return;
  ScriptClear();
  OnException();
}

/// The camera of the canvas is left out where it draws the guide too: the drama itself would be soft.
void NewbieGuideBaseScriptPoint::SetCameraBlurEffect(bool flag) {
  auto scene = mvc->scene().to<MVCScene>();
  Ref<Canvas> canvas = scene ? scene->SceneCanvas : nullptr;
  bool drawsGuide = !canvas || !uiParent || uiParent->isBelow(canvas->node());
  for (const Ref<Camera>& camera : {drawsGuide ? nullptr : canvas->camera, mainCamera()}) {
    if (!camera) continue;
    Node& eye = camera->node();
    if (auto blur = flag ? eye.componentOrAdd<CameraBlurEffect>() : eye.component<CameraBlurEffect>())
      blur->setEnabled(flag);
  }
}

}  // namespace Kiv::Controllers
