#include "features/clans/ClanLogPanel.h"

#include "engine/core/class_tables.h"
#include "features/clans/ClanLook.h"

ENGINE_CLASS(Kiv::UI::ClanLogPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ClanLogItem, (LumoSDK::UI::IUIScrollItem), (clanInfoItemData))

namespace Kiv::UI {

void ClanLogPanel::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  SetUpList<ClanLogItem>(*this, LogScroller);
}

}  // namespace Kiv::UI
