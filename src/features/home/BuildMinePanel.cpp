/*
 * Divides the account's workers among the resources of a mine and counts down to its next income.
 * Each row's number is only a draft: the buttons and the automatic assignment change it, and idle
 * workers, outputs and button states are worked out from the rows. The account's saved numbers are
 * the start and the measure of whether anything changed; saving hands the draft to OnSave. A row
 * reports each new number through OnRefreshWorkernum, but the button states need a refreshButtons
 * call of their own.
 */
#include "features/home/BuildMinePanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "features/home/BuildingModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using enum BUILD_CATEGORY;

// One resource

void ResourceAllocationItem::OnInitialize() {
  OnTap(ReduceBtn, {this, [this] { OnReduceWorkerNum(*this); }});
  OnTap(AddBtn, {this, [this] { OnAddWorkerNum(*this); }});
}

void ResourceAllocationItem::RefreshView() {
  auto numbers = shown();
  // The panel packs the building's kind and the mine's level into this list, in this order.
  groudId = numbers[0];
  buildLevel = numbers[1];
  auto kind = GameConfigMgr::Instance()->FindBuild(groudId);
  auto row = BuildingRules::LevelRow(kind, buildLevel);
  if (!row) return;
  ImageRes->ChangeClipByIndex(int(kind->resource));
  WoodTitleText->setText(format(ToLang("UI_TEXT_MINE_PERWORKER"), row->produceResource));
  OnRefreshWorkernum();
}

void ResourceAllocationItem::CurrentWorkerNum(int value) {
  currentWorkerNum = value;
  showNumbers();
}

void ResourceAllocationItem::MaxWorkerNum(int value) {
  maxWorkerNum = value;
  showNumbers();
}

void ResourceAllocationItem::showNumbers() {
  CurrentValue->setText(format("{0}/{1}", currentWorkerNum, maxWorkerNum));
  OnRefreshWorkernum();
}

// The panel

void BuildMinePanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  buildingModel = mvc->Find<BuildingModel>();
  OnTap(ButtonClose, {this, [this] { viewManager()->CloseView(*this); }});
  OnTap(AutoAssignBtn, {this, &BuildMinePanel::AutoAssignOnclick});
  OnTap(SaveBtn, {this, &BuildMinePanel::SaveCurrentWorkerNum});
  InitNextIncomeTime();
  AddItem();
  EnableUpdateHook();
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::GOLD_BUILDING);
}

void BuildMinePanel::InitNextIncomeTime() {
  // Times 60 gives the step in the seconds that OnUpdate counts with: a parameter of 10 becomes
  // 600.
  NextIncomeTime = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::MINE_PRODUCE_TIME) * 60;
}

void BuildMinePanel::AddItem() {
  // The panel's data has to be there before OnInitialize, as the rows are made from it here.
  homeBuild = shown();
  auto mine = BuildingRules::LevelRow(homeBuild->Config, homeBuild->Data()->level);
  // The limit comes from the mine's own level and holds for each row, not for their sum.
  for (int kind : homeBuild->Config->buildGroup) addRow(kind, mine->maxWorkerNum);
}

void BuildMinePanel::addRow(int kind, int mostWorkers) {
  auto config = GameConfigMgr::Instance()->FindBuild(kind);
  if (!config) return;
  auto row = InstantiateViewComponent<ResourceAllocationItem>(
      GetDependency("UI/Home/ResourceAllocationItem"), ResourceAllocation);
  row->SetData(List<int>{kind, homeBuild->Data()->level});
  row->CurrentWorkerNum(FindWokersNum(config->resource));
  row->MaxWorkerNum(mostWorkers);
  // Connected after the first numbers are in: earlier, the panel would refresh while this row is
  // not yet in resourceAllocationItems and its workers still count as idle.
  row->OnRefreshWorkernum = {this, &BuildMinePanel::RefreshWorkerNum};
  row->OnAddWorkerNum = {this, &BuildMinePanel::ItemAddWorkerNum};
  row->OnReduceWorkerNum = {this, &BuildMinePanel::ItemReduceWorkerNum};
  resourceAllocationItems.add(row);
}

void BuildMinePanel::RefreshView() {
  RefreshWorkerNum();
  refreshButtons();
  if (!homeBuild || !homeBuild->Data()) return;
  if (auto row = BuildingRules::LevelRow(homeBuild->Config, homeBuild->Data()->level))
    ShowIcon(ImageBuild, row->icon);
  NextIncomeBg->setActive(!buildingModel->WorkNumIsZero());
}

/// Incomes come in equal steps from when the mine was emptied last.
void BuildMinePanel::OnUpdate() {
  if (!homeBuild || !homeBuild->Data() || NextIncomeTime <= 0) return;
  // A start time ahead of this clock would give a negative number and a countdown longer than one
  // step.
  int64_t passed = std::max<int64_t>(BuildingRules::SecondsSince(homeBuild->Data()->timeAt), 0);
  // With a step of 600 and 1250 seconds passed, 1250 % 600 is 50 and 550 are left. It runs from
  // the full step down to 1 and never reaches 0.
  int64_t left = NextIncomeTime - passed % NextIncomeTime;
  // The text is made anew only when the second has changed.
  if (std::exchange(shownSeconds_, left) != left) TimeText->setText(UITools::formatUITimeHHMMSS(left));
}

