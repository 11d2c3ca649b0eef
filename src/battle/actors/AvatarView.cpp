#include "battle/actors/AvatarView.h"

#include "battle/autoplay/ActorAgent.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::AvatarView, (engine::Component),
             (avatarType, avatarInfo, gameActor, castBT, monsterConfig, timelinePrefix, hudPosition,
              standPosition, isReady))

namespace Kiv::Battle3 {

void AvatarView::Setup(const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster) {
  avatarInfo = info;
  gameActor = node().component<GameActor>();
  monsterConfig = monster;
  if (monster) {
    avatarType = ActorType::Monster;
    timelinePrefix = monster->model;
  } else if (info->daoNpc) {
    avatarType = ActorType::NPC;
    timelinePrefix = info->daoNpc->npcInfo()->prefabName;
  } else {
    avatarType = ActorType::Hero;
    timelinePrefix = format("{0}_{1}", int(info->daoHero->jobCategory), int(info->daoHero->gender));
  }
  info->SetAvatarView(this);
}

void AvatarView::OnCreateComplete() {
  hudPosition = GetBoneTransform(EffectLocation::Head)->position() - node().position();
  pickPlace()->componentOrAdd<BoxCollider>();
  modelPointer = node().componentOrAdd<ModelPointer>();
  isReady = true;
}

Ref<Node> AvatarView::pickPlace() {
  auto box = monsterConfig ? gameActor->FindBone("n_Box_point") : nullptr;
  return box ? box : GetBoneTransform(EffectLocation::Chest);
}

void AvatarView::SetActive(bool shown) { gameActor->SetLayer(shown ? GameConstants::LAYER_AVATAR() : 0); }

}  // namespace Kiv::Battle3
