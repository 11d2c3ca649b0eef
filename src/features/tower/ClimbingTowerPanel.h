#pragma once
#include "core/AccountModel.h"
#include "features/stages/shared/StageCells.h"
#include "features/tower/ClimbingTowerModel.h"
#include "features/tower/TowerBindings.h"

namespace Kiv::UI {

/// Four floors of the tower, and what waits on the next one. Only its numbers follow later changes.
class ClimbingTowerPanel : public UI::View::UIClimbingTowerPanel {
 public:
  Action<> OnGotoHome, OnGotoShop, OnGotoRule, OnGotoRank, GotoTeam, GotoGemShop, OnShowChooseBuffPanel;
  Action<int> OnRevice;  ///< gets the id of the next floor
  Action<> OnClimbEnd;   ///< the time for a new climb has come while the panel was open

  List<Ref<Node>> levelItems;  ///< the lowest first
  Ref<ConfigPagoda> configPagoda;
  Ref<ConfigPagodaMapItem> configPagodaMapItem;

  void OnInitialize() override;
  void Refresh() override;
  void OnShown() override;
  void OnUpdate() override;

 private:
  void InitUI();
  void showMonsters();
  void showScenery();
  void showWayUp();
  void InitLevelItemInfo();
  void showFloor(Node& item, const ConfigPagoda& floor, int cleared);
  void ShowBuffInfoPopup();
  void OnGotoTeam();
  Ref<DAOClimbingTowerData> tower() const { return climbingTowerModel->ClimbingTowerData(); }

  Ref<ClimbingTowerModel> climbingTowerModel;
  Ref<AccountModel> accountModel;
  RewardCells rewards_;
  bool isClimbOn_ = false;
};

}  // namespace Kiv::UI
