/*
 * Turns a building's record into what stands on its place. `Data` is the way in: it looks up the
 * level row, lets `changeTo` compare the new status with the last one, and then hands time, level
 * and status to the bubble. Models arrive through coroutines that overlap, so the `wish` number of
 * a slot decides which load may still put its model in place. `Container` has to be set before the
 * first record, since models, effects and the tap collider hang on that node.
 */
#include "features/home/HomeBuild.h"

#include "assets/CommonEffectMgr.h"
#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomeCamera.h"
#include "framework/kits/Pointers.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::UI::HomeBuild, (engine::Component), (Config, Position))

namespace Kiv::UI {

using enum BUILD_STATUS;

namespace {

constexpr const char* emptyPlace = "Ruins_02_p";
constexpr float sunken = -20, sinkingTime = 2;

/// Counts a task as long as it runs.
struct Count {
  int& number;
  explicit Count(int& number) : number(number) { ++number; }
  ~Count() { --number; }
};

}  // namespace

void HomeBuild::Container(const Ref<Node>& container) {
  container_ = container;
  // `takeCollider` writes into this box without a check, so it must exist before a model arrives.
  container->componentOrAdd<BoxCollider>();
  container->componentOrAdd<MovesBase>();
  container->componentOrAdd<ModelPointer>()->OnClick = {this, &HomeBuild::tapModel};
}

// What the record says

void HomeBuild::Data(const Ref<DAOBuild>& record) {
  currLvl = nullptr;
  data = record;
  if (!data) return;
  currLvl = BuildingRules::LevelRow(Config, data->level);
  // `changeTo` reads `currentStatus` as the status before this record, so the new one is stored
  // only afterwards. BUILDING followed by NORMAL plays the finish; the same NORMAL record given
  // again changes no model.
  changeTo(data->status);
  currentStatus = data->status;
  SetBuildState();
}

void HomeBuild::changeTo(BUILD_STATUS status) {
  int kind = int(Category()), type = Config ? int(Config->type) : 0;
  if (status == CAN_BUILD) {
    ShowHomeModel(emptyPlace, false, kind, type);
    removeSite();
  } else if (status == BUILDING) {
    HideFlag();
    if (currLvl) ShowHomeModel(currLvl->shape, false, kind, type);
    if (auto next = BuildingRules::NextRow(Config, data->level)) ShowHomeBuilding(next->buildingShape);
    if (buildState) buildState->buildInstanceId = data->id;
  } else if (status == NORMAL) {
    if (currentStatus == CAN_BUILD || currentStatus == BUILDING) {
      if (currLvl) ShowHomeModel(currLvl->shape, true, kind, type);
      removeSite();
    } else if (currentStatus == LOCK_ACTIVE) {
      if (buildState) {
        buildState->StopLockActive();
        buildState->PlayLockBreakEffect();
      }
      CommonEffectMgr::Instance()->Play("Effect/ui-build-001", container_, Vec3(0));
    }
  }
}

void HomeBuild::SetBuildState() {
  if (!buildState || !data) return;
  buildState->CompleteAt(data->timeAt);
  buildState->UpdateStatus(int(Category()), data->level, data->status);
}

/// The record changes a little before the building is told of it.
bool HomeBuild::IsFinishing() const {
  return finishing_ > 0 || (data && data->status == NORMAL && currentStatus == BUILDING);
}

bool HomeBuild::CanGet() const { return buildState && buildState->ProduceValue > 0; }

// Models

Task<bool> HomeBuild::load(Slot* slot, std::string asset) {
  // Held in the coroutine's frame, so `IsReady` stays false during the wait and the count falls
  // again however the load ends.
  Count count(loading_);
  // The number is taken before the wait. If one load gets 1 and a second gets 2 meanwhile, the
  // first finds 2 on its return, leaves the slot alone and yields false, whichever of them arrives
  // first.
  int wish = ++slot->wish;
  auto model = co_await catalogue().load<Template>("SceneData/home/" + asset);
  if (wish == slot->wish && model) {
    // The old model goes only when the new one is at hand: the place does not stand empty during a
    // load, and a missing asset leaves it as it was.
    if (slot->node) destroy(slot->node);
    slot->node = model->instantiate(container_.get());
    slot->node->setLocalPosition(Vec3(0));
    slot->name = asset;
  } else if (!model) {
    logError("the model of a building is missing: [" + asset + "]");
  }
  co_return model&& wish == slot->wish;
}

Task<bool> HomeBuild::LoadModel(std::string asset) {
  bool isShown = co_await load(&model_, asset);
  if (isShown) takeCollider(model_.node);
  co_return isShown;
}

void HomeBuild::ShowHomeModel(const std::string& asset, bool showNewEffect, int configId, int type) {
  start(showModel(asset, showNewEffect, configId, type), EndWith{this});
}

// Takes the name by value, because the coroutine can outlive the string its caller passed.
Task<> HomeBuild::showModel(std::string asset, bool showNewEffect, int configId, int type) {
  std::optional<Count> finishing;
  // Counted before the load, so that `IsFinishing` holds from here until `playFinish` has made its
  // callback.
  if (showNewEffect) finishing.emplace(finishing_);
  if (asset == model_.name) {
    ++model_.wish;  // an older wish counts no more
  } else if (co_await LoadModel(asset)) {
    SetLightMap(configId, asset, model_.node->componentsBelow<Renderer>(), model_.node, type);
  }
  // Runs even if the model was already there or could not be loaded, so `BuildCompleteCb` does not
  // depend on the asset.
  if (showNewEffect) co_await playFinish();
}

// Copies the model's box to the container, where the click handler sits, and switches the model's
// own box off so that it does not catch the tap instead. A model without a box leaves the former
// one in use.
void HomeBuild::takeCollider(const Ref<Node>& model) {
  auto shape = model->componentBelow<BoxCollider>();
  if (!shape) return logError("this build no add BoxConllider:" + model->name);
  auto own = container_->component<BoxCollider>();
  own->center = shape->center;
  own->size = shape->size;
  shape->setEnabled(false);
}

Task<> HomeBuild::playFinish() {
  std::string effect = Category() == BUILD_CATEGORY::CASTLE ? "Effect/ui-build-002" : "Effect/ui-build-001";
  co_await CommonEffectMgr::Instance()->Play(effect, container_, Vec3(0));
  BuildCompleteCb(*this);
}

void HomeBuild::ShowHomeBuilding(const std::string& asset) {
  if (asset != site_.name) start(showSite(asset), EndWith{this});
}

Task<> HomeBuild::showSite(std::string asset) {
  if (!co_await load(&site_, asset)) co_return;
  if (auto shape = site_.node->componentBelow<BoxCollider>()) shape->setEnabled(false);
}

void HomeBuild::removeSite() {
  // A site still being loaded now finds a newer number and cannot appear after its removal.
  ++site_.wish;
  if (site_.node) destroy(site_.node);
  site_.node = nullptr;
  site_.name.clear();
}

/// The place is free at once; what stood there is still on its way.
void HomeBuild::DestroyBuild() {
  // Kept before `Data(nullptr)` lets go of it: `Source` names the old record until the effect is
  // over.
  removed_ = data;
  Data(nullptr);
  removeSite();
  Config = nullptr;
  BuildType = NodeType::NONE;
  currentStatus = NORMAL;
  ++model_.wish;
  // `showModel` skips a name that already stands, so without this the same shape could not be
  // loaded again.
  model_.name.clear();
  // The node leaves the slot and belongs to the coroutine, so a new building can move in while the
  // old one sinks.
  start(PlayDestroy(std::exchange(model_.node, nullptr)), EndWith{this});
}

Task<> HomeBuild::PlayDestroy(Ref<Node> model) {
  // The sinking is not waited for. It runs beside the effect, and the end of the effect decides
  // when the node is destroyed.
  if (model) moveTo(model, Axis::Y, sunken, sinkingTime, Place::Local);
  co_await CommonEffectMgr::Instance()->Play("Effect/Skill/ui-destroy-001", container_, Vec3(0));
  if (model) destroy(model);
  removed_ = nullptr;
  // A new record may have come during the effect, and ruins would then take the place of its
  // model.
  if (!data) ShowHomeModel("ruins", false, int(BUILD_CATEGORY::NONE), int(BUILD_TYPE::RESOURCE));
}

// The outline

void AddOutLine(Node& node, Highlighter::Mode mode) {
  auto outline = node.componentOrAdd<Highlighter>();
  outline->gradient.colors = List<Gradient::ColorKey>::filled(7, {1, Color(1)});
  outline->gradient.alphas = List<Gradient::AlphaKey>::filled(2, {1, 1});
  outline->mode = mode;
  outline->setEnabled(false);
}

void HomeBuild::CreateBuildOutLine(const Ref<Node>& obj) { AddOutLine(*obj, Highlighter::Mode::Tweened); }

// Taps

void HomeBuild::tapModel() {
  // The sound belongs to the tap on the model; the upgrade arrow goes straight to
  // `OnPointerClick`.
  if (data) UI::PlayTap();
  OnPointerClick();
}

void HomeBuild::OnPointerClick() {
  if (data) OnSelect(*this);
}

void HomeBuild::OnPopGetClick() {
  if (!data || !buildState) return;
  BUILD_STATUS status = buildState->Status();
  if (status == BUILDING)
    OnSpeedPopup(data);
  else if (status == NORMAL && Config && Config->type == BUILD_TYPE::RESOURCE)
    OnGet(*this);
  else
    OnSelect(*this);
}

void HomeBuild::ShowFlag() {
  if (std::exchange(flagShown, true) || !unlockFlag) return;
  unlockFlag->setActive(true);
}

void HomeBuild::HideFlag() {
  if (std::exchange(flagShown, false) && unlockFlag) unlockFlag->setActive(false);
}

}  // namespace Kiv::UI
