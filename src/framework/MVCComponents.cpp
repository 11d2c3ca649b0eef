/*
 * Gives controllers their view manager and their way to other scenes. `ChangeScene` dereferences
 * the locked context, so it may run only while that context lives.
 */
#include "framework/MVCComponents.h"

#include "framework/SceneNotifyArg.h"

namespace LumoSDK::Mvc {

using namespace engine;

void MVCController::SetMvc(MVCContext& context) {
  MVCComponentBase::SetMvc(context);
  viewManager = context.Find<IMVCViewManager>();
}

void MVCController::ChangeScene(const ClassInfo& scene, Value data, List<std::string> depends,
                                bool immediate) {
  Notification::ChangeScene(*mvc.lock(), scene, std::move(data), std::move(depends), immediate);
}

void MVCController::BackToPrevScene() {
  // Listeners are told before the change is asked for, and even when the lookup below fails.
  GoingHome()();
  const ClassInfo* home = findClass("Kiv.Scenes.HomeScene");
  if (!home) fail("the home scene is not registered", className(*this));
  ChangeScene(*home);
}

Signal<>& MVCController::GoingHome() {
  static Signal<> goingHome;
  return goingHome;
}

}  // namespace LumoSDK::Mvc
