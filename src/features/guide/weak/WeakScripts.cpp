/*
 * Places a hint's effect on a control or a building and listens for the tap there. `Action` finds
 * the target, hooks the tap and attaches the effect; a tap then runs `Break` and reports
 * completion. How the effect goes decides who hears of it: `removeEffect` marks it first and it
 * goes silently, while any other destruction sends the message by which the controller ends the
 * point.
 */
#include "features/guide/weak/WeakScripts.h"

#include "engine/core/class_tables.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/kits/Pointers.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(Kiv::Controllers::WeakEffectComponent, (engine::Component), (id, autoDestroy))
ENGINE_CLASS(Kiv::Controllers::NewbieGuideWeakBaseScript, (), (config, effect))
ENGINE_CLASS(Kiv::Controllers::NewbieGuideWeakUIScript, (Kiv::Controllers::NewbieGuideWeakBaseScript), ())
ENGINE_CLASS(Kiv::Controllers::NewbieGuideWeakBuildModelScript, (Kiv::Controllers::NewbieGuideWeakBaseScript),
             ())

namespace Kiv::Controllers {

void WeakEffectComponent::onDestroy() {
  if (!autoDestroy && messages_) NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_WEAK_EFFECT_DESTROY, id);
}

void NewbieGuideWeakBaseScript::OnExceptionHandle(int id) {
  // `autoDestroy` stays false here on purpose of the flow: the effect's own message is what ends
  // the point in the controller.
  if (effect) destroy(effect);
  OnException(id);
}

void NewbieGuideWeakBaseScript::placeEffect(Node& parent) {
  // The parent comes first, because the scale, offset and rotation that follow are relative to it.
  effect->setParent(&parent, Place::Local);
  effect->setLocalScale(Vec3(1));
  effect->setLocalPosition({config->offsetX, config->offsetY, 0});
  if (config->effectType == NewbieGuideWeakEffectType::POINTER)
    effect->setLocalEuler({0, 0, config->rotateZ});
}

void NewbieGuideWeakBaseScript::removeEffect() {
  if (!effect) return;
  // Must be set before the destruction, or `onDestroy` would report a lost target for a hint that
  // ended by itself.
  effect->component<WeakEffectComponent>()->autoDestroy = true;
  destroy(std::exchange(effect, nullptr));
}

void NewbieGuideWeakBaseScript::reportTap() {
  // Copied because `Break` clears `config`. The report comes last, as the controller then drops
  // its entry for this script.
  int id = config->id;
  Break();
  OnComplete(id, true);
}

// On a control

bool NewbieGuideWeakUIScript::Action() {
  // A first parameter of 3 gives depth 2, and both 1 and 4 give 0. A value outside 1 to 5 finds no
  // button, so `Action` returns false.
  static const Map<int, int> depths{{1, 0}, {2, 1}, {3, 2}, {4, 0}, {5, 3}};  // by the first parameter
  if (auto depth = depths.find(config->param1)) {
    GuideTarget named(config->buttonPath, *depth, {config->param2, config->param3, config->param4});
    button = named.FindAlsoInPopups(*mvc.lock());
  }
  if (!button) {
    logError(format("{0}button not find,{1}", config->id, config->buttonPath));
    return false;
  }
  if (!button->active()) {
    logError(format("{0}button not show,{1}", config->id, config->buttonPath));
    OnExceptionHandle(config->id);
    // True although nothing shows: the failure is already reported, and false would make the
    // controller end the point a second time.
    return true;
  }
  // The effect is placed only once the tap is hooked, since a failure there has destroyed it.
  if (SetClickEvent(button)) SetEffect(button);
  return true;
}

bool NewbieGuideWeakUIScript::SetClickEvent(const Ref<Node>& target) {
  using enum ClickType;
  ClickType type = FindClickType(*target, {Selectable, Button, TouchPointer, Toggle});
  if (type == None) {
    logError("can not find boxcollider,button:" + config->buttonPath);
    OnExceptionHandle(config->id);
    return false;
  }
  hook_.Hear(*target, type, {this, &NewbieGuideWeakUIScript::ResetEffect}, this);
  return true;
}

void NewbieGuideWeakUIScript::Break() {
  ResetEffect();
  ResetClickEvent(std::exchange(button, nullptr));
  NewbieGuideWeakBaseScript::Break();
}

// On a building

bool NewbieGuideWeakBuildModelScript::Action() {
  auto home = mvc->Find<IHomeBuildings>();
  // Here the first parameter is the building's number. False leaves it to the controller to remove
  // the effect and end the point.
  if (!home || !home->FindBuildState(config->param1)) return false;
  hook_.Hear(
      home->FindBuild(config->param1)->component<ModelPointer>()->clicked,
      {this, &NewbieGuideWeakBuildModelScript::ResetEffect},
      {this, &NewbieGuideWeakBuildModelScript::OnModelClick});
  SetEffect();
  return true;
}

void NewbieGuideWeakBuildModelScript::SetEffect() {
  placeEffect(*mvc->Find<IHomeBuildings>()->FindBuildState(config->param1));
}

void NewbieGuideWeakBuildModelScript::Break() {
  ResetEffect();
  hook_.End();
  NewbieGuideWeakBaseScript::Break();
}

}  // namespace Kiv::Controllers
