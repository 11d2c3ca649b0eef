#include "framework/messages/SceneNotifyArg.h"

#include "framework/messages/NotifyCenter.h"
#include "framework/messages/NotifyIds.h"
#include "framework/mvc/MVCContext.h"

namespace LumoSDK::Notification {

using namespace engine;

void ChangeScene(const Mvc::MVCContext& mvc, const ClassInfo& scene, Value data, List<std::string> depends,
                 bool immediate) {
  if (data.kind() == "bool") immediate = std::exchange(data, {}).as<bool>();
  Ref<SceneNotifyArg> arg = data.isObject() ? data.to<Ref<SceneNotifyArg>>() : Ref<SceneNotifyArg>();
  if (!arg) {
    arg = make<SceneNotifyArg>();
    arg->Params = std::move(data);
  }
  arg->Scene = &scene;
  arg->fromScene = mvc.SceneType();
  arg->Bundles = std::move(depends);
  NotifyCenter::Instance()->Send(NotifyIds::SCENE_CHANGE, arg, immediate);
}

}  // namespace LumoSDK::Notification
