#include "assets/ModelShowcase.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(UI::UI3DRenderer, (engine::Component), (Image, ModelCamera))
ENGINE_CLASS(Kiv::UI::HeroRotate, (engine::Component), (Target))
ENGINE_CLASS(Kiv::UI::ModelShowcase, (engine::Component), (stageAddress, animation, decoration))

namespace UI {

void UI3DRenderer::Refresh() {
  if (!Image || !ModelCamera) return;
  Vec2 size = Image->rect().size();
  if (!texture_ && size.x >= 1 && size.y >= 1)
    texture_ = temporaryTexture(truncate(size.x), truncate(size.y));
  if (!texture_) return;  // a camera without a target would film onto the screen
  ModelCamera->target = texture_;
  Image->setPicture(texture_);
  Image->setEnabled(true);
  ModelCamera->setEnabled(true);
}

// A picture that its panel arranges has a size only after the first layout. The film keeps that size: where
// the screen gives the picture another shape, it shows the part of the film that has this shape.
void UI3DRenderer::onFrame() {
  if (!texture_) Refresh();
  if (!texture_ || !Image || Image->picture() != texture_) return;
  Vec2 scale = Image->rect().size() / Vec2(texture_->width(), texture_->height());
  if (scale.x <= 0 || scale.y <= 0) return;
  Vec2 hidden = (1.0f - scale / std::max(scale.x, scale.y)) / 2.0f;
  Image->setUv({hidden, 1.0f - hidden});
}

}  // namespace UI

namespace Kiv::UI {

void HeroRotate::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Click) return OnPointerClick(event);
  OnDrag(event);
}

void HeroRotate::OnDrag(const PointerEvent& event) {
  if (Target) Target->setRotation(angleAxis(-event.delta.x, {0, 1, 0}) * Target->rotation());
}

Ref<ModelShowcase> ModelShowcase::On(const Ref<RawImage>& picture) {
  if (!picture->picture()) picture->setEnabled(false);  // it would be white until the stage is filmed
  return picture->node().componentOrAdd<ModelShowcase>();
}

Task<> ModelShowcase::ShowHero(Ref<DAOHero> hero) {
  return show([hero](Node* place) { return HeroConstructer::NewHeroConstructer(hero, place); });
}

Task<> ModelShowcase::ShowNpc(Ref<DAONPC> npc) {
  return show([npc](Node* place) {
    auto row = npc->npcInfo();
    return NpcConstructer::NewNpcConstructer(npc, place, "", row ? row->exhibitionScale : 1);
  });
}

Task<> ModelShowcase::ShowMonster(Ref<ConfigMonsterShape> monster) {
  return show([monster](Node* place) { return MonsterConstructer::NewMonsterConstructer(monster, place); });
}

Task<> ModelShowcase::show(MakeCharacter make) {
  Ref<ModelShowcase> self = this;
  int turn = ++turn_;
  auto overtaken = [self, turn] { return !self || self->turn_ != turn; };
  co_await OpenStage();
  if (overtaken()) co_return;
  Ref<GameCharacter> made = make(place().get());
  co_await made->ConstructAsync();
  if (overtaken()) {
    if (made) made->Destroy();
    co_return;
  }
  if (character_) destroyNow(Ref<Node>(&character_->node()));
  character_ = made;
  character_->SetLayer(GameConstants::LAYER_MODEL());
  character_->PlayAnimation(animation);
  node().componentOrAdd<HeroRotate>()->SetControlHero(&character_->node());
}

Task<> ModelShowcase::OpenStage() {
  if (stage_) co_return;
  Ref<ModelShowcase> self = this;
  co_await ResourceManager::LoadAssets({stageAddress}, ActorAssetProvider::cache());
  if (self && !stage_) filmStage();
}

// Far away from everything else, and from the stages of other pictures.
void ModelShowcase::filmStage() {
  static int opened = 0;
  stage_ = ActorAssetProvider::BorrowSceneObject(stageAddress);
  if (!stage_) throw Failure("no stage at " + stageAddress);
  stage_->setPosition({float(opened++ % 100) * 50, 500, 0});
  camera_ = stage_->child("Camera")->component<Camera>();
  if (auto ornament = decoration.empty() ? nullptr : camera_->node().child(decoration))
    ornament->setActive(true);
  auto film = stage_->add<::UI::UI3DRenderer>();
  film->Image = node().component<RawImage>();
  film->ModelCamera = camera_;
}

void ModelShowcase::Clear() {
  ++turn_;
  if (auto old = std::exchange(character_, nullptr)) old->Destroy();
}

void ModelShowcase::onEnable() {
  if (camera_) camera_->setEnabled(true);
}

// Nobody looks: nothing needs to be filmed.
void ModelShowcase::onDisable() {
  if (camera_) camera_->setEnabled(false);
}

void ModelShowcase::onDestroy() {
  if (stage_) destroy(stage_);
}

}  // namespace Kiv::UI
