/*
 * Fills the home scene with a building for each stored record and keeps them matched as records
 * are added, changed or deleted. Startup loads the layout, then every placed record gets its
 * container and HomeBuild at once, while model, light map, name and bubble follow through a
 * coroutine and view callbacks. The homeBuilds list is what lookups, updates and refreshes walk. A
 * deleted building stays in it as ruins that a later record for the same position can take over.
 * Since views arrive late, their callbacks check again whether the building still has its config
 * and record.
 */
#include "features/home/BuildingController.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/HomePopMenu.h"
#include "features/home/SpeedBuildingPopUp.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "ui/widgets/Anchors.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::Controllers::BuildingController, (), ())
ENGINE_PROPERTIES(Kiv::Controllers::BuildingController, ((isFocusOn, setFocusOn), (isFocusOut, setFocusOut)))

namespace Kiv::Controllers {

using enum BUILD_CATEGORY;
using enum BUILD_STATUS;
using LumoSDK::Mvc::UILayerName;

namespace {

constexpr NotifyId showBuilding{"SHOW_BUILDING"};  // of jump points, whose first number is its kind
constexpr const char* layoutAddress = "SceneLayout/home";
constexpr float ruinsHeight = 3;
constexpr Vec3 tilt{1};  // degrees; models and lightmaps are made for it
constexpr Vec2 nameOffset{0, -35}, bubbleOffset{0, 70};
constexpr Vec3 outOfView{1000};  // until its anchor has placed it

// Names and bubbles follow the same container with different offsets, y -35 and y 70, so they stay
// 105 apart however the camera moves.
void follow(MVCViewBase& view, const HomeBuild& build, Vec2 offset) {
  auto anchor = view.node().add<SceneObjectUIAnchor>();
  anchor->SceneCanvas = &Rect::of(view.node()).canvas()->root();
  anchor->FollowSceneObject = build.Container();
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
      .AddNotify(S2C_COIN_MODIFY, {this, &Self::OnMoneyChange})
      .AddNotify(S2C_SYNC_MISSION, {this, &Self::UpdateBuildingState})
      .AddNotify(S2C_COLLECT_RESOURCE, {this, &Self::OnCollectResource})
      .AddNotify(REFRESH_PANEL, {this, &Self::RefreshSpeedPanel})
      .AddNotify(REDDOT_ACHEIEVEMENT, {this, &Self::AcheievementAddNewFunction})
      .AddNotify(REDDOT_MAIL, {this, &Self::MailAddNewFunction})
      .AddNotify(REDDOT_HEROSLOTS, {this, &Self::RefreshAltarBuildRedDot})
      .AddNotify(REDDOT_CASTLE, {this, &Self::RefreshCastleBuildRedDot})
      .AddNotify(REDDOT_BLACKSMITH, {this, &Self::EquipAddNewFunction})
      .AddNotify(REFRESH_REDDOT, {this, &Self::RefreshBuildRedDot})
      .AddNotify(FOCUSOUTBUILD, {this, &Self::FocusOutBuild})
      .AddNotify(UPDATE_CLANDATA, {this, &Self::refreshPopMenu})
      .AddNotify(C2C_FUNCTIONS_UNLOCKED, {this, &Self::refreshPopMenu})
      .AddNotify(REFRESH_MINEPANEL, {this, &Self::RefreshMinePanel})
      .AddNotify(SHOW_REWARD_EXRACT_ITEM, {this, &Self::ShowGetEquipExtractItem})
      .AddNotify(SHOW_EQUIP_EXTRACT, {this, &Self::GotoEquipExtract})
      .AddNotify(showBuilding, {this, &Self::jumpTo});
  // Startup goes through buildingModel, so the models are looked up before the controller signs up
  // for it.
  AddStartup(*mvc.lock(), this);
  SetBuildStateNodes();
}

void BuildingController::OnRemove() {
  if (BuildStatesNode) destroy(BuildStatesNode);
}

// Must have run before the first name or bubble is requested, because both take BuildStatesNode as
// their parent. Another call changes nothing.
void BuildingController::SetBuildStateNodes() {
  if (BuildStatesNode) return;
  BuildStatesNode = Node::create("BuildStates", viewManager->GetLayer(UILayerName::SceneLayer).get());
  BuildStatesNode->layer = BuildStatesNode->parent()->layer;
  Rect::of(*BuildStatesNode).stretch();
}

// The scene

Task<> BuildingController::Startup() {
  // The buildings have to be in homeBuilds before the wait below, which would otherwise find an
  // empty list and wait for nothing. A null entry counts as ready there, so it cannot block the
  // start.
  co_await InitBuilding();
  CameraAddDrag();
  co_await until([this] {
    return homeBuilds.all([](const Ref<HomeBuild>& build) { return !build || build->IsReady(); });
  });
  // Red dots are counted once the buildings are ready, and the count ends with this controller.
  start(RedDotNumInit(), EndWith{this});
}

Task<> BuildingController::InitBuilding() {
  auto layout = co_await catalogue().load<SceneInfo>(layoutAddress);
  // Without a layout nothing is placed, and layout_ stays null. InitCanBuildingRuins and
  // NewBuildSetLightNode test for that and then do nothing.
  if (!layout) co_return;
  layout_ = make<HomeLayout>(layout);
  // May be null if the scene has no such node; FocusOnBuilding and BringIntoView give up in that
  // case.
  controllCamera = findNode(layout_->CameraName());
  InitFeatureBuild();
  InitResourceBuild();
}

void BuildingController::InitFeatureBuild() {
  for (const Ref<DAOBuild>& record : buildingModel->FindBuildByPositionType(BUILD_POSITION_TYPE::SPECIFY))
    place(record);
}

void BuildingController::InitResourceBuild() {
  for (const Ref<DAOBuild>& record : buildingModel->FindBuildByPositionType(BUILD_POSITION_TYPE::ANYWHERE))
    AddResourceBuild(record);
}

void BuildingController::InitCanBuildingRuins(const Ref<DAOBuild>& dAOBuild) {
  if (layout_) place(dAOBuild);  // else it comes with all others
}

void BuildingController::InitBlackMarket() {
  // This node gets no HomeBuild and is not in homeBuilds, so FindBuild and the record updates do
  // not know it.
  if (blackMarketNode) Node::create(blackMarketNode->Address)->layer = GameConstants::LAYER_BUILD();
}

// Needs layout_: InitBuilding sets it before placing anything, and InitCanBuildingRuins asks for
// it first. The layout chooses the model, and that model together with the config id chooses the
// light.
void BuildingController::place(const Ref<DAOBuild>& record) {
  auto kind = GameConfigMgr::Instance()->FindBuild(record->configId);
  BuildingPlace found = layout_->FindPlace(kind, *record);
  CreateHomeBuild(
      found.model, transform(), kind, record, found.node, layout_->FindLight(record->configId, found.model));
}

void BuildingController::CreateHomeBuild(
    const std::string& assetName, const Ref<Node>& parent, const Ref<ConfigBuild>& config,
    const Ref<DAOBuild>& build, const SceneNode& posNode, const SceneNode& lightNode) {
  // An empty address means there is nothing to place. The record is then left without a HomeBuild,
  // and lookups by category or id return null for it.
  if (posNode.Address.empty()) return logError(assetName + " 资源不存在");
  // The child count makes the name: with 12 children in the scene, a model "farm" becomes
  // "farm_12".
  auto container = Node::create(format("{0}_{1}", assetName, parent->childCount()));
  container->layer = GameConstants::LAYER_BUILD();
  Vec3 position = posNode.Position;
  // Level 0 is shown as ruins, at a height of their own: a place at (4, 0, 7) becomes (4, 3, 7).
  // Without a record the layout's height stays.
  if (build && build->level == 0) position.y = ruinsHeight;
  container->setLocal({position, euler(tilt), Vec3(1)});

  // A FEATURE place is fixed and gets position 0. Any other keeps the layout's index, which
  // findRuinsFor later compares with the position in a record.
  bool isFixed = posNode.NodeType == NodeType::FEATURE;
  // Added before its model is loaded, so that Startup waits for it and an early record update
  // already finds it.
  auto homeBuild = homeBuilds.add(container->add<HomeBuild>());
  homeBuild->Container(container);
  homeBuild->Config = config;
  homeBuild->BuildType = posNode.NodeType;
  homeBuild->BuildPositionType = isFixed ? BUILD_POSITION_TYPE::SPECIFY : BUILD_POSITION_TYPE::ANYWHERE;
  homeBuild->Position = isFixed ? 0 : posNode.Index;
  // The callbacks are set before the model load starts and before Data hands over the record, so
  // that neither step can meet an unset one.
  homeBuild->OnSelect = {this, &BuildingController::SelectBuilding};
  homeBuild->OnSpeedPopup = {this, [this](const Ref<DAOBuild>& record) { ShowBuildingBoostMenu(record); }};
  homeBuild->OnShowCreator = {this, &BuildingController::ShowBuildingCreateFlag};
  homeBuild->OnGet = {this, &BuildingController::CollectResources};
  homeBuild->CreateBuildStateCb = {this, &BuildingController::CreateBuildAddBtn};
  homeBuild->BuildCompleteCb = {this, &BuildingController::OnBuildingComplete};
  homeBuild->SetLightMap = {this, &BuildingController::NewBuildSetLightNode};

  // Tied to the building, not to this controller, which is why the coroutine checks for the
  // controller itself after loading.
  start(showFirstModel(homeBuild, assetName, lightNode), EndWith{homeBuild});
  homeBuild->Data(build);
  // Name and bubble belong to a record; an empty place gets neither.
  if (build) CreateHomeBuildState(homeBuild, build);
}

// Light

Task<> BuildingController::showFirstModel(
    Ref<HomeBuild> homeBuild, std::string assetName, SceneNode lightNode) {
  Weak<BuildingController> self = this;  // a logout may end him before the building
  if (!co_await homeBuild->LoadModel(assetName) || !self) co_return;
  // The renderers can be gathered only now, as they come with the loaded model.
  List<Ref<Node>> parts;
  GetAllChildrens(homeBuild->Model(), parts);
  List<Ref<Renderer>> renderers;
  for (const Ref<Node>& part : parts)
    if (auto renderer = part->component<Renderer>()) renderers.add(renderer);
  SetLightNode(homeBuild->Container(), renderers, lightNode);
}

/// As far as they are shown and are no effects.
void BuildingController::GetAllChildrens(const Ref<Node>& node, List<Ref<Node>>& found) {
  // Goes depth first, parent before children: a root with children B (holding B1) and C gives
  // root, B, B1, C. SetLightNode pairs renderers with light entries by this order, so changing it
  // would put light maps on the wrong parts. The start node is taken unchecked, and a skipped
  // child takes its whole subtree with it.
  found.add(node);
  for (const Ref<Node>& child : node->children())
    if (child->active() && child->tag != "BuildingEffect") GetAllChildrens(child, found);
}

// Serves the models a building loads after its first one, through its SetLightMap callback. The
// light is looked up anew because it depends on the shape.
void BuildingController::NewBuildSetLightNode(
    int configId, const std::string& shape, const List<Ref<Renderer>>& renders, const Ref<Node>& go, int) {
  if (layout_) SetLightNode(go, renders, layout_->FindLight(configId, shape));
}

Ref<HomeBuild> BuildingController::SetLightNode(
    const Ref<Node>& go, const List<Ref<Renderer>>& renders, const SceneNode& lightNode) {
  // Pairs by index up to the shorter list: with 5 renderers and 3 light entries the last two
  // renderers keep what they had, and without entries nothing changes.
  for (int i = 0; i < std::min(renders.size(), lightNode.LightNodes.size()); ++i) {
    renders[i]->lightmapIndex = lightNode.LightNodes[i].lightmapIndex;
    renders[i]->lightmapOffset = lightNode.LightNodes[i].lightmapOffsetScale;
  }
  return go->component<HomeBuild>();
}

// What floats over a building: first its name, then the bubble that knows it

void BuildingController::CreateHomeBuildState(const Ref<HomeBuild>& homeBuild, const Ref<DAOBuild>&) {
  auto request = viewManager->CreateView<BuildingUIName>();
  request->parent = BuildStatesNode;
  request->onComplete = {this, [this, homeBuild](BuildingUIName& name) { onNameCreated(homeBuild, name); }};
}

void BuildingController::onNameCreated(const Ref<HomeBuild>& homeBuild, BuildingUIName& name) {
  // A building torn down while its name was loading has lost its config, so the name is closed and
  // no bubble is requested.
  if (!homeBuild || !homeBuild->Config) return viewManager->CloseView(name);
  name.SetName(homeBuild->Config->name);
  name.SetNamePos(int(homeBuild->Category()));
  name.SetRedHotState(0);
  // A tap on the name is handled like one on the building itself.
  OnTap(Ref<Node>(&name.node()), {homeBuild, &HomeBuild::OnPointerClick});
  name.node().add<MovesBase>();
  follow(name, *homeBuild, nameOffset);

  auto request = viewManager->CreateView<HomeBuildState>();
  request->parent = BuildStatesNode;
  request->onComplete = {
      this, [this, homeBuild, name = Ref(&name)](HomeBuildState& bubble) {
        onBubbleCreated(homeBuild, name, bubble);
      }};
}

void BuildingController::onBubbleCreated(
    const Ref<HomeBuild>& homeBuild, const Ref<BuildingUIName>& name, HomeBuildState& bubble) {
  // Until buildState is set below, OnBuildDelete cannot reach these two views, so they have to be
  // closed here.
  if (!homeBuild || !homeBuild->Data()) {  // torn down meanwhile
    viewManager->CloseView(name);
    return viewManager->CloseView(bubble);
  }
  homeBuild->buildState = &bubble;
  bubble.buildingUIName = name;
  bubble.node().name = format("HomeBuildState_{0}", int(homeBuild->Category()));
  bubble.buildInstanceId = homeBuild->Data()->id;
  bubble.OnClick = {homeBuild, &HomeBuild::OnPopGetClick};
  bubble.OnTimeComplete = {this, &BuildingController::OnBuildingTimeComplete};
  bubble.OnUnlockTips = {this, &BuildingController::OnUnlockTips};
  bubble.MarkFunctionUnLocked = {this, &BuildingController::MarkBuildFunctionUnlocked};
  bubble.SetHomeBuild(homeBuild);
  follow(bubble, *homeBuild, bubbleOffset);
  // Comes after buildState and the callbacks are set, so that the state can be shown in the
  // bubble.
  homeBuild->SetBuildState();
  bubble.node().setLocalPosition(outOfView);
}

// The flag uses the same view class as the bubble but has no name and is kept in unlockFlag, so a
// building can hold both, and ShowBuildingStates treats them by different rules.
void BuildingController::CreateBuildAddBtn(HomeBuild& build) {
  auto request = viewManager->CreateView<HomeBuildState>();
  request->parent = BuildStatesNode;
  request->onComplete = {
      this, [this, build = Ref(&build)](HomeBuildState& flag) { onFlagCreated(build, flag); }};
}

void BuildingController::onFlagCreated(const Ref<HomeBuild>& homeBuild, HomeBuildState& flag) {
  homeBuild->unlockFlag = flag.root();
  flag.SetHomeBuild(homeBuild);
  flag.CreateBtnCb = {this, &BuildingController::SelectBuilding};
  follow(flag, *homeBuild, bubbleOffset);
  flag.node().setLocalPosition(outOfView);
}

// Finding things

Ref<Node> BuildingController::transform() const {
  return &Mgr::MVCSceneMgr::Instance()->CurrentScene->node();
}

// Searches again on each call until a setting exists, then keeps it. Before that the result is
// null.
Ref<HomeSceneSetting> BuildingController::settings() {
  if (!_settings) {
    auto found = all<HomeSceneSetting>();
    if (!found.empty()) _settings = found.first();
  }
  return _settings;
}

// Torn down buildings have no config and are passed over. If several buildings share a category,
// the first in the list is returned.
Ref<HomeBuild> BuildingController::FindBuildScript(int category) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) {
    return each->Config && int(each->Category()) == category;
  });
}

