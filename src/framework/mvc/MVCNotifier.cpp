#include "framework/mvc/MVCNotifier.h"

namespace LumoSDK::Mvc {

MVCNotifier& MVCNotifier::AddNotify(NotifyId id, NotifyHandler handler) {
  Remove(id);
  center_->Receive(id, handler);
  handlers_.set(id, std::move(handler));
  return *this;
}

MVCNotifier& MVCNotifier::Remove(NotifyId id) {
  if (auto handler = handlers_.find(id)) {
    center_->Delete(id, *handler);
    handlers_.remove(id);
  }
  return *this;
}

MVCNotifier& MVCNotifier::Remove(NotifyId id, const NotifyHandler& handler) {
  auto own = handlers_.find(id);
  return own && *own == handler ? Remove(id) : *this;
}

void MVCNotifier::RemoveAll() {
  for (auto& [id, handler] : handlers_) center_->Delete(id, handler);
  handlers_.clear();
}

void MVCNotifier::SendNotify(NotifyId id, engine::Ref<NotifyArg> arg, bool immediate) {
  center_->Send(id, std::move(arg), immediate);
}

void MVCNotifier::SendNotifyImmediately(NotifyId id, engine::Ref<NotifyArg> arg) {
  center_->Send(id, std::move(arg), true);
}

}  // namespace LumoSDK::Mvc
