/*
 * Fills the card with the NPC's picture and name and passes both buttons on to the opener's
 * actions.
 */
#include "features/heroes/shared/NpcObtainTips.h"

#include "features/heroes/shared/HeroLook.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void NpcObtainTips::OnInitialize() {
  OnTap(BtnClose, {this, &NpcObtainTips::OnClose});
  OnTap(BtnCheckOut, {this, &NpcObtainTips::OnConfirm});
}

void NpcObtainTips::RefreshView() {
  auto row = npcConfig();
  if (!row) return;
  ShowNpcCard(NpcIcon, row->NPCId);
  TxtName->setText(row->name);
}

void NpcObtainTips::OnClose() {
  // An opener that closes the view inside onClose gets here again; the flag ends that second call.
  if (std::exchange(isClosing_, true)) return;
  onClose();
  isClosing_ = false;
}

}  // namespace Kiv::UI
