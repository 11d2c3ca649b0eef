#pragma once
#include "features/tower/ClimbingTowerModel.h"

namespace Kiv::UI {
class ClimbingTowerChooseBuffPop;
class ClimbingTowerPanel;
class PagodaRankingPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// The tower's screen with all that opens from it. It asks for the tower as soon as its scene begins.
class ClimbingTowerController : public MVCController, public IClimbingTowerScreens {
 public:
  void ShowClimbingTowerPanel() override;
  /// A scene with nothing to show leads home once the player has read why.
  void OnDataRefused() override;
  void CloseChooseBuffPanel() override;
  void OnBuffRefused() override;

  // For scripts
  void EventShowClimbingTowerPanel() { ShowClimbingTowerPanel(); }
  void OnRequestClimbingTowerBattleFight(int configId);

 protected:
  void OnRegister() override;

 private:
  void askForTower();
  void wirePanel(UI::ClimbingTowerPanel& panel);
  void RefreshPanel(NotifyArg& arg);
  void GotoTeam();
  void GotoShop();
  void GotoGemShop();
  void OnGotoRule();

  void ShowChooseBuffPanel();
  void wireBuffChoice(UI::ClimbingTowerChooseBuffPop& popup);
  void OnBuffRevice(int buffId);

  void GotoRank() { OnRequestClimbingTowerRanking(); }
  void OnRequestClimbingTowerRanking();
  void RelyClimbingTowerRanking(NotifyArg& arg);
  void wireRanking(UI::PagodaRankingPanel& panel);
  void RequestCheckRankInfo(const std::string& uuid);
  void RelyCheckRankInfo(NotifyArg& arg);

  void OnReviceReward(int id);
  void RelyReviceReward(NotifyArg& arg);
  Task<> openChest(Value rewards);

  Ref<ClimbingTowerModel> climbingTowerModel;
  Ref<UI::ClimbingTowerPanel> climbingTowerPanel;
  Ref<UI::ClimbingTowerChooseBuffPop> climbingTowerChooseBuffPop;
  bool isOfferRefused_ = false;
};

}  // namespace Kiv::Controllers
