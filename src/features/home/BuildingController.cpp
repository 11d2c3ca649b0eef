#include "features/home/BuildingController.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/arena/ArenaModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/HomePopMenu.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "features/mail/MailModel.h"
#include "features/missions/AchievementModel.h"
#include "features/wishing/WishingLotteryModel.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/widgets/Anchors.h"

ENGINE_CLASS(Kiv::Controllers::BuildingController, (),
             (homeBuilds, controllCamera, BuildStatesNode, ModleUIAnchor))

namespace Kiv::Controllers {

using enum BUILD_CATEGORY;
using enum BUILD_STATUS;
using LumoSDK::Mvc::UILayerName;

namespace {

constexpr const char* layoutAddress = "SceneLayout/home";
constexpr float ruinsHeight = 3;
constexpr Vec3 tilt{1};  // degrees; models and lightmaps are made for it
constexpr Vec2 nameOffset{0, -35}, bubbleOffset{0, 70};
constexpr Vec3 outOfView{1000};  // until its anchor has placed it
constexpr float dotsAfter = 4;   // seconds, when all names are there

void follow(const Ref<MVCViewBase>& view, const Ref<Node>& target, Vec2 offset) {
  auto anchor = view->node().add<SceneObjectUIAnchor>();
  anchor->SceneCanvas = &Rect::of(view->node()).canvas()->root();
  anchor->FollowSceneObject = target;
  anchor->Offset = offset;
}

}  // namespace

void BuildingController::OnRegister() {
  MVCController::OnRegister();
  buildingModel = mvc->Find<BuildingModel>();
  accountModel = mvc->Find<AccountModel>();

  using namespace GameNotifyIds;
  using Self = BuildingController;
  notifier->AddNotify(S2C_SYNC_BUILD_ADD, {this, &Self::OnBuildAddNew})
      .AddNotify(S2C_SYNC_BUILD_UPDATE, {this, &Self::OnBuildUpdate})
      .AddNotify(S2C_SYNC_BUILD_DELETE, {this, &Self::OnBuildDelete})
      .AddNotify(S2C_COIN_MODIFY, {this, &Self::UpdateBuildingState})
      .AddNotify(S2C_COLLECT_RESOURCE, {this, &Self::OnCollectResource})
      .AddNotify(REFRESH_PANEL, {this, &Self::RefreshSpeedPanel})
      .AddNotify(
          REDDOT_ACHEIEVEMENT, {this, [this](NotifyArg& arg) { showRedDot(ACHIEVEMENT, arg.As<int>()); }})
      .AddNotify(REDDOT_MAIL, {this, &BuildingController::UpdateMailRedDot})
      .AddNotify(
          REDDOT_BLACKSMITH, {this, [this](NotifyArg& arg) { showRedDot(BLACKSMITH, arg.As<int>(), true); }})
      .AddNotify(REDDOT_HEROSLOTS, {this, &Self::UpdateAltarBuildRedDot})
      .AddNotify(REDDOT_CASTLE, {this, &Self::UpdateCastleBuildRedDot})
      .AddNotify(REFRESH_REDDOT, {this, [this](NotifyArg& arg) { RefreshBuildRedDot(arg.As<int>()); }})
      .AddNotify(UPDATE_CLANDATA, {this, &Self::refreshPopMenu})
      .AddNotify(FOCUSOUTBUILD, {this, &Self::FocusOutBuilding})
      .AddNotify(REFRESH_MINEPANEL, {this, &Self::RefreshMinePanel})
      .AddNotify(SHOW_REWARD_EXRACT_ITEM, {this, &Self::ShowGetEquipExtractItem})
      .AddNotify(SHOW_EQUIP_EXTRACT, {this, &Self::GotoEquipExtract});
  AddStartup(*mvc.lock(), this);
  SetBuildStateNodes();
}

void BuildingController::OnRemove() {
  if (BuildStatesNode) destroy(BuildStatesNode);
}

void BuildingController::SetBuildStateNodes() {
  if (BuildStatesNode) return;
  BuildStatesNode = Node::create("BuildStates", viewManager->GetLayer(UILayerName::SceneLayer).get());
  BuildStatesNode->layer = BuildStatesNode->parent()->layer;
  Rect::of(*BuildStatesNode).stretch();
}

// The scene

Task<> BuildingController::Startup() {
  co_await InitBuilding();
  CameraAddDrag();
  co_await until([this] {
    return homeBuilds.all([](const Ref<HomeBuild>& build) { return !build || build->IsReady(); });
  });
  start(RedDotNumInit(), EndWith{this});
}

Task<> BuildingController::InitBuilding() {
  auto layout = co_await ResourceManager::LoadAsset<SceneInfo>(layoutAddress);
  ResourceManager::ReleaseAsset(layoutAddress);  // the controller keeps it itself
  if (!layout) co_return;
  layout_ = make<HomeLayout>(layout);
  controllCamera = findNode(layout_->CameraName());
  for (auto type : {BUILD_POSITION_TYPE::SPECIFY, BUILD_POSITION_TYPE::ANYWHERE})
    for (const Ref<DAOBuild>& record : buildingModel->FindBuildByPositionType(type))
      CreateHomeBuild(GameConfigMgr::Instance()->FindBuild(record->configId), record);
}

Ref<HomeBuild> BuildingController::CreateHomeBuild(
    const Ref<ConfigBuild>& config, const Ref<DAOBuild>& record) {
  BuildingPlace place = layout_ ? layout_->FindPlace(config, *record) : BuildingPlace();
  if (!place.node) {
    logError(place.model + " 资源不存在");
    return {};
  }
  auto container = Node::create(format("{0}_{1}", place.model, homeBuilds.size()));
  container->layer = GameConstants::LAYER_BUILD();
  Vec3 position = place.node->Position;
  if (record->level == 0) position.y = ruinsHeight;
  container->setLocal({position, euler(tilt), Vec3(1)});

  auto homeBuild = container->add<HomeBuild>();
  homeBuild->Config = config;
  homeBuild->BuildType = place.node->NodeType;
  bool isFixed = place.node->NodeType == NodeType::FEATURE;
  homeBuild->BuildPositionType = isFixed ? BUILD_POSITION_TYPE::SPECIFY : BUILD_POSITION_TYPE::ANYWHERE;
  homeBuild->Position = isFixed ? 0 : place.node->Index;
  homeBuild->OnSelect = {this, &BuildingController::SelectBuilding};
  homeBuild->OnSpeedPopup = {this, [this](const Ref<DAOBuild>& build) { ShowBuildingBoostMenu(build); }};
  homeBuild->OnShowCreator = {this, &BuildingController::ShowBuildingCreateFlag};
  homeBuild->OnGet = {this, &BuildingController::CollectResources};
  homeBuild->CreateBuildStateCb = {this, &BuildingController::CreateBuildAddBtn};
  homeBuild->BuildCompleteCb = {this, &BuildingController::OnBuildingComplete};
  homeBuild->SetLightMap = {this, &BuildingController::NewBuildSetLightNode};
  homeBuilds.add(homeBuild);

  homeBuild->ShowHomeModel(place.model, false, int(config->id), int(config->type));
  homeBuild->Data(record);
  CreateHomeBuildState(homeBuild, record);
  return homeBuild;
}

void BuildingController::NewBuildSetLightNode(
    int configId, const std::string& shape, const List<Ref<Renderer>>& renders, const Ref<Node>&, int) {
  auto* node = layout_ ? layout_->FindLight(configId, shape) : nullptr;
  if (!node) return;
  for (int i = 0; i < std::min(renders.size(), node->LightNodes.size()); ++i) {
    renders[i]->lightmapIndex = node->LightNodes[i].lightmapIndex;
    renders[i]->lightmapOffset = node->LightNodes[i].lightmapOffsetScale;
  }
}

/// First the name, then the bubble that knows it.
void BuildingController::CreateHomeBuildState(const Ref<HomeBuild>& homeBuild, const Ref<DAOBuild>&) {
  auto label = viewManager->CreateView<BuildingUIName>();
  label->parent = BuildStatesNode;
  label->onComplete = {
      this, [this, homeBuild](BuildingUIName& name) {
        if (!homeBuild->Config) return viewManager->CloseView(name);
        name.SetName(homeBuild->Config->name);
        name.SetNamePos(int(homeBuild->Category()));
        name.SetRedHotState(0);
        follow(&name, Ref<Node>(&homeBuild->node()), nameOffset);
        createBubble(homeBuild, &name);
      }};
}

void BuildingController::createBubble(const Ref<HomeBuild>& homeBuild, const Ref<BuildingUIName>& name) {
  auto bubble = viewManager->CreateView<HomeBuildState>();
  bubble->parent = BuildStatesNode;
  bubble->onComplete = {
      this, [this, homeBuild, name](HomeBuildState& state) {
        homeBuild->buildState = &state;
        state.buildingUIName = name;
        state.node().name = format("HomeBuildState_{0}", int(homeBuild->Category()));
        if (homeBuild->Data()) state.buildInstanceId = homeBuild->Data()->id;
        state.OnClick = {homeBuild, &HomeBuild::OnPopGetClick};
        state.OnTimeComplete = {this, &BuildingController::OnBuildingTimeComplete};
        state.OnUnlockTips = {this, &BuildingController::OnUnlockTips};
        state.MarkFunctionUnLocked = {this, &BuildingController::MarkBuildFunctionUnlocked};
        state.SetHomeBuild(homeBuild);
        follow(&state, Ref<Node>(&homeBuild->node()), bubbleOffset);
        homeBuild->SetBuildState();
        state.node().setLocalPosition(outOfView);
      }};
}

void BuildingController::CreateBuildAddBtn(HomeBuild& build) {
  auto flag = viewManager->CreateView<HomeBuildState>();
  flag->parent = BuildStatesNode;
  flag->onComplete = {
      this, [this, build = Ref<HomeBuild>(&build)](HomeBuildState& state) {
        state.SetHomeBuild(build);
        state.CreateBtnCb = {this, &BuildingController::SelectBuilding};
        follow(&state, Ref<Node>(&build->node()), bubbleOffset);
        build->unlockFlag = &state.node();
        state.node().setLocalPosition(outOfView);
      }};
}

Ref<HomeSceneSetting> BuildingController::settings() {
  if (!_settings) {
    auto found = all<HomeSceneSetting>();
    if (!found.empty()) _settings = found.first();
  }
  return _settings;
}

Ref<HomeBuild> BuildingController::FindBuildScript(int category) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) {
    return each->Config && int(each->Category()) == category;
  });
}

