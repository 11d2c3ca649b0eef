#pragma once
#include "engine/assets.h"
#include "framework/assets/ResourceManagerImpl.h"

namespace Kiv::Game {

/// Loads and holds assets by address. Whoever loads an address releases it again, also when there was no
/// asset: one load, one release. What was loaded together stays together: it is forgotten when nobody holds
/// any of it. Addresses on a cache level stay loaded until their level is cleared.
class ResourceManager {
 public:
  /// Reads the table of cache levels. Before that no address has one.
  static Task<> Initialize() { return mgr()->Initialize(); }

  /// `onComplete` gets the asset or none, within the call when it is loaded already.
  template <class T>
  static Operation<Ref<T>> LoadAsset(const std::string& address, Action<const Ref<T>&> onComplete = {}) {
    Maker<Ref<T>> maker;
    auto handOver = [maker, onComplete](const Ref<Object>& loaded) {
      auto asset = loaded.to<T>();
      if (asset)
        maker.finish(asset);
      else
        maker.fail("no such asset");
      onComplete(asset);
    };
    mgr()->LoadAsset(address, classOf<T>(), {mgr(), handOver});
    return maker.operation();
  }
  /// The same for a class that is known only by its table, as scripts know it.
  static Ref<IAsyncHandle> LoadAsset(
      const std::string& address, const ClassInfo& kind, Action<const Ref<Object>&> onComplete) {
    return mgr()->LoadAsset(address, kind, std::move(onComplete));
  }

  /// Fills a cache, a new one unless `loadInto` is given. What the cache holds already is not loaded again.
  static Ref<IAsyncHandle> LoadAssets(
      const List<std::string>& addresses, Action<const Ref<AssetCache>&> onComplete,
      Ref<AssetCache> loadInto) {
    return mgr()->LoadAssets(addresses, std::move(onComplete), std::move(loadInto), classOf<Object>());
  }
  /// The same for those who await it, and may ask for one kind of asset.
  template <class T = Object>
  static Operation<Ref<AssetCache>> LoadAssets(
      const List<std::string>& addresses, Ref<AssetCache> loadInto = {}) {
    Maker<Ref<AssetCache>> maker;
    auto handOver = [maker](const Ref<AssetCache>& cache) { maker.finish(cache); };
    mgr()->LoadAssets(addresses, {mgr(), handOver}, std::move(loadInto), classOf<T>());
    return maker.operation();
  }

  static Ref<IAsyncHandle> LoadScene(
      const std::string& address, SceneMode loadMode = SceneMode::Replace, Action<> onComplete = {}) {
    return mgr()->LoadScene(address, loadMode, std::move(onComplete));
  }
  /// Closes the scene that was loaded last, whatever the address.
  static Ref<IAsyncHandle> ReleaseScene(const std::string& address = {}, Action<> onComplete = {}) {
    return mgr()->ReleaseScene(address, std::move(onComplete));
  }

  static void ReleaseAsset(const std::string& address) { mgr()->ReleaseAsset(address); }
  /// For an asset whose address the caller has forgotten.
  static void ReleaseAsset(const Ref<Object>& asset) { mgr()->ReleaseAsset(asset); }
  static void ReleaseAssets(const List<std::string>& addresses) { mgr()->ReleaseAssets(addresses); }
  /// Releases all that the cache holds and empties it.
  static void ReleaseAssets(const Ref<AssetCache>& cache) { mgr()->ReleaseAssets(cache); }
  /// Lets go of everything on this level.
  static void CleanUpTag(CacheLevel tag) { mgr()->CleanUpTag(tag); }

  static bool IsAddressCached(const std::string& address) { return mgr()->IsAddressCached(address); }
  /// What is loaded and held, without another hold.
  static Ref<Object> TryGetAsset(const std::string& address) { return TryGetAsset<Object>(address); }
  template <class T>
  static Ref<T> TryGetAsset(const std::string& address) {
    return mgr()->TryGetAsset(address, classOf<T>()).template to<T>();
  }

  /// How many holds an address has, for tests and for the log.
  static int HoldsOf(const std::string& address) {
    auto record = mgr()->assetRecords().orElse(address, nullptr);
    return record ? record->refCount() : 0;
  }
  static int HeldAddresses() { return mgr()->assetRecords().size(); }

  // For scripts
  /// Who keeps the assets.
  static Ref<Resource::ResourceManagerImpl> GetCache() { return mgr(); }

 private:
  static Ref<Resource::ResourceManagerImpl> mgr() { return Resource::ResourceManagerImpl::Instance(); }
};

}  // namespace Kiv::Game
