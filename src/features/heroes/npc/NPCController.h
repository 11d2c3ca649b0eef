#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Opens the NPC screens, claims NPC heroes, and shows who has become available.
class NPCController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowNPCPanel(NotifyArg& arg);
  void ShowNPCObtainPanel(NotifyArg& arg);
  void ShowNPCModelDetailPanel(NotifyArg& arg);
  void ObtainNPC(NotifyArg& arg);
  void OnGameConditionUpdate(NotifyArg& arg);
  void refreshPanel();
};

}  // namespace Kiv::Controllers
