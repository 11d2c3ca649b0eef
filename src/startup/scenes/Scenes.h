#pragma once
#include "features/creation/shared/SceneCreate.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scenes {

/// The login. Here the game begins, and here it comes back to after every logout.
class SlashScene : public MVCScene {
 public:
  enum class EnterStatus { None, NetworkError, Logout };
  /// Anything but None lets the player choose instead of logging in at once.
  EnterStatus enterStatus() const { return SceneParams().to<EnterStatus>().orElse(EnterStatus::None); }

 protected:
  /// Without its screens the player would stand before a picture that does nothing.
  Task<> OnScenePrepare() override;
};

/// The home base.
class HomeScene : public MVCScene {};

/// Registers what the whole game needs from the login to the logout.
void RegisterLoggedIn(MVCContext& mvc);

}  // namespace Kiv::Scenes
