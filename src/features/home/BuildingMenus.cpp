// From a tap on a building to the camera's move, the menu, and where its entries lead.
#include "core/BattleRecords.h"
#include "features/activities/shared/IActivityCentre.h"
#include "features/arena/shared/SceneArena.h"
#include "features/clans/ClanModel.h"
#include "features/creation/shared/SceneCreate.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/home/BuildingController.h"
#include "features/home/HomeMainButtonsPanel.h"
#include "features/home/HomePopMenu.h"
#include "features/shop/shared/OpenShop.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/tower/shared/ScenePagoda.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum BUILD_CATEGORY;
using enum BUILD_STATUS;
using enum HomePopMenuId;

namespace {

/// An entry that only asks for a screen.
struct Door {
  HomePopMenuId entry;
  NotifyId screen;
};

// clang-format off
constexpr Door doors[] = {
    {MENUID_COMBINE,     SHOW_COMBINE},
    {MENUID_CLANMAIN,    SHOW_CLANMAINPANEL},
    {MENUID_ACHIEVEMENT, SHOW_ACHIEVEMENT},
    {MENUID_BAG,         SHOW_INVENTORY},
    {MENUID_MAIL,        SHOW_MAIL},
    {MENUID_BLACKSMITH,  SHOW_EQUIP},
    {MENUID_Hero,        SHOW_HEROLIST},
    {MENUID_RESOLVE,     SHOW_RESOLVE},
    {MENUID_SWITCH_JOB,  SHOW_HEROJOBCHOICE},
    {MENUID_SWITCH_TREE, SHOW_HEROSKILL},
    {MENUID_NPC,         SHOW_NPCPANEL},
    {MENUID_FAMILYINFO,  SHOW_CLANINFO},
};
// clang-format on

}  // namespace

// A tap

void BuildingController::SelectBuilding(HomeBuild& build) {
  // Ruins without a record or config do not react, nor does any building while an activity panel
  // is open. LOCK explains what is missing, LOCK_ACTIVE sends the request to build at the config's
  // position, and every other state goes on to ShowBuildingMenu.
  auto record = build.Data();
  if (!record || !build.Config || mvc->Find<IActivityCentre>()->GetActivityPanel()) return;
  if (record->status == LOCK)
    Ask::Tell(whyLocked(build));
  else if (record->status == LOCK_ACTIVE)
    notifier->SendNotify(C2S_BUILD_BUILDING, record->configId, build.Config->position);
  else
    ShowBuildingMenu(build);
}

void BuildingController::jumpTo(NotifyArg& arg) {
  // Goes through SelectBuilding, so a jump to a locked building explains itself just as a tap
  // does. A kind with no building is ignored.
  if (auto build = FindBuildScript(arg.As<Ref<ConfigJumpPoint>>()->level1)) SelectBuilding(*build);
}

/// A stage is all that can still be missing once castle and account are far enough.
std::string BuildingController::whyLocked(const HomeBuild& build) const {
  // The first unmet demand is told, in the order account, castle, stage. At account level 8 with
  // 10 required the answer names the account, even if the castle is too low as well.
  auto row = BuildingRules::LevelRow(build.Config, build.Data()->level);
  if (build.Config->isOpen == 1) return "TEXT_BUILDING_TIPS";
  if (accountModel->GameAccount->level < row->charLvlReq) return BuildingRules::NeedsAccount(row->charLvlReq);
  if (buildingModel->GetBuildLevel(CASTLE) < row->castleLvlReq)
    return BuildingRules::NeedsCastle(row->castleLvlReq);
  return BuildingRules::NeedsStage(row->stageReq);
}

// The menu

void BuildingController::ShowBuildingMenu(HomeBuild& build) {
  // Asked before the menu opens. When clan data arrives, UPDATE_CLANDATA leads to refreshPopMenu,
  // which redraws a menu that is open by then.
  if (build.Category() == GUILD) lookForClan();
  // A standing building gets the camera first and then its menu. At level 0 there is no menu: one
  // under construction leads to speeding up, anything else straight to building.
  if (build.Data()->level > 0)
    FocusOnBuilding(build, {this, &BuildingController::openMenu});
  else if (build.Data()->status == BUILDING)  // is paid for already
    offersSpeedUp();
  else
    Build(build, nullptr);
}

