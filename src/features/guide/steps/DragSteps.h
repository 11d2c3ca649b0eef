// The steps of a lesson that teach dragging.
#pragma once
#include "features/guide/steps/NewbieGuideBaseScriptPoint.h"

namespace Kiv::Controllers {

/// What they share: the whole screen stays in use, and a hand shows the way until the player has gone it.
/// Where there is nothing for the hand to take, the step is over at once.
class NewbieGuideDragScriptPoint : public NewbieGuideBaseScriptPoint {
 public:
  Ref<Node> anim;  ///< the hand

  void Action() override;
  void OnCompleteHandle(int param) override;
  void Break() override;
  void AfterError() override;
  /// The player has left the screen on which steps of the message's kind are played.
  void ScriptPause(NotifyArg& arg);

 protected:
  void OnRegister() override;
  Task<> showHand(std::string address, Ref<Node> parent, Opt<Vec3> place);
  /// Whether the player can drag something from the place where the hand begins.
  virtual bool canTakeFrom(const Node& place) const = 0;
  virtual void tidyUp();
};

/// Waits until a hero is dragged into the team.
class NewbieGuideDeployScriptPoint : public NewbieGuideDragScriptPoint {
 public:
  void Action() override;
  void ShowPanel(const Ref<Node>& parent) override;
  void IsShowOtherBtnInDeployPanel(bool show);
  void OnTeamChange() { OnCompleteHandle(0); }
  void PanelLoadComp(NotifyArg& arg);

 protected:
  void OnRegister() override;
  bool canTakeFrom(const Node& place) const override;
  void tidyUp() override;
};

/// Waits until a skill is put into a slot.
class NewbieGuideSkillDragScriptPoint : public NewbieGuideDragScriptPoint {
 public:
  void ShowPanel(const Ref<Node>& parent) override;
  void OnSkillPosChange() { OnCompleteHandle(0); }

 protected:
  void OnRegister() override;
  bool canTakeFrom(const Node& place) const override;
};

}  // namespace Kiv::Controllers
