#pragma once
#include "framework/Prelude.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::UI {

/// Plays the show of a draw or a voucher. It is loaded on top of the home scene, whose screens it hides
/// meanwhile; messages and questions stay in front of it.
class SceneWishing : public MVCScene {
 public:
  static constexpr const char* address = "Scene/SceneWishing";
  /// Where the views of the scene stand; it shakes with the camera.
  static Ref<Node> Stage() { return findNode("choukaCameraAnim"); }

  Task<> InitEffect();
  Ref<Object> FindDependency(const std::string& address) const override;

 protected:
  void onCreate() override;
  void onDestroy() override { OnRemove(); }
  void OnRegister() override;
  void OnRemove() override;

 private:
  void showHomeScreens(bool show);

  Ref<IMVCScene> prevScene;
};

}  // namespace Kiv::UI
