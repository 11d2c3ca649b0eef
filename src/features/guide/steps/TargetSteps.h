// The steps of a lesson that wait for the player to touch something, or for a screen to open.
#pragma once
#include "features/guide/panels/ControlPanels.h"
#include "features/guide/panels/ModelPanels.h"
#include "features/guide/steps/NewbieGuideBaseScriptPoint.h"

namespace Kiv::Controllers {

/// A step whose work a panel does. The panel is made once in a scene, and shown again for each step.
class NewbieGuidePanelScriptPoint : public NewbieGuideBaseScriptPoint {
 public:
  Ref<NewbieGuideBasePanel> panel;

  void Action() override;
  void Break() override;
  void AfterError() override;
  void CreateNormalPanelComplete(NewbieGuideBasePanel& created);
  void OnChangeScene();

 protected:
  void OnRegister() override;
  bool keepsHold() const override { return panel && panel->holdsTarget(); }

  template <class Panel>
  void show(const Ref<Node>& parent) {
    uiParent = parent;
    if (panel) return showAgain();
    auto request = viewManager->ShowOnce<Panel>();
    request->parent = parent;
    request->onComplete = {this, [this](Panel& created) { CreateNormalPanelComplete(created); }};
  }
  /// For steps that may leave the whole screen in use.
  void freeScreenInPlace();

 private:
  void showAgain();
  Task<> failUnlessTapped(Ref<NewbieGuideBasePanel> left);
};

class NewbieGuideButtonScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideNormalPanel>(parent); }
  void Action() override;
};

class NewbieGuideInventoryScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideInventoryPanel>(parent); }
  void Action() override;
};

class NewbieGuideLongPressScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideLongPressPanel>(parent); }
};

class NewbieGuideFuncDescScript : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideFuncDescPanel>(parent); }
};

class NewbieGuideAreaScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideAreaPanel>(parent); }
};

class NewbieGuideBuildModelScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideModelClickPanel>(parent); }
};

class NewbieGuideHeroModelScriptPoint : public NewbieGuidePanelScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override { show<NewbieGuideHeroClickPanel>(parent); }
};

/// Waits until the screen with the row's number has opened. One that is open already does not count.
class NewbieGuideLoadPanelScriptPoint : public NewbieGuideBaseScriptPoint {
 public:
  void Action() override;
  void PanelLoadComp(NotifyArg& arg);
  void timeOutError();

 protected:
  void OnRegister() override;

 private:
  Task<> loseHope();
};

}  // namespace Kiv::Controllers