// Workers

int BuildMinePanel::FindWokersNum(Currency resource) const {
  auto field = accountModel->GameAccount->workers.find([&](const Ref<FieldWorkers>& each) {
    return each->resuorceType == int(resource);
  });
  return field ? field->workersNum : 0;
}

int BuildMinePanel::GetIdleWorkerNum() const { return buildingModel->IdleWorkers(); }

// Counts with the rows' unsaved numbers, unlike GetIdleWorkerNum, which asks the model.
int BuildMinePanel::GetItemIdelWokerNum() const {
  int idle = accountModel->GameAccount->workersCount;
  for (const Ref<ResourceAllocationItem>& row : resourceAllocationItems) idle -= row->CurrentWorkerNum();
  return idle;
}

Ref<ResourceAllocationItem> BuildMinePanel::FindResourceAllocationItem(BUILD_CATEGORY kind) const {
  return resourceAllocationItems.find([&](const Ref<ResourceAllocationItem>& row) {
    return row->Kind() == kind;
  });
}

int BuildMinePanel::chosen(BUILD_CATEGORY kind) const {
  auto row = FindResourceAllocationItem(kind);
  // A resource without a row keeps its saved number, so that saving does not set it to 0.
  return row ? row->CurrentWorkerNum()
             : FindWokersNum(GameConfigMgr::Instance()->FindBuild(int(kind))->resource);
}

void BuildMinePanel::ItemAddWorkerNum(ResourceAllocationItem& row) {
  if (GetItemIdelWokerNum() > 0 && row.CurrentWorkerNum() < row.MaxWorkerNum())
    row.CurrentWorkerNum(row.CurrentWorkerNum() + 1);
  refreshButtons();
}

void BuildMinePanel::ItemReduceWorkerNum(ResourceAllocationItem& row) {
  if (row.CurrentWorkerNum() > 0) row.CurrentWorkerNum(row.CurrentWorkerNum() - 1);
  refreshButtons();
}

/// One after the other, so that all get about as many.
void BuildMinePanel::AutoAssignOnclick() {
  // Adds to what the rows already have and takes nobody away. Five idle workers over three empty
  // rows give 1, 1, 1 and then 2, 2, 1. given ends the loop when a whole round finds the rows full
  // though workers are left.
  for (bool given = true; given && GetItemIdelWokerNum() > 0;) {
    given = false;
    for (const Ref<ResourceAllocationItem>& row : resourceAllocationItems) {
      // Asked again for each row, as the workers may run out in the middle of a round.
      if (row->CurrentWorkerNum() >= row->MaxWorkerNum() || GetItemIdelWokerNum() == 0) continue;
      row->CurrentWorkerNum(row->CurrentWorkerNum() + 1);
      given = true;
    }
  }
  refreshButtons();
}

void BuildMinePanel::refreshButtons() {
  for (const Ref<ResourceAllocationItem>& row : resourceAllocationItems) RefreshItemGrayState(*row);
  RefreshSaveBtn();
}

void BuildMinePanel::RefreshItemGrayState(ResourceAllocationItem& row) {
  row.SetAddBtnGray(GetItemIdelWokerNum() < 1);
  row.SetReduceBtnGray(row.CurrentWorkerNum() < 1);
}

bool BuildMinePanel::RefreshSaveBtn() {
  bool changed = resourceAllocationItems.any([this](const Ref<ResourceAllocationItem>& row) {
    return row->CurrentWorkerNum() !=
           FindWokersNum(GameConfigMgr::Instance()->FindBuild(int(row->Kind()))->resource);
  });
  showGray(SaveBtn->node(), !changed);
  return changed;
}

void BuildMinePanel::SaveCurrentWorkerNum() {
  // Compared once more at the tap, so an unchanged draft is not sent.
  if (RefreshSaveBtn()) OnSave(homeBuild->Data()->id, chosen(IRON), chosen(STONE), chosen(WOOD));
}

void BuildMinePanel::RefreshWorkerNum() {
  Desc->setText(format(
      ToLang("UI_TEXT_MINE_IDLE"),
      format("{0}/{1}", GetItemIdelWokerNum(), accountModel->GameAccount->workersCount)));
  RefreshAllOutputNum();
}

void BuildMinePanel::RefreshAllOutputNum() {
  for (auto [kind, label] : {std::pair(WOOD, Ref<Text>(NeedWood)), {STONE, NeedStone}, {IRON, NeedFe}}) {
    auto row = FindResourceAllocationItem(kind);
    auto output =
        row ? BuildingRules::LevelRow(
                  GameConfigMgr::Instance()->FindBuild(int(kind)), homeBuild->Data()->level)
            : nullptr;
    if (!output) continue;
    float hourly = output->produceResource * float(row->CurrentWorkerNum());
    // Cut, not rounded, to two decimals: 1.239 becomes 123 and then 1.23.
    label->setText(numberText(float(truncate<int64_t>(double(hourly * 100))) / 100) + "/h");
  }
}

}  // namespace Kiv::UI
