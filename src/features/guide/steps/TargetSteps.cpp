#include "features/guide/steps/TargetSteps.h"

#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::Controllers {

void NewbieGuidePanelScriptPoint::OnRegister() {
  notifier->AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &NewbieGuidePanelScriptPoint::OnChangeScene});
}

void NewbieGuidePanelScriptPoint::OnChangeScene() {
  auto left = std::exchange(panel, nullptr);
  if (isActive) during(failUnlessTapped(left));
}

/// The tap that changes the scene ends the step within its frame, and the panel that nobody else holds any
/// more must still hear of it. After any other change nobody could.
Task<> NewbieGuidePanelScriptPoint::failUnlessTapped(Ref<NewbieGuideBasePanel> left) {
  co_await nextFrame();
  fail();
}

void NewbieGuidePanelScriptPoint::CreateNormalPanelComplete(NewbieGuideBasePanel& created) {
  panel = &created;
  panel->newbieCamera = newbieCamera;
  panel->OnException = {this, &NewbieGuidePanelScriptPoint::fail};
  panel->OnComplete = {this, &NewbieGuidePanelScriptPoint::OnCompleteHandle};
  if (config)
    showAgain();
  else
    panel->Hide();  // the step has ended while the panel was loading
}

void NewbieGuidePanelScriptPoint::showAgain() {
  panel->SetData(config);
  panel->Show();
}

void NewbieGuidePanelScriptPoint::Action() {
  if (!panel || !panel->node().active()) return;
  bool taken = panel->Action();
  isActive = taken && config;  // a failure has ended the step already
  NewbieGuideBaseScriptPoint::Action();
}

void NewbieGuidePanelScriptPoint::freeScreenInPlace() {
  constexpr int inPlace = 4;
  if (isActive && config->param1 == inPlace) OnShowMask(false);
}

void NewbieGuidePanelScriptPoint::Break() {
  if (panel) panel->Break();
  NewbieGuideBaseScriptPoint::Break();
}

void NewbieGuidePanelScriptPoint::AfterError() {
  if (panel) panel->AfterError();
  NewbieGuideBaseScriptPoint::AfterError();
}

void NewbieGuideButtonScriptPoint::Action() {
  NewbieGuidePanelScriptPoint::Action();
  freeScreenInPlace();
}

void NewbieGuideInventoryScriptPoint::Action() {
  NewbieGuidePanelScriptPoint::Action();
  freeScreenInPlace();
}

// A screen

void NewbieGuideLoadPanelScriptPoint::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::PANEL_LOADING_COMPLETE, {this, &NewbieGuideLoadPanelScriptPoint::PanelLoadComp});
}

void NewbieGuideLoadPanelScriptPoint::Action() {
  isActive = true;
  during(loseHope());
}

Task<> NewbieGuideLoadPanelScriptPoint::loseHope() {
  co_await realSeconds(10);
  timeOutError();
}

void NewbieGuideLoadPanelScriptPoint::PanelLoadComp(NotifyArg& arg) {
  logDebug("msg PanelLoadComp notify:" + arg.Params.text());
  if (isActive && arg.As<int>() == config->param1) OnCompleteHandle(0);
}

void NewbieGuideLoadPanelScriptPoint::timeOutError() {
  if (!config) return;
  logError(format(
      "等待打开界面{0}超时，大概率是当前已经是目标界面，但是策划配了等待该界面加载完成，请检查配表",
      config->param1));
  fail();
}

}  // namespace Kiv::Controllers
