/*
 * Films a fighter on a stage of his own into the picture this component sits on. Show opens the
 * stage once, afterwards slides the whole place sideways, and lets the owner's Make create the
 * fighter and his neighbours. Make, Count and animation must therefore be set before. Models are
 * kept by index, so going back makes nobody anew.
 */
#include "features/heroes/HeroCarousel.h"

#include "assets/ActorAssetProvider.h"
#include "assets/ModelShowcase.h"
#include "core/GameConstants.h"
#include "engine/anim.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::HeroCarousel, (engine::Component), (animation))

namespace Kiv::UI {

namespace {

constexpr const char* STAGE = "Hero/Character/avatar_showcase_armory";

}  // namespace

Ref<HeroCarousel> HeroCarousel::On(const Ref<RawImage>& picture) {
  return picture->node().componentOrAdd<HeroCarousel>();
}

Task<> HeroCarousel::Show(int index) {
  index_ = index;
  if (!stage_) {
    co_await ResourceManager::LoadAssets({STAGE}, ActorAssetProvider::cache());
    // Another Show may have opened the stage while this one waited for the assets.
    if (!stage_) openStage();
  } else {
    moveTo(place_, Axis::X, OFFSET * float(index), MOVE_DUR, Place::Local);
  }
  for (int near : {index, index - 1, index + 1}) {
    co_await make(near);
    if (index_ != index) co_return;  // the player has gone on
    if (near == index) node().componentOrAdd<HeroRotate>()->SetControlHero(&Shown()->node());
  }
}

Task<> HeroCarousel::make(int index) {
  if (index < 0 || index >= Count || At(index)) co_return;
  auto made = Make(index, place_.get());
  // Undoes the shift of the place: fighter 2 sits at -8 and the place at 8, so he ends up at 0.
  made->node().setLocalPosition({-OFFSET * float(index), 0, 0});
  // Stored before the wait, so that an overlapping Show does not make him twice.
  models_.set(index, made);
  co_await Rebuild(index);
}

Task<> HeroCarousel::Rebuild(int index) {
  auto model = At(index);
  if (!model) co_return;
  co_await model->ConstructAsync();
  if (!model) co_return;
  model->SetLayer(GameConstants::LAYER_MODEL());
  model->PlayAnimation(animation);
}

// Far above the stages of other pictures.
void HeroCarousel::openStage() {
  stage_ = ActorAssetProvider::BorrowSceneObject(STAGE);
  if (!stage_) throw Failure(std::string("no stage at ") + STAGE);
  stage_->setPosition({0, 600, 0});
  place_ = stage_->child("Showcase");
  place_->setLocalPosition({OFFSET * float(index_), 0, 0});
  camera_ = stage_->child("Camera")->component<Camera>();
  if (auto decoration = camera_->node().child("d102_P")) decoration->setActive(true);
  auto picture = stage_->add<::UI::UI3DRenderer>();
  picture->Image = node().component<RawImage>();
  picture->ModelCamera = camera_;
}

void HeroCarousel::film(bool on) {
  if (camera_) camera_->setEnabled(on);
}

void HeroCarousel::onDestroy() {
  if (stage_) destroy(stage_);
}

}  // namespace Kiv::UI
