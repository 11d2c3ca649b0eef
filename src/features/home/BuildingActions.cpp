// What the player does with the buildings of the home base.
#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "features/activities/shared/IActivityCentre.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingDestroyDialog.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/BuildMinePanel.h"
#include "features/home/HomeMainButtonsPanel.h"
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
using enum BUILD_STATUS;
using enum HomePopMenuId;

namespace {

// SendExtract compares its type with wishWithCrystals, and other types fall through to tickets and
// gems. prayerTicket is an item's config number, used to count the tickets owned.
constexpr int wishWithCrystals = 1, prayerTicket = 11112;
// Two times in seconds and a distance on the canvas. A collect effect rests for 0.5 s and then
// flies for 0.8 s, so it arrives about 1.3 s after it appears.
constexpr float flightDelay = 0.5f, flightTime = 0.8f, aboveCastle = 100;

// Reaches a building's config through its record alone, for callers such as
// RotisserieAndGoldIsFull that have a record but no HomeBuild.
Ref<ConfigBuild> kindOf(const Ref<DAOBuild>& record) {
  return GameConfigMgr::Instance()->FindBuild(record->configId);
}

}  // namespace

// A tap

void BuildingController::SelectBuilding(HomeBuild& build) {
  // While an activity panel is open, taps on the buildings behind it are ignored.
  if (mvc->Find<IActivityCentre>()->GetActivityPanel()) return;
  auto record = build.Data();
  if (!record || !build.Config) return;
  // A locked building only explains itself. The checks run from general to particular and the
  // first unmet one is told, so a player short of both account and castle level hears about the
  // account first.
  if (record->status == LOCK) {
    // A stage is all that can still be missing once castle and account are far enough.
    auto row = BuildingRules::LevelRow(build.Config, record->level);
    if (build.Config->isOpen == 1) return Ask::Tell("TEXT_BUILDING_TIPS");
    if (accountModel->GameAccount->level < row->charLvlReq)
      return Ask::Tell(BuildingRules::NeedsAccount(row->charLvlReq));
    // The level required is compared with the castle's present one: if the row asks for 5 and the
    // castle is at 4, this text appears, and at 5 the stage is named instead.
    if (buildingModel->GetBuildLevel(CASTLE) < row->castleLvlReq)
      return Ask::Tell(BuildingRules::NeedsCastle(row->castleLvlReq));
    return Ask::Tell(BuildingRules::NeedsStage(row->stageReq));
  }
  // The lock's conditions are met here, so the tap itself sends the build request, with no menu or
  // popup in between.
  if (record->status == LOCK_ACTIVE)
    notifier->SendNotify(GameNotifyIds::C2S_BUILD_BUILDING, record->configId, build.Config->position);
  else
    ShowBuildingMenu(build);
}

// Level 0 means the building has never been finished, so there is nothing to offer a menu for. If
// it is under construction the tap leads to speeding up, otherwise it tries to build. From level 1
// on, the camera moves in first and the menu opens when it arrives.
void BuildingController::ShowBuildingMenu(HomeBuild& build) {
  if (build.Data()->level == 0) {
    if (build.Data()->status == BUILDING)
      ShowBuildingBoostMenu(build.Data());
    else
      Build(build, nullptr);
    return;
  }
  FocusOnBuilding(
      build, {this, [this, held = Weak<HomeBuild>(&build)] {
                // The camera needs time to arrive, and the building or its record may be gone by
                // then. The weak reference notices this without keeping the building alive, and
                // the camera is sent back instead of opening an empty menu.
                auto target = held.lock();
                if (!target || !target->Data()) return FocusOutBuilding();
                auto request = viewManager->ShowView<HomePopMenu>();
                request->data = target;
                request->onStart = {
                    this, [this](HomePopMenu& menu) {
                      // Closing goes through CloseMenu so that the camera returns along with it.
                      // Closing the view alone would leave the camera at the building, with
                      // dragging and zooming still switched off.
                      menu.OnCloseClickHandler = {this, [this](MVCViewBase& view) { CloseMenu(view); }};
                      menu.OnClick = {
                          this, [this, menu = &menu](HomePopMenuId entry) {
                            // The building is read from the menu at the moment of the click rather
                            // than captured when the menu opened.
                            if (menu->Build) OnSelectBuildingMenu(*menu->Build, entry);
                          }};
                    }};
                activeBuild = target->Data();
              }});
}

