#include "battle/playback/BattleModel.h"

#include "battle/playback/BattleMsgID.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "framework/GameSetting.h"
#include "framework/scenes/MVCScene.h"

ENGINE_CLASS(
    Kiv::Battle3::BattleModel, (),
    (dataProvider, battleResult, battleStartTime, starStatus, enemyWaveIndex, enemyWaveCount, enemyRoundIndex,
     hostWaveIndex, hostWaveCount, hostRoundIndex, inputOption, caster, castSkill, targetSlot, isAutoInput,
     inputTimeDuration))

namespace Kiv::Battle3 {

void BattleModel::OnRegistered() {
  dataProvider = mvc->scene().as<MVCScene>()->SceneParams().as<Ref<BattleDataProvider>>();
  battleStartTime = GameContext::Instance()->ServerTimeMills();
  InitTeamWaveCount();
  avatarMgr->battleModel = this;
  auto field = mvc->scene().to<BattleField>();
  if (field && field->centerPosition) avatarMgr->scene = field;
  notifier->AddNotify(
      BattleMsgID::AVATAR_REMOVE, {this, [this](NotifyArg& arg) { avatarMgr->DeleteAvatar(arg.As<int>()); }});
}

void BattleModel::InitTeamWaveCount() {
  auto fighters = dataProvider->displayInfo->FindInitMsg<R2LMsgWaveInfo>();
  for (const Ref<SyncMsgActorEntry>& actor : fighters->actors) {
    int& count = actor->camp == dataProvider->hostCampId ? hostWaveCount : enemyWaveCount;
    count = std::max(count, actor->wave);
  }
}

int BattleModel::currentStars() const {
  return starStatus.count([](int star) { return star != 0; });
}

bool BattleModel::isDebugInput() { return GameSettingInstance::DebugBattle(); }

// The move

bool BattleModel::ShouldSkipInput() const {
  return !caster || (IsActorInRivalTeam(*caster) && !dataProvider->inputForRivalTeam);
}

bool BattleModel::IsPlayersInput() const {
  return !ShouldSkipInput() && caster->inputType == ActorInputType::Player && !isAutoInput;
}

void BattleModel::InputClear(bool error) {
  decline(error ? BattleInputType::Error : BattleInputType::None);
  caster = nullptr;
}

void BattleModel::InputGiveUp() {
  battleResult = BattleResultType::RUN;
  decline(BattleInputType::GiveUp);
}

void BattleModel::decline(BattleInputType how) {
  inputOption = how;
  castSkill = nullptr;
  targetSlot = nullptr;
}

// What the logic tells

void BattleModel::CreateAvatars(const List<Ref<L2cBaseMsg>>& msgs) {
  bool any = false;
  for (const Ref<L2cBaseMsg>& msg : msgs)
    if (auto created = msg.to<SyncMsgCreate>()) any |= bool(CreateAvatar(*created->actorInfo));
  if (any) notifier->SendNotify(BattleMsgID::PRE_CREATE_AVATAR_DONE);
}

Ref<AvatarInfo> BattleModel::CreateAvatar(const ActorMsgEntry& msg) {
  return avatarMgr->CreateAvatar(msg, *dataProvider->displayInfo);
}

/// Who gave up has run away, whatever the logic makes of it.
void BattleModel::SyncBattleResult(const SyncMsgFinish& msg) {
  if (msg.winer == dataProvider->hostCampId)
    battleResult = BattleResultType::WIN;
  else if (battleResult != BattleResultType::RUN)
    battleResult = BattleResultType::LOSE;
}

void BattleModel::SyncBattleInfo(const SyncMsgBattleInfo& msg) {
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