Ref<Node> BuildingController::FindBuild(int category) const {
  auto build = FindBuildScript(category);
  return build ? Ref<Node>(&build->node()) : nullptr;
}

// Also null while the building's bubble is still on its way.
Ref<Node> BuildingController::FindBuildState(int category) const {
  auto build = FindBuildScript(category);
  return build && build->buildState ? build->buildState->root() : nullptr;
}

Ref<HomeBuild> BuildingController::findByRecord(int id) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) { return each->Data() && each->Data()->id == id; });
}

// Changed records

void BuildingController::OnBuildAddNew(NotifyArg& arg) {
  OnBuildDaoUpdate(arg.Params.to<Ref<DAOBuild>>(), true);
}

void BuildingController::OnBuildUpdate(NotifyArg& arg) {
  auto record = arg.Params.to<Ref<DAOBuild>>();
  if (!record) return;
  OnBuildDaoUpdate(record, false);
  // The pop-up closes only if it belongs to this very record and the record is back to NORMAL;
  // changes to other buildings leave it open.
  bool isSpedUp = speedBuildingPopUp && speedBuildingPopUp->Subject() == record->id;
  if (isSpedUp && record->status == NORMAL) closeSpeedUp();
}

// Serves new and changed records alike, since it finds out itself what exists. The building is
// sought by record id, then among ruins at the same position. If both fail, a new one is placed
// for CAN_BUILD, and other states are ignored.
void BuildingController::OnBuildDaoUpdate(const Ref<DAOBuild>& data, bool) {
  int index = 0;
  // The notice is used for its id; the record itself is read from the model, so a notice that
  // arrives after the removal does nothing.
  auto record = data ? buildingModel->FindBuild(data->id, index) : nullptr;
  if (!record) return;  // removed since
  if (activeBuild && activeBuild->id == record->id) UpdateSpeedBuildingPopUp(record);

  auto kind = GameConfigMgr::Instance()->FindBuild(record->configId);
  auto build = findByRecord(record->id);
  if (!build) build = findRuinsFor(*record);
  if (!build) {
    if (record->status == CAN_BUILD) InitCanBuildingRuins(record);
    return;
  }
  // Has to be read before Config is set in the next step, which would hide that the building was
  // gone.
  bool isBack = !build->Config;  // after it was torn down
  build->Config = kind;
  if (isBack) build->BuildType = layout_->FindPlace(kind, *record).node.NodeType;
  build->Data(record);
  // Deletion closed the old name and bubble, so a returning building needs new ones. Data is set
  // first because onBubbleCreated drops the views of a building without a record.
  if (isBack) CreateHomeBuildState(build, record);

  auto menu = viewManager->FindView<HomePopMenu>();
  if (menu && menu->Build == build) menu->RefreshPopMenuButton();
  if (buildPopup && selectHomeBuild == build) RefreshSpeedPanel();
}

