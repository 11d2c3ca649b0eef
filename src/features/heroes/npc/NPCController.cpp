/*
 * Turns notifications into NPC screens and claims. Requests to open a screen go to the view
 * manager, a claim goes to NPCModel, and news that may change who is available redraws the list if
 * it is open. The controller keeps no panel of its own but looks for the open one each time.
 */
#include "features/heroes/npc/NPCController.h"

#include "core/TaskService.h"
#include "features/heroes/npc/NPCModelDetailPanel.h"
#include "features/heroes/npc/NPCObtainSuccessPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

void NPCController::OnRegister() {
  using namespace GameNotifyIds;
  notifier->AddNotify(SHOW_NPCPANEL, {this, &NPCController::ShowNPCPanel})
      .AddNotify(SHOW_NPCOBTAINPANEL, {this, &NPCController::ShowNPCObtainPanel})
      .AddNotify(SHOW_NPCMODELDETAILPANEL, {this, &NPCController::ShowNPCModelDetailPanel})
      .AddNotify(C2S_OBTAIN_NPC, {this, &NPCController::ObtainNPC})
      .AddNotify(Refresh_Tasks, {this, &NPCController::OnGameConditionUpdate});
}

void NPCController::ShowNPCPanel(NotifyArg& arg) {
  refreshPanel();
  viewManager->ShowOnce<NPCPanel>()->data = arg.Params;
}

void NPCController::ShowNPCObtainPanel(NotifyArg& arg) {
  // His joining also changes his card in the list and the buttons of his detail panel, so
  // whichever of them is open is brought up to date.
  viewManager->ShowView<NPCObtainSuccessPanel>(arg.As<Ref<DAONPC>>());
  refreshPanel();
  if (auto detail = viewManager->FindView<NPCModelDetailPanel>()) detail->ShowGetWay();
}

/// In place of one that is open: that would still offer to claim who has joined meanwhile.
void NPCController::ShowNPCModelDetailPanel(NotifyArg& arg) {
  viewManager->CloseView<NPCModelDetailPanel>();
  viewManager->ShowOnce<NPCModelDetailPanel>(arg.As<Ref<ConfigNPCInfo>>());
}

void NPCController::ObtainNPC(NotifyArg& arg) {
  // A payload that doesn't convert to a number is dropped without a request.
  if (auto npcId = arg.Params.to<int>()) mvc->Find<NPCModel>()->OnObtainNPC(*npcId);
}

void NPCController::OnGameConditionUpdate(NotifyArg& arg) {
  // A closed list needs no redrawing, as it reads all conditions afresh when it is filled.
  if (!viewManager->FindView<NPCPanel>()) return;
  auto targets = TaskService::Instance()->GetMissionTargetsByModule(arg.As<TaskModulesType>());
  if (targets.contains(MissionTarget::MISSION_TARGET_CLIAM_MISSION) ||
      targets.contains(MissionTarget::MISSION_TARGET_PVE_ILAND_UNLOCK))
    refreshPanel();
}

void NPCController::refreshPanel() {
  if (auto panel = viewManager->FindView<NPCPanel>()) panel->Refresh();
}

}  // namespace Kiv::Controllers
