#include "battle/actors/AvatarManager.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "battle/autoplay/ActorAgent.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {
namespace {

/// Finds out who an actor is; false when nobody knows him.
bool identify(AvatarInfo& info, const ActorMsgEntry& msg, const BattleDisplayInfo& battle) {
  auto isHim = [&](auto& record) { return record->id == msg.configId; };
  switch (msg.actorType) {
    case ActorType::Hero:
      return bool(info.daoHero = battle.heroInfo.find(isHim));
    case ActorType::NPC:
      return bool(info.daoNpc = battle.npcInfo.find(isHim));
    case ActorType::Monster:
    case ActorType::Boss:
      return bool(
          info.config = GameConfigMgr::Instance()->FindMonsterShapeById(parseNumber(msg.configId).orElse(0)));
    default:
      return false;
  }
}

/// The model under a node of its own; none without one.
Ref<GameActor> build(const AvatarInfo& info, const Ref<ConfigMonsterShape>& form) {
  auto built = [](auto character) {
    character->Construct();
    return character->Skeleton;
  };
  if (form) return built(MonsterConstructer::NewMonsterConstructer(form, nullptr, info.name()));
  if (info.daoNpc) return built(NpcConstructer::NewNpcConstructer(info.daoNpc, nullptr, info.name()));
  return built(HeroConstructer::NewHeroConstructer(info.daoHero, nullptr, info.name()));
}

}  // namespace

List<Ref<AvatarInfo>> AvatarManager::ofCamp(int camp) const {
  return avatars_.where([&](auto& avatar) { return avatar->slot->camp == camp; });
}

Ref<AvatarInfo> AvatarManager::GetAvatar(int actorId) const {
  return avatars_.find([&](auto& avatar) { return avatar->id == actorId; });
}

Ref<AvatarInfo> AvatarManager::GetAvatar(const ActorPosition& place) const {
  return avatars_.find([&](auto& avatar) { return avatar->slot->Equals(place); });
}

Ref<AvatarInfo> AvatarManager::CreateAvatar(const ActorMsgEntry& msg, const BattleDisplayInfo& battle) {
  if (GetAvatar(msg.actorId)) {
    logError(format("[Create Avatar]角色ID : {0} 已经存在", msg.actorId));
    return {};
  }
  auto info = make<AvatarInfo>();
  if (!identify(*info, msg, battle)) {
    logError(format("[AvatarManager] nobody knows actor {0} ({1})", msg.actorId, msg.configId));
    return {};
  }
  info->SetupWithSyncMsg(msg);
  // Who cannot be shown fights all the same.
  if (scene) guard(this, "the model of an actor", [&] { CreateView(info, info->config, msg.ai); });
  avatars_.add(info);
  avatars_.sortBy([](auto& avatar) { return avatar->id; });
  return info;
}

void AvatarManager::DeleteAvatar(int actorId) {
  auto avatar = GetAvatar(actorId);
  if (!avatar) return;
  avatars_.remove(avatar);
  removedAvatars.add(avatar);
  DestroyAvatarView(avatar->avatarView);
  DestroyAvatarView(avatar->originalView);
  avatar->avatarView = nullptr;
}

// Views

Ref<AvatarView> AvatarManager::CreateView(
    const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& form, const std::string& btName) {
  auto model = build(*info, form);
  if (!model) {
    logError(format("[AvatarManager] Create Monster Failed! {0}", form ? form->id : 0));
    return {};
  }
  auto builder = model->node().parent();
  auto view = model->node().add<AvatarView>();
  view->Setup(info, form);
  if (model->node().parent() != builder) destroy(builder);  // it has moved to where the former one stood
  CreateBehaviourTree(*view, btName);
  SetPosition(*view);
  if (form && form->modelScale > 0) view->node().setLocalScale(Vec3(form->modelScale));
  view->OnCreateComplete();
  return view;
}

void AvatarManager::CreateBehaviourTree(AvatarView& view, std::string btName) {
  auto files = TreeFiles::installed();
  if (trimmed(btName).empty()) btName = DEFALUT_BT;
  if (btName != DEFALUT_BT && files && !files->exists(btName)) {
    logError("[BT] 行为树不存在 ： " + btName + " ");
    btName = DEFALUT_BT;
  }
  view.castBT = view.node().add<Ai::ActorAgent>();
  if (files && files->exists(btName)) view.castBT->setTree(btName);
  view.castBT->Setup(battleModel, view.avatarInfo);
}

void AvatarManager::SetPosition(AvatarView& view) const {
  auto cell = GetFormationCellTransform(*view.avatarInfo);
  view.standPosition = cell->position();
  view.standOrientation = lookRotation(GetLookAtPosition(*view.avatarInfo)->position() - cell->position());
  view.node().setPosition(view.standPosition);
  view.node().setRotation(view.standOrientation);
}

Ref<Node> AvatarManager::GetFormationCellTransform(const AvatarInfo& info) const {
  const auto& cells = battleModel->IsActorInHostTeam(info) ? scene->playerPositions : scene->enemyPositions;
  bool hasPlace = battleModel->IsActorInHostTeam(info) || battleModel->IsActorInRivalTeam(info);
  return hasPlace && cells.hasIndex(info.slot->slot - 1) ? cells[info.slot->slot - 1] : scene->centerPosition;
}

Ref<Node> AvatarManager::GetLookAtPosition(const AvatarInfo& info) const {
  if (battleModel->IsActorInHostTeam(info)) return scene->effectCenterEnemy;
  if (battleModel->IsActorInRivalTeam(info)) return scene->effectCenterPlayer;
  return scene->centerPosition;
}

void AvatarManager::DestroyAvatarView(const Ref<AvatarView>& view) {
  if (!view) return;
  view->node().setActive(false);
  destroy(Ref<Node>(&view->node()), 1);
}

}  // namespace Kiv::Battle3
