#include "framework/scenes/MVCSceneDependProvider.h"

#include "engine/script/variable.h"
#include "framework/assets/ResourceManager.h"

namespace LumoSDK::Mvc {

using Kiv::Game::ResourceManager;

namespace {

[[maybe_unused]] const bool rowsLast = engine::addLastingType(engine::typeName<SceneAttribute>());

std::vector<const SceneAttribute*>& allScenes() {
  static std::vector<const SceneAttribute*> all;
  return all;
}

}  // namespace

void declareScenes(std::span<const SceneAttribute> rows) {
  for (const SceneAttribute& row : rows) allScenes().push_back(&row);
}

const ClassInfo& SceneOf(SceneRole role) {
  for (const SceneAttribute* row : allScenes())
    if (row->Role == role) return row->Scene();
  throw Failure(format("no scene is declared for the role {0}", role));
}

const SceneAttribute* findSceneAttribute(const ClassInfo& scene) {
  for (const SceneAttribute* row : allScenes())
    if (scene.is(row->Scene())) return row;
  return nullptr;
}

const SceneAttribute* findSceneAttribute(std::string_view sceneName) {
  for (const SceneAttribute* row : allScenes())
    if (row->SceneName == sceneName) return row;
  return nullptr;
}

Task<> MVCSceneDependProvider::GetDependencies() {
  addKnown(DependAssets());
  std::string layout = SceneLayout();
  if (!layout.empty()) co_await loadLayout(layout);
  if (std::string music = BGM(); !music.empty()) dependencies.add(music);
}

Task<> MVCSceneDependProvider::loadLayout(std::string address) {
  auto layout = co_await ResourceManager::LoadAsset<SceneInfo>(address);
  if (!layout) {
    ResourceManager::ReleaseAsset(address);
    co_return;
  }
  dependencies.add(address);
  assetCache->PushInto(address, layout);
  SceneLayoutInfo = layout;
  GetAllSceneLayoutDependency(*layout);
}

void MVCSceneDependProvider::GetAllSceneLayoutDependency(const SceneInfo& layout) {
  List<std::string> needed = layout.LightsColors;
  needed.addAll(layout.LightsDirs);
  for (const SceneNode& node : layout.Nodes)
    if (!node.isBuilding()) needed.add(node.Address);
  for (const std::string& address : needed)
    if (!address.empty()) dependencies.add(address);
}

void MVCSceneDependProvider::addKnown(const List<std::string>& addresses) {
  for (const std::string& address : addresses)
    if (catalogue().has(address)) dependencies.add(address);
}

}  // namespace LumoSDK::Mvc
