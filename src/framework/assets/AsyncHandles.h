#pragma once
#include "framework/assets/AssetCache.h"

namespace Kiv::Game::Resource {

/// The load of one asset.
class AsyncHandle : public Object {
 public:
  explicit AsyncHandle(Operation<Ref<Object>> loading) : loading_(std::move(loading)) {}

  bool IsDone() const { return loading_.done(); }
  float PercentComplete() const { return IsDone() ? 1 : loading_.progress(); }
  /// None until it is done, and when nothing could be loaded.
  Ref<Object> Result() const { return loading_.result(); }

 private:
  Operation<Ref<Object>> loading_;
};

/// The load of several assets into a cache.
class AsyncCacheHandle : public Object {
 public:
  explicit AsyncCacheHandle(Map<std::string, Ref<AsyncHandle>> loads) : loads_(std::move(loads)) {}

  /// All have arrived; the cache may not have them yet.
  bool IsLoadingDone() const;
  bool IsDone() const { return maker_.done(); }
  float PercentComplete() const;
  Ref<AssetCache> Result() const { return operation().result(); }
  /// What a task awaits.
  Operation<Ref<AssetCache>> operation() const { return maker_.operation(); }

 private:
  friend class ResourceManagerImpl;
  Map<std::string, Ref<AsyncHandle>> loads_;  // by address
  Maker<Ref<AssetCache>> maker_;
};

}  // namespace Kiv::Game::Resource