/// Nobody is told that a clan has taken him in.
void BuildingController::lookForClan() {
  auto clans = mvc->Find<ClanModel>();
  if (!clans->GetMyClanData()) clans->CallMyClanData();
}

void BuildingController::openMenu() {
  // The building may have been torn down while the camera was coming; then the camera goes back
  // instead of showing an empty menu.
  if (!focusBuilding || !focusBuilding->Data()) return FocusOutBuilding();
  auto request = viewManager->ShowView<HomePopMenu>(focusBuilding);
  request->onStart = {this, &BuildingController::onMenuShown};
  activeBuild = focusBuilding->Data();
}

void BuildingController::onMenuShown(HomePopMenu& menu) {
  menu.OnCloseClickHandler = {this, [this](MVCViewBase& view) { CloseMenu(view); }};
  // Holds the menu by reference, so the handler must not be kept by anything that outlives the
  // menu.
  menu.OnClick = {this, [this, &menu](HomePopMenuId entry) { OnSelectBuildingMenu(*menu.Build, entry); }};
}

/// The clan house offers more to the member of a clan.
void BuildingController::refreshPopMenu() {
  if (auto menu = viewManager->FindView<HomePopMenu>()) menu->RefreshPopMenuButton();
}

void BuildingController::CloseMenu(MVCViewBase& view) {
  viewManager->CloseView(view);
  FocusOutBuilding();
}

void BuildingController::OnSelectBuildingMenu(HomeBuild& build, HomePopMenuId menuId) {
  if (!build.Data()) return;
  // OnBuildDaoUpdate compares changed records with this one to refresh the speed-up pop-up.
  activeBuild = build.Data();
  // The table comes first: an entry listed there does not reach the switch, so a case added below
  // for it would have no effect.
  if (auto* door = std::ranges::find(doors, menuId, &Door::entry); door != std::end(doors))
    return notifier->SendNotify(door->screen);
  switch (menuId) {
    case MENUID_UPGRADE:
      return GotoUpgrade(build);
    case MENUID_DESTROY:
      // Closes the menu and sends the camera back before the question is asked.
      CloseMenu<HomePopMenu>();
      return GotoDestroy(build);
    case MENUID_SPEEDUP:
      return GotoSpeedUp(build);
    case MENUID_COIN:
    case MENUID_ENERGY:
    case MENUID_STONE:
    case MENUID_WOOD:
      return CollectResources(build);
    case MENUID_IRON:
      return ShowBuildMinePanel(build);
    case MENUID_CREATE_HERO:
      return GotoHeroCreate();
    case MENUID_BLACKMARKET:
      return GotoBlackMarket();
    case MENUID_WISH:
      return GotoEquipExtract();
    case MENUID_QUEST:
      return GotoMap();
    case MENUID_ARENA:
      return ChangeScene<Scene::View::SceneArena>({}, {}, true);
    case MENUID_DUNGEON:
      return ChangeScene<Scene::View::SceneDungeon>();
    case MENUID_CLIMBINGTOWER:
      return ChangeScene<Scene::View::ScenePagoda>();
    case MENUID_ASTROLOGY:
      return Ask::Tell("TEXT_BUILDING_TIPS");
    case MENUID_BACK:
      return CloseMenu<HomePopMenu>();
    case MENUID_FRIEND:
      return;
    default:
      Ask::Tell("TODO-> goto " + nameOf(menuId));
  }
}

// Where it leads. Shops and wishes are opened by their number and that of a page.

void BuildingController::GotoSpeedUp(HomeBuild& build) {
  selectHomeBuild = &build;
  ShowBuildingBoostMenu(build.Data());
}

void BuildingController::GotoHeroCreate() { ChangeScene<SceneCreate>(); }

/// Who comes from home finds the map at his newest stage.
void BuildingController::GotoMap() {
  auto coming = make<BattleInfo>();
  coming->battleType = BattleType::PVE;
  coming->battleFrom = mvc->SceneType();
  ChangeScene<Scene::SceneQuest>(coming, {}, true);
}

void BuildingController::GotoBlackMarket() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }

void BuildingController::ShowAddGemPanel() { notifier->SendNotify(SHOW_SHOP_PANEL, 2); }

