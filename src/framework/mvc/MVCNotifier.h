#pragma once
#include "framework/messages/NotifyCenter.h"

namespace LumoSDK::Mvc {

using Notification::NotifyArg;
using Notification::NotifyCallback;
using Notification::NotifyCenter;
using Notification::NotifyHandler;
using Notification::NotifyId;

/// A component's way to the messages: one handler per id, all of them gone with the component.
class MVCNotifier : public engine::Object {
 public:
  /// Replaces the handler that this component had for the id.
  MVCNotifier& AddNotify(NotifyId id, NotifyHandler handler);
  MVCNotifier& Remove(NotifyId id);
  /// Only when it is the one that this component has.
  MVCNotifier& Remove(NotifyId id, const NotifyHandler& handler);
  void RemoveAll();

  /// Sends an argument made by the caller. All that follows ends here, so scripts can replace it.
  void SendNotify(NotifyId id, engine::Ref<NotifyArg> arg, bool immediate = false);
  void SendNotifyImmediately(NotifyId id, engine::Ref<NotifyArg> arg);

  /// Posts values: SendNotify(id), SendNotify(id, a, b).
  template <class... Params>
    requires(!(std::derived_from<std::remove_cvref_t<Params>, engine::ActionBase> || ...))
  void SendNotify(NotifyId id, Params&&... params) {
    SendNotify(id, argument({}, std::forward<Params>(params)...));
  }
  /// The same with a way back for the handler's answer.
  template <class... Params>
  void SendNotify(NotifyId id, NotifyCallback callback, Params&&... params) {
    SendNotify(id, argument(std::move(callback), std::forward<Params>(params)...));
  }
  /// The handlers run within this call.
  template <class... Params>
  void SendNotifyImmediately(NotifyId id, Params&&... params) {
    SendNotifyImmediately(id, argument({}, std::forward<Params>(params)...));
  }

  template <class... Params>
  static engine::Ref<NotifyArg> argument(NotifyCallback callback, Params&&... params);

 private:
  engine::Ref<NotifyCenter> center_ = NotifyCenter::Instance();
  engine::Map<NotifyId, NotifyHandler> handlers_;
};

template <class T>
inline constexpr bool isNotifyArg = false;
template <class T>
inline constexpr bool isNotifyArg<engine::Ref<T>> = std::derived_from<T, NotifyArg>;

template <class... Params>
engine::Ref<NotifyArg> MVCNotifier::argument(NotifyCallback callback, Params&&... params) {
  if constexpr (sizeof...(Params) == 1 && (isNotifyArg<std::remove_cvref_t<Params>> && ...)) {
    engine::Ref<NotifyArg> given = (params, ...);
    if (callback) given->Callback = std::move(callback);
    return given;
  } else {
    if (sizeof...(Params) == 0 && !callback) return {};
    return engine::make<NotifyArg>(engine::Value::of(std::forward<Params>(params)...), std::move(callback));
  }
}

}  // namespace LumoSDK::Mvc
