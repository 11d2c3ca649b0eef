#pragma once
#include "engine/input.h"
#include "framework/LumoTimer.h"
#include "framework/mvc/IMVCStartup.h"
#include "framework/mvc/MVCComponents.h"
#include "ui/dialogs/DialogBindings.h"

namespace engine {
class Template;
}

namespace Kiv::UI {

/// A view that covers the screen and tells by itself that the player has to wait.
class ITellsToWait {
 public:
  virtual ~ITellsToWait() = default;
};

/// Shows that something takes its time.
class CommonScreenLocker : public UI::View::UICommonScreenLocker {
 public:
  std::string Text;

  void OnInitialize() override;
  void DrawMask();  ///< there, but not to be seen
  void ShowLoadingAnimation();
  void Clear();
  void OnHide() { Clear(); }

 private:
  Tween typing_;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Closes the screen for touches while somebody asked for it (SCENE_LOCK, SCENE_UNLOCK), and after a second
/// shows why, unless another view does. Locks count. One that names an object opens by itself when that
/// object is gone. An unlock takes the lock that names the same; one that names nothing takes the newest when
/// all have names.
class ScreenLockerController : public MVCController, public IMVCStartup {
 public:
  static constexpr float SCREEN_LOCK_READY_TIME = 1;
  static constexpr const char* LAYOUT = "UI/Common/CommonScreenLocker";

  void LockScreen(NotifyArg& arg = *make<NotifyArg>());
  void LockScreenImme(NotifyArg& arg = *make<NotifyArg>()) { LockScreen(arg); }
  void UnlockScreen(NotifyArg& arg = *make<NotifyArg>());
  void ForceUnlockScreen();
  void DrawMask();
  void OnShowLoading();
  int lockerCount();

  Task<> Startup() override;

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  struct Lock {
    Weak<Object> owner;  // not set: anybody's
    GateHold hold;
  };
  Ref<CommonScreenLocker> view();
  void clear();

  std::vector<Lock> locks_;
  Ref<LumoTimer> timer_;
  Ref<engine::Template> layout_;
  Ref<CommonScreenLocker> view_;
};

}  // namespace Kiv::Controllers
