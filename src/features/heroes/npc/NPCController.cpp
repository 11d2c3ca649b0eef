#include "features/heroes/npc/NPCController.h"

#include "core/TaskService.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Controllers::NPCController, (), ())

namespace Kiv::Controllers {

void NPCController::OnRegister() {
  using namespace GameNotifyIds;
  notifier->AddNotify(SHOW_NPCPANEL, {this, &NPCController::ShowNPCPanel})
      .AddNotify(
          SHOW_NPCOBTAINPANEL,
          {this,
           [this](NotifyArg& arg) {
             viewManager->ShowView<NPCObtainSuccessPanel>()->data = arg.Params;
             refreshPanel();
           }})
      .AddNotify(
          SHOW_NPCMODELDETAILPANEL,
          {this, [this](NotifyArg& arg) { viewManager->ShowView<NPCModelDetailPanel>()->data = arg.Params; }})
      .AddNotify(C2S_OBTAIN_NPC,
                 {this, [this](NotifyArg& arg) { mvc->Find<NPCModel>()->OnObtainNPC(arg.As<int>()); }})
      .AddNotify(Refresh_Tasks, {this, &NPCController::OnGameConditionUpdate});
}

void NPCController::ShowNPCPanel(NotifyArg& arg) {
  if (viewManager->FindView<NPCPanel>()) return refreshPanel();
  viewManager->ShowView<NPCPanel>()->data = arg.Params;
}

void NPCController::refreshPanel() {
  if (auto panel = viewManager->FindView<NPCPanel>()) panel->Refresh();
}

void NPCController::OnGameConditionUpdate(NotifyArg& arg) {
  if (!viewManager->FindView<NPCPanel>()) return;
  auto targets = TaskService::Instance()->GetMissionTargetsByModule(arg.As<TaskModulesType>());
  if (targets.contains(MissionTarget::MISSION_TARGET_CLIAM_MISSION) ||
      targets.contains(MissionTarget::MISSION_TARGET_PVE_ILAND_UNLOCK))
    refreshPanel();
}

}  // namespace Kiv::Controllers
