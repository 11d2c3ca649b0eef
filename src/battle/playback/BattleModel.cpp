/*
 * Keeps what the battle knows between messages: the wave and round counters, the result, and the
 * move being chosen. The Sync methods and CreateAvatars copy the logic's messages into it, the
 * Input methods change the move, and Move turns it into what the logic is sent. Camps are told
 * apart by the provider's host and rival ids, so the provider must be set before nearly everything
 * else.
 */
#include "battle/playback/BattleModel.h"

#include "battle/playback/BattleMsgID.h"
#include "core/GameContext.h"
#include "framework/GameSetting.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Battle3 {

void BattleModel::OnRegistered() {
  // The scene's parameter must be the data provider. It is fetched first because InitTeamWaveCount
  // reads the set-up and the camp ids from it.
  dataProvider = mvc->scene().as<MVCScene>()->SceneParams().as<Ref<BattleDataProvider>>();
  battleStartTime = GameContext::Instance()->ServerTimeMills();
  InitTeamWaveCount();
  avatarMgr->battleModel = this;
  auto field = battleScene();
  if (field && field->centerPosition) avatarMgr->scene = field;
  notifier->AddNotify(BattleMsgID::AVATAR_REMOVE, {this, &BattleModel::OnAvatarRemove});
}

// The highest wave number of a camp serves as its wave count: rivals in waves 1, 1 and 2 make
// enemyWaveCount 2. A camp without fighters keeps 0.
void BattleModel::InitTeamWaveCount() {
  auto fighters = dataProvider->displayInfo->FindInitMsg<R2LMsgWaveInfo>();
  for (const Ref<SyncMsgActorEntry>& actor : fighters->actors) {
    if (actor->camp == dataProvider->hostCampId) hostWaveCount = std::max(hostWaveCount, actor->wave);
    if (actor->camp == dataProvider->rivalCampId) enemyWaveCount = std::max(enemyWaveCount, actor->wave);
  }
}

int BattleModel::currentStars() const {
  return starStatus.count([](int star) { return star != 0; });
}

bool BattleModel::isDebugInput() { return GameSettingInstance::DebugBattle(); }

Ref<AvatarView> BattleModel::FindAvatarView(int actorId) const {
  auto info = FindAvatarInfo(actorId);
  return info ? info->avatarView.lock() : nullptr;
}

// The move

bool BattleModel::ShouldSkipInput() const {
  // The null test comes first because the team test reads the caster's slot.
  return !caster || (IsActorInRivalTeam(*caster) && !dataProvider->inputForRivalTeam);
}

bool BattleModel::IsPlayersInput() const {
  return !ShouldSkipInput() && caster->inputType == ActorInputType::Player && !isAutoInput;
}

void BattleModel::InputClear(bool error) {
  decline(error ? BattleInputType::Error : BattleInputType::None);
  caster = nullptr;
}

// The result is set at once, without waiting for the logic, and from then on HasGivenUp holds. The
// caster stays, unlike in InputClear.
void BattleModel::InputGiveUp() {
  battleResult = BattleResultType::RUN;
  decline(BattleInputType::GiveUp);
}

void BattleModel::decline(BattleInputType how) {
  inputOption = how;
  castSkill = nullptr;
  targetSlot = nullptr;
}

PerformanceResult BattleModel::Move() const {
  // Asked before the skip test, so that giving up is reported even in a turn that has no caster.
  if (HasGivenUp()) return {.type = BattleInputType::GiveUp};
  if (ShouldSkipInput()) return {};
  return {
      .type = inputOption,
      .caster = caster->id,
      .skill = castSkill ? castSkill->id : 0,
      .targetCamp = targetSlot ? targetSlot->camp : 0,
      .targetPos = targetSlot ? targetSlot->slot : 0};
}

// What the logic tells

void BattleModel::CreateAvatars(const List<Ref<L2cBaseMsg>>& msgs) {
  List<Ref<ActorMsgEntry>> newcomers;
  for (const Ref<L2cBaseMsg>& msg : msgs)
    if (auto created = msg.to<SyncMsgCreate>()) newcomers.add(created->actorInfo);
  // All ids are noted before the first avatar is built, since a build may report back at once.
  // With actors 3 and 5 noted one by one, the end of 3 would empty the list and announce
  // completion before 5 was begun.
  createingAvatars = newcomers.map([](auto& entry) { return entry->actorId; });
  for (const Ref<ActorMsgEntry>& entry : newcomers) CreateAvatar(*entry);
  createingAvatars.clear();  // of those who cannot be shown
}

Ref<AvatarInfo> BattleModel::CreateAvatar(const ActorMsgEntry& msg) {
  return avatarMgr->CreateAvatar(
      msg, *dataProvider->displayInfo, {this, &BattleModel::OnAvatarCreateComplete});
}

void BattleModel::OnAvatarCreateComplete(const Ref<AvatarInfo>& info) {
  createingAvatars.remove(info->id);
  if (createingAvatars.empty()) notifier->SendNotify(BattleMsgID::PRE_CREATE_AVATAR_DONE);
}

/// Who gave up has run away, whatever the logic makes of it.
void BattleModel::SyncBattleResult(const SyncMsgFinish& msg) {
  if (msg.winer == dataProvider->hostCampId)
    battleResult = BattleResultType::WIN;
  else if (!HasGivenUp())
    battleResult = BattleResultType::LOSE;
}

void BattleModel::SyncBattleInfo(const SyncMsgBattleInfo& msg) {
  // Entries of other camps are passed over, and a camp that the message does not name keeps its
  // numbers.
  for (const Ref<BattleInfoEntry>& entry : msg.info) {
    if (entry->camp == dataProvider->rivalCampId) {
      enemyWaveIndex = entry->waveIndex;
      enemyRoundIndex = entry->roundIndex;
    } else if (entry->camp == dataProvider->hostCampId) {
      hostWaveIndex = entry->waveIndex;
      hostRoundIndex = entry->roundIndex;
    }
  }
}

}  // namespace Kiv::Battle3
