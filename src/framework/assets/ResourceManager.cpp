/*
 * Loads assets and scenes by address and counts, in one shared table of records, who holds each
 * address. A load takes its hold before the catalogue is asked, the result is kept in the record
 * when it arrives, and a release drops the record when its count reaches zero. Group loads do the
 * same for each new address and also write the assets into a cache, whose keys tell which holds it
 * owns. Initialize has to finish first for cache levels to count, because a record takes its level
 * when it is made.
 */
#include "framework/assets/ResourceManager.h"

namespace Kiv::Game {

Task<> ResourceManager::Initialize() {
  auto table = co_await catalogue().load<CacheLevelRecords>(CacheLevelRecords::ADDRESS);
  if (table)
    Instance()->cacheLevelRecords_ = table->ToDictionary();
  else
    logError("Resource Tag Address Is Not Right!");
}

void ResourceManager::LoadAsset(
    const std::string& address, const ClassInfo& cls, Action<const Ref<Object>&> onComplete) {
  if (!cls.fromObject) throw Failure(cls.name + " is no kind of asset");
  if (trimmed(address).empty()) return onComplete({});
  auto self = Instance();
  // The hold comes first so that keep finds a record even if the load is done at once. It stays
  // when the load brings nothing, so the caller still owes a release.
  self->hold(address);
  auto loading = catalogue().loadObject(address, cls);
  loading.whenDone(
      {self, [self = self.raw(), address, loading, onComplete] {
         self->keep(address, loading.result());
         onComplete(loading.result());
       }});
}

void ResourceManager::hold(const std::string& address) {
  // A new record starts with a count of 1 for its maker, so only a known one is raised: two loads
  // of an address without a level give 1, then 2.
  if (auto record = assetRecords_.find(address)) return record->Regtain();
  assetRecords_.set(address, SingleAssetRecord(GetCacheLevel(address)));
}

void ResourceManager::keep(const std::string& address, Ref<Object> asset) {
  auto record = assetRecords_.find(address);  // none when everybody let go while it was loading
  if (record) record->OnLoadDone(std::move(asset));
}

ResourceManager::CacheHandle ResourceManager::LoadAssets(
    const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete, Ref<AssetCache> into) {
  auto loading = LoadAssets(addresses, std::move(into));
  loading.whenDone({Instance(), [loading, onComplete] { onComplete(loading.result()); }});
  return loading;
}

ResourceManager::CacheHandle ResourceManager::loadAll(
    const List<std::string>& addresses, Ref<AssetCache> into, const ClassInfo& cls) {
  auto cache = into ? into : make<AssetCache>();
  List<std::string> wanted;
  for (const std::string& address : addresses) {
    // For a, a and an empty address with a new cache, wanted ends as just a, with one hold.
    if (trimmed(address).empty() || cache->ContainsKey(address) || wanted.contains(address)) continue;
    wanted.add(address);
    if (!cache->assets_.has(address)) hold(address);  // else an earlier load has left its hold here
    cache->assets_.ensure(address);
  }
  Maker<Ref<AssetCache>> maker;
  start(fill(cache, wanted, &cls, maker), Keep{this});
  return maker.operation();
}

Task<> ResourceManager::fill(
    Ref<AssetCache> cache, List<std::string> addresses, const ClassInfo* cls, Maker<Ref<AssetCache>> maker) {
  List<Operation<Ref<Object>>> loading;
  // All loads are started before the first wait, so they run side by side.
  for (const std::string& address : addresses) loading.add(catalogue().loadObject(address, *cls));
  for (int i = 0; i < addresses.size(); ++i) {
    float done = 0;
    // With two loads, one done and one at 0.5, the share told is 1.5 / 2 = 0.75.
    for (const auto& one : loading) done += one.done() ? 1 : one.progress();
    maker.progress(done / float(loading.size()));
    Ref<Object> asset = co_await loading[i];
    if (!cache->assets_.has(addresses[i])) continue;  // released meanwhile
    cache->assets_.set(addresses[i], asset);
    Instance()->keep(addresses[i], asset);
  }
  maker.progress(1);
  maker.finish(cache);
}

Operation<> ResourceManager::LoadScene(const std::string& address, SceneMode mode, Action<> onComplete) {
  Instance()->lastScene_ = address;
  auto loading = loadScene(address, mode);
  loading.whenDone(onComplete);
  return loading;
}

Operation<> ResourceManager::ReleaseScene(const std::string&, Action<> onComplete) {
  // Emptying lastScene_ at once lets a second call finish without closing anything.
  std::string scene = std::exchange(Instance()->lastScene_, {});
  auto closing = scene.empty() ? Operation<>::finished({}) : unloadScene(scene);
  closing.whenDone(onComplete);
  return closing;
}

void ResourceManager::ReleaseAsset(const std::string& address) {
  auto& records = Instance()->assetRecords_;
  auto record = records.find(address);
  if (!record) return;
  record->Release();
  // A record with a cache level stays at 1, so it is not removed here.
  if (record->refCount() == 0) records.remove(address);
}

void ResourceManager::ReleaseAsset(const Ref<Object>& asset) {
  if (!asset) return;
  for (const std::string& address : Instance()->assetRecords_.keys())
    if (Instance()->assetRecords_[address].keeps(asset)) ReleaseAsset(address);
}

void ResourceManager::ReleaseAssets(const List<std::string>& addresses) {
  for (const std::string& address : addresses) ReleaseAsset(address);
}

void ResourceManager::ReleaseAssets(const Ref<AssetCache>& cache) {
  if (!cache) return;
  // The keys are needed for the releases, so the cache is cleared last.
  ReleaseAssets(cache->entries().keys());
  cache->Clear();
}

void ResourceManager::CleanUpTag(CacheLevel level) {
  Instance()->assetRecords_.removeWhere([&](auto&, const auto& record) {
    return record.cacheLevel() == level;
  });
}

bool ResourceManager::IsAddressCached(const std::string& address) {
  auto record = Instance()->assetRecords_.find(address);
  return record && record->isLoaded();
}

CacheLevel ResourceManager::GetCacheLevel(const std::string& address) {
  return Instance()->cacheLevelRecords_.orElse(address, CacheLevel::None);
}

int ResourceManager::HoldsOf(const std::string& address) {
  auto record = Instance()->assetRecords_.find(address);
  return record ? record->refCount() : 0;
}

}  // namespace Kiv::Game
