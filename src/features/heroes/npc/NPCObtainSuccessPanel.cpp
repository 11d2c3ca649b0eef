/*
 * Congratulates the player on a new NPC hero with his card, his name and an effect, and can lead
 * on to his detail screen.
 */
#include "features/heroes/npc/NPCObtainSuccessPanel.h"

#include "assets/CommonEffectMgr.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void NPCObtainSuccessPanel::OnInitialize() {
  OnTap(BtnConfirm, {this, &NPCObtainSuccessPanel::OnConfirmBtnClick});
  OnTap(BtnCheck, {this, &NPCObtainSuccessPanel::OnCheckBtnClick});
}

void NPCObtainSuccessPanel::RefreshView() {
  daoNPC = shown();
  if (daoNPC) {
    ShowNpcCard(mainImg, daoNPC->npcId);
    ShowHeroName(nameText, *daoNPC);
  }
  // Plays even when there is no hero to show.
  CommonEffectMgr::Instance()->Play("Effect/ui_congratulation_001", effectNode, Vec3(0));
}

void NPCObtainSuccessPanel::OnCheckBtnClick() {
  // The detail screen takes a config row, not the joined hero's record.
  if (daoNPC) NotifyHelper::Send(GameNotifyIds::SHOW_NPCMODELDETAILPANEL, daoNPC->npcInfo());
  viewManager()->CloseView(*this);
}

}  // namespace Kiv::UI
