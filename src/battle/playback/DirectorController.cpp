#include "battle/playback/DirectorController.h"

#include "battle/playback/BattleMsgID.h"
#include "config/GameConfigMgr.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {
namespace {

constexpr float betweenShowUps = 0.5f;  // seconds
constexpr int shownHit = HitAction::ShowHp | HitAction::Cirt | HitAction::Miss;

using Group = TimelineEventGroupType;

}  // namespace

void DirectorController::OnRegister() {
  battleModel_ = mvc->Find<BattleModel>();
  directorModel_ = mvc->Find<DirectorModel>();
  notifier->AddNotify(
      BattleMsgID::AVATAR_REMOVE,
      {this, [this](NotifyArg& arg) {
         if (auto shown = timelines()) shown->RemoveAvatar(arg.As<int>());
       }});
}

// What the battle waits for

bool DirectorController::IsAvatarIdle(int actorId) const {
  auto shown = timelines();
  return isReady() && (!shown || shown->IsActorIdle(actorId));
}

bool DirectorController::IsAllAvatarIdle() const {
  auto shown = timelines();
  return isReady() && (!shown || shown->IsAllActorIdle());
}

bool DirectorController::IsAllAvatarAttackFinish() const {
  auto shown = timelines();
  return isReady() && (!shown || !shown->IsAnyActorHasSecheduleOf(Group::SkillAttack));
}

void DirectorController::CloseLoadingUI() {
  if (!std::exchange(isLoadingClosed_, true))
    notifier->SendNotifyImmediately(GameNotifyIds::HIDE_SCREEN_LOADING);
}

// A state

void DirectorController::SyncBattleStage() {
  isLoaded_ = false;
  directorModel_->OnStateChanged();
  start(
      [this]() -> Task<> {
        co_await nextFrame();
        Porformance();
      },
      EndWith{this});
}

/// One message that cannot be shown does not keep the others from it, nor the battle from going on.
void DirectorController::Porformance() {
  guard(this, "new actors", [&] { battleModel_->CreateAvatars(directorModel_->stateMsgs); });
  for (const Ref<L2cBaseMsg>& msg : directorModel_->ctrlMsgs)
    guard(this, "a control message", [&] { ProcessCtrlMsg(msg); });
  isLoaded_ = true;
  PlayCutScene(directorModel_->stateId);
  guard(this, "the line of new actors", [&] { ArrangeAvatarShowUp(); });
  for (const Ref<ActorSyncEntry>& entry : directorModel_->syncInfo) SyncAvatar(*entry);
  for (const Ref<CastInfoEntry>& cast : directorModel_->castInfo)
    guard(this, "a cast", [&] { PlaySkillCastTimeline(*cast); });
}

void DirectorController::ProcessCtrlMsg(const Ref<L2cBaseMsg>& msg) {
  if (auto result = msg.to<SyncMsgFinish>()) return battleModel_->SyncBattleResult(*result);
  if (auto snapshot = msg.to<SyncMsgSnapshot>()) return RecoverBattleField(*snapshot);
  if (auto input = msg.to<SyncMsgInput>()) return battleModel_->SyncRequireInput(*input);
  if (auto rating = msg.to<SyncMsgGameRating>()) return battleModel_->SyncGameRateing(*rating);
  if (auto info = msg.to<SyncMsgBattleInfo>()) return battleModel_->SyncBattleInfo(*info);
  if (!msg.is<SyncMsgCommon>()) logError(format("同步消息未处理 : {0}", nameOf(msg->type)));
}

void DirectorController::PlayCutScene(BattleStateId state) {
  auto row = battleModel_->dataProvider->displayInfo->cfgCutscene;
  auto cutscenes = mvc->Find<IStageCutscenes>();
  if (hadCutscene_ || !row || !cutscenes || row->waveIndex != battleModel_->enemyWaveIndex ||
      row->playState != int(state))
    return;
  hadCutscene_ = true;
  isCutsceneFinished_ = false;
  cutscenes->PlayStageCutscene(
      row->timeLineName,
      {this, [this] { notifier->SendNotifyImmediately(GameNotifyIds::HIDE_SCREEN_LOADING); }},
      {this, [this] { isCutsceneFinished_ = true; }});
}