/// Ruins that were left by another building.
Ref<HomeBuild> BuildingController::findRuinsFor(const DAOBuild& record) const {
  return homeBuilds.find([&](const Ref<HomeBuild>& each) {
    return !each->Data() && !each->Config && each->Position == record.pos;
  });
}

void BuildingController::OnBuildDelete(NotifyArg& arg) {
  auto record = arg.Params.to<Ref<DAOBuild>>();
  auto build = record ? findByRecord(record->id) : nullptr;
  if (!build) return;
  // Cleared before the views are closed, so that nothing can reach a closed bubble through the
  // building.
  if (auto bubble = std::exchange(build->buildState, nullptr)) {
    if (bubble->buildingUIName) viewManager->CloseView(bubble->buildingUIName);
    viewManager->CloseView(bubble);
  }
  if (buildPopup && selectHomeBuild == build) viewManager->CloseView(buildPopup);
  // The entry stays in homeBuilds, where findRuinsFor can find it for the next record.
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

// Changes no record here. It reports that the time is up, and the new status comes in through
// OnBuildUpdate.
void BuildingController::OnBuildingTimeComplete(int buildId) {
  notifier->SendNotify(GameNotifyIds::C2S_UPDATE_BUILDING, buildId);
}

// The message needs the record's level, and the record may be gone by the time the building is
// finished.
void BuildingController::OnBuildingComplete(HomeBuild& build) {
  if (build.Data()) ShowHomeBuildingTips(build, BuildTipsType::LEVEL_UP);
}

}  // namespace Kiv::Controllers