// Carries out an entry of the building menu. Entries without a case of their own are tried as ways
// to other screens, and if HomeWays cannot go there the player gets its coming-soon text.
void BuildingController::OnSelectBuildingMenu(HomeBuild& build, HomePopMenuId entry) {
  if (!build.Data()) return;
  activeBuild = build.Data();
  switch (entry) {
    case MENUID_UPGRADE:
      // The menu stays open beneath this popup. The popup's close handler looks for it and then
      // leaves the camera where it is.
      return ShowBuildingPopUp(build, nullptr);
    case MENUID_DESTROY:
      CloseMenu<HomePopMenu>();
      return ShowTearDownBuildingPopUp(build);
    case MENUID_SPEEDUP:
      selectHomeBuild = &build;
      return ShowBuildingBoostMenu(build.Data());
    // These entries share one path, because CollectResources decides by the building's category
    // and type, not by the entry clicked.
    case MENUID_COIN:
    case MENUID_ENERGY:
    case MENUID_STONE:
    case MENUID_WOOD:
      return CollectResources(build);
    case MENUID_IRON:
      return ShowBuildMinePanel(build);
    case MENUID_ASTROLOGY:
      return Ask::Tell("TEXT_BUILDING_TIPS");
    case MENUID_BACK:
      return CloseMenu<HomePopMenu>();
    case MENUID_FRIEND:
      return;
    default:
      if (!HomeWays::Go(entry)) Ask::Tell(HomeWays::comingSoon);
  }
}

// The camera

void BuildingController::FocusOnBuilding(HomeBuild& build, Action<> onComplete) {
  // Moves the camera to a building and calls onComplete on arrival. isFocusOn means that a move in
  // may start, isFocusOut that a move out may start. Both are false while the camera travels, so
  // moves cannot overlap. When the camera is already at a building the call does nothing, and
  // onComplete is not called either.
  auto looks = settings();
  if (!isFocusOn || !controllCamera || !looks) return;
  isFocusOn = false;
  notifier->SendNotify(GameNotifyIds::BUILDING_FOCOUS, true);
  HideBuildingStates();
  focusBuilding = &build;
  // Must be stored before the move begins, since FocusOutBuilding brings the camera back to
  // exactly this place.
  cameraOriginalPos = controllCamera->position();
  letCameraMove(false);

  bool isCastle = build.Category() == CASTLE;
  // Steps from the building along the camera's view direction, then replaces the height. With a
  // building at (10, 0, 20), a forward of (0, -0.6, 0.8) and castleBlue at -50, the sum is (10,
  // 30, -20), and the 30 then gives way to the configured height.
  Vec3 target = build.node().position() + controllCamera->forward() * float(looks->castleBlue);
  target.y = float(isCastle ? looks->cameraCastleY : looks->cameraBuildY);
  float size = looks->Fit(isCastle ? looks->OrthoSizeCastle : looks->OrthoSizeBuilding);
  // Zoom and position run side by side for the same duration. Arrival is reported by the
  // position's tween alone.
  tween(controllCamera->component<Camera>(), &Camera::orthographicSize, size, looks->duration);
  moveTo(controllCamera, target, looks->duration)
      .ease(looks->InEase)
      .onDone({this, [this, onComplete] {
                 // Set before onComplete runs, because the callback may itself call
                 // FocusOutBuilding, which would otherwise return without moving the camera.
                 isFocusOut = true;
                 onComplete();
               }});
}

