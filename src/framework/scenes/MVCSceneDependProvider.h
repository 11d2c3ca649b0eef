#pragma once
#include "framework/assets/AssetCache.h"
#include "framework/scenes/SceneAttribute.h"
#include "framework/scenes/SceneInfo.h"

namespace LumoSDK::Mvc {

using Kiv::Game::AssetCache;

/// Finds out what a scene needs, and holds it while the scene is shown. Each switch makes its own.
class MVCSceneDependProvider : public Object {
 public:
  MVCSceneDependProvider(const SceneAttribute& scene, Value data)
      : SceneAttr(scene), SceneData(std::move(data)) {}

  const SceneAttribute& SceneAttr;
  const Value SceneData;  ///< what the scene is to show
  Set<std::string> dependencies;
  Ref<AssetCache> assetCache = make<AssetCache>();
  Ref<SceneInfo> SceneLayoutInfo;  ///< none without a layout

  virtual std::string SceneName() const { return std::string(SceneAttr.SceneName); }
  virtual std::string SceneAddress() const { return std::string(SceneAttr.Address); }
  virtual List<std::string> DependAssets() const { return List<std::string>(SceneAttr.Depend); }
  virtual std::string SceneLayout() const { return std::string(SceneAttr.LayoutAddress); }
  virtual std::string BGM() const { return std::string(SceneAttr.BgmAddress); }
  /// Fills `dependencies`. What it had to load for that is in the cache already.
  virtual Task<> GetDependencies();
  /// Adds what must be there before the layout can be built. The home base loads its buildings itself.
  void GetAllSceneLayoutDependency(const SceneInfo& layout);

 protected:
  /// Scenes may name more than a world has.
  void addKnown(const List<std::string>& addresses);

 private:
  Task<> loadLayout(std::string address);
};

}  // namespace LumoSDK::Mvc
