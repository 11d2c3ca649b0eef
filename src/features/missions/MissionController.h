/*
 * Ties the mission screens to the mission, account and unlock models. Taps on goto, claim and
 * score chests have public handlers that take the record or table row concerned, while private
 * handlers take what comes back from a claim and show the rewards.
 */
#pragma once
#include "core/AccountModel.h"
#include "features/missions/MissionModel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class MissionPopUp;
class MissionSidePanel;
class NpcObtainTips;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the mission screens, keeps them up to date, and sees to it that the player gets what is claimed.
class MissionController : public MVCController {
 public:
  static constexpr const char* ANCHOR_NAME = "MissionSidePanelAnchor";  ///< of the home screen

  // Reads the account model without a null check, so that field must be set before anyone asks.
  bool IsVIP() const { return accountModel->IsVip(); }

  void ShowMissionPopUp(const Value& data);
  void OnCloseMissionPopup(MVCViewBase& view) { viewManager->CloseView(view); }
  void OnShowMissionSidePanel();
  void FunctionUnlock();
  void OnMissionUpdated(NotifyArg& arg);

  void OnMissionGoto(const Ref<DAOMissionInfo>& info);
  void OnMissionClaim(const Ref<DAOMissionInfo>& info);
  void OnClaimDailyScoreChest(const Ref<ConfigDaiyMissionScore>& config);

 protected:
  void OnRegister() override;

 private:
  // Unpacks the notification, so that a notified opening and a direct call take the same path.
  void OnShowMission(NotifyArg& arg) { ShowMissionPopUp(arg.Params); }
  void wireSidePanel(UI::MissionSidePanel& panel);
  void refreshSidePanel(UI::MissionSidePanel& panel);
  void wirePopUp(UI::MissionPopUp& popup);
  Ref<UI::MissionPopUp> missionPopup() const;

  // The signatures of this and OnClaimEnded match the two callbacks of MissionModel::RequestClaim,
  // one for the answer's data and one for how the request ended.
  void OnClaimComplete(const JsonValue& data);
  void OnClaimEnded(RequestEnd end);
  void OnDailyClaimed(int id);
  void OnMainClaimed(int id);
  void OnChestClaimed(const JsonValue& data);
  void ShowRewardView(const Value& rewards);
  void ShowMainMissionReward(const Ref<CfgMission>& row);
  void ShowNPCCheckout(const Ref<CfgMission>& row);
  void wireNpcTips(UI::NpcObtainTips& tips);
  void goToNpc();

  Ref<MissionModel> model;
  Ref<AccountModel> accountModel;
  Ref<LockedFunctionsModel> lockedFunctionModel;
};

}  // namespace Kiv::Controllers
