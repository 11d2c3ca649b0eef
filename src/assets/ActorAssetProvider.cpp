/*
 * Looks assets up by address, first in the cache filled for characters and then in the current
 * scene, and makes nodes from the templates it finds. Whoever needs an asset has to see to its
 * loading beforehand, since a miss is simply answered with none.
 */
#include "assets/ActorAssetProvider.h"

#include "engine/render/model.h"
#include "framework/Framework.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Game {

Ref<AssetCache> ActorAssetProvider::sceneDependencies() {
  auto mvc = Framework::Instance()->mvc;
  auto scene = mvc ? mvc->scene().to<MVCScene>() : nullptr;
  return scene ? scene->Dependencies() : nullptr;
}

Ref<Object> ActorAssetProvider::find(const std::string& address) {
  if (address.empty()) return {};
  if (auto held = (*cache())[address]) return held;
  auto mvc = Framework::Instance()->mvc;
  // Any kind of scene will do here, while sceneDependencies() answers only for an MVCScene.
  auto scene = mvc ? mvc->scene() : nullptr;
  return scene ? scene->FindDependency(address) : nullptr;
}

Ref<Node> ActorAssetProvider::BorrowSceneObject(const std::string& address, Node* parent) {
  auto asset = GetAsset<Template>(address);
  return asset ? asset->instantiate(parent) : nullptr;
}

Ref<Node> ActorAssetProvider::StandInFor(const std::string& address, Node* parent) {
  logError("no model at \"" + address + "\"");
  return missingModel()->instantiate(parent);
}

}  // namespace Kiv::Game
