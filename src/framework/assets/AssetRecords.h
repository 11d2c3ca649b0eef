#pragma once
#include "framework/assets/CacheLevelRecords.h"

namespace Kiv::Game::Resource {

/// Counts who holds one address. Its maker is the first.
class AssetRecordBase : public Object {
 public:
  const std::string& address() const { return address_; }
  int refCount() const { return refCount_; }
  CacheLevel cacheLevel() const { return cacheLevel_; }
  /// Then holds are not counted: it stays until its level is cleared.
  bool isCached() const { return cacheLevel_ != CacheLevel::None; }
  /// Also after a load that found nothing.
  bool isLoaded() const { return isLoaded_; }

  void Regtain();
  /// With the last hold, or by force, it puts its address on the list of those to be forgotten.
  void Release(List<std::string>& removeingRecord, bool forceClear);

 protected:
  AssetRecordBase(std::string address, CacheLevel cacheLevel)
      : address_(std::move(address)), cacheLevel_(cacheLevel) {}

  void OnLoadDone() { isLoaded_ = true; }
  virtual void OnClear(List<std::string>& removeingRecord) = 0;
  /// It is taken again after the last holder let go.
  virtual void OnReget() = 0;

 private:
  std::string address_;
  CacheLevel cacheLevel_;
  int refCount_ = 1;
  bool isLoaded_ = false;
};

/// Keeps what the catalogue loads from one address. A batch has one for each of its addresses.
class SingleAssetRecord : public AssetRecordBase {
 public:
  SingleAssetRecord(std::string address, CacheLevel level) : AssetRecordBase(std::move(address), level) {}

  /// The first that was loaded, or none.
  Ref<Object> asset() const { return assets_.empty() ? nullptr : assets_.first(); }
  bool keeps(const Ref<Object>& asset) const { return assets_.contains(asset); }
  void OnLoadingComplete(const Ref<Object>& asset);

 protected:
  void OnClear(List<std::string>& removeingRecord) override;
  void OnReget() override;

 private:
  List<Ref<Object>> assets_;  // usually one; more when it was loaded as several kinds
};

}  // namespace Kiv::Game::Resource