// Closes the building menu if it is open, then undoes FocusOnBuilding. The menu is closed even
// when the camera is not ready to move back.
void BuildingController::FocusOutBuilding() {
  if (viewManager->FindView<HomePopMenu>()) viewManager->CloseView<HomePopMenu>();
  auto looks = settings();
  if (!isFocusOut || !looks) return;
  isFocusOut = false;
  notifier->SendNotify(GameNotifyIds::BUILDING_FOCOUS, false);
  moveTo(controllCamera, *cameraOriginalPos, looks->duration).ease(looks->OutEase);
  tween(controllCamera->component<Camera>(), &Camera::orthographicSize, looks->Fit(looks->OrthoSizeOriginal),
        looks->duration)
      .onDone({this, [this] {
                 // Only when the zoom is back do the building states return and the fingers get
                 // the camera again. isFocusOn comes last and allows the next focus.
                 focusBuilding = nullptr;
                 ShowBuildingStates();
                 letCameraMove(true);
                 isFocusOn = true;
               }});
}

/// Fingers and tweens do not pull at the camera at once.
void BuildingController::letCameraMove(bool free) {
  // A camera may lack either component, so each is looked up and switched separately.
  if (auto drag = controllCamera->component<HomeCameraDrag>()) drag->setEnabled(free);
  if (auto zoom = controllCamera->component<HomeCameraZoom>()) zoom->setEnabled(free);
}

// Closes a view that was opened over a focused building and sends the camera home.
void BuildingController::CloseMenu(MVCViewBase& view) {
  viewManager->CloseView(view);
  FocusOutBuilding();
}

void BuildingController::HideBuildingStates() {
  for (const Ref<HomeBuild>& build : homeBuilds) {
    // A building may have a state display, an unlock flag, both or neither, so each is checked
    // before it is hidden.
    if (build->buildState) build->buildState->SetActive(false);
    if (build->unlockFlag) build->unlockFlag->setActive(false);
  }
}

void BuildingController::ShowBuildingStates() {
  // A free plot is flagged only if something could be built there now: nothing is under
  // construction and the limit on buildings is not reached.
  bool room = !buildingModel->Buiding && !buildingModel->IsBuildingMax();
  for (const Ref<HomeBuild>& build : homeBuilds) {
    if (build->buildState) build->buildState->SetActive(true);
    // Plots that hold a record are passed over, so their flag stays hidden as HideBuildingStates
    // left it.
    if (build->unlockFlag && !build->Data()) build->unlockFlag->setActive(room);
  }
}

// Congratulations

void BuildingController::ShowHomeBuildingTips(HomeBuild& build, BuildTipsType type) {
  auto record = build.Data();
  auto kind = build.Config;
  auto request = viewManager->ShowView<HomeBuildingTips>();
  // The tips hang under the main buttons when that panel is open. Otherwise the request keeps its
  // default parent.
  if (auto buttons = viewManager->FindView<HomeMainButtonsPanel>()) request->parent = buttons->BuildPopMsg;
  // The record and config are captured by value as references, so the tips can still read them if
  // the building changes its own before the view has loaded.
  request->onComplete = {
      this, [=](HomeBuildingTips& tips) { tips.SetInfo(type, record->level, kind->name, int(kind->id)); }};
}

void BuildingController::OnUnlockTips(const Ref<HomeBuild>& build) {
  // A missing building or an empty plot is skipped here, because ShowHomeBuildingTips reads the
  // record's level without checking.
  if (build && build->Data()) ShowHomeBuildingTips(*build, BuildTipsType::CONGRATULATIONS);
}

void BuildingController::MarkBuildFunctionUnlocked(FunctionID function) {
  if (auto functions = mvc->Find<LockedFunctionsModel>()) functions->MarkFunctionUnLocked({function});
}

// Building, upgrading, removing

