#include "framework/assets/ResourceManagerImpl.h"

#include "engine/assets.h"

namespace Kiv::Game::Resource {

Task<> ResourceManagerImpl::Initialize() {
  auto table = co_await catalogue().load<CacheLevelRecords>(CacheLevelRecords::ADDRESS);
  if (table)
    cacheLevelRecords_ = table->ToDictionary();
  else
    logError("Resource Tag Address Is Not Right!");
}

// Loading

Ref<AsyncHandle> ResourceManagerImpl::LoadAsset(
    const std::string& address, const ClassInfo& kind, Action<const Ref<Object>&> onComplete) {
  if (!kind.fromObject) throw Failure(kind.name + " is no kind of asset");
  if (trimmed(address).empty()) {
    onComplete({});
    return make<AsyncHandle>(Operation<Ref<Object>>::failed("no address"));
  }
  hold(address);
  auto loading = load(address, kind);
  loading.whenDone({this, [loading, onComplete] { onComplete(loading.result()); }});
  return make<AsyncHandle>(loading);
}

Ref<AsyncCacheHandle> ResourceManagerImpl::LoadAssets(
    const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete, Ref<AssetCache> loadInto,
    const ClassInfo& kind) {
  auto cache = loadInto ? loadInto : make<AssetCache>();
  Map<std::string, Ref<AsyncHandle>> loads;
  for (const std::string& address : addresses) {
    if (trimmed(address).empty() || cache->ContainsKey(address) || loads.has(address)) continue;
    if (!cache->assets_.has(address)) hold(address);  // else an earlier load has left its hold here
    cache->assets_.ensure(address);
    loads.set(address, make<AsyncHandle>(load(address, kind)));
  }
  auto batch = make<AsyncCacheHandle>(std::move(loads));
  auto filling = batch->operation();
  filling.whenDone({this, [filling, onComplete] { onComplete(filling.result()); }});
  start(fill(batch, cache), EndWith{this});
  return batch;
}

void ResourceManagerImpl::hold(const std::string& address) {
  if (auto record = assetRecords_.orElse(address, nullptr)) return record->Regtain();
  assetRecords_.set(address, make<SingleAssetRecord>(address, GetCacheLevel(address)));
}

/// The address's record keeps the asset, unless everybody lets go while it is loading.
Operation<Ref<Object>> ResourceManagerImpl::load(const std::string& address, const ClassInfo& kind) {
  auto loading = catalogue().loadObject(address, kind);
  if (auto record = assetRecords_.orElse(address, nullptr))
    loading.whenDone(
        {record, [record = record.raw(), loading] { record->OnLoadingComplete(loading.result()); }});
  return loading;
}

Task<> ResourceManagerImpl::fill(Ref<AsyncCacheHandle> batch, Ref<AssetCache> cache) {
  while (!batch->IsLoadingDone()) {
    batch->maker_.progress(batch->PercentComplete());
    co_await nextFrame();
  }
  GetLoadedAsset(*batch, *cache);
  batch->maker_.finish(cache);
}

/// What the cache has released meanwhile stays out.
void ResourceManagerImpl::GetLoadedAsset(const AsyncCacheHandle& batch, AssetCache& cache) {
  for (const auto& [address, loaded] : batch.loads_)
    if (cache.assets_.has(address)) cache.assets_.set(address, loaded->Result());
}

Operation<> ResourceManagerImpl::LoadScene(
    const std::string& address, SceneMode loadMode, Action<> onComplete) {
  lastScene_ = address;
  auto loading = loadScene(address, loadMode);
  loading.whenDone(onComplete);
  return loading;
}

// Releasing

void ResourceManagerImpl::ReleaseAsset(const std::string& address) {
  if (auto record = assetRecords_.orElse(address, nullptr)) record->Release(removingKeys_, false);
  ClearRemoveAssetRecord();
}

void ResourceManagerImpl::ReleaseAsset(const Ref<Object>& asset) {
  if (!asset) return;
  for (const auto& record : assetRecords_.values())
    if (record->keeps(asset)) record->Release(removingKeys_, false);
  ClearRemoveAssetRecord();
}

void ResourceManagerImpl::ReleaseAssets(const List<std::string>& addresses) {
  for (const std::string& address : addresses) ReleaseAsset(address);
}

void ResourceManagerImpl::ReleaseAssets(const Ref<AssetCache>& cache) {
  if (!cache) return;
  ReleaseAssets(cache->entries().keys());
  cache->Clear();
}

Operation<> ResourceManagerImpl::ReleaseScene(const std::string&, Action<> onComplete) {
  std::string scene = std::exchange(lastScene_, {});
  auto closing = scene.empty() ? Operation<>::finished({}) : unloadScene(scene);
  closing.whenDone(onComplete);
  return closing;
}

void ResourceManagerImpl::CleanUpTag(CacheLevel tag) {
  for (const auto& record : assetRecords_.values())
    if (record->cacheLevel() == tag) record->Release(removingKeys_, true);
  ClearRemoveAssetRecord();
}

void ResourceManagerImpl::ClearRemoveAssetRecord() {
  for (const std::string& address : std::exchange(removingKeys_, {})) assetRecords_.remove(address);
}

// Questions

bool ResourceManagerImpl::IsAddressCached(const std::string& address) const {
  auto record = assetRecords_.orElse(address, nullptr);
  return record && record->isLoaded();
}

Ref<Object> ResourceManagerImpl::TryGetAsset(const std::string& address, const ClassInfo& kind) const {
  return IsAddressCached(address) ? catalogue().loadedObject(address, kind) : nullptr;
}

CacheLevel ResourceManagerImpl::GetCacheLevel(const std::string& address) const {
  return cacheLevelRecords_.orElse(address, CacheLevel::None);
}

}  // namespace Kiv::Game::Resource
