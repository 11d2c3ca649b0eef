#include "framework/ObjectPool.h"

namespace LumoSDK::Pool {

using namespace engine;

Ref<IPoolable> ObjectPool::lend(ClassPool& pool) {
  Ref<IPoolable> object;
  if (pool.idle.empty()) {
    object = pool.create();
  } else {
    object = std::move(pool.idle.front());
    pool.idle.pop_front();
  }
  object->lent_ = true;
  ++pool.used;
  return object;
}

void ObjectPool::ReturnObject(const Ref<IPoolable>& object) {
  if (!object || !object->lent_) return;
  object->lent_ = false;
  const IPoolable& returned = *object;
  auto pool = pools_.find(typeid(returned));
  if (pool == pools_.end()) return;
  --pool->second.used;
  object->ResetAndClear();
  if (int(pool->second.idle.size()) < pool->second.capacity) pool->second.idle.push_back(object);
}

std::string ObjectPool::describe(const ClassPool& pool) {
  return "Capacity = " + std::to_string(pool.capacity) +
         "\nIdle Object = " + std::to_string(pool.idle.size()) + "\nUsed=" + std::to_string(pool.used) + "\n";
}

}  // namespace LumoSDK::Pool