/// New actors appear one after another: the rivals first, each side by its places. A cut-scene finds the
/// rivals in place.
void DirectorController::ArrangeAvatarShowUp() {
  if (isCutsceneFinished_ && directorModel_->stateId == BattleStateId::BattleStart)
    notifier->SendNotifyImmediately(GameNotifyIds::HIDE_SCREEN_LOADING);
  auto shown = timelines();
  if (!shown) return;

  List<Ref<AvatarInfo>> line;
  for (const Ref<L2cBaseMsg>& msg : directorModel_->stateMsgs)
    if (auto created = msg.to<SyncMsgCreate>())
      if (auto avatar = battleModel_->FindAvatarInfo(created->actor)) line.add(avatar);
  line.sortBy([this](auto& avatar) {
    return std::pair(battleModel_->IsActorInHostTeam(*avatar), avatar->slot->slot);
  });

  float wait = 0;
  for (const Ref<AvatarInfo>& avatar : line) {
    if (!isCutsceneFinished_ && !battleModel_->IsActorInHostTeam(*avatar)) {
      shown->ShowAtOnce(*avatar);
      continue;
    }
    shown->AddStub(*avatar, wait);
    wait += betweenShowUps;
  }
}

void DirectorController::RecoverBattleField(const SyncMsgSnapshot& snapshot) {
  List<Ref<AvatarInfo>> before = battleModel_->allAvatars();
  for (const Ref<AvatarInfo>& avatar : before)
    if (!snapshot.actors.any([&](auto& entry) { return entry->actorId == avatar->id; }))
      removeAvatar(*avatar);

  for (const Ref<ActorMsgEntry>& entry : snapshot.actors) {
    auto avatar = battleModel_->FindAvatarInfo(entry->actorId);
    if (avatar) {
      avatar->SynchronizeAttrs(entry->fixAttrs, entry->curAttrs);
    } else if ((avatar = battleModel_->CreateAvatar(*entry))) {
      if (auto shown = timelines()) shown->AddActorShowup(*avatar);
    }
    if (avatar && avatar->isDead()) PlayPrecastTimeline(*avatar, Group::Die);
  }

  if (auto turn = battleModel_->FindAvatarInfo(snapshot.intputActor))
    for (const Ref<SnapshotSkill>& skill : snapshot.inputSkills)
      turn->SyncSkillTarget(skill->skill, skill->targets);
}

// What happens to an actor

void DirectorController::SyncAvatar(const ActorSyncEntry& entry) {
  auto avatar = battleModel_->FindAvatarInfo(entry.actor);
  if (!avatar) {
    if (entry.actor == ENVIRONMENT_ACTOR_ID)
      logError(format("[Director]同步消息错误，找不到Actor({0})!", entry.actor));
    return;
  }
  for (const Ref<L2cBaseMsg>& msg : entry.msgs)
    guard(this, "an actor's message", [&] { SyncAvatarMsg(*avatar, msg); });
}

void DirectorController::SyncAvatarMsg(AvatarInfo& avatar, const Ref<L2cBaseMsg>& msg) {
  if (auto buff = msg.to<SyncMsgBuff>()) {
    auto changed = avatar.Sync(*buff);
    PlayBuffTimeline(avatar, buff->buffCfgId, buff->act);
    notifier->SendNotify(BattleMsgID::APPEND_BUFF, avatar.id, buff->act, changed);
  } else if (auto values = msg.to<SyncMsgAttribute>()) {
    avatar.Sync(*values);
    notifier->SendNotify(BattleMsgID::APPEND_ATTR, avatar.id);
  } else if (auto skill = msg.to<SyncMsgSkill>()) {
    avatar.Sync(*skill);
  } else if (auto hit = msg.to<SyncMsgHit>()) {
    applyHit(avatar, hit);
  } else if (msg.is<SyncMsgCreate>()) {
    PlayPrecastTimeline(avatar, Group::ShowUp);
  } else {
    logError(format("[Director]逻辑错误，角色同步消息里参杂了不受支持的消息类型{0}", nameOf(msg->type)));
  }
}

void DirectorController::applyHit(AvatarInfo& avatar, const Ref<SyncMsgHit>& hit) {
  if (hit->act & shownHit) notifier->SendNotify(BattleMsgID::DISPLAY_ATTR, hit);
  constexpr std::pair<int, Group> reactions[] = {
      {HitAction::Rivival, Group::Revival},
      {HitAction::Death, Group::Die},
      {HitAction::Hit, Group::Hurt},
      {HitAction::Miss, Group::Miss}};
  for (auto [act, reaction] : reactions) {
    if (!(hit->act & act)) continue;
    PlayPrecastTimeline(avatar, reaction);
    break;
  }
  if (hit->act & HitAction::Remove) removeAvatar(avatar);
}

void DirectorController::removeAvatar(AvatarInfo& avatar) {
  if (auto shown = timelines())
    shown->AddActorRemove(avatar);
  else
    notifier->SendNotifyImmediately(BattleMsgID::AVATAR_REMOVE, avatar.id);
}

// Casts

