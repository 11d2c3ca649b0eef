/*
 * Keeps one script for each weak point whose hint shows, and passes the outcome to the model. A
 * trigger message leads through the config row to a new script with an effect of its own, entered
 * in `points` before it looks for its target. A tap or the loss of the effect ends in
 * `CompleteOnePoint`, while a break message takes the hint away without telling the model. The
 * effect templates load in the background from registration on, and a trigger that comes too early
 * waits for them.
 */
#include "features/guide/weak/NewbieGuideWeakController.h"

#include "config/GameConfigMgr.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {
namespace {

constexpr const char *redAddress = "UI/Common/RedEffect", *arrowAddress = "UI/Common/ArrowEffect";

int pointOf(const NotifyArg& arg) { return *parseNumber(arg.Params.text()); }

}  // namespace

void NewbieGuideWeakController::OnRegister() {
  using namespace GameNotifyIds;
  notifier->AddNotify(NEWBIE_GUIDE_WEAK_TRIGGER, {this, &NewbieGuideWeakController::DoWeakGuide})
      .AddNotify(NEWBIE_GUIDE_WEAK_EFFECT_DESTROY, {this, &NewbieGuideWeakController::OnWeakEffectDestroy})
      .AddNotify(NEWBIE_GUIDE_WEAK_BREAK, {this, &NewbieGuideWeakController::OnWeakBreak});
  loading_ = start(LoadEffect(), EndWith{this});
  weakModel = mvc->Find<NewbieGuideWeakModel>();
}

void NewbieGuideWeakController::OnRemove() {
  // Stopped first, so that no waiting `show` can go on and enter a new hint once the loop has
  // emptied the map.
  stopTasks(*this);
  for (int id : points.keys()) takeAway(id);
}

Task<> NewbieGuideWeakController::LoadEffect() {
  auto red = catalogue().load<Template>(redAddress);
  auto arrow = catalogue().load<Template>(arrowAddress);
  redEffect = co_await red;
  arrowEffect = co_await arrow;
}

// Showing

void NewbieGuideWeakController::DoWeakGuide(NotifyArg& arg) {
  auto point = GameConfigMgr::Instance()->GetNewbieGuideWeakPoint(pointOf(arg));
  if (!point) return logError("weakPoint is null,point:" + arg.Params.text());
  start(show(point), EndWith{this});
}

/// A hint that cannot be shown ends at once, so that it can come at a later moment.
Task<> NewbieGuideWeakController::show(Ref<ConfigNewbieGuideWeakPoint> point) {
  if (!loading_.done()) {
    co_await until([this] { return loading_.done(); });
    // The model may have dropped the point during the wait, so one it no longer lists is not
    // shown.
    if (!weakModel->triggerIds.contains(point->id)) co_return;
  }
  // A second trigger for the same point replaces the first hint, whose effect would otherwise stay
  // on its target.
  takeAway(point->id);
  auto script = GetWeakScript(point);
  if (script && script->Action()) co_return;
  takeAway(point->id);
  // The model is told directly, since `takeAway` has removed the entry and `CompleteOnePoint`
  // would return without a report.
  weakModel->CompOnePoint(point->id, false);
}

Ref<NewbieGuideWeakBaseScript> NewbieGuideWeakController::GetWeakScript(
    const Ref<ConfigNewbieGuideWeakPoint>& point) {
  Ref<NewbieGuideWeakBaseScript> script;
  if (point->type == NewbieGuideWeakType::UI) script = make<NewbieGuideWeakUIScript>();
  if (point->type == NewbieGuideWeakType::MODEL) script = make<NewbieGuideWeakBuildModelScript>();
  Ref<Template> look;
  if (point->effectType == NewbieGuideWeakEffectType::RED) look = redEffect;
  if (point->effectType == NewbieGuideWeakEffectType::POINTER) look = arrowEffect;
  if (!script || !look) return {};

  script->effect = look->instantiate();
  script->effect->add<WeakEffectComponent>()->id = point->id;
  script->mvc = mvc;
  script->SetConfig(point);
  script->OnComplete = {this, &NewbieGuideWeakController::CompleteOnePoint};
  script->OnException = {this, &NewbieGuideWeakController::OnException};
  return points.set(point->id, script);
}

// Ending

void NewbieGuideWeakController::CompleteOnePoint(int id, bool triggerComp) {
  // The entry is what allows a report, so a point that was taken away or has already ended is not
  // reported again.
  if (!points.remove(id)) return;
  weakModel->CompOnePoint(id, triggerComp);
  logDebug(format("current point:{0}", points.size()));
}

void NewbieGuideWeakController::OnWeakEffectDestroy(NotifyArg& arg) { CompleteOnePoint(pointOf(arg), false); }

void NewbieGuideWeakController::OnWeakBreak(NotifyArg& arg) {
  takeAway(pointOf(arg));
  logDebug("weak break, point:" + arg.Params.text());
}

void NewbieGuideWeakController::takeAway(int id) {
  if (auto script = points.find(id)) script->Break();
  points.remove(id);
}

// Only logs: the script has destroyed its effect by now, and the message from that ends the point.
void NewbieGuideWeakController::OnException(int id) { logError(format("weak point error:{0}", id)); }

}  // namespace Kiv::Controllers
