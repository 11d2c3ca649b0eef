#include "features/clans/ClanLogPanel.h"

#include "features/clans/ClanLook.h"

namespace Kiv::UI {

void ClanLogPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  SetUpList<ClanLogItem>(*this, LogScroller);
}

}  // namespace Kiv::UI
