#pragma once
#include "framework/Prelude.h"

namespace Kiv::Game {

namespace Resource {
class ResourceManagerImpl;
}

/// Loaded assets by address, released as a whole (ResourceManager::ReleaseAssets). Each entry stands for one
/// hold on its address; those without an asset are still loading.
class AssetCache : public Object {
 public:
  /// None when the address is not held, and while it is loading.
  Ref<Object> operator[](std::string_view address) const;
  /// The asset as a T, or none.
  template <class T>
  Ref<T> Get(std::string_view address) const {
    return (*this)[address].template to<T>();
  }
  bool ContainsKey(std::string_view address) const { return bool((*this)[address]); }
  bool TryGetAsset(std::string_view address, Ref<Object>& asset) const {
    asset = (*this)[address];
    return bool(asset);
  }

  /// Takes over the caller's hold. An address that is held already throws.
  void PushInto(const std::string& address, Ref<Object> asset);
  /// Hands the hold to the caller.
  Ref<Object> PopOut(std::string_view address);
  /// Forgets everything without releasing it.
  void Clear() { assets_.clear(); }

  /// All that is held, in the order of loading.
  const Map<std::string, Ref<Object>>& entries() const { return assets_; }

 private:
  friend class Resource::ResourceManagerImpl;
  Map<std::string, Ref<Object>> assets_;
};

}  // namespace Kiv::Game
