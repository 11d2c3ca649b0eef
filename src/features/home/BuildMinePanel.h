#pragma once
#include "features/home/BuildingBindings.h"
#include "features/home/HomeBuild.h"

namespace Kiv::Models {
class AccountModel;
class BuildingModel;
}  // namespace Kiv::Models

namespace Kiv::UI {

/// How many workers dig for one resource. Its owner decides how many there may be.
class ResourceAllocationItem : public Shows<List<int>, UI::View::UIResourceAllocationItem> {
 public:
  Action<ResourceAllocationItem&> OnAddWorkerNum, OnReduceWorkerNum;
  Action<> OnRefreshWorkernum;
  int BuildLevel = 0;

  int CurrentWorkerNum() const { return currentWorkerNum; }
  void CurrentWorkerNum(int value);
  int MaxWorkerNum() const { return maxWorkerNum; }
  void MaxWorkerNum(int value);
  BUILD_CATEGORY Kind() const { return BUILD_CATEGORY(groudId); }
  void SetAddBtnGray(bool gray) { showGray(AddBtn->node(), gray); }
  void SetReduceBtnGray(bool gray) { showGray(ReduceBtn->node(), gray); }

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void showNumbers();

  int maxWorkerNum = 0, currentWorkerNum = 0, groudId = 0, buildLevel = 0;
};

/// Spreads the account's workers over iron, stone and wood. Nothing is sent before the player saves.
class BuildMinePanel : public Shows<Ref<HomeBuild>, UI::View::UIBuildMinePanel> {
 public:
  Action<int, int, int, int> OnSave;  ///< the mine's number, then workers for iron, stone and wood

  int GetItemIdelWokerNum() const;  ///< as chosen
  int FindWokersNum(Currency resource) const;
  Ref<ResourceAllocationItem> FindResourceAllocationItem(BUILD_CATEGORY kind) const;
  void ItemAddWorkerNum(ResourceAllocationItem& row);
  void ItemReduceWorkerNum(ResourceAllocationItem& row);
  void AutoAssignOnclick();
  bool RefreshSaveBtn();
  void SaveCurrentWorkerNum();

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

  // For scripts
  int GetIdleWorkerNum() const;  ///< as saved

 private:
  void InitNextIncomeTime();
  void AddItem();
  void addRow(int kind, int mostWorkers);
  void refreshButtons();
  void RefreshItemGrayState(ResourceAllocationItem& row);
  void RefreshWorkerNum();
  void RefreshAllOutputNum();
  int chosen(BUILD_CATEGORY kind) const;

  Ref<Models::AccountModel> accountModel;
  Ref<Models::BuildingModel> buildingModel;
  Ref<HomeBuild> homeBuild;
  List<Ref<ResourceAllocationItem>> resourceAllocationItems;
  int NextIncomeTime = 0;
  int64_t shownSeconds_ = -1;
};

}  // namespace Kiv::UI
