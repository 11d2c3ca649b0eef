/*
 * Lends objects from a queue per class and makes a new one when the queue is empty. `lend` marks
 * and counts what goes out; `ReturnObject` takes marked objects only, resets them and queues them
 * at the back.
 */
#include "framework/ObjectPool.h"

namespace LumoSDK::Pool {

using namespace engine;

Ref<IPoolable> ObjectPool::GetObjectInstance(const ClassInfo& prototype) {
  return lend(*prototype.type, [&] { return create(prototype).as<IPoolable>(); });
}

Ref<IPoolable> ObjectPool::lend(const std::type_info& type, const std::function<Ref<IPoolable>()>& create) {
  // The first loan creates the pool with the default capacity, and a later `CreateObjectPool` for
  // the class changes nothing.
  ClassPool& pool = pools_[type];
  Ref<IPoolable> object;
  if (pool.idle.empty()) {
    object = create();
  } else {
    object = std::move(pool.idle.front());
    pool.idle.pop_front();
  }
  object->lent_ = true;
  ++pool.used;
  return object;
}

void ObjectPool::ReturnObject(const Ref<IPoolable>& object) {
  // Without the mark, an object returned twice would be queued twice and lent to two users at
  // once.
  if (!object || !object->lent_) return;
  object->lent_ = false;
  const IPoolable& returned = *object;
  // `typeid` on the reference gives the object's actual class, not `IPoolable`. The pool may have
  // been deleted during the loan.
  auto pool = pools_.find(typeid(returned));
  if (pool == pools_.end()) return;
  --pool->second.used;
  object->ResetAndClear();
  if (int(pool->second.idle.size()) < pool->second.capacity) pool->second.idle.push_back(object);
}

void ObjectPool::CreateObjectPool(
    const std::type_info& prototype, int capacitySize, const List<Ref<IPoolable>>& initObjs) {
  if (IsPoolExists(prototype)) return;
  ClassPool& pool = pools_[prototype];
  pool.capacity = capacitySize;
  for (const auto& object : initObjs) pool.idle.push_back(object);
}

int ObjectPool::GetIdleCount(const std::type_info& type) const {
  return IsPoolExists(type) ? int(pools_.at(type).idle.size()) : 0;
}

std::string ObjectPool::DumpPoolStatus(const std::type_info& type) const {
  if (!IsPoolExists(type)) return {};
  const ClassPool& pool = pools_.at(type);
  return format(
      "Capacity = {0}\nIdle Object = {1}\nUsed={2}\n", pool.capacity, GetIdleCount(type), pool.used);
}

}  // namespace LumoSDK::Pool
