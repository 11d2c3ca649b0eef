#pragma once
#include "framework/IPoolable.h"
#include "framework/Singlton.h"

#include <deque>
#include <typeindex>
#include <unordered_map>

namespace LumoSDK::Pool {

/// Keeps idle objects per class, for the few that are made by the hundred.
class ObjectPool : public Utils::Singlton<ObjectPool> {
 public:
  static constexpr int CAPACITY = 20;

  /// The oldest idle object, or a new one.
  engine::Ref<IPoolable> GetObjectInstance(const engine::ClassInfo& prototype);
  template <class T>
  engine::Ref<T> GetObjectInstance() {
    auto object = lend(typeid(T), [] { return engine::make<T>(); }).template as<T>();
    object->ResetAndClear();
    return object;
  }
  /// Takes back what it lent, once; at most the pool's capacity stays idle.
  void ReturnObject(const engine::Ref<IPoolable>& object);

  /// Does nothing when the class has its pool.
  void CreateObjectPool(const std::type_info& prototype, int capacitySize,
                        const engine::List<engine::Ref<IPoolable>>& initObjs = {});
  template <class T>
  void CreateObjectPool(int capacitySize, bool initCreate = false) {
    CreateObjectPool(typeid(T), capacitySize);
    for (int i = 0; initCreate && i < capacitySize; ++i) pools_[typeid(T)].idle.push_back(engine::make<T>());
  }
  void DeleteObjectPool(const std::type_info& type) { pools_.erase(type); }
  bool IsPoolExists(const std::type_info& type) const { return pools_.contains(type); }
  int GetIdleCount(const std::type_info& type) const;
  /// The pools last as long as the program.
  void Dispose() {}

  // For scripts
  std::string DumpPoolStatus(const std::type_info& type) const;

 private:
  struct ClassPool {
    std::deque<engine::Ref<IPoolable>> idle;
    int used = 0;
    int capacity = CAPACITY;
  };

  engine::Ref<IPoolable> lend(
      const std::type_info& type, const std::function<engine::Ref<IPoolable>()>& create);

  std::unordered_map<std::type_index, ClassPool> pools_;
};

/// A class that takes its objects from the pool and gives them back itself.
template <class T>
class GenericPoolable : public IPoolable {
 public:
  void Dispose() { ObjectPool::Instance()->ReturnObject(this); }

  // For scripts
  static engine::Ref<T> PoolableInstance() { return ObjectPool::Instance()->GetObjectInstance<T>(); }
};

}  // namespace LumoSDK::Pool