bool BuildingController::BuildConditionIsEnough(HomeBuild& homeBuild, bool isBuild) {
  // Tells whether the next level can be paid for and, if not, says why or opens the view of
  // lacking resources. Build and Upgrade both ask here before they send anything. A new building
  // counts as level 0, so the row looked up is the one that follows 0.
  auto record = homeBuild.Data();
  int level = isBuild || !record ? 0 : record->level;
  auto row = BuildingRules::NextRow(homeBuild.Config, level);
  // No next row means the building is at its top level. The comma lets one line tell the player
  // and return false.
  if (!row) return Ask::Tell("TEXT_BUILDING_TOPLEVEL"), false;

  BuildingNeeds needs = buildingModel->FindNeeds(homeBuild.Config, row);
  if (needs.met()) return true;
  auto functions = mvc->Find<LockedFunctionsModel>();
  // Without a model of locked functions the shop counts as open.
  bool shopIsOpen = !functions || functions->IsFunctionnUnlocked(FunctionID::FUNCTION_ID_SHOP);
  // A written refusal goes before the offer to get resources, since buying resources would not
  // remove it.
  if (!needs.refusal.empty())
    Ask::Tell(needs.refusal);
  else if (!shopIsOpen || !HomeWays::IsOpen(GameNotifyIds::SHOW_LACK_ITEM))
    Ask::Tell("error_10035");
  else {
    notifier->SendNotify(GameNotifyIds::SHOW_LACK_ITEM, Value(needs.resources));
    // The popup makes way for the view of lacking resources, and only on this path. After a plain
    // text it stays open.
    if (buildPopup) viewManager->CloseView(buildPopup);
  }
  return false;
}

/// Only one thing is built at a time: offers to finish the other one.
bool BuildingController::offersSpeedUp() {
  // True means that something is already being built and the caller must stop, whatever the player
  // then answers. The dialog does not resume the caller's own request.
  if (!buildingModel->Buiding) return false;
  Ask::Confirm(
      "TEXT_NOW_SPEED",
      {this,
       [this] {
         // The construction may have finished while the question was on screen, in which case
         // there is nothing left to speed up.
         if (buildingModel->CurrentBuiding) ShowBuildingBoostMenu(buildingModel->CurrentBuiding);
       }},
      {}, "TEXT_BOOST", "TEXT_CANCEL");
  return true;
}

// Returns true once the request is sent, which does not yet mean that the building stands. Popups
// use the result to decide whether to close.
bool BuildingController::Build(HomeBuild& homeBuild, const Ref<ConfigBuild>& config) {
  // The config passed in only fills a gap. One already set on the plot wins, which is why callers
  // may pass null for a plot that has its kind.
  if (!homeBuild.Config) homeBuild.Config = config;
  // The order matters to the player: missing resources are reported first, and only someone who
  // could pay is asked about the construction already running.
  if (!BuildConditionIsEnough(homeBuild, true) || offersSpeedUp()) return false;
  // A new building has no record number to refer to, so it is named by kind and place. Upgrade can
  // send the record's id.
  notifier->SendNotify(GameNotifyIds::C2S_BUILD_BUILDING, int(homeBuild.Category()), homeBuild.Position);
  return true;
}

bool BuildingController::Upgrade(HomeBuild& homeBuild) {
  if (!homeBuild.Data() || !BuildConditionIsEnough(homeBuild, false) || offersSpeedUp()) return false;
  notifier->SendNotify(GameNotifyIds::C2S_UPGRADE_BUILDING, homeBuild.Data()->id);
  return true;
}