void BuildingController::GotoEquipExtract() {
  notifier->SendNotify(SHOW_WISHING_LOTTERY_PANEL, List<int>{2, 0});
}

void BuildingController::GotoGod() { notifier->SendNotify(SHOW_GOD); }

void BuildingController::GotoRune(HomeBuild&, HomePopMenuId menuId) {
  notifier->SendNotify(SHOW_JEWEL_PANEL, menuId);
}

void BuildingController::GotoCombine(HomeBuild&, HomePopMenuId menuId) {
  notifier->SendNotify(SHOW_COMBINE, menuId);
}

// The camera

void BuildingController::FocusOnBuilding(HomeBuild& build, Action<> OnComplete) {
  auto looks = settings();
  // A focus already under way is not interrupted: the request is dropped and OnComplete is not
  // called.
  if (camera_ != CameraState::Free || !controllCamera || !looks) return;
  camera_ = CameraState::Coming;
  notifier->SendNotify(BUILDING_FOCOUS, true);
  HideBuildingStates();
  focusBuilding = &build;
  // Kept from the first focus on and not overwritten, so later returns lead to that same spot.
  if (!cameraOriginalPos) cameraOriginalPos = controllCamera->position();
  // Must be off before the tweens start and stays off until onFocusEnded.
  letCameraMove(false);

  bool isCastle = build.Category() == CASTLE;
  // Steps from the building along the view line, so the building stays in the middle, then
  // replaces the height. With forward (0, -0.6, 0.8) and castleBlue -50, a building at (10, 0, 20)
  // gives (10, 30, -20), of which x and z remain.
  Vec3 target = build.node().position() + controllCamera->forward() * float(looks->castleBlue);
  target.y = float(isCastle ? looks->cameraCastleY : looks->cameraBuildY);
  float size = looks->Fit(isCastle ? looks->OrthoSizeCastle : looks->OrthoSizeBuilding);
  tween(controllCamera->component<Camera>(), &Camera::orthographicSize, size, looks->duration);
  Tween move = moveTo(controllCamera, target, looks->duration).ease(looks->InEase);
  // Completion hangs on the move alone; the zoom runs for the same duration.
  move.onDone({this, [this, OnComplete] { onFocused(OnComplete); }});
}

void BuildingController::onFocused(const Action<>& then) {
  // Set before the callback, because openMenu may call FocusOutBuilding, which moves the camera
  // only from AtBuilding.
  camera_ = CameraState::AtBuilding;
  then();
}

void BuildingController::FocusOutBuilding() {
  // The menu closes in any case, even if the camera is free or still moving and the rest is
  // skipped.
  viewManager->CloseView<HomePopMenu>();
  auto looks = settings();
  if (camera_ != CameraState::AtBuilding || !looks) return;
  camera_ = CameraState::Leaving;
  notifier->SendNotify(BUILDING_FOCOUS, false);
  float size = looks->Fit(looks->OrthoSizeOriginal);
  moveTo(controllCamera, *cameraOriginalPos, looks->duration).ease(looks->OutEase);
  if (auto outline = focusBuilding ? focusBuilding->node().componentBelow<Highlighter>() : nullptr)
    outline->setEnabled(false);
  // The end hangs on the zoom here, which lasts as long as the move back.
  tween(controllCamera->component<Camera>(), &Camera::orthographicSize, size, looks->duration)
      .onDone({this, &BuildingController::onFocusEnded});
}

void BuildingController::CreateBuildOutLine(const Ref<Node>& obj) {
  AddOutLine(*obj, Highlighter::Mode::Constant);
}

void BuildingController::onFocusEnded() {
  focusBuilding = nullptr;
  ShowBuildingStates();
  letCameraMove(true);
  // Comes last, so that no new focus can start before the bubbles are back and the fingers have
  // the camera again.
  camera_ = CameraState::Free;
}

/// Fingers and tweens do not pull at the camera at once.
void BuildingController::letCameraMove(bool free) {
  // Both parts are optional on the camera.
  if (auto drag = controllCamera->component<HomeCameraDrag>()) drag->setEnabled(free);
  if (auto zoom = controllCamera->component<HomeCameraZoom>()) zoom->setEnabled(free);
}

