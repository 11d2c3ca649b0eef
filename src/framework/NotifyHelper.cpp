/*
 * Changes scenes for callers that have no context at hand, through the one of `Framework`, which
 * has to be started before.
 */
#include "framework/NotifyHelper.h"

#include "framework/Framework.h"
#include "framework/SceneNotifyArg.h"

namespace Kiv::Notify {

void NotifyHelper::ChangeScene(const engine::ClassInfo& scene, engine::Value data,
                               engine::List<std::string> depends, bool immediate) {
  using namespace LumoSDK;
  Notification::ChangeScene(*Core::Framework::Instance()->mvc, scene, std::move(data), std::move(depends),
                            immediate);
}

}  // namespace Kiv::Notify