Ref<Node> BuildingController::FindBuild(int category) const {
  auto build = FindBuildScript(category);
  return build ? Ref<Node>(&build->node()) : nullptr;
}

Ref<Node> BuildingController::FindBuildState(int category) const {
  auto build = FindBuildScript(category);
  return build && build->buildState ? build->buildState->root() : nullptr;
}

bool BuildingController::BringIntoView(int category) {
  auto build = FindBuild(category);
  if (!build || !controllCamera) return false;
  if (!isFocusOn) {
    FocusOutBuilding();
    return false;
  }
  constexpr float margin = 0.15f;  // of the screen
  auto camera = controllCamera->component<Camera>();
  Vec2 seen = Vec2(camera->toScreen(build->position())) / camera->pixelSize();
  if (glm::clamp(seen, margin, 1 - margin) == seen) return true;

  Vec3 from = controllCamera->position(), view = controllCamera->forward();
  Vec3 to = build->position() + view * ((from.y - build->position().y) / view.y);
  if (auto drag = controllCamera->component<HomeCameraDrag>())
    to = glm::clamp(to, drag->lowest, drag->highest);
  if (glm::distance(from, to) < 1) return true;  // the base ends here
  moveTo(controllCamera, to, settings()->duration);
  return false;
}

Ref<HomeBuild> BuildingController::findByRecord(int id) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) { return each->Data() && each->Data()->id == id; });
}