// True means the building is in view or as near as the camera can get. False means not yet: the
// camera has just been sent off or is busy, or the building or camera is missing. A caller can ask
// again until it is true.
bool BuildingController::BringIntoView(int category) {
  auto build = FindBuild(category);
  if (!build || !controllCamera) return false;
  if (camera_ != CameraState::Free) {
    FocusOutBuilding();
    return false;
  }
  constexpr float margin = 0.15f;  // of the screen
  auto camera = controllCamera->component<Camera>();
  // Turns pixels into shares of the screen. With the margin of 0.15, a building at x 0.1 would be
  // clamped to 0.15, so it differs and the camera moves; one at (0.5, 0.5) stays as it is.
  Vec2 seen = Vec2(camera->toScreen(build->position())) / camera->pixelSize();
  if (glm::clamp(seen, margin, 1 - margin) == seen) return true;

  Vec3 from = controllCamera->position(), view = controllCamera->forward();
  // Finds the point at the camera's present height from which the view line hits the building.
  // With the camera at y 40, the building at y 0 and view (0, -0.8, 0.6), the factor is 40 / -0.8
  // = -50, so the camera goes to the building plus (0, 40, -30). This needs a view that is not
  // level.
  Vec3 to = build->position() + view * ((from.y - build->position().y) / view.y);
  if (auto drag = controllCamera->component<HomeCameraDrag>())
    to = glm::clamp(to, drag->lowest, drag->highest);
  if (glm::distance(from, to) < 1) return true;  // the base ends here
  moveTo(controllCamera, to, settings()->duration);
  return false;
}

void BuildingController::HideBuildingStates() {
  for (const Ref<HomeBuild>& build : homeBuilds) {
    if (build->buildState) build->buildState->SetActive(false);
    if (build->unlockFlag) build->unlockFlag->setActive(false);
  }
}

void BuildingController::ShowBuildingStates() {
  // Flags invite the player to build, so they return only on places without a record, and only if
  // nothing is being built and the limit is not reached. Bubbles return regardless.
  bool room = !buildingModel->Buiding && !buildingModel->IsBuildingMax();
  for (const Ref<HomeBuild>& build : homeBuilds) {
    if (build->buildState) build->buildState->SetActive(true);
    if (build->unlockFlag && !build->Data()) build->unlockFlag->setActive(room);
  }
}

// Congratulations

void BuildingController::ShowHomeBuildingTips(HomeBuild& build, BuildTipsType tipsType) {
  // Level and config are taken now, because the message may wait for its turn and the building can
  // be upgraded or torn down meanwhile.
  int level = build.Data()->level;
  InTurn({this, [=, this, kind = build.Config] { showTips(*kind, level, tipsType); }}, Turn::News,
         "HomeBuildingTips");
}

/// While the camera is away, the menu of a building is open or on its way. Greetings also wait for a building
/// that has just been finished: its news comes once it has been seen to grow.
bool BuildingController::KeepsBack(Turn turn, const std::string&) const {
  if (camera_ != CameraState::Free) return true;
  auto isFinishing = [](const Ref<HomeBuild>& build) { return build && build->IsFinishing(); };
  // Other turns wait for the camera alone.
  return turn == Turn::Greeting && (buildingModel->IsFinishDue() || homeBuilds.any(isFinishing));
}

void BuildingController::showTips(const ConfigBuild& kind, int level, BuildTipsType tipsType) {
  auto request = viewManager->ShowView<HomeBuildingTips>();
  // Without the main buttons the tips keep their default parent.
  if (auto buttons = viewManager->FindView<HomeMainButtonsPanel>()) request->parent = buttons->BuildPopMsg;
  request->onComplete = {
      this, [=, name = kind.name, id = int(kind.id)](HomeBuildingTips& tips) {
        tips.SetInfo(tipsType, level, name, id);
      }};
}

void BuildingController::OnUnlockTips(const Ref<HomeBuild>& build) {
  if (build && build->Data()) ShowHomeBuildingTips(*build, BuildTipsType::CONGRATULATIONS);
}

void BuildingController::MarkBuildFunctionUnlocked(FunctionID id) {
  mvc->Find<LockedFunctionsModel>()->MarkFunctionUnLocked({id});
}

}  // namespace Kiv::Controllers
