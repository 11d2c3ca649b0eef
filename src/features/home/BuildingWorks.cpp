// What is done to buildings: building, upgrading, removing, speeding up and collecting.
#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/GameConstants.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingDestroyDialog.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/BuildMinePanel.h"
#include "features/home/HomePanel.h"
#include "features/home/HomePopMenu.h"
#include "features/home/SelectBuildingPanel.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "features/wishing/shared/EquipExtractPanel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Anchors.h"

namespace Kiv::Controllers {

using enum BUILD_CATEGORY;

namespace {

constexpr int wishWithCrystals = 1;
constexpr float flightDelay = 0.5f, flightTime = 0.8f, aboveCastle = 100;

Ref<ConfigBuild> kindOf(const Ref<DAOBuild>& record) {
  return GameConfigMgr::Instance()->FindBuild(record->configId);
}

/// What flies from a building to its counter.
struct Flight {
  const char* effect;
  Vec3 target;
};

constexpr const char* anyMaterial = "Effect/ui_home_collect_03";

/// Not all content tells the materials apart.
const char* ifThere(const char* effect) { return catalogue().has(effect) ? effect : anyMaterial; }

// Positions are read when the flight starts. Coins and energy fly to their own counters, while all
// other kinds share the expand button as their target.
Flight flightOf(BUILD_CATEGORY kind, const HomePanel& counters) {
  if (kind == GOLDMINE) return {"Effect/ui_home_collect_01", counters.ImgCoin->position()};
  if (kind == ROTISSERIE) return {"Effect/ui_home_collect_02", counters.ImgEnergy->position()};
  Vec3 stores = counters.BtnExpand->node().position();
  if (kind == STONE) return {ifThere("Effect/ui_home_collect_04"), stores};
  if (kind == WOOD) return {ifThere("Effect/ui_home_collect_05"), stores};
  return {anyMaterial, stores};
}

}  // namespace

// Building, upgrading, removing

bool BuildingController::BuildConditionIsEnough(HomeBuild& homebuild, bool isBuild) {
  auto record = homebuild.Data();
  // The row of the step ahead: a new building asks for level 0 and gets the row of level 1, and
  // one at level 3 gets the row of level 4.
  auto row = BuildingRules::NextRow(homebuild.Config, isBuild || !record ? 0 : record->level);
  // Without a next row the building is at its top, which is told as a refusal like any other.
  BuildingNeeds needs =
      row ? buildingModel->FindNeeds(homebuild.Config, row) : BuildingNeeds{"TEXT_BUILDING_TOPLEVEL"};
  if (needs.met()) return true;
  // A refusal goes before missing resources: as long as one stands, the player does not hear of
  // what else is lacking.
  if (!needs.refusal.empty()) {
    Ask::Tell(needs.refusal);
  } else if (mvc->Find<LockedFunctionsModel>()->IsFunctionnUnlocked(FunctionID::FUNCTION_ID_SHOP)) {
    NotifyCallback onBack;
    // Must come before closeBuildingPopUp, which clears buildPopup. The way back is offered only
    // if the pop-up was open, and the Ref keeps the building alive until then.
    if (buildPopup) onBack = {this, [this, build = Ref(&homebuild)] { ShowBuildingPopUp(*build, nullptr); }};
    notifier->SendNotify(GameNotifyIds::SHOW_LACK_ITEM, onBack, Value(needs.resources));
    closeBuildingPopUp();
  } else {
    ShowPopupMsg("error_10035");
  }
  return false;
}

/// Only one thing is built at a time: offers to finish that one.
bool BuildingController::offersSpeedUp() {
  if (!buildingModel->Buiding) return false;
  Action<> speedUp{this, [this] { ShowBuildingBoostMenu(buildingModel->CurrentBuiding); }};
  Ask::Confirm("TEXT_NOW_SPEED", speedUp, {}, "TEXT_BOOST", "TEXT_CANCEL");
  // True whatever the player answers, so the caller gives up its own request and the player has to
  // start it again.
  return true;
}

bool BuildingController::Build(HomeBuild& homeBuild, const Ref<ConfigBuild>& config) {
  // The check below reads Config, so it has to be set first. A kind that is already there stays.
  if (!homeBuild.Config) homeBuild.Config = config;
  // The needs are checked first, so the offer to speed up appears only when nothing else is in the
  // way.
  if (!BuildConditionIsEnough(homeBuild, true) || offersSpeedUp()) return false;
  notifier->SendNotify(GameNotifyIds::C2S_BUILD_BUILDING, int(homeBuild.Category()), homeBuild.Position);
  // Means that the request went out, not that the building stands.
  return true;
}

bool BuildingController::Upgrade(HomeBuild& homeBuild) {
  if (!homeBuild.Data() || !BuildConditionIsEnough(homeBuild, false) || offersSpeedUp()) return false;
  notifier->SendNotify(GameNotifyIds::C2S_UPGRADE_BUILDING, homeBuild.Data()->id);
  return true;
}

void BuildingController::ShowBuildingPopUp(HomeBuild& build, const Ref<ConfigBuild>& configBuild) {
  FocusOnBuilding(build, {this, &BuildingController::leaveWithoutPopUp});
  // onBuildingPopUpShown reads this field when the pop-up is ready, so it is set before the pop-up
  // is asked for.
  selectHomeBuild = &build;
  if (!build.Config) build.Config = configBuild;
  viewManager->ShowOnce<BuildingPopUp>()->onStart = {this, &BuildingController::onBuildingPopUpShown};
}

/// The player may have closed it before the camera arrived.
void BuildingController::leaveWithoutPopUp() {
  if (!viewManager->IsOpen<BuildingPopUp>()) FocusOutBuilding();
}

// Runs once the pop-up is there and hands it the building chosen in ShowBuildingPopUp. From here
// until closeBuildingPopUp, buildPopup tells the other methods that it is open.
void BuildingController::onBuildingPopUpShown(BuildingPopUp& popup) {
  buildPopup = &popup;
  popup.Build = selectHomeBuild;
  popup.ConfigBuild = selectHomeBuild->Config;
  popup.OnBuild = {this, &BuildingController::onBuildChosen};
  popup.OnUpgrade = {this, &BuildingController::onUpgradeChosen};
  popup.OnCollectResources = {this, &BuildingController::CollectResources};
  popup.OnCloseClickHandler = {this, &BuildingController::closeBuildingPopUp};
}

void BuildingController::onBuildChosen(HomeBuild& build) {
  // No kind is passed because ShowBuildingPopUp has already seen to Config. A refused build may
  // have closed the pop-up and cleared buildPopup, so the field is used only after success.
  if (Build(build, nullptr)) buildPopup->OnCloseClick();
}

void BuildingController::onUpgradeChosen(HomeBuild& build) {
  if (!Upgrade(build)) return;
  buildPopup->OnCloseClick();
  // closeBuildingPopUp leaves the camera alone while a HomePopMenu is open, so an upgrade lets go
  // of the building itself.
  FocusOutBuilding();
}

/// Without a menu below it, nothing else would bring the camera back.
void BuildingController::closeBuildingPopUp() {
  if (!buildPopup) return;
  // The field is emptied before the view closes, so a second call ends at the check above.
  viewManager->CloseView(std::exchange(buildPopup, nullptr));
  if (!viewManager->IsOpen<HomePopMenu>()) FocusOutBuilding();
}

void BuildingController::ShowTearDownBuildingPopUp(HomeBuild& build) {
  viewManager->ShowOnce<BuildingDestroyDialog>()->onComplete = {
      this, [this, build = Ref(&build)](BuildingDestroyDialog& dialog) { askToRemove(build, dialog); }};
}

void BuildingController::askToRemove(const Ref<HomeBuild>& build, BuildingDestroyDialog& dialog) {
  auto record = build->Data();
  // The building may have gone while the dialog was loading.
  if (!record) return viewManager->CloseView(dialog);
  int icon = BuildingRules::LevelRow(build->Config, record->level)->icon, position = build->Position;
  std::string name = format(ToLang("{0} Lv.{1}"), ToLang(build->Config->name), record->level);
  dialog.SetViewInfo("TEXTD_DESTROY_BUILDING", icon, name, "TEXT_CONFIRM");
  // The server is told the place, not the id of the record. It is copied now, so the answer does
  // not depend on the record still being there.
  dialog.OnComfirm = {
      this, [=, this] { notifier->SendNotify(GameNotifyIds::C2S_REMOVE_BUILDING, position); }};
}

// A free place

void BuildingController::ShowBuildingCreateFlag(HomeBuild& build) {
  // A free place for any kind leads to the choice of a kind, and a building at its top only gets a
  // message. The rest, such as a place with a fixed kind or a building that can still grow, goes
  // to the pop-up.
  if (!build.Data() && build.BuildPositionType == BUILD_POSITION_TYPE::ANYWHERE)
    ShowSelectBuildPopUp(build);
  else if (build.Data() && BuildingRules::IsTop(build.Config, build.Data()->level))
    Ask::Tell("TEXT_BUILDING_TOPLEVEL");
  else
    ShowBuildingPopUp(build, nullptr);
}

void BuildingController::ShowSelectBuildPopUp(HomeBuild& build) {
  auto request = viewManager->ShowOnce<SelectBuildingPanel>(Ref(&build));
  request->onStart = {this, &BuildingController::onSelectPanelShown};
}

void BuildingController::onSelectPanelShown(SelectBuildingPanel& panel) {
  panel.OnCloseClickHandler = {this, [this](MVCViewBase& view) { CloseMenu(view); }};
  panel.OnSelectBuild = {this, &BuildingController::OnBuildingCreate};
}

void BuildingController::OnBuildingCreate(HomeBuild& build, const Ref<ConfigBuild>& config) {
  // When the limit is reached, the panel stays open and the player can pick another kind.
  if (RotisserieAndGoldIsFull(config)) return;
  // Overwrites the kind on purpose: ShowBuildingPopUp fills only an empty Config, so an earlier
  // choice for the same place would otherwise stay.
  build.Config = config;
  ShowBuildingPopUp(build, config);
  CloseMenu<SelectBuildingPanel>();
}

bool BuildingController::RotisserieAndGoldIsFull(const Ref<ConfigBuild>& config) {
  auto allowed = buildingModel->CastleRow();
  // Only these two kinds have a limit here. Without a row for the castle nothing counts as full.
  if (!allowed || (config->id != ROTISSERIE && config->id != GOLDMINE)) return false;
  bool isGold = config->id == GOLDMINE;
  int limit = isGold ? allowed->goldMineBuildLimit : allowed->rotisserieBuildLimit;
  // With a limit of 2, the first two may be chosen and the third is refused.
  if (buildingModel->FindBuilsByConfigId(int(config->id)).size() < limit) return false;
  auto castle = buildingModel->BuildCastle;
  // The limit stands in the castle's row, so at the castle's top level no further upgrade can
  // raise it and another text is shown.
  bool isLast = BuildingRules::IsTop(kindOf(castle), castle->level);
  Ask::Tell(isLast ? "BUILDING_CREATE_MAX" : isGold ? "TEXT_OPEN_GOLD_MINE" : "TEXT_OPEN_ROTISSERIES");
  return true;
}

// Speeding up

void BuildingController::ShowBuildingBoostMenu(const Ref<Object>& data) {
  // Takes a building's record or a schedule, and sendSpeedUp later tells them apart. Null opens
  // nothing, which covers a current build that is no longer there.
  if (!data) return;
  auto request = viewManager->ShowOnce<SpeedBuildingPopUp>();
  request->data = data;
  request->onStart = {this, &BuildingController::onSpeedUpShown};
}

void BuildingController::onSpeedUpShown(SpeedBuildingPopUp& popup) {
  speedBuildingPopUp = &popup;
  popup.OnFinish = {this, &BuildingController::OnFinishSpeedUp};
  popup.OnUse = {this, &BuildingController::OnUseSpeedUp};
  popup.OnBuy = {this, &BuildingController::OnBuySpeedUp};
  popup.OnBuildFinish = {this, &BuildingController::FocusOutBuilding};
  popup.OnCloseClickHandler = {this, &BuildingController::closeSpeedUp};
}

void BuildingController::closeSpeedUp() {
  // Empties the field first, so closing twice does no harm and later refreshes find no pop-up.
  if (auto popup = std::exchange(speedBuildingPopUp, nullptr)) viewManager->CloseView(popup);
}

// The type of the record decides the message: buildings have their own, while training and forging
// share another. Schedules of other types send nothing. The refresh goes along as the callback in
// both cases.
void BuildingController::sendSpeedUp(const Ref<Object>& dao, SpeedBuildType type, int itemId) {
  NotifyCallback refresh{this, &BuildingController::SpeedPopUpRefresh};
  if (auto build = dao.to<DAOBuild>()) {
    notifier->SendNotify(GameNotifyIds::C2S_SPEED_COMPLETE, refresh, build->id, int(type), itemId);
  } else if (auto schedule = dao.to<DAOSchedule>()) {
    if (schedule->type == ScheduleTypes::TRAIN || schedule->type == ScheduleTypes::FORGE)
      notifier->SendNotify(GameNotifyIds::C2S_GAME_SPEEDUP, refresh, schedule->id, int(type), itemId);
  }
}

void BuildingController::OnUseSpeedUp(const Ref<Object>& dao, const Ref<ConfigItem>& configItem) {
  if (dao && configItem) sendSpeedUp(dao, SpeedBuildType::USE_ITEM, configItem->id);
}

/// The ways to an item open as a page, which the pop-up would cover: it comes back after them.
void BuildingController::OnBuySpeedUp(const Ref<ConfigItem>& configItem, const Ref<DAOBuild>& dAOBuild) {
  if (!dAOBuild || !configItem) return;
  // With 5,400 seconds left and items of 3,600 seconds each, 1.5 is rounded up to 2.
  int needed = BuildingRules::ItemsNeeded(dAOBuild->timeAt - ServerTimeMills(), configItem->attrValue);
  auto lack = make<CombineNeedItemData>();
  lack->itemId = configItem->id;
  // Only the difference is asked for: 2 needed and 1 owned leave 1. At least 1 is named even if
  // the player already has enough.
  lack->num = std::max(needed - accountModel->FindItemAmountByConfig(configItem->id), 1);
  closeSpeedUp();
  NotifyCallback onBack{this, [this, dAOBuild] { speedUpAgain(dAOBuild->id); }};
  notifier->SendNotify(GameNotifyIds::SHOW_GETWAY, onBack, lack);
}

void BuildingController::speedUpAgain(int buildId) {
  int index = 0;
  // Looks the record up again by its id, since the build may have ended or been removed while the
  // other page was open.
  auto record = buildingModel->FindBuild(buildId, index);
  if (record && record->status == BUILD_STATUS::BUILDING) ShowBuildingBoostMenu(record);
}

void BuildingController::OnFinishSpeedUp(const Ref<Object>& dao, int price) {
  // The price serves this check and the question to the player. It is not part of the request,
  // which names only the way of paying.
  if (accountModel->GameAccount->gem < price) return Ask::Tell("TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH");
  Action<> pay{this, [this, dao] { finishWithGems(dao); }};
  Ask::Pay(ShowDialogMoudle::BuildingSpeed, "TEXTD_SPEED_COST", Currency::GEM, price, pay);
}

/// The work may have ended while the player was asked.
void BuildingController::finishWithGems(const Ref<Object>& dao) {
  auto build = dao.to<DAOBuild>();
  // Only a building is tested again. A schedule goes straight on to sendSpeedUp.
  if (!build || build->status == BUILD_STATUS::BUILDING) sendSpeedUp(dao, SpeedBuildType::USE_GEM, 0);
  closeSpeedUp();
}

void BuildingController::SpeedPopUpRefresh() {
  // finishWithGems closes the pop-up right after sending, so there may be none left to refresh.
  if (speedBuildingPopUp) speedBuildingPopUp->Refresh();
}

void BuildingController::RefreshSpeedPanel() {
  SpeedPopUpRefresh();
  if (buildPopup) buildPopup->Refresh();
}

void BuildingController::UpdateSpeedBuildingPopUp(const Ref<DAOBuild>& dAOBuild) {
  // The pop-up may belong to another piece of work, so a record with a different id must not
  // replace what it shows.
  if (speedBuildingPopUp && speedBuildingPopUp->Subject() == dAOBuild->id)
    speedBuildingPopUp->Value(dAOBuild);
}

// Collecting

void BuildingController::CollectResources(HomeBuild& build) {
  if (!build.Data()) return;
  // The mine may always ask. Other buildings must be of the resource type and have something to
  // collect.
  if (build.Category() == IRON || (build.BuildType == NodeType::RES && build.CanGet()))
    notifier->SendNotify(GameNotifyIds::C2S_COLLECT_RESOURCE, build.Data()->id);
}

void BuildingController::OnCollectResource(NotifyArg& args) {
  auto build = homeBuilds.find([id = args.As<int>(0)](const Ref<HomeBuild>& each) {
    return each->Source() && each->Source()->id == id;
  });
  auto panel = viewManager->FindView<HomePanel>();
  // The flight is mere show: without the building or the home panel it is left out.
  if (!build || !panel) return;
  Vec2 start;
  GetModelUIPos(*build, start);
  Flight flight = flightOf(kindOf(build->Source())->id, *panel);
  auto effect = CommonEffectMgr::Instance()->Play(flight.effect, panel->root(), Vec3(start, 0));
  if (auto node = effect.node()) StartTask(CollectMove(node, flight.target));
}

void BuildingController::GetModelUIPos(const HomeBuild& homeBuild, Vec2& pos) const {
  // If no place on the canvas can be found, the position falls back to zero. Callers get no sign
  // of it.
  pos =
      PlaceOnCanvas(homeBuild.node().toWorld(ModleUIAnchor), Rect::of(*BuildStatesNode).canvas()).orElse({});
  if (homeBuild.Category() == CASTLE) pos.y += aboveCastle;
}

// Both parameters are taken by value because the coroutine outlives its caller, and references
// could dangle after the first wait.
Task<> BuildingController::CollectMove(Ref<Node> moveObj, Vec3 endPos) {
  co_await seconds(flightDelay);
  // The node may be destroyed during the delay, so it is tested only afterwards.
  if (moveObj) co_await moveTo(moveObj, endPos, flightTime);
}

// The mine

void BuildingController::ShowBuildMinePanel(HomeBuild& homeBuild) {
  auto request = viewManager->ShowOnce<BuildMinePanel>(Ref(&homeBuild));
  request->onStart = {this, &BuildingController::onMinePanelShown};
}

void BuildingController::onMinePanelShown(BuildMinePanel& panel) {
  minePanel = &panel;
  panel.OnSave = {this, &BuildingController::OnSaveWorkerNum};
}

void BuildingController::OnSaveWorkerNum(int id, int ironWorkerNum, int stoneWorkerNum, int woodWorkerNum) {
  notifier->SendNotify(GameNotifyIds::SAVE_WORKER_NUM, id, ironWorkerNum, stoneWorkerNum, woodWorkerNum);
}

void BuildingController::RefreshMinePanel(NotifyArg& notifyArg) {
  if (minePanel) minePanel->Refresh();
  // Runs even without an open panel, since the dot belongs to the building and not to the panel.
  RefreshIconMineRedNum(notifyArg);
}

// Wishes as only scripts make them. What the altar asks for stands in WishingRules.h.

void BuildingController::ShowGetEquipExtractItem(NotifyArg& notifyArg) {
  // The panel is touched only for an answer that holds a list, and only while it is open.
  if (!notifyArg.Params.isList() || !extractPanel) return;
  extractPanel->Refresh();
  extractPanel->Mask->setActive(true);
}

void BuildingController::CloseEquipExtractPanel() {
  viewManager->CloseView(std::exchange(extractPanel, nullptr));
}

void BuildingController::SendExtract(int type, int times) {
  auto constants = GameConfigMgr::Instance();
  auto row = constants->FindConfigEquipExtractItem(type);
  auto today = accountModel->GameAccount->dayFlags;
  if (!row) return;
  using namespace ConfigConstants;
  // There are two prices: one for a single wish, and the price for ten for any other number.
  bool isSingle = times == 1;
  if (type == wishWithCrystals) {
    int cost = constants->GlobalParam(isSingle ? WISH_CRYSTAL_COST_ONE : WISH_CRYSTAL_COST_TEN);
    // For this type the icon column holds the id of the item to pay with. Text that is no number
    // reads as 0.
    int owned = accountModel->FindItemAmountByConfig(parseNumber(row->icon).orElse(0));
    // Only a single wish can be free, and only if the flags of the day are there.
    bool isFree = isSingle && today && today->lotteryFreeNormal >= 1;
    if (owned < cost && !isFree) Ask::Tell("WISHING_CRYSTAL_TIP");
    return;
  }
  int cost = constants->GlobalParam(isSingle ? WISH_GEM_COST_ONE : WISH_GEM_COST_TEN);
  int tickets = accountModel->FindItemAmountByConfig(GameConstants::ITEM_GEM_TICKET);
  bool isFree = isSingle && today && today->lotteryFreeAdvance >= 1;
  // Tickets count one per wish and only as a whole: 9 tickets for ten wishes do not lower the
  // price in gems.
  if (isFree || tickets >= times) return;
  if (accountModel->GameAccount->gem < cost) return Ask::Tell("TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH");
  Ask::Pay(ShowDialogMoudle::BuildingSpeed, times < 2 ? "WISHING_GEM_TIP_1" : "WISHING_GEM_TIP_2",
           Currency::GEM, cost, {});
}

}  // namespace Kiv::Controllers
