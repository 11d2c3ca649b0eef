#pragma once
#include <span>
#include <vector>
#include "framework/mvc/MVCContext.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

class MVCSceneDependProvider;

/// A component that the context holds while its scene is shown, or from then on until the logout.
struct ComponentRow {
  const std::type_info* type;
  void (*add)(MVCContext& mvc);
  bool stays = false;

  /// Does nothing when there is one already, as after a visit to another scene.
  void registerIn(MVCContext& mvc) const {
    if (!mvc.Find(*type)) add(mvc);
  }
};
template <class T>
ComponentRow with() {
  return {&typeid(T), [](MVCContext& mvc) { mvc.Register<T>(); }};
}
template <class T>
ComponentRow untilLogout() {
  return {&typeid(T), [](MVCContext& mvc) { mvc.Register<T>(); }, true};
}

/// What a scene is to the rooms below its class, which must be able to send the player there.
enum class SceneRole { None, Login, Home, StageMap, Battle };

/// What a scene class declares about itself.
struct SceneAttribute {
  ClassFn Scene;
  SceneRole Role = SceneRole::None;
  std::string_view SceneName;       ///< for jump points of the tables
  std::string_view Address;         ///< of the engine's scene
  std::string_view BgmAddress;      ///< music; none when it depends on what the scene shows
  std::string_view LayoutAddress;   ///< of a SceneInfo
  std::vector<std::string> Depend;  ///< loaded before the scene is shown, as far as it exists
  /// For scenes that find out themselves what else they need.
  Ref<MVCSceneDependProvider> (*DependProvider)(const SceneAttribute& scene, Value data) = nullptr;
  std::vector<ComponentRow> Components;  ///< registered in this order
};

template <class T>
Ref<MVCSceneDependProvider> provider(const SceneAttribute& scene, Value data) {
  return make<T>(scene, std::move(data));
}

/// Makes scenes known. The rows must outlive the run.
void declareScenes(std::span<const SceneAttribute> rows);
/// The declaration of a scene class, or null.
const SceneAttribute* findSceneAttribute(const ClassInfo& scene);
const SceneAttribute* findSceneAttribute(std::string_view sceneName);
/// The class of the scene that has this role. Throws when none has.
const ClassInfo& SceneOf(SceneRole role);

}  // namespace LumoSDK::Mvc
