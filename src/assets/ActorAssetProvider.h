#pragma once
#include "engine/scene.h"
#include "framework/assets/ResourceManager.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"

namespace Kiv::Game {

/// The assets that characters are built from: those loaded for them, and those that came with the scene.
class ActorAssetProvider : public Singlton<ActorAssetProvider> {
 public:
  /// Filled by whoever builds a character, released as a whole when the scene changes.
  static Ref<AssetCache> cache() { return Instance()->cache_; }
  /// What came with the current scene; none between scenes.
  static Ref<AssetCache> sceneDependencies();

  static bool IsAssetAvaiable(const std::string& address) { return bool(find(address)); }
  /// None when the asset is not there, or is no T.
  static Ref<Object> GetAsset(const std::string& address) { return find(address); }
  template <class T>
  static Ref<T> GetAsset(const std::string& address) {
    return find(address).template to<T>();
  }
  /// A new instance of a model or effect, or none.
  static Ref<Node> BorrowSceneObject(const std::string& address, Node* parent = nullptr);
  /// For a model that must be seen: says in the log that it is missing, and answers a box in its place.
  static Ref<Node> StandInFor(const std::string& address, Node* parent);

  // For scripts
  static void ReturnSceneObject(const Ref<Node>& object, const std::string& /*address*/) { destroy(object); }

 private:
  static Ref<Object> find(const std::string& address);

  Ref<AssetCache> cache_ = make<AssetCache>();
};

}  // namespace Kiv::Game
