#pragma once
#include "engine/assets.h"
#include "engine/scene.h"
#include "framework/assets/AssetCache.h"
#include "framework/assets/SingleAssetRecord.h"
#include "framework/Singlton.h"

namespace Kiv::Game {

/// Loads and holds assets by address. Whoever loads an address releases it again, also when there was no
/// asset: one load, one release. Addresses on a cache level stay loaded until their level is cleared.
/// Handles can be awaited.
class ResourceManager : public Singlton<ResourceManager> {
 public:
  template <class T>
  using AssetHandle = Operation<Ref<T>>;
  using CacheHandle = Operation<Ref<AssetCache>>;

  /// Reads the table of cache levels. Before that no address has one.
  static Task<> Initialize();

  /// `onComplete` gets the asset or none, within the call when it is loaded already.
  template <class T>
  static AssetHandle<T> LoadAsset(const std::string& address, Action<const Ref<T>&> onComplete = {}) {
    if (trimmed(address).empty()) {
      onComplete({});
      return AssetHandle<T>::failed("no address");
    }
    auto self = Instance();
    self->hold(address);
    auto loading = catalogue().load<T>(address);
    loading.whenDone(
        {self, [self = self.raw(), address, loading, onComplete] {
           self->keep(address, loading.result());
           onComplete(loading.result());
         }});
    return loading;
  }

  /// The same for a class that is known only by its table, as scripts know it.
  static void LoadAsset(
      const std::string& address, const ClassInfo& cls, Action<const Ref<Object>&> onComplete);

  /// Fills a cache, a new one unless `into` is given. What the cache holds already is not loaded again.
  static CacheHandle LoadAssets(
      const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete, Ref<AssetCache> into);
  /// The same for those who await it, and may ask for one kind of asset.
  template <class T = Object>
  static CacheHandle LoadAssets(const List<std::string>& addresses, Ref<AssetCache> into = {}) {
    return Instance()->loadAll(addresses, std::move(into), classOf<T>());
  }

  static Operation<> LoadScene(
      const std::string& address, SceneMode mode = SceneMode::Replace, Action<> onComplete = {});
  /// Closes the scene that was loaded last, whatever the address.
  static Operation<> ReleaseScene(const std::string& address = {}, Action<> onComplete = {});

  static void ReleaseAsset(const std::string& address);
  /// For an asset whose address the caller has forgotten.
  static void ReleaseAsset(const Ref<Object>& asset);
  static void ReleaseAssets(const List<std::string>& addresses);
  /// Releases all that the cache holds and empties it.
  static void ReleaseAssets(const Ref<AssetCache>& cache);
  /// Lets go of everything on this level.
  static void CleanUpTag(CacheLevel level);

  /// Who answers the questions below.
  static Ref<ResourceManager> GetCache() { return Instance(); }
  static bool IsAddressCached(const std::string& address);
  /// What is loaded and held, without another hold.
  template <class T>
  static Ref<T> TryGetAsset(const std::string& address) {
    return IsAddressCached(address) ? catalogue().loaded<T>(address) : Ref<T>();
  }
  static CacheLevel GetCacheLevel(const std::string& address);

  /// How many holds an address has, for tests and for the log.
  static int HoldsOf(const std::string& address);
  static int HeldAddresses() { return Instance()->assetRecords_.size(); }

 private:
  void hold(const std::string& address);
  void keep(const std::string& address, Ref<Object> asset);
  CacheHandle loadAll(const List<std::string>& addresses, Ref<AssetCache> into, const ClassInfo& cls);
  static Task<> fill(
      Ref<AssetCache> cache, List<std::string> addresses, const ClassInfo* cls, Maker<Ref<AssetCache>> maker);

  Map<std::string, SingleAssetRecord> assetRecords_;
  Map<std::string, CacheLevel> cacheLevelRecords_;
  std::string lastScene_;
};

}  // namespace Kiv::Game