// Changed records

void BuildingController::OnBuildAddNew(NotifyArg& arg) { OnBuildDaoUpdate(arg.Params.to<Ref<DAOBuild>>()); }

void BuildingController::OnBuildUpdate(NotifyArg& arg) {
  auto record = arg.Params.to<Ref<DAOBuild>>();
  if (!record) return;
  OnBuildDaoUpdate(record);
  bool isSpedUp = speedBuildingPopUp && speedBuildingPopUp->Subject() == record->id;
  if (isSpedUp && record->status == NORMAL) closeSpeedUp();
}

void BuildingController::OnBuildDaoUpdate(const Ref<DAOBuild>& told) {
  int index = 0;
  auto record = told ? buildingModel->FindBuild(told->id, index) : nullptr;
  if (!record) return;  // removed since
  if (activeBuild && activeBuild->id == record->id) UpdateSpeedBuildingPopUp(record);

  auto kind = GameConfigMgr::Instance()->FindBuild(record->configId);
  auto build = findByRecord(record->id);
  if (!build) build = findPlaceFor(*record);
  if (!build) {
    if (record->status == CAN_BUILD) CreateHomeBuild(kind, record);
    return;
  }
  bool isBack = !build->Config;  // after it was torn down
  build->Config = kind;
  if (auto* place = isBack && layout_ ? layout_->FindPlace(kind, *record).node : nullptr)
    build->BuildType = place->NodeType;
  build->Data(record);
  if (isBack) CreateHomeBuildState(build, record);

  auto menu = viewManager->FindView<HomePopMenu>();
  if (menu && menu->Build == build) menu->RefreshPopMenuButton();
  if (buildPopup && selectHomeBuild == build) RefreshSpeedPanel();
}

