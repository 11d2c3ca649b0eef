/*
 * Runs the steps in which the player drags a hero or a skill while a hand shows the way. Action()
 * makes the step active, ShowPanel() loads the hand, and a message about the changed team or skill
 * completes the step. The listeners are registered apart from any single step, so isActive decides
 * whether a message counts. Completion, Break() and AfterError() go through the virtual tidyUp(),
 * which takes back what the step has put on the screen.
 */
#include "features/guide/steps/DragSteps.h"

#include "core/FuncPanelType.h"
#include "features/guide/GuideTargets.h"
#include "features/guide/panels/GuideHand.h"
#include "features/heroes/shared/SkillCells.h"
#include "features/teams/shared/IFormationPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

void NewbieGuideDragScriptPoint::OnRegister() {
  notifier->AddNotify(NEWBIE_GUIDE_PAUSE, {this, &NewbieGuideDragScriptPoint::ScriptPause})
      .AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &NewbieGuideDragScriptPoint::fail});
}

void NewbieGuideDragScriptPoint::Action() {
  isActive = true;
  OnShowMask(false);
}

// Takes its arguments by value: the coroutine goes on after the caller has returned, when a
// reference to the caller's temporary string would dangle.
Task<> NewbieGuideDragScriptPoint::showHand(std::string address, Ref<Node> parent, Opt<Vec3> place) {
  auto layout = co_await catalogue().load<Template>(address);
  if (!layout) co_return;  // the step can be played without
  anim = layout->instantiate(parent.get());
  if (place) anim->setLocalPosition(*place);
  auto hand = anim->component<GuideDragHand>();
  auto begin = hand ? GuideTarget(hand->from, 0, {}).Find(*mvc.lock()) : nullptr;
  // Completes the step when the starting place exists but offers nothing to drag. If the place is
  // not found, the hand stays and the step goes on waiting.
  if (begin && !canTakeFrom(*begin)) OnCompleteHandle(0);
}

void NewbieGuideDragScriptPoint::ScriptPause(NotifyArg& arg) {
  // isActive comes first, so config is read only while a step runs. Messages for another type of
  // lesson are ignored.
  if (isActive && arg.As<NewbieGuideScriptType>() == config->type) fail();
}

void NewbieGuideDragScriptPoint::OnCompleteHandle(int param) {
  // Teams and skills also change outside of a lesson; those messages stop here.
  if (!isActive) return;
  tidyUp();
  NewbieGuideBaseScriptPoint::OnCompleteHandle(param);
}

void NewbieGuideDragScriptPoint::Break() {
  // An inactive step must not tidy up, since the deploy step would then change the buttons of a
  // panel it never touched.
  if (isActive) tidyUp();
  NewbieGuideBaseScriptPoint::Break();
}

void NewbieGuideDragScriptPoint::AfterError() {
  tidyUp();
  NewbieGuideBaseScriptPoint::AfterError();
}

void NewbieGuideDragScriptPoint::tidyUp() {
  // The exchange empties anim, so a second call destroys nothing.
  if (anim) destroy(std::exchange(anim, nullptr));
}

// A hero

void NewbieGuideDeployScriptPoint::OnRegister() {
  NewbieGuideDragScriptPoint::OnRegister();
  notifier->AddNotify(TEAM_CHANGE2NEWBIE, {this, &NewbieGuideDeployScriptPoint::OnTeamChange})
      .AddNotify(PANEL_LOADING_COMPLETE, {this, &NewbieGuideDeployScriptPoint::PanelLoadComp});
}

void NewbieGuideDeployScriptPoint::Action() {
  IsShowOtherBtnInDeployPanel(false);
  NewbieGuideDragScriptPoint::Action();
}

void NewbieGuideDeployScriptPoint::ShowPanel(const Ref<Node>& parent) {
  during(showHand("UI/NewbieGuide/NoviceGuide_01", parent, Vec3(-390, 68, 0)));
}

/// Not when nobody stands there.
bool NewbieGuideDeployScriptPoint::canTakeFrom(const Node& place) const {
  // One handler below the place that accepts a drag is enough.
  return place.componentsBelow<PointerHandler>().any([](const Ref<PointerHandler>& each) {
    return each->wantsPointer({.kind = Pointer::Drag});
  });
}

void NewbieGuideDeployScriptPoint::IsShowOtherBtnInDeployPanel(bool show) {
  // Does nothing while the formation panel is not open; PanelLoadComp() catches up when it opens
  // during the step.
  if (auto team = viewManager->FindView<IFormationPanel>()) team->ShowWaysOut(show);
}

void NewbieGuideDeployScriptPoint::PanelLoadComp(NotifyArg& arg) {
  if (isActive && arg.As<FuncPanelType>() == FuncPanelType::DEPLOY_PANEL) IsShowOtherBtnInDeployPanel(false);
}

void NewbieGuideDeployScriptPoint::tidyUp() {
  // Reached by the base's calls to tidyUp(), so the ways out come back after success, break and
  // error alike.
  NewbieGuideDragScriptPoint::tidyUp();
  IsShowOtherBtnInDeployPanel(true);
}

// A skill

void NewbieGuideSkillDragScriptPoint::OnRegister() {
  NewbieGuideDragScriptPoint::OnRegister();
  notifier->AddNotify(C2S_SKILL_CHANGE, {this, &NewbieGuideSkillDragScriptPoint::OnSkillPosChange});
}

void NewbieGuideSkillDragScriptPoint::ShowPanel(const Ref<Node>& parent) {
  during(showHand("UI/NewbieGuide/NoviceGuide_03", parent, {}));
}

/// Not while the server has not taught the skill, nor when the hero carries it already.
bool NewbieGuideSkillDragScriptPoint::canTakeFrom(const Node& place) const {
  // Goes through the components of the context: the cast gives null for those that are no skill
  // cells, and cells outside `place` do not count. A single free skill lets the step go on.
  auto isFree = [&place](IMVCComponent& each) {
    auto skill = dynamic_cast<HeroSkillItem*>(&each);
    return skill && skill->AllowDrag && !skill->IsEquiped && skill->node().isBelow(place);
  };
  return !mvc->FindAll(isFree).empty();
}

}  // namespace Kiv::Controllers
