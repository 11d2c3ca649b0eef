/*
 * Declares the go-between for the seven-day panel: public handlers for notifications and panel
 * events, and private steps that set up a freshly loaded panel.
 */
#pragma once
#include "features/missions/SevenDayMissionModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
// Naming it is enough here, since the header uses it just by reference; the source file includes
// the full type.
class SevenDayMissionPanel;
}

namespace Kiv::Controllers {

/// Shows the missions of the first days as a tab of the activity panel.
class SevenDayMissionController : public MVCController {
 public:
  static constexpr const char* LANGUAGE_UNLOCK_TIP = "TEXT_7_DAY_UNLOCK_TIPS";

  void ShowMissionView();
  void HideMissionView(NotifyArg& arg);
  void OnMissionUpdated(NotifyArg& arg);
  void OnShowUnlockTip(int day);
  void OnClaimMission(const Ref<DAO7DayMission>& mission);
  void OnGotoMisison(const Ref<DAO7DayMission>& mission);

 protected:
  void OnRegister() override;

 private:
  void wire(UI::SevenDayMissionPanel& panel);
  void showIfChosen(UI::SevenDayMissionPanel& panel);
  void showReward(DAO7DayMission& mission);

  // Found in OnRegister, before the notifications that lead to its use are subscribed.
  Ref<SevenDayMissionModel> model;
};

}  // namespace Kiv::Controllers
