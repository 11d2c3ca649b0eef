#pragma once
#include "engine/core.h"

namespace LumoSDK::Pool {

/// What a pool hands out again and again.
class IPoolable : public engine::Object {
 public:
  IPoolable() = default;
  /// A copy is not the object that was lent.
  IPoolable(const IPoolable& other) : Object(other) {}
  IPoolable& operator=(const IPoolable&) { return *this; }

  /// Puts the object back into its first state.
  virtual void ResetAndClear() = 0;
  bool isLent() const { return lent_; }

 private:
  friend class ObjectPool;
  bool lent_ = false;
};

}  // namespace LumoSDK::Pool
