#pragma once
#include "engine/scene.h"
#include "framework/assets/AsyncHandles.h"
#include "framework/Singlton.h"

namespace Kiv::Game::Resource {

/// Does the work of `ResourceManager`, which tells the rules. Kinds of assets are values here, so every load
/// of the game passes through a method that scripts can replace.
class ResourceManagerImpl : public Singlton<ResourceManagerImpl> {
 public:
  Task<> Initialize();

  Ref<IAsyncHandle> LoadAsset(
      const std::string& address, const ClassInfo& kind, Action<const Ref<Object>&> onComplete);
  Ref<IAsyncHandle> LoadAssets(
      const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete, Ref<AssetCache> loadInto,
      const ClassInfo& kind);
  Ref<IAsyncHandle> LoadScene(const std::string& address, SceneMode loadMode, Action<> onComplete);

  void ReleaseAsset(const std::string& address);
  void ReleaseAsset(const Ref<Object>& asset);
  void ReleaseAssets(const List<std::string>& addresses);
  void ReleaseAssets(const Ref<AssetCache>& cache);
  Ref<IAsyncHandle> ReleaseScene(const std::string& address, Action<> onComplete);
  void CleanUpTag(CacheLevel tag);

  bool IsAddressCached(const std::string& address) const;
  Ref<Object> TryGetAsset(const std::string& address, const ClassInfo& kind) const;
  CacheLevel GetCacheLevel(const std::string& address) const;
  const Map<std::string, Ref<AssetRecordBase>>& assetRecords() const { return assetRecords_; }

 private:
  void expect(const std::string& address, AssetCache& cache, AsyncCacheHandle& handle,
              const Ref<BatchAssetRecordHandleData>& batch);
  void loadBatch(const Ref<BatchAssetRecordHandleData>& data);
  void OnBatchLoadComplete(BatchAssetRecordHandleData& data);
  void GetLoadedAsset(const List<std::string>& addresses, AssetCache& cache, const ClassInfo& kind);
  void ClearRemoveAssetRecord();

  Map<std::string, Ref<AssetRecordBase>> assetRecords_;
  Map<std::string, CacheLevel> cacheLevelRecords_;
  List<std::string> removingKeys_;  // no record leaves the table while it is walked
  std::string lastScene_;
};

}  // namespace Kiv::Game::Resource
