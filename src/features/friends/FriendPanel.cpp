/*
 * Wires the close button and the tabs to callbacks that the owner of the panel sets.
 */
#include "features/friends/FriendPanel.h"

namespace Kiv::UI {

void FriendPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnCloseClick(); }});
  tabToggleMgr = make<ToggleMgr>(ToggleGroup.all());
  tabToggleMgr->OnActive = {this, [this](const Ref<UIToggle>&, int index) { OnToggleChange(index); }};
}

}  // namespace Kiv::UI
