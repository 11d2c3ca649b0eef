/*
 * Declares the welcome panel, which keeps the hero it shows so that the check button can pass on
 * his config row.
 */
#pragma once
#include "features/heroes/npc/NpcBindings.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// Welcomes an NPC hero, a DAONPC.
class NPCObtainSuccessPanel : public Shows<Ref<DAONPC>, UI::View::UINPCObtainSuccessPanel> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void OnConfirmBtnClick() { viewManager()->CloseView(*this); }
  void OnCheckBtnClick();

 private:
  Ref<DAONPC> daoNPC;
};

}  // namespace Kiv::UI
