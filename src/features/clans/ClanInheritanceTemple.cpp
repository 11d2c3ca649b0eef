#include "features/clans/ClanInheritanceTemple.h"

#include "framework/messages/GameNotifyIds.h"

namespace Kiv::UI {

void ClanInheritanceTemplePanel::OnInitialize() {
  OnTap(ButtonClose, {this, &ClanInheritanceTemplePanel::OnClose});
}

void ClanInheritanceTemplePanel::OnClose() { viewManager()->CloseView(*this); }

}  // namespace Kiv::UI

namespace Kiv::Controllers {

void ClanInheritanceTempleController::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::SHOW_CLANINHERITANCETEMPLE, {this, &ClanInheritanceTempleController::OnShowClanHunting});
}

void ClanInheritanceTempleController::OnShowClanHunting(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<UI::ClanInheritanceTemplePanel>();
  request->data = arg.Params;
  request->onComplete = {this, &ClanInheritanceTempleController::OnShowClanInheritanceTemplePanelComplete};
}

}  // namespace Kiv::Controllers
