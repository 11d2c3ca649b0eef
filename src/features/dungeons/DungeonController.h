#pragma once
#include "config/Stages.h"
#include "core/AccountModel.h"

namespace Kiv::UI {
class DungeonPanel;
class DungeonShowInfoPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Shows the dungeons as soon as their scene begins, and lets the player into them.
class DungeonController : public MVCController {
 public:
  void ShowDungeonPanel();
  void EventShowDungeonPanel(NotifyArg& arg);
  /// The list, and over it the dungeon of the message.
  void BattleContinueShowPanel(NotifyArg& arg);
  void EventShowDungeonInfoPanel(NotifyArg& arg);
  void ShowDungeonShowInfoPanel(const Ref<ConfigDungeon>& config);
  void CloseDungeonShowInfoPanel(MVCViewBase& view) { viewManager->CloseView(view); }
  void GotoHome() { BackToPrevScene(); }
  void OnAddEnergy();
  void OnGoWar(const Ref<ConfigDungeon>& config);
  void OnFormation(const Ref<ConfigDungeon>& config);
  /// Tells what keeps the player out.
  bool MeetConditions(const Ref<ConfigDungeon>& config);

 protected:
  void OnRegister() override;

 private:
  void wireList(UI::DungeonPanel& panel);
  void wirePage(UI::DungeonShowInfoPanel& panel);
  void refreshRes();

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Controllers
