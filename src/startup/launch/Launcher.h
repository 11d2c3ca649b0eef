#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace GameLaunch {

/// Takes the client from a cold start to the login scene, together with the LauncherManager, who asks the
/// player when a stage fails.
class Launcher : public Component {
 public:
  Action<const std::string&> onInitFail;  ///< a stage broke off, and why

  /// Loads what the client was built with and asks for the servers. Also when the player tries again.
  void InitAppData();
  /// Loads the last things and opens the login scene.
  void InitGame();

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void OnGameStartup();
  void startServices();
  Task<> appData();
  Task<> game();
  Task<> startAudio();
  Task<> stage(Task<> work);
  void OnSwitchFailed(const ClassInfo& scene);

  Ref<Object> errorReports_;
};

}  // namespace GameLaunch