void BuildingController::ShowBuildingPopUp(HomeBuild& build, const Ref<ConfigBuild>& config) {
  // If the camera is already at the building, as when coming from its menu, this does nothing and
  // the popup simply opens.
  FocusOnBuilding(build, {});
  selectHomeBuild = &build;
  auto request = viewManager->ShowView<BuildingPopUp>();
  // The view starts later, so the callback holds a strong reference that keeps the building alive
  // until the popup has it.
  request->onStart = {
      this, [this, build = Ref<HomeBuild>(&build), config](BuildingPopUp& popup) {
        buildPopup = &popup;
        popup.ConfigBuild = config;
        popup.Build = build;
        popup.OnBuild = {
            this, [this, popup = &popup](HomeBuild& each) {
              // A refused build leaves the popup open, so the player can read what is needed and
              // try again.
              if (Build(each, nullptr)) popup->OnCloseClick();
            }};
        popup.OnUpgrade = {
            this, [this, popup = &popup](HomeBuild& each) {
              if (!Upgrade(each)) return;
              popup->OnCloseClick();
              // Also closes the building menu beneath, which the popup's own close handler would
              // leave open.
              FocusOutBuilding();
            }};
        popup.OnCollectResources = {this, &BuildingController::CollectResources};
        popup.OnCloseClickHandler = {
            this, [this](MVCViewBase& view) {
              viewManager->CloseView(view);
              // With the menu still open the player returns to it and the camera stays. Without
              // one there is nothing left at the building, so the camera goes back.
              if (!viewManager->FindView<HomePopMenu>()) FocusOutBuilding();
            }};
      }};
}

void BuildingController::ShowTearDownBuildingPopUp(HomeBuild& build) {
  auto request = viewManager->ShowView<BuildingDestroyDialog>();
  request->onComplete = {
      this, [this, build = Ref<HomeBuild>(&build)](BuildingDestroyDialog& dialog) {
        // The record is read again once the dialog is ready, since the building may have been
        // removed in the meantime. In that case the dialog closes itself.
        auto record = build->Data();
        if (!record || !build->Config) return viewManager->CloseView(dialog);
        auto row = BuildingRules::LevelRow(build->Config, record->level);
        dialog.SetViewInfo(
            "TEXTD_DESTROY_BUILDING", row->icon,
            format("{0} Lv.{1}", ToLang(build->Config->name), record->level), "TEXT_CONFIRM");
        dialog.OnComfirm = {
            this,
            [this, build] { notifier->SendNotify(GameNotifyIds::C2S_REMOVE_BUILDING, build->Position); }};
      }};
}

void BuildingController::ShowBuildingCreateFlag(HomeBuild& build) {
  // An empty plot that takes any kind must first have one chosen. An empty plot with a fixed kind
  // goes straight to the popup, as does a building that can still rise, while one at its top level
  // only gets a text.
  if (!build.Data() && build.BuildPositionType == BUILD_POSITION_TYPE::ANYWHERE) {
    auto request = viewManager->ShowView<SelectBuildingPanel>();
    request->data = Ref<HomeBuild>(&build);
    request->onStart = {
        this, [this](SelectBuildingPanel& panel) {
          panel.OnCloseClickHandler = {this, [this](MVCViewBase& view) { CloseMenu(view); }};
          panel.OnSelectBuild = {this, &BuildingController::OnBuildingCreate};
        }};
  } else if (build.Data() && BuildingRules::IsTop(build.Config, build.Data()->level)) {
    Ask::Tell("TEXT_BUILDING_TOPLEVEL");
  } else {
    ShowBuildingPopUp(build, nullptr);
  }
}

void BuildingController::OnBuildingCreate(HomeBuild& build, const Ref<ConfigBuild>& config) {
  if (RotisserieAndGoldIsFull(config)) return;
  // Overwrites any kind chosen earlier for this plot. It has to be set before the popup opens,
  // because the popup's build button passes no config to Build.
  build.Config = config;
  ShowBuildingPopUp(build, config);
  CloseMenu<SelectBuildingPanel>();
}

