#pragma once
#include "engine/assets.h"
#include "framework/assets/AssetCache.h"
#include "framework/assets/AssetRecords.h"

namespace Kiv::Game {

/// Something that is being loaded. A task waits for it with `co_await handle->Done()`.
class IAsyncHandle : public Object {
 public:
  virtual bool IsDone() const = 0;
  virtual float PercentComplete() const = 0;  ///< up to 1
  /// None until it is done, and when nothing could be loaded.
  virtual Ref<Object> Result() const = 0;

  auto Done() {
    return until([self = Ref(this)] { return self->IsDone(); });
  }
};

}  // namespace Kiv::Game

namespace Kiv::Game::Resource {

/// Follows the record of an asset or a scene.
class AsyncHandle : public IAsyncHandle {
 public:
  /// `kind` is what the asset is wanted as.
  explicit AsyncHandle(Ref<AssetRecordBase> record, const ClassInfo& kind = classOf<Object>())
      : record_(std::move(record)), kind_(&kind) {}

  bool IsDone() const override { return record_->isLoaded(); }
  float PercentComplete() const override { return IsDone() ? 1 : record_->loadingProgress(); }
  Ref<Object> Result() const override { return catalogue().viewOf(record_->asset(), *kind_); }

 private:
  Ref<AssetRecordBase> record_;
  const ClassInfo* kind_;
};

/// For what was there already.
class ConstAsyncHandle : public IAsyncHandle {
 public:
  explicit ConstAsyncHandle(Ref<Object> result = {}) : result_(std::move(result)) {}

  bool IsDone() const override { return true; }
  float PercentComplete() const override { return 1; }
  Ref<Object> Result() const override { return result_; }

 private:
  Ref<Object> result_;
};

/// Several assets on their way into a cache: those of a batch of its own, and others that somebody else is
/// loading.
class AsyncCacheHandle : public IAsyncHandle {
 public:
  /// All have arrived; the cache may not have them yet.
  bool IsLoadingDone() const;
  bool IsDone() const override { return result_ && IsLoadingDone(); }
  float PercentComplete() const override;
  Ref<Object> Result() const override { return result_; }

 private:
  friend class ResourceManagerImpl;
  // The records end when their load does, and they keep this handle until then.
  Weak<AssetRecordBase> batchRecord_;  // the first of the batch, which tells of all
  int batchCount_ = 0;
  List<Weak<AssetRecordBase>> loadingRecords_;
  Ref<AssetCache> result_;
};

}  // namespace Kiv::Game::Resource
