/*
 * Keeps one record for each address in use, and loads, shares and releases assets through it. A
 * single load joins the record of an address or makes one; a group load joins known records,
 * gathers the unknown addresses in one batch, and fills the cache when nothing is left loading.
 * Results are handed over within the call when all is loaded, else through the onComplete of the
 * records. Releases collect the addresses to drop in removingKeys_, and ClearRemoveAssetRecord
 * then takes them out of the table.
 */
#include "framework/assets/ResourceManagerImpl.h"

namespace Kiv::Game::Resource {

Task<> ResourceManagerImpl::Initialize() {
  auto table = co_await catalogue().load<CacheLevelRecords>(CacheLevelRecords::ADDRESS);
  if (table)
    cacheLevelRecords_ = table->ToDictionary();
  else
    logError("Resource Tag Address Is Not Right!");
}

// Loading

namespace {

/// The asset as this kind, or none.
Ref<Object> as(const Ref<Object>& asset, const ClassInfo& kind, const std::string& address) {
  auto view = catalogue().viewOf(asset, kind);
  if (asset && !view) logWarning(address + " is a " + className(*asset) + ", not a " + kind.name);
  return view;
}

}  // namespace

Ref<IAsyncHandle> ResourceManagerImpl::LoadAsset(
    const std::string& address, const ClassInfo& kind, Action<const Ref<Object>&> onComplete) {
  if (!kind.fromObject) throw Failure(kind.name + " is no kind of asset");
  if (trimmed(address).empty()) {
    onComplete({});
    return make<ConstAsyncHandle>();
  }
  auto record = assetRecords_.orElse(address, nullptr);
  if (record) {
    record->Regtain();
  } else {
    // Loaded as a plain Object and turned into the wanted kind only by as(), so callers asking for
    // different kinds can share one record.
    auto loading = catalogue().loadObject(address, classOf<Object>());
    record = make<SingleAssetRecord>(address, GetCacheLevel(address), loading);
    assetRecords_.set(address, record);
  }
  if (record->isLoaded()) {
    auto asset = as(record->asset(), kind, address);
    onComplete(asset);
    return make<ConstAsyncHandle>(asset);
  }
  // kind is captured by reference, so the class table must outlive the loading.
  auto handOver = [&kind, address, onComplete](const Ref<Object>& loaded) {
    onComplete(as(loaded, kind, address));
  };
  record->onComplete.add({this, handOver});
  return make<AsyncHandle>(record, kind);
}

Ref<IAsyncHandle> ResourceManagerImpl::LoadAssets(
    const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete, Ref<AssetCache> loadInto,
    const ClassInfo& kind) {
  if (addresses.empty()) {
    onComplete({});
    return make<ConstAsyncHandle>(loadInto);
  }
  auto cache = loadInto ? loadInto : make<AssetCache>();
  auto handle = make<AsyncCacheHandle>();
  auto batch = make<BatchAssetRecordHandleData>();
  for (const std::string& address : addresses)
    if (!trimmed(address).empty() && !cache->ContainsKey(address)) expect(address, *cache, *handle, batch);
  if (handle->IsLoadingDone()) {
    GetLoadedAsset(addresses, *cache, kind);
    onComplete(cache);
    return make<ConstAsyncHandle>(cache);
  }

  // Runs for each record it was added to. It returns until the handle finds nothing left loading,
  // and result_ keeps it from filling and calling back a second time.
  auto fill = [this, handle, addresses, cache, onComplete, &kind] {
    if (handle->result_ || !handle->IsLoadingDone()) return;
    GetLoadedAsset(addresses, *cache, kind);
    handle->result_ = cache;
    onComplete(cache);
  };
  Action<const Ref<Object>&> whenLoaded{this, fill};
  for (const auto& record : handle->loadingRecords_) record->onComplete.add(whenLoaded);
  // Started after the callback is in place, so that a batch that is done at once still reaches
  // fill.
  if (handle->batchRecord_) {
    handle->batchRecord_->onComplete.add(whenLoaded);
    loadBatch(batch);
  }
  return handle;
}

/// Takes a hold on the address, unless an earlier load into this cache has one.
void ResourceManagerImpl::expect(
    const std::string& address, AssetCache& cache, AsyncCacheHandle& handle,
    const Ref<BatchAssetRecordHandleData>& batch) {
  // Asked before ensure adds the key, else a new address would look held already.
  bool isHeld = cache.assets_.has(address);
  cache.assets_.ensure(address);
  if (auto known = assetRecords_.orElse(address, nullptr)) {
    if (!isHeld) known->Regtain();
    // An address listed twice finds the record its first turn made. It belongs to this batch,
    // whose end is heard through batchRecord_, so it is not added to loadingRecords_.
    bool isOthers = !batch->locations.contains(address);
    if (isOthers && !known->isLoaded()) handle.loadingRecords_.add(known);
    return;
  }
  auto record = make<BatchAssetRecord>(address, GetCacheLevel(address), batch);
  assetRecords_.set(address, record);
  batch->locations.add(address);
  // The addresses of a batch finish together, so the first record alone carries the callback for
  // all.
  if (++handle.batchCount_ == 1) handle.batchRecord_ = record;
}

void ResourceManagerImpl::loadBatch(const Ref<BatchAssetRecordHandleData>& data) {
  auto loading = catalogue().loadObjects(data->locations);
  data->loadHandle = loading;
  loading.whenDone({this, [this, data] { OnBatchLoadComplete(*data); }});
}

void ResourceManagerImpl::OnBatchLoadComplete(BatchAssetRecordHandleData& data) {
  auto loaded = data.loadHandle->result().orElse({});
  // Results are matched to addresses by position. A load without a result gives an empty list, so
  // no asset is set, but the records are still told below.
  for (int i = 0; i < loaded.size(); ++i) data.assets.set(data.locations[i], loaded[i]);

  // These references let the records be told even after the table has dropped them.
  auto records = data.locations.map([this](const std::string& address) { return assetRecords_[address]; });
  // One held address keeps the whole batch: with counts 0, 1 and 0, activeCount is 1 and none of
  // the three leaves the table here.
  data.activeCount = records.count([](const auto& record) { return record->refCount() > 0; });
  if (data.activeCount == 0) {  // everybody has let go meanwhile
    removingKeys_.addAll(data.locations);
    ClearRemoveAssetRecord();
  }
  for (const auto& record : records) record->OnLoadDone();
}

/// What the cache has released meanwhile stays out. Nobody would release what has no asset.
void ResourceManagerImpl::GetLoadedAsset(
    const List<std::string>& addresses, AssetCache& cache, const ClassInfo& kind) {
  for (const std::string& address : addresses) {
    // A key without an asset is still waiting. An address listed twice is handled once: by its
    // second turn the asset is there or the key is gone.
    if (!cache.assets_.has(address) || cache.ContainsKey(address)) continue;
    auto record = assetRecords_.orElse(address, nullptr);
    if (auto asset = record ? as(record->asset(), kind, address) : nullptr) {
      cache.assets_.set(address, asset);
    } else {
      cache.assets_.remove(address);
      // Gives back the hold the cache had on this address, since the removed key can no longer
      // lead to its release.
      ReleaseAsset(address);
    }
  }
}

Ref<IAsyncHandle> ResourceManagerImpl::LoadScene(
    const std::string& address, SceneMode loadMode, Action<> onComplete) {
  lastScene_ = address;
  auto loading = loadScene(address, loadMode);
  loading.whenDone(onComplete);
  return make<AsyncHandle>(make<SceneAssetRecord>(address, loading));
}

// Releasing

void ResourceManagerImpl::ReleaseAsset(const std::string& address) {
  if (auto record = assetRecords_.orElse(address, nullptr)) record->Release(removingKeys_, false);
  ClearRemoveAssetRecord();
}

namespace {

/// Whether it is the record's asset, or another view of that.
bool isOf(const Ref<Object>& asset, AssetRecordBase& record) {
  auto kept = record.asset();
  auto one = asset.to<Asset>(), other = kept.to<Asset>();
  // Two views of one asset are different objects, so their addresses decide when both are Assets.
  return asset == kept || (one && other && one->address == other->address);
}

}  // namespace

void ResourceManagerImpl::ReleaseAsset(const Ref<Object>& asset) {
  if (!asset) return;
  for (const auto& record : assetRecords_.values())
    if (isOf(asset, *record)) record->Release(removingKeys_, false);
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

Ref<IAsyncHandle> ResourceManagerImpl::ReleaseScene(const std::string&, Action<> onComplete) {
  if (lastScene_.empty()) {
    onComplete();
    return make<ConstAsyncHandle>();
  }
  std::string scene = std::exchange(lastScene_, {});
  auto closing = unloadScene(scene);
  closing.whenDone(onComplete);
  return make<AsyncHandle>(make<UnloadSceneRecord>(scene, closing));
}

void ResourceManagerImpl::CleanUpTag(CacheLevel tag) {
  for (const auto& record : assetRecords_.values())
    if (record->cacheLevel() == tag) record->Release(removingKeys_, true);
  ClearRemoveAssetRecord();
}

void ResourceManagerImpl::ClearRemoveAssetRecord() {
  // The list is swapped out first, so a key added during the removals waits for the next call.
  for (const std::string& address : std::exchange(removingKeys_, {})) assetRecords_.remove(address);
}

// Questions

bool ResourceManagerImpl::IsAddressCached(const std::string& address) const {
  auto record = assetRecords_.orElse(address, nullptr);
  return record && record->isLoaded();
}

Ref<Object> ResourceManagerImpl::TryGetAsset(const std::string& address, const ClassInfo& kind) const {
  return IsAddressCached(address) ? catalogue().viewOf(assetRecords_[address]->asset(), kind) : nullptr;
}

CacheLevel ResourceManagerImpl::GetCacheLevel(const std::string& address) const {
  return cacheLevelRecords_.orElse(address, CacheLevel::None);
}

}  // namespace Kiv::Game::Resource