// Tells the player and returns true when the castle's level allows no more of this kind. Only
// rotisseries and gold mines are limited here; other kinds return false.
bool BuildingController::RotisserieAndGoldIsFull(const Ref<ConfigBuild>& config) {
  auto allowed = buildingModel->CastleRow();
  if (!allowed || (config->id != ROTISSERIE && config->id != GOLDMINE)) return false;
  bool isGold = config->id == GOLDMINE;
  int limit = isGold ? allowed->goldMineBuildLimit : allowed->rotisserieBuildLimit;
  // With a limit of 2, one existing mine still leaves room, while two make the check fail and the
  // text below appears.
  if (buildingModel->FindBuilsByConfigId(int(config->id)).size() < limit) return false;
  auto castle = buildingModel->BuildCastle;
  // At the castle's top level the limit can rise no further, so a different text is chosen than
  // for a castle that can still grow.
  bool isLast = BuildingRules::IsTop(kindOf(castle), castle->level);
  Ask::Tell(isLast ? "BUILDING_CREATE_MAX" : isGold ? "TEXT_OPEN_GOLD_MINE" : "TEXT_OPEN_ROTISSERIES");
  return true;
}

// Speeding up. What takes time is a building, or a schedule of the account.

void BuildingController::ShowBuildingBoostMenu(const Ref<Object>& data) {
  // The data stays a plain Object because the popup serves both buildings and schedules.
  // sendSpeedUp finds out later which one it is.
  if (!data) return;
  auto request = viewManager->ShowView<SpeedBuildingPopUp>();
  request->data = data;
  request->onStart = {
      this, [this](SpeedBuildingPopUp& popup) {
        speedBuildingPopUp = &popup;
        popup.OnFinish = {this, &BuildingController::OnFinishSpeedUp};
        popup.OnUse = {this, &BuildingController::OnUseSpeedUp};
        popup.OnBuy = {this, &BuildingController::OnBuySpeedUp};
        popup.OnBuildFinish = {this, &BuildingController::FocusOutBuilding};
        popup.OnCloseClickHandler = {this, &BuildingController::closeSpeedUp};
      }};
}

void BuildingController::closeSpeedUp() {
  // The pointer is cleared before the view closes, so a second call, or a reply arriving later,
  // finds no popup to touch.
  if (auto popup = std::exchange(speedBuildingPopUp, nullptr)) viewManager->CloseView(popup);
}

void BuildingController::sendSpeedUp(const Ref<Object>& data, SpeedBuildType type, int itemId) {
  // Passed along with the request, so the popup can refresh on the answer. By then it may be
  // closed, which SpeedPopUpRefresh checks.
  NotifyCallback refresh{this, &BuildingController::SpeedPopUpRefresh};
  if (auto build = data.to<DAOBuild>()) {
    notifier->SendNotify(GameNotifyIds::C2S_SPEED_COMPLETE, refresh, build->id, int(type), itemId);
  } else if (auto schedule = data.to<DAOSchedule>()) {
    // Of the schedules only training and forging can be sped up. Other types are dropped without a
    // message.
    if (schedule->type == ScheduleTypes::TRAIN || schedule->type == ScheduleTypes::FORGE)
      notifier->SendNotify(GameNotifyIds::C2S_GAME_SPEEDUP, refresh, schedule->id, int(type), itemId);
  }
}

void BuildingController::OnUseSpeedUp(const Ref<Object>& data, const Ref<ConfigItem>& item) {
  if (data && item) sendSpeedUp(data, SpeedBuildType::USE_ITEM, item->id);
}

void BuildingController::OnBuySpeedUp(const Ref<ConfigItem>& item, const Ref<DAOBuild>& build) {
  if (!build || !item) return;
  // Subtracts what the player owns from the items needed for the remaining milliseconds. If 5 are
  // needed and 2 owned, 3 are asked for; with 5 or more owned the result is 0 or less and nothing
  // opens.
  int missing =
      BuildingRules::ItemsNeeded(build->timeAt - ServerTimeMills(), item->attrValue) -
      accountModel->FindItemAmountByConfig(item->id);
  if (missing <= 0) return;
  auto need = make<CombineNeedItemData>();
  need->itemId = item->id;
  need->num = missing;
  HomeWays::Go(GameNotifyIds::SHOW_GETWAY, need);
}