/// A cast that cannot be shown still has its effect.
void DirectorController::PlaySkillCastTimeline(CastInfoEntry& cast) {
  if (cast.caster == ENVIRONMENT_ACTOR_ID)
    notifier->SendNotify(BattleMsgID::ENVIRONMENT_SKILL_CASTED, cast.skill);
  if (showCast(cast)) return;
  for (const Ref<ActorSyncEntry>& entry : cast.syncActors) SyncAvatar(*entry);
}

bool DirectorController::showCast(CastInfoEntry& cast) {
  auto shown = timelines();
  auto caster = battleModel_->FindAvatarInfo(cast.caster);
  auto skill = caster ? caster->GetSkill(cast.skill) : nullptr;
  if (!shown || !skill) return false;
  auto groups = shown->GetSkillTimelineConfig(*caster, *skill);
  int attacks = groups.count([](auto& group) { return group->groupType == Group::SkillAttack; });
  if (attacks == 0) return false;

  cast.attackTimes = cast.attackTimes > 1 ? std::min(attacks, cast.attackTimes) : attacks;
  directorModel_->SplitAttack(cast);
  int id = cast.skill;
  shown->AddScheduleGroups(
      *caster, groups, {this, [this, id](Schedule& schedule) { OnSkillCastScheduleSetup(schedule, id); }},
      {this, [this](AvatarInfo& avatar, Group) { GoIdle(avatar); }}, true);
  notifier->SendNotifyImmediately(BattleMsgID::AVATAR_CAST, caster, skill);
  return true;
}

void DirectorController::OnSkillCastScheduleSetup(Schedule& schedule, int skill) {
  schedule.skill = skill;
  EffectActor filter = schedule.GetTargetFilter();
  if (filter != EffectActor::None)
    schedule.targets = directorModel_->GetActors(schedule.actorId, skill, filter);
  if (schedule.ConfigEvent && schedule.ConfigEvent->evtType == TimelineEventType::AttackOn)
    schedule.onApplyActorAttackIndex = {this, &DirectorController::OnApplyAttackIndex};
}

void DirectorController::OnApplyAttackIndex(int caster, int skill, int attackIndex) {
  for (const Ref<ActorSyncEntry>& entry : directorModel_->GetAttackIndexMessage(caster, skill, attackIndex))
    SyncAvatar(*entry);
}

// Reactions and buffs

void DirectorController::PlayPrecastTimeline(AvatarInfo& avatar, Group type) {
  if (type == Group::Hurt && avatar.isFrozen()) type = Group::FrozenHurt;
  if (type == Group::ShowUp) notifier->SendNotifyImmediately(BattleMsgID::AVATAR_SHOWUP, avatar.id);
  if (type == Group::Miss) notifier->SendNotifyImmediately(BattleMsgID::DISPLAY_MISS, avatar.id);
  if (type == Group::Die) notifier->SendNotifyImmediately(BattleMsgID::AVATAR_DIE, avatar.id);

  auto shown = timelines();
  auto group = shown ? shown->GetPrecastTimeline(avatar, type) : nullptr;
  if (!group) return OnPrecastTimlineFinish(avatar, type);
  bool interrupts = type == Group::Hurt || type == Group::FrozenHurt;
  shown->AddScheduleGroup(
      avatar, group, {this, [this](Schedule& schedule) { schedule.battleState = directorModel_->stateId; }},
      {this, &DirectorController::OnPrecastTimlineFinish}, !interrupts);
}

void DirectorController::OnPrecastTimlineFinish(AvatarInfo& avatar, Group type) {
  if (type != Group::Die) GoIdle(avatar);
}

void DirectorController::PlayBuffTimeline(AvatarInfo& avatar, int buffConfigId, int act) {
  auto shown = timelines();
  auto row = shown ? GameConfigMgr::Instance()->FindNewBuffData(buffConfigId) : nullptr;
  if (!row || trimmed(row->timeline).empty()) return;
  constexpr std::pair<int, Group> parts[] = {
      {BuffAction::Add, Group::BuffAdd},
      {BuffAction::Execute, Group::BuffExecute},
      {BuffAction::Remove, Group::BuffRemove}};
  for (auto [action, type] : parts)
    if (act & action)
      if (auto group = shown->GetBuffTimeline(row->timeline, type))
        shown->AddScheduleGroup(avatar, group, {}, {}, true);
}

void DirectorController::GoIdle(AvatarInfo& avatar) {
  if (avatar.isAlive()) notifier->SendNotifyImmediately(BattleMsgID::GO_IDLE, Ref<AvatarInfo>(&avatar));
}

}  // namespace Kiv::Battle3
