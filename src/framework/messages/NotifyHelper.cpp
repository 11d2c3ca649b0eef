#include "framework/messages/NotifyHelper.h"

#include "framework/Framework.h"
#include "framework/messages/SceneNotifyArg.h"

namespace Kiv::Notify {

using LumoSDK::Notification::NotifyCenter;
using LumoSDK::Notification::NotifyId;

void NotifyHelper::Send(NotifyId id, engine::Ref<LumoSDK::Notification::NotifyArg> arg, bool immediate) {
  NotifyCenter::Instance()->Send(id, std::move(arg), immediate);
}

void NotifyHelper::ReceiveByName(const std::string& id, LumoSDK::Notification::NotifyHandler handler) {
  NotifyCenter::Instance()->Receive(NotifyId::of(id), std::move(handler));
}

void NotifyHelper::ChangeScene(
    const engine::ClassInfo& scene, engine::Value data, engine::List<std::string> depends, bool immediate) {
  using namespace LumoSDK;
  Notification::ChangeScene(
      *Core::Framework::Instance()->mvc, scene, std::move(data), std::move(depends), immediate);
}

}  // namespace Kiv::Notify
