/*
 * Ties the root of a model to the battle's record of an actor and works out where things hang on
 * it. Setup comes first, since the bones that OnCreateComplete asks for are found through
 * gameActor. The setups of the three kinds run the shared one, then keep their own data and derive
 * the timeline prefix from it.
 */
#include "battle/actors/AvatarView.h"

#include "battle/autoplay/ActorAgent.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::Battle3::AvatarView, (engine::Component), ())
ENGINE_CLASS(Kiv::Battle3::AvatarViewHero, (Kiv::Battle3::AvatarView), ())
ENGINE_CLASS(Kiv::Battle3::AvatarViewNpc, (Kiv::Battle3::AvatarView), ())
ENGINE_CLASS(Kiv::Battle3::AvatarViewMonster, (Kiv::Battle3::AvatarView), ())

namespace Kiv::Battle3 {

void AvatarView::Setup(const Ref<AvatarInfo>& info) {
  avatarInfo = info;
  gameActor = node().component<GameActor>();
  info->SetAvatarView(this);
}

void AvatarView::OnCreateComplete() {
  // An offset from the root, not a place in the world. With the head place 1.6 above the feet and
  // the mesh reaching 1.9, y becomes 1.9, so a hat does not cover the HUD.
  hudPosition = GetBoneTransform(EffectLocation::Head)->position() - node().position();
  hudPosition.y = std::max(hudPosition.y, heightWithHat());
  auto middle = gameActor->FindBone("n_Box_point");
  if (!middle) middle = GetBoneTransform(EffectLocation::Chest);
  middle->componentOrAdd<BoxCollider>();  // where a finger can hit him
  // The ring inherits the model's scale, so its size is divided by it: at scale 2 a width of 1.8
  // is stored as 0.9 and is 1.8 again on the field.
  Node::create("Ring", &node())->add<BoxCollider>()->size = RING_SIZE / node().localScale();
  modelPointer = node().componentOrAdd<ModelPointer>();
  isReady = true;
}

float AvatarView::heightWithHat() const {
  auto body = node().componentBelow<SkinnedMeshRenderer>();
  // Zero lets the height of the head place win in OnCreateComplete.
  if (!body || !body->mesh) return 0;
  float top = body->mesh->center().y + body->mesh->size().y / 2;
  return body->node().toWorld({0, top, 0}).y - node().position().y;
}

void AvatarView::active(bool shown) { gameActor->SetLayer(shown ? GameConstants::LAYER_AVATAR() : 0); }

Ref<Node> AvatarView::GetBoneTransform(EffectLocation location) {
  if (auto bone = gameActor->FindEffectPosition(location)) return bone;
  logError(format("角色{0}身上找不到特效挂点{1}", avatarInfo->id, nameOf(location)));
  return &node();
}

// The kinds

void AvatarViewHero::SetupHero(const Ref<AvatarInfo>& info, const Ref<DAOHero>& hero) {
  Setup(info);
  avatarType = ActorType::Hero;
  viewData = hero;
  timelinePrefix = format("{0}_{1}", int(hero->jobCategory), int(hero->gender));
}

void AvatarViewNpc::SetupNpc(const Ref<AvatarInfo>& info, const Ref<DAONPC>& npc) {
  Setup(info);
  avatarType = ActorType::NPC;
  viewData = npc;
  timelinePrefix = npc->npcInfo()->prefabName;
}

void AvatarViewMonster::SetupMonster(const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster) {
  Setup(info);
  avatarType = ActorType::Monster;
  viewData = monster;
  timelinePrefix = monster->model;
}

}  // namespace Kiv::Battle3
