#pragma once
#include "framework/assets/CacheLevelRecords.h"

namespace Kiv::Game::Resource {

/// Counts who holds one address, and keeps what was loaded from it. A batch has one for each of its
/// addresses.
class SingleAssetRecord {
 public:
  /// Its maker holds it.
  explicit SingleAssetRecord(CacheLevel level = CacheLevel::None) : cacheLevel_(level) {}

  int refCount() const { return refCount_; }
  CacheLevel cacheLevel() const { return cacheLevel_; }
  /// Then holds are not counted: it stays until its level is cleared.
  bool isCached() const { return cacheLevel_ != CacheLevel::None; }
  bool isLoaded() const { return !assets_.empty(); }
  bool keeps(const Ref<Object>& asset) const { return assets_.contains(asset); }

  void Regtain() {
    if (!isCached()) ++refCount_;
  }
  void Release() {
    if (!isCached()) --refCount_;
  }
  void OnLoadDone(Ref<Object> asset) {
    if (asset && !keeps(asset)) assets_.add(std::move(asset));
  }

 private:
  int refCount_ = 1;
  CacheLevel cacheLevel_;
  List<Ref<Object>> assets_;  // usually one; more when it was loaded as several kinds
};

}  // namespace Kiv::Game::Resource
