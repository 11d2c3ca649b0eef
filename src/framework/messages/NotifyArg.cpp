/*
 * Lends message arguments from the one object pool and takes them back; an argument made directly
 * can be recycled too, since the loan is tested first.
 */
#include "framework/messages/NotifyArg.h"

#include "framework/ObjectPool.h"

namespace LumoSDK::Notification {

engine::Ref<NotifyArg> NotifyArg::Instance() {
  return Pool::ObjectPool::Instance()->GetObjectInstance<NotifyArg>();
}

engine::Ref<NotifyArg> NotifyArg::Instance(const engine::ClassInfo& type) {
  return Pool::ObjectPool::Instance()->GetObjectInstance(type).as<NotifyArg>();
}

void NotifyArg::Recycle() {
  if (isLent()) Pool::ObjectPool::Instance()->ReturnObject(this);
}

}  // namespace LumoSDK::Notification
