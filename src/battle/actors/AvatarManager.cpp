#include "battle/actors/AvatarManager.h"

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
      return bool(info.config =
                      GameConfigMgr::Instance()->FindMonsterShapeById(parseNumber(msg.configId).orElse(0)));
    default:
      return false;
  }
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
  avatars_.add(info);
  avatars_.sortBy([](auto& avatar) { return avatar->id; });
  return info;
}

void AvatarManager::DeleteAvatar(int actorId) {
  auto avatar = GetAvatar(actorId);
  if (!avatar) return;
  avatars_.remove(avatar);
  removedAvatars.add(avatar);
}

}  // namespace Kiv::Battle3
