#pragma once
#include "features/clans/ClanBuildingBindings.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {

/// The temple is its layout and a way out; the game has no rules for it.
class ClanInheritanceTemplePanel : public UI::View::UIClanInheritanceTemplePanel {
 public:
  void OnInitialize() override;
  /// Both the button's action and the hook of closing.
  void OnClose() override;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

class ClanInheritanceTempleController : public MVCController {
 public:
  void OnShowClanHunting(NotifyArg& arg);
  /// A place for scripts.
  void OnShowClanInheritanceTemplePanelComplete(UI::ClanInheritanceTemplePanel&) {}

 protected:
  void OnRegister() override;
};

}  // namespace Kiv::Controllers
