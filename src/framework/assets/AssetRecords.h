#pragma once
#include "framework/assets/CacheLevelRecords.h"

namespace Kiv::Game::Resource {

/// What a record stands for.
enum class LoadingMethod : int { LoadSingleAsset, LoadMultyAsset, LoadScene, UnLoadScene };

/// All about one address: who holds it, what was loaded and who waits for it. Its maker is the first holder.
class AssetRecordBase : public Object {
 public:
  Signal<const Ref<Object>&> onComplete;  ///< runs once, when the load has ended

  const std::string& address() const { return address_; }
  int refCount() const { return refCount_; }
  CacheLevel cacheLevel() const { return cacheLevel_; }
  LoadingMethod loadMethod() const { return loadMethod_; }
  /// Then holds are not counted: it stays until its level is cleared.
  bool isCached() const { return cacheLevel_ != CacheLevel::None; }

  /// None until it is loaded, and when there is nothing to load.
  virtual Ref<Object> asset() { return {}; }
  /// Also after a load that found nothing.
  virtual bool isLoaded() const { return isLoaded_; }
  virtual float loadingProgress() const { return 0; }

  void Regtain();
  /// With the last hold, or by force, it lists what the manager must forget.
  void Release(List<std::string>& removeingRecord, bool forceClear);
  /// Tells those who wait.
  void OnLoadDone();

 protected:
  AssetRecordBase(std::string address, LoadingMethod loadMethod, CacheLevel cacheLevel)
      : address_(std::move(address)), loadMethod_(loadMethod), cacheLevel_(cacheLevel) {}

  virtual void OnClear(List<std::string>&) {}
  /// It is taken again after the last holder let go.
  virtual void OnReget() {}

 private:
  std::string address_;
  LoadingMethod loadMethod_;
  CacheLevel cacheLevel_;
  int refCount_ = 1;
  bool isLoaded_ = false;
};

/// Has a load of its own.
class SingleAssetRecord : public AssetRecordBase {
 public:
  SingleAssetRecord(std::string address, CacheLevel level, Operation<Ref<Object>> handle);

  Ref<Object> asset() override { return handle_.result(); }
  float loadingProgress() const override { return handle_.progress(); }
  void OnLoadingComplete() { OnLoadDone(); }

 protected:
  void OnClear(List<std::string>& removeingRecord) override { removeingRecord.add(address()); }
  void OnReget() override;

 private:
  Operation<Ref<Object>> handle_;
};

/// What the records of one batch share. Its assets stay loaded together, until nobody holds any of them.
struct BatchAssetRecordHandleData : Object {
  List<std::string> locations;
  Opt<Operation<List<Ref<Object>>>> loadHandle;  ///< the assets in the order of the locations
  Map<std::string, Ref<Object>> assets;          ///< the same by location, once all are loaded
  int activeCount = 0;                           ///< records that are held, counted from then on

  bool IsLoading() const { return !loadHandle || !loadHandle->done(); }
  float GetProgress() const { return loadHandle ? loadHandle->progress() : 0; }
  /// `isInRecord` becomes whether the batch has loaded this address.
  Ref<Object> GetAsset(const std::string& address, bool& isInRecord) const {
    isInRecord = assets.has(address);
    return assets.orElse(address, nullptr);
  }
};

/// One address of a batch. Nobody may hold it for a while: the next holder finds its asset at once.
class BatchAssetRecord : public AssetRecordBase {
 public:
  BatchAssetRecord(std::string address, CacheLevel level, Ref<BatchAssetRecordHandleData> data)
      : AssetRecordBase(std::move(address), LoadingMethod::LoadMultyAsset, level), data_(std::move(data)) {}

  Ref<Object> asset() override;
  bool isLoaded() const override { return !data_->IsLoading(); }
  float loadingProgress() const override { return data_->GetProgress(); }

 protected:
  void OnClear(List<std::string>& removeingRecord) override;
  void OnReget() override;

 private:
  Ref<BatchAssetRecordHandleData> data_;
};

/// A scene on its way in. The manager keeps no record of scenes: this one is for who waits.
class SceneAssetRecord : public AssetRecordBase {
 public:
  SceneAssetRecord(std::string address, Operation<> handle)
      : SceneAssetRecord(std::move(address), LoadingMethod::LoadScene, std::move(handle)) {}

  float loadingProgress() const override { return handle_.progress(); }

 protected:
  SceneAssetRecord(std::string address, LoadingMethod loadMethod, Operation<> handle);
  void OnClear(List<std::string>& removeingRecord) override { removeingRecord.add(address()); }

 private:
  Operation<> handle_;
};

/// A scene on its way out.
class UnloadSceneRecord : public SceneAssetRecord {
 public:
  UnloadSceneRecord(std::string address, Operation<> handle)
      : SceneAssetRecord(std::move(address), LoadingMethod::UnLoadScene, std::move(handle)) {}
};

}  // namespace Kiv::Game::Resource
