#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

/// The component with which the program begins: it starts the framework.
class GameLauncher : public engine::Component {
 protected:
  /// The framework stands.
  virtual void OnGameStartup() {}
  void onStart() override;
};

namespace GameLaunch {

/// Takes the client from a cold start to the login scene, together with the LauncherManager, who asks the
/// player when a stage fails.
class Launcher : public GameLauncher {
 public:
  Action<> onAddNotify;                   ///< the web config is about to be asked for
  Action<const std::string&> onInitFail;  ///< a stage broke off, and why

  /// Loads what the client was built with and asks for the servers. Also when the player tries again.
  void InitAppData();
  /// Loads the last things and opens the login scene.
  void InitGame();

 protected:
  void OnGameStartup() override;
  void onFrame() override;

 private:
  void startServices();
  Task<> appData();
  Task<> game();
  Task<> stage(Task<> work);
  void OnSwitchFailed(const ClassInfo& scene);

  Ref<Object> errorReports_;
};

}  // namespace GameLaunch
