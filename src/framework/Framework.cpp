#include "framework/Framework.h"

#include "framework/NotifyCenter.h"
#include "framework/NotifyIds.h"
#include "framework/TimerManager.h"

namespace LumoSDK::Core {

using namespace engine;
using namespace Notification;

void Framework::Startup(Action<> complete) {
  if (IsStarted()) return;
  auto messages = NotifyCenter::Instance();
  stage(Stage::Drain).add({messages, &NotifyCenter::NativeNotifyProc});
  mvc = make<Mvc::MVCContext>();
  TimerManager::Instance();
  start(
      [complete]() -> Task<> {
        co_await nextFrame();
        complete();
        NotifyCenter::Instance()->Send(NotifyIds::FRAMEWORK_STARTUP);
      },
      EndWith{this});
}

}  // namespace LumoSDK::Core
