#include "features/heroes/shared/NpcObtainTips.h"

#include "features/heroes/shared/HeroLook.h"
#include "ui/widgets/Extentions.h"

namespace Kiv::UI {

void NpcObtainTips::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, &NpcObtainTips::OnClose});
  ButtonExtentions::AddClick(BtnCheckOut, {this, &NpcObtainTips::OnConfirm});
}

void NpcObtainTips::RefreshView() {
  auto row = npcConfig();
  if (!row) return;
  ShowNpcCard(NpcIcon, row->NPCId);
  TxtName->setText(row->name);
}

void NpcObtainTips::OnClose() {
  if (std::exchange(isClosing_, true)) return;
  onClose();
  isClosing_ = false;
}

}  // namespace Kiv::UI
