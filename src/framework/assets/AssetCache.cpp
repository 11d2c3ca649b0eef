/*
 * Maps addresses to assets; to a reader, an entry that is still loading looks like no entry.
 */
#include "framework/assets/AssetCache.h"

namespace Kiv::Game {

Ref<Object> AssetCache::operator[](std::string_view address) const { return assets_.find(address); }

void AssetCache::PushInto(const std::string& address, Ref<Object> asset) {
  if (!asset) return;
  // Asks for the entry, not for its asset, so an address that is still loading throws too.
  if (assets_.has(address)) fail("the cache holds this address already: " + address, "Kiv.Game.AssetCache");
  assets_.set(address, std::move(asset));
}

Ref<Object> AssetCache::PopOut(std::string_view address) {
  Ref<Object> asset = (*this)[address];
  assets_.remove(address);
  return asset;
}

}  // namespace Kiv::Game
