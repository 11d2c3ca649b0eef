#pragma once
#include "framework/Singlton.h"

#include <deque>
#include <typeindex>
#include <unordered_map>

namespace LumoSDK::Pool {

/// What a pool hands out again and again.
class IPoolable : public engine::Object {
 public:
  /// Puts the object back into its first state.
  virtual void ResetAndClear() = 0;

 private:
  friend class ObjectPool;
  bool lent_ = false;
};

/// Keeps idle objects per class, for the few that are made by the hundred.
class ObjectPool : public Utils::Singlton<ObjectPool> {
 public:
  static constexpr int CAPACITY = 20;

  template <class T>
  engine::Ref<T> GetObjectInstance() {
    auto object = lend(poolOf<T>()).template as<T>();
    object->ResetAndClear();
    return object;
  }
  /// Takes back what it lent, once; at most the pool's capacity stays idle.
  void ReturnObject(const engine::Ref<IPoolable>& object);

  /// Does nothing when the class has its pool.
  template <class T>
  void CreateObjectPool(int capacity, bool fill = false) {
    if (!IsPoolExists<T>()) poolOf<T>().capacity = capacity;
    if (fill)
      for (int i = 0; i < capacity; ++i) poolOf<T>().idle.push_back(engine::make<T>());
  }
  template <class T>
  void DeleteObjectPool() {
    pools_.erase(typeid(T));
  }
  template <class T>
  bool IsPoolExists() const {
    return pools_.contains(typeid(T));
  }
  template <class T>
  int GetIdleCount() const {
    auto found = pools_.find(typeid(T));
    return found == pools_.end() ? 0 : int(found->second.idle.size());
  }
  template <class T>
  std::string DumpPoolStatus() const {
    auto found = pools_.find(typeid(T));
    return found == pools_.end() ? std::string() : describe(found->second);
  }

 private:
  struct ClassPool {
    std::deque<engine::Ref<IPoolable>> idle;
    int used = 0;
    int capacity = CAPACITY;
    engine::Ref<IPoolable> (*create)() = nullptr;
  };

  template <class T>
  ClassPool& poolOf() {
    ClassPool& pool = pools_[typeid(T)];
    pool.create = []() -> engine::Ref<IPoolable> { return engine::make<T>(); };
    return pool;
  }
  static engine::Ref<IPoolable> lend(ClassPool& pool);
  static std::string describe(const ClassPool& pool);

  std::unordered_map<std::type_index, ClassPool> pools_;
};

}  // namespace LumoSDK::Pool
