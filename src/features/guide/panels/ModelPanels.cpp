/*
 * Points the guide at a building or a fighter in the world. Action() finds the target, puts what
 * must be tapped on a layer of its own and calls raise(), which adds a camera for that layer above
 * the dimmed screen. A tap first lowers the target again, then completes the step; Clear() lowers
 * it too when the step ends in another way. The hold on the target, kept by the base panel, tells
 * both paths whether there is still something to lower.
 */
#include "features/guide/panels/ModelPanels.h"

#include "battle/actors/AvatarView.h"
#include "battle/playback/BattleModel.h"
#include "core/GameConstants.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::Battle3 {

// param1 of 1 means the host's side and any other value the rival's; param2 is the slot. A dead
// fighter in that slot is passed over, so the result can be null during a battle too.
Ref<AvatarInfo> FindGuidedAvatar(const MVCContext& mvc, const ConfigNewbieGuideScriptStep& step) {
  constexpr int ownSide = 1;
  auto battle = mvc.Find<BattleModel>();
  if (!battle) return {};
  auto side = step.param1 == ownSide ? battle->hostAvatars() : battle->rivalAvatars();
  return side.find([&](const Ref<AvatarInfo>& each) {
    return each->slot->slot == step.param2 && each->isAlive();
  });
}

}  // namespace Kiv::Battle3

