#include "framework/assets/ResourceManager.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::Game::CacheLevel, (None, SceneLevel, GameLevel))
ENGINE_CLASS(Kiv::Game::Resource::TagEntry, (), (address, tag))
ENGINE_CLASS(Kiv::Game::Resource::CacheLevelRecords, (engine::Object), (tagEnties))

namespace Kiv::Game {

Map<std::string, CacheLevel> Resource::CacheLevelRecords::ToDictionary() const {
  Map<std::string, CacheLevel> levels;
  for (const TagEntry& entry : tagEnties) levels.set(entry.address, entry.tag);
  return levels;
}

Task<> ResourceManager::Initialize() {
  using Resource::CacheLevelRecords;
  auto table = co_await catalogue().load<CacheLevelRecords>(CacheLevelRecords::ADDRESS);
  if (table)
    Instance()->levels_ = table->ToDictionary();
  else
    logError("Resource Tag Address Is Not Right!");
}

void ResourceManager::LoadAsset(
    const std::string& address, const ClassInfo& cls, Action<const Ref<Object>&> onComplete) {
  if (!cls.fromObject) throw Failure(cls.name + " is no kind of asset");
  if (isBlank(address)) return onComplete({});
  auto self = Instance();
  self->hold(address);
  auto loading = catalogue().loadObject(address, cls);
  loading.whenDone(
      {self, [self = self.raw(), address, loading, onComplete] {
         self->keep(address, loading.result());
         onComplete(loading.result());
       }});
}

void ResourceManager::hold(const std::string& address) {
  bool isNew = !records_.has(address);
  Record& record = records_.ensure(address);
  if (isNew) record.level = levels_.orElse(address, CacheLevel::None);
  if (isNew || record.level == CacheLevel::None) ++record.holds;
}

void ResourceManager::keep(const std::string& address, Ref<Object> asset) {
  auto record = records_.find(address);  // none when everybody let go while it was loading
  if (asset && record && !record->assets.contains(asset)) record->assets.add(std::move(asset));
}

ResourceManager::CacheHandle ResourceManager::loadAll(
    const List<std::string>& addresses, Ref<AssetCache> into, const ClassInfo& cls) {
  auto cache = into ? into : make<AssetCache>();
  List<std::string> wanted;
  for (const std::string& address : addresses) {
    if (isBlank(address) || cache->ContainsKey(address) || wanted.contains(address)) continue;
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
  for (const std::string& address : addresses) loading.add(catalogue().loadObject(address, *cls));
  for (int i = 0; i < addresses.size(); ++i) {
    float done = 0;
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

Operation<> ResourceManager::LoadScene(const std::string& address, SceneMode mode) {
  Instance()->lastScene_ = address;
  return loadScene(address, mode);
}

Operation<> ResourceManager::ReleaseScene() {
  std::string scene = std::exchange(Instance()->lastScene_, {});
  return scene.empty() ? Operation<>::finished({}) : unloadScene(scene);
}

void ResourceManager::ReleaseAsset(const std::string& address) {
  auto& records = Instance()->records_;
  auto record = records.find(address);
  if (record && record->level == CacheLevel::None && --record->holds == 0) records.remove(address);
}

void ResourceManager::ReleaseAsset(const Ref<Object>& asset) {
  if (!asset) return;
  for (const std::string& address : Instance()->records_.keys())
    if (Instance()->records_[address].assets.contains(asset)) ReleaseAsset(address);
}

void ResourceManager::ReleaseAssets(const List<std::string>& addresses) {
  for (const std::string& address : addresses) ReleaseAsset(address);
}

void ResourceManager::ReleaseAssets(const Ref<AssetCache>& cache) {
  if (!cache) return;
  ReleaseAssets(cache->entries().keys());
  cache->Clear();
}

void ResourceManager::CleanUpTag(CacheLevel level) {
  Instance()->records_.removeWhere([&](auto&, const Record& record) { return record.level == level; });
}

bool ResourceManager::IsAddressCached(const std::string& address) {
  auto record = Instance()->records_.find(address);
  return record && !record->assets.empty();
}

int ResourceManager::HoldsOf(const std::string& address) {
  auto record = Instance()->records_.find(address);
  return record ? record->holds : 0;
}

}  // namespace Kiv::Game