void BuildingController::OnFinishSpeedUp(const Ref<Object>& data, int price) {
  // Having exactly the price is enough: at a price of 50, 49 gems are refused and 50 go on to the
  // payment question.
  if (accountModel->GameAccount->gem < price) return Ask::Tell("TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH");
  Ask::Pay(
      ShowDialogMoudle::BuildingSpeed, "TEXTD_SPEED_COST", Currency::GEM, price,
      {this, [this, data] {
         // Runs only once the player agrees to pay. No item is involved, hence item number 0.
         sendSpeedUp(data, SpeedBuildType::USE_GEM, 0);
         closeSpeedUp();
       }});
}

void BuildingController::SpeedPopUpRefresh() {
  if (speedBuildingPopUp) speedBuildingPopUp->Refresh();
}

void BuildingController::RefreshSpeedPanel() {
  SpeedPopUpRefresh();
  if (buildPopup) buildPopup->Refresh();
}

void BuildingController::UpdateSpeedBuildingPopUp(const Ref<DAOBuild>& record) {
  // A changed record reaches the popup only if it belongs to the building shown there. Otherwise
  // news of one building would replace another in the popup.
  if (speedBuildingPopUp && speedBuildingPopUp->Subject() == record->id) speedBuildingPopUp->Value(record);
}

// Collecting

void BuildingController::CollectResources(HomeBuild& build) {
  if (!build.Data()) return;
  // Iron is requested without asking CanGet. Other buildings must be of the resource type and have
  // something ready.
  if (build.Category() == IRON || (build.BuildType == NodeType::RES && build.CanGet()))
    notifier->SendNotify(GameNotifyIds::C2S_COLLECT_RESOURCE, build.Data()->id);
}

void BuildingController::OnCollectResource(NotifyArg& arg) {
  // The first argument is the id of the building's record. If the building is gone or the home
  // panel is closed, no effect is played.
  auto build = findByRecord(arg.As<int>(0));
  auto panel = viewManager->FindView<HomePanel>();
  if (!build || !panel) return;
  struct Flight {
    BUILD_CATEGORY from;
    const char* effect;
    Ref<Node> to;
  };
  // Pairs each kind with its effect and the widget it flies to. Coins and energy have their own
  // images on the panel, while iron, stone and wood share the expand button. A kind not listed
  // plays nothing.
  for (const Flight& flight :
       {Flight{GOLDMINE, "ui_home_collect_01", panel->ImgCoin},
        {ROTISSERIE, "ui_home_collect_02", panel->ImgEnergy},
        {IRON, "ui_home_collect_03", Ref<Node>(&panel->BtnExpand->node())},
        {STONE, "ui_home_collect_03", Ref<Node>(&panel->BtnExpand->node())},
        {WOOD, "ui_home_collect_03", Ref<Node>(&panel->BtnExpand->node())}}) {
    if (flight.from != build->Category()) continue;
    auto start = GetModelUIPos(*build);
    // Without a place on the canvas there is nowhere to start from, so the flight is dropped.
    if (!start) return;
    auto effect = CommonEffectMgr::Instance()->Play(
        std::string("Effect/") + flight.effect, Ref<Node>(&panel->node()), Vec3(*start, 0));
    if (auto node = effect.node()) StartTask(CollectMove(node, flight.to->position()));
  }
}

/// Above a building, on the canvas.
Opt<Vec2> BuildingController::GetModelUIPos(const HomeBuild& build) const {
  // Turns the building's anchor into a canvas position, or nothing if it has none. The castle's is
  // raised by 100: a place of (40, 250) becomes (40, 350).
  auto place = PlaceOnCanvas(build.node().toWorld(ModleUIAnchor), Rect::of(*BuildStatesNode).canvas());
  if (place && build.Category() == CASTLE) place->y += aboveCastle;
  return place;
}