namespace Kiv::UI {
namespace {

constexpr int overEverything = 99;
constexpr float unitsPerWorldUnit = 100;

/// Looks wherever the main camera does, also while that moves or zooms.
class CameraTwin : public Camera {
 protected:
  // Copies once at creation, so the first picture does not use default lens values. Position and
  // angle need no copy, because the node hangs below the main camera's node.
  void onCreate() override { onLateFrame(); }
  void onLateFrame() override {
    auto main = node().parent()->component<Camera>();
    orthographic = main->orthographic;
    orthographicSize = main->orthographicSize;
    fieldOfView = main->fieldOfView;
    near = main->near;
    far = main->far;
  }
};

}  // namespace

// The caller must already have moved the model, or its colliders, to `layer`; here the camera is
// merely told to look at it.
void NewbieGuideModelPanel::raise(
    const Ref<Node>& model, int layer, engine::Action<> beforeClick, engine::Action<> afterClick) {
  hold(model);
  auto eye = Node::create("GuideCamera", &mainCamera()->node());
  eye->layer = GameConstants::LAYER_GRAVE();
  mCopyCamera = eye->add<CameraTwin>();
  // One bit serves drawing and picking: layer 5 gives the mask 32, so the camera neither shows nor
  // touches anything on other layers.
  mCopyCamera->cullingMask = mCopyCamera->pickMask = LayerMask(1) << layer;
  // Keeps the picture drawn so far but forgets its depth, so nothing in the scene can hide the
  // model.
  mCopyCamera->clear = Camera::Clear::DepthOnly;
  mCopyCamera->order = overEverything;

  auto pointer = model->component<ModelPointer>();
  pointer->ActiveLongPress = false;  // a slow finger still taps
  hook_.Hear(pointer->clicked, beforeClick, afterClick);
}

void NewbieGuideModelPanel::lower(const Ref<Node>& model, int layer) {
  // Must be read before putBack(), which empties what holdsTarget() looks at. After a tap has
  // lowered the model, the second call from Clear() finds false here and leaves the model alone.
  bool isRaised = holdsTarget() && model;
  putBack();
  if (mCopyCamera) destroyNow(Ref<Node>(&mCopyCamera->node()));
  if (!isRaised) return;
  model->setLayer(layer);
  model->component<ModelPointer>()->ActiveLongPress = true;
}

/// Cameras and fighters move.
void NewbieGuideModelPanel::OnUpdate() {
  // The base may clear the step here, when the size of the screen has changed. Target and config
  // are then null, so the hold is checked after this call.
  NewbieGuideBasePanel::OnUpdate();
  if (holdsTarget()) SetFingerPos();
}

/// The offsets of these steps are in units of the world.
void NewbieGuideModelPanel::SetFingerPos() {
  // Without a point on the canvas the finger falls back to the middle of the screen. An offset of
  // 0.5 moves it by 50 canvas units.
  auto place = Canvas::toLocal(mainCamera()->toScreen(target()->position()), Rect::of(node()));
  pointAt(place.orElse({}) + Vec2(config->offsetX, config->offsetY) * unitsPerWorldUnit);
}

void NewbieGuideModelPanel::Clear() {
  hook_.End();
  NewbieGuideBasePanel::Clear();
}

// A building

void NewbieGuideModelClickPanel::OnInitialize() {
  tipOffset.x = 100;  // clear of the hand
  OnTap(root(), {this, &NewbieGuideModelClickPanel::ZhezhaoOnClick});
  NewbieGuideModelPanel::OnInitialize();
}

bool NewbieGuideModelClickPanel::Action() {
  auto home = mvc->Find<IHomeBuildings>();
  // takeStep() also sets `config`, which the lines below read.
  if (!home || !home->BringIntoView(takeStep()->param1)) return false;  // he cannot drag the base now
  // Comes before ShowInfo(), whose task places the finger at target().
  SetModelTopLayer(home->FindBuild(config->param1));
  ShowInfo(config);
  return true;
}

/// The raised building is drawn above the guide: hand and tip move out to its rim, however large it shows.
void NewbieGuideModelClickPanel::SetFingerPos() {
  NewbieGuideModelPanel::SetFingerPos();
  constexpr float stride = 4, farthest = 400, besideRim = 60;
  constexpr float margin = 24;  // for a finger that lands a little below
  auto body = target()->component<BoxCollider>();
  // Tests a point `out` units below the finger in the finger's own space. SetShowContent() flips
  // the finger for tips that stand above it, and the same step then leads upwards.
  auto isOnBuilding = [&](float out) {
    Vec2 seen = Canvas::toScreen(Finger->node().toWorld({0, -out, 0}), Finger->rect());
    return bool(body->hit(mainCamera()->ray(seen)));
  };
  // Goes out in strides of 4 until the point 24 further on misses the building. With an edge 50
  // below the finger, 48 still hits and 52 misses, so rim ends at 28 and the tip's offset at 88.
  float rim = 0;
  while (rim < farthest && isOnBuilding(rim + margin)) rim += stride;
  Rect::of(*NoviceGuide_02).setAnchoredPosition({0, -rim});
  tipOffset.y = rim + besideRim;
}

void NewbieGuideModelClickPanel::SetModelTopLayer(const Ref<Node>& building) {
  building->setLayer(GameConstants::LAYER_GRAVE(), true);
  raise(building, GameConstants::LAYER_GRAVE(), {this, [this] { ResetModelTopLayer(target()); }},
        {this, &NewbieGuideModelClickPanel::OnModelClick});
}

void NewbieGuideModelClickPanel::ResetModelTopLayer(const Ref<Node>& building) {
  lower(building, GameConstants::LAYER_BUILD());
}

// The tap has already lowered the building and ended the hold, so OnDestroy() does not take the
// closing of this view for a failure.
void NewbieGuideModelClickPanel::OnModelClick() {
  viewManager()->CloseView(*this);
  complete();
}

void NewbieGuideModelClickPanel::Clear() {
  // Must precede the base's Clear(), which forgets target().
  ResetModelTopLayer(target());
  NewbieGuideModelPanel::Clear();
}

// A fighter. He is drawn where he was; only what takes his taps is raised.

bool NewbieGuideHeroClickPanel::Action() {
  auto fighter = Battle3::FindGuidedAvatar(*mvc.lock(), *takeStep());
  // A building that is not there yet is looked for again; a missing fighter is reported as a
  // failure at once.
  if (!fighter || !fighter->avatarView) {
    OnException();
    return true;
  }
  SetModelTopLayer(&fighter->avatarView->node());
  ShowInfo(config);
  return true;
}

void NewbieGuideHeroClickPanel::SetModelTopLayer(const Ref<Node>& fighter) {
  newbieCamera->node().setActive(false);
  for (const Ref<BoxCollider>& box : fighter->componentsBelow<BoxCollider>(false))
    box->node().layer = GameConstants::LAYER_DRAMA();
  raise(fighter, GameConstants::LAYER_DRAMA(), {this, [this] { ResetModelTopLayer(target()); }},
        {this, &NewbieGuideHeroClickPanel::OnModelClick});
}

void NewbieGuideHeroClickPanel::ResetModelTopLayer(const Ref<Node>& fighter) {
  // Runs after a tap and again from Clear(); switching the camera on twice changes nothing.
  if (newbieCamera) newbieCamera->node().setActive(true);
  lower(fighter, GameConstants::LAYER_AVATAR());
}

void NewbieGuideHeroClickPanel::Clear() {
  ResetModelTopLayer(target());
  NewbieGuideModelPanel::Clear();
}

}  // namespace Kiv::UI