/// The guild house offers more to the member of a clan.
void BuildingController::refreshPopMenu() {
  if (auto menu = viewManager->FindView<HomePopMenu>()) menu->RefreshPopMenuButton();
}

/// Ruins that were left by another building.
Ref<HomeBuild> BuildingController::findPlaceFor(const DAOBuild& record) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) {
    return !each->Data() && !each->Config && each->Position == record.pos;
  });
}

void BuildingController::OnBuildDelete(NotifyArg& arg) {
  auto record = arg.Params.to<Ref<DAOBuild>>();
  auto build = record ? findByRecord(record->id) : nullptr;
  if (!build) return;
  if (auto bubble = std::exchange(build->buildState, nullptr)) {
    if (bubble->buildingUIName) viewManager->CloseView(bubble->buildingUIName);
    viewManager->CloseView(bubble);
  }
  if (buildPopup && selectHomeBuild == build) viewManager->CloseView(buildPopup);
  build->DestroyBuild();
  FocusOutBuilding();
}

/// More or less money: other buildings can be upgraded now.
void BuildingController::UpdateBuildingState() {
  for (const Ref<HomeBuild>& build : homeBuilds) {
    if (build->buildState) build->buildState->Show();
    build->SetBuildState();
  }
}

void BuildingController::OnBuildingTimeComplete(int buildId) {
  notifier->SendNotify(GameNotifyIds::C2S_UPDATE_BUILDING, buildId);
}

void BuildingController::OnBuildingComplete(HomeBuild& build) {
  if (build.Data()) ShowHomeBuildingTips(build, BuildTipsType::LEVEL_UP);
}

// Red dots

Task<> BuildingController::RedDotNumInit() {
  co_await seconds(dotsAfter);
  for (BUILD_CATEGORY each : {CASTLE, ALTAR, ACHIEVEMENT, MAIL, BLACKSMITH, IRON, ARENA})
    RefreshBuildRedDot(int(each));
}

/// A building at rest shows what waits in it. `always` also tells of one that is being built.
void BuildingController::showRedDot(BUILD_CATEGORY category, int count, bool always) {
  auto build = FindBuildScript(int(category));
  auto bubble = build ? build->buildState : nullptr;
  if (bubble && bubble->buildingUIName && (always || bubble->Status() == NORMAL))
    bubble->buildingUIName->SetRedHotState(count);
}

void BuildingController::RefreshBuildRedDot(int building) {
  switch (BUILD_CATEGORY(building)) {
    case CASTLE:
      return UpdateCastleBuildRedDot();
    case ALTAR:
      return UpdateAltarBuildRedDot();
    case IRON:
      return UpdateWorkerNum();
    case ACHIEVEMENT:
      return showRedDot(ACHIEVEMENT, mvc->Find<AchievementModel>()->redDotCount());
    case MAIL:
      return UpdateMailRedDot();
    case ARENA:
      return showRedDot(ARENA, mvc->Find<ArenaModel>()->RedDotCount());
    case BLACKSMITH:
      return showRedDot(BLACKSMITH, mvc->Find<EquipmentModel>()->RedDotCount());
    default:
      return;
  }
}

void BuildingController::UpdateCastleBuildRedDot() {
  auto row = buildingModel->CastleRow();
  bool freePlace = row && accountModel->GameAccount->heros.size() < row->heroSlots;
  showRedDot(CASTLE, int(freePlace) + mvc->Find<EquipmentModel>()->RedDotCount());
}

void BuildingController::UpdateMailRedDot() { showRedDot(MAIL, mvc->Find<MailModel>()->redDotCount()); }

void BuildingController::UpdateAltarBuildRedDot() {
  showRedDot(ALTAR, mvc->Find<WishingLotteryModel>()->RedDotCount());
}

void BuildingController::UpdateWorkerNum() { showRedDot(IRON, buildingModel->IdleWorkers() > 0); }

}  // namespace Kiv::Controllers