Task<> BuildingController::CollectMove(Ref<Node> effect, Vec3 target) {
  Weak<Node> held = effect;
  // The parameter lives as long as the coroutine, so it is cleared here. Otherwise the task itself
  // would keep the effect alive and the check after the wait could never find it gone.
  effect = nullptr;
  co_await seconds(flightDelay);
  if (held) co_await moveTo(held.lock(), target, flightTime);
}

// The mine

void BuildingController::ShowBuildMinePanel(HomeBuild& build) {
  auto request = viewManager->ShowView<BuildMinePanel>();
  request->data = Ref<HomeBuild>(&build);
  request->onStart = {
      this, [this](BuildMinePanel& panel) {
        minePanel = &panel;
        panel.OnSave = {this, &BuildingController::OnSaveWorkerNum};
      }};
}

void BuildingController::OnSaveWorkerNum(int id, int iron, int stone, int wood) {
  // The order iron, stone, wood must stay the same as in the panel's OnSave. All are plain
  // integers, so the compiler would not notice a swap.
  notifier->SendNotify(GameNotifyIds::SAVE_WORKER_NUM, id, iron, stone, wood);
}

void BuildingController::RefreshMinePanel() {
  if (minePanel) minePanel->Refresh();
  // The worker count is updated whether or not the mine panel is open.
  UpdateWorkerNum();
}

// Wishes

void BuildingController::GotoEquipExtract() { HomeWays::Go(MENUID_WISH); }

void BuildingController::ShowGetEquipExtractItem(NotifyArg& notifyArg) {
  // Only a reply that carries a list is shown, and only while the wishing panel is open.
  if (!notifyArg.Params.isList() || !extractPanel) return;
  extractPanel->Refresh();
  extractPanel->Mask->setActive(true);
}

void BuildingController::CloseEquipExtractPanel() {
  // The pointer is emptied first, so a wish answered later finds no panel and is ignored.
  viewManager->CloseView(std::exchange(extractPanel, nullptr));
}

void BuildingController::ShowAddGemPanel() { HomeWays::Go(GameNotifyIds::SHOW_SHOP_PANEL, 2); }

void BuildingController::SendExtract(int type, int times) {
  auto constants = GameConfigMgr::Instance();
  auto row = constants->FindConfigEquipExtractItem(type);
  // The day's flags may be missing. The checks below then treat no wish as free.
  auto today = accountModel->GameAccount->dayFlags;
  if (!row) return;
  using namespace ConfigConstants;
  bool isSingle = times == 1;
  if (type == wishWithCrystals) {
    int cost = constants->GlobalParam(isSingle ? WISH_CRYSTAL_COST_ONE : WISH_CRYSTAL_COST_TEN);
    // The crystal's item number is read from the text in the row's icon column. Text that is not a
    // number counts item 0.
    int owned = accountModel->FindItemAmountByConfig(parseNumber(row->icon).orElse(0));
    bool isFree = isSingle && today && today->lotteryFreeNormal >= 1;
    if (owned < cost && !isFree) Ask::Tell("WISHING_CRYSTAL_TIP");
    return;
  }
  int cost = constants->GlobalParam(isSingle ? WISH_GEM_COST_ONE : WISH_GEM_COST_TEN);
  int tickets = accountModel->FindItemAmountByConfig(prayerTicket);
  bool isFree = isSingle && today && today->lotteryFreeAdvance >= 1;
  // Tickets must cover the whole draw. With 9 tickets for 10 wishes the check moves on to the full
  // gem cost for ten, without counting the 9.
  if (isFree || tickets >= times) return;
  if (accountModel->GameAccount->gem < cost) return Ask::Tell("TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH");
  Ask::Pay(ShowDialogMoudle::BuildingSpeed, times < 2 ? "WISHING_GEM_TIP_1" : "WISHING_GEM_TIP_2",
           Currency::GEM, cost, {});
}

}  // namespace Kiv::Controllers
