#pragma once
#include "framework/mvc/MVCNotifier.h"

namespace Kiv::Notify {

/// Messages and scene changes for code that is no component.
struct NotifyHelper {
  template <class... Params>
  static void Send(LumoSDK::Notification::NotifyId id, Params&&... params) {
    Send(id, LumoSDK::Mvc::MVCNotifier::argument({}, std::forward<Params>(params)...));
  }
  static void Send(LumoSDK::Notification::NotifyId id, engine::Ref<LumoSDK::Notification::NotifyArg> arg,
                   bool immediate = false);

  /// For scripts, which name messages by their text. What they listen to, they hear until they end.
  static void ReceiveByName(const std::string& id, LumoSDK::Notification::NotifyHandler handler);

  template <class Scene>
  static void ChangeScene(
      engine::Value data = {}, engine::List<std::string> depends = {}, bool immediate = false) {
    ChangeScene(engine::classOf<Scene>(), std::move(data), std::move(depends), immediate);
  }
  static void ChangeScene(
      const engine::ClassInfo& scene, engine::Value data = {}, engine::List<std::string> depends = {},
      bool immediate = false);
  /// The same; `transition` changes nothing.
  static void ChangeScene(
      const engine::ClassInfo& scene, engine::Value data, bool transition, bool immediate) {
    ChangeScene(scene, std::move(data), engine::List<std::string>(), immediate);
  }
};

}  // namespace Kiv::Notify
