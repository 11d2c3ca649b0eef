#include "features/friends/FriendPanel.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::FriendPanel, (engine::View), ())

namespace Kiv::UI {

void FriendPanel::OnInitialize() {
  ImageExtentions::AddClick(BtnClose, {this, [this] { OnCloseClick(); }});
  tabToggleMgr = make<ToggleMgr>(ToggleGroup.all());
  tabToggleMgr->OnActive = {this, [this](const Ref<UIToggle>&, int index) { OnToggleChange(index); }};
}

}  // namespace Kiv::UI
