/*
 * Turns the arranged messages of a battle state into avatar changes, notifications and timelines.
 * SyncBattleStage finishes the casts of the state before, lets the model arrange the new one and
 * starts Porformance, which creates actors, then handles control messages, the cut-scene, the line
 * of new actors, changes without a cast, and casts. The effects of a cast wait in its entry until
 * land applies them: when a blow of its timeline strikes, when the timeline ends, or at the latest
 * when the next state begins. Questions about idle actors are answered with no until isLoaded and
 * isCutsceneFinished are both set.
 */
#include "battle/playback/DirectorController.h"

#include "battle/cutscenes/TimeLineCutsceneController.h"
#include "battle/playback/BattleMsgID.h"
#include "battle/timelines/TimelineMovementManager.h"
#include "config/GameConfigMgr.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {
namespace {

using Group = TimelineEventGroupType;

constexpr float betweenShowUps = 0.5f;  // seconds
constexpr int shownHit = HitAction::ShowHp | HitAction::Cirt | HitAction::Miss;
constexpr bool appended = true;

/// The first that fits is shown.
constexpr std::pair<int, Group> reactions[] = {
    {HitAction::Rivival, Group::Revival},
    {HitAction::Death, Group::Die},
    {HitAction::Hit, Group::Hurt},
    {HitAction::Miss, Group::Miss}};

// Unlike the reactions, every row whose bit is set is played, in this order: an action with both
// Add and Remove gets the BuffAdd timeline and then the BuffRemove one.
constexpr std::pair<int, Group> buffGroups[] = {
    {BuffAction::Add, Group::BuffAdd},
    {BuffAction::Execute, Group::BuffExecute},
    {BuffAction::Remove, Group::BuffRemove}};

}  // namespace

Ref<Node> DirectorController::GetSceneObject() {
  auto node = findNode(MONO_GAME_OBJECT_NAME);
  return node ? node : Node::create(MONO_GAME_OBJECT_NAME);
}

void DirectorController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  directorModel = mvc->Find<DirectorModel>();
  auto stage = GetSceneObject();
  stage->add<TimelineMovementManager>();
  timelineMgr = stage->add<TimelineManager>();
  notifier->AddNotify(BattleMsgID::AVATAR_REMOVE, {this, &DirectorController::OnAvatarRemoved});
}

void DirectorController::OnRemove() {
  if (timelineMgr) destroyNow(Ref<Node>(&timelineMgr->node()));
}

/// What he was about to do happens all the same.
void DirectorController::OnAvatarRemoved(NotifyArg& arg) {
  int actorId = arg.As<int>();
  timelineMgr->RemoveAvatar(actorId);
  // Before the state is loaded its casts are still to be processed; PlaySkillCastTimeline will
  // land them itself if it finds no caster.
  if (!isLoaded) return;
  for (const Ref<CastInfoEntry>& cast : directorModel->castInfo)
    if (cast->caster == actorId) land(*cast);
}

bool DirectorController::IsAllAvatarAttackFinish() const {
  return isReady() && !timelineMgr->IsAnyActorHasSecheduleOf(Group::SkillAttack);
}

void DirectorController::CloseLoadingUI() {
  if (!isLoadingClosed) hideLoading();
}

void DirectorController::hideLoading() {
  isLoadingClosed = true;
  notifier->SendNotifyImmediately(GameNotifyIds::HIDE_SCREEN_LOADING);
}

// A state

void DirectorController::SyncBattleStage() {
  // This must come before OnStateChanged, which clears castInfo: with one of three attacks landed,
  // the other two are applied now, or their changes would be lost.
  for (const Ref<CastInfoEntry>& cast : directorModel->castInfo) land(*cast);  // of the state before
  directorModel->OnStateChanged();
  start(Porformance(), EndWith{this});
}

/// One message that cannot be shown does not keep the others from it, nor the battle from going on.
Task<> DirectorController::Porformance() {
  // Makes isReady false, so nobody is reported idle or finished while the actors of this state are
  // missing.
  isLoaded = false;
  co_await nextFrame();
  guard(this, "new actors", [&] { battleModel->CreateAvatars(directorModel->stateMsgs); });
  ProcessCtrlMsgs();
  isLoaded = true;
  // The cut-scene goes ahead of the line because it clears isCutsceneFinished, which decides
  // whether the rivals wait their turn or are simply switched on.
  guard(this, "the cut-scene", [&] { PlayCutScene(); });
  guard(this, "the line of new actors", [&] { ArrangeAvatarShowUp(); });
  ProcessNoneCastMessages();
  ProcessCastMessages();
}

void DirectorController::ProcessCtrlMsgs() {
  for (const Ref<L2cBaseMsg>& msg : directorModel->ctrlMsgs)
    guard(this, "a control message", [&] { applyCtrlMsg(msg); });
}

// The first type that fits takes the message. For a snapshot the model recovers before the field
// does. SyncMsgCommon is passed over in silence, and whatever is left is logged.
void DirectorController::applyCtrlMsg(const Ref<L2cBaseMsg>& msg) {
  if (auto result = msg.to<SyncMsgFinish>()) return battleModel->SyncBattleResult(*result);
  if (auto input = msg.to<SyncMsgInput>()) return battleModel->SyncRequireInput(*input);
  if (auto rating = msg.to<SyncMsgGameRating>()) return battleModel->SyncGameRateing(*rating);
  if (auto info = msg.to<SyncMsgBattleInfo>()) return battleModel->SyncBattleInfo(*info);
  if (auto snapshot = msg.to<SyncMsgSnapshot>()) {
    battleModel->RecoverBattleField(*snapshot);
    return RecoverBattleField(*snapshot);
  }
  if (!msg.is<SyncMsgCommon>()) logError(format("同步消息未处理 : {0}", nameOf(msg->type)));
}

// Brings the field in line with the snapshot. With actors 1, 2 and 3 present and 2, 3 and 4
// listed, 1 is removed, 2 and 3 take over the listed attributes, and 4 is created and shown.
void DirectorController::RecoverBattleField(const SyncMsgSnapshot& snapshot) {
  CloseLoadingUI();
  for (const Ref<AvatarInfo>& avatar : battleModel->allAvatars())
    if (!snapshot.actors.any([&](auto& entry) { return entry->actorId == avatar->id; }))
      timelineMgr->AddActorRemove(*avatar, 0, appended);

  for (const Ref<ActorMsgEntry>& entry : snapshot.actors) {
    auto avatar = battleModel->FindAvatarInfo(entry->actorId);
    if (avatar) {
      bool wasDead = avatar->isDead();
      avatar->SynchronizeAttrs(entry->fixAttrs, entry->curAttrs);
      notifier->SendNotify(BattleMsgID::APPEND_ATTR, avatar->id);
      if (wasDead && !avatar->isDead()) GoIdle(*avatar);
    } else {
      avatar = battleModel->CreateAvatar(*entry);
      if (!avatar) continue;
      timelineMgr->AddActorShowup(*avatar, 0, appended);
      notifier->SendNotifyImmediately(BattleMsgID::AVATAR_SHOWUP, avatar->id);
    }
    if (avatar->isDead()) PlayPrecastTimeline(*avatar, Group::Die);
  }

  if (auto turn = battleModel->FindAvatarInfo(snapshot.intputActor))
    for (const Ref<SnapshotSkill>& skill : snapshot.inputSkills)
      turn->SyncSkillTarget(skill->skill, skill->targets);
}

// The opening of a wave

Ref<ConfigQuestTimeLineCutscene> DirectorController::TakeCutscene(BattleStateId state) {
  auto row = battleModel->dataProvider->displayInfo->cfgCutscene;
  bool isDue = row && row->waveIndex == battleModel->enemyWaveIndex && row->playState == int(state);
  // The flag is touched only when the row is due, because || stops at the first true operand;
  // asking too early does not use up the cut-scene.
  if (!isDue || std::exchange(isCutsceneTaken_, true)) return {};
  return row;
}

void DirectorController::PlayCutScene() {
  auto cutscene = TakeCutscene(directorModel->stateId);
  if (!cutscene) return;
  auto cutscenes = mvc->Find<TimeLineCutsceneController>();
  // Cleared before loading starts: if the callbacks came at once, clearing it afterwards would
  // undo OnCutsceneOver and leave isReady false.
  isCutsceneFinished = false;
  cutscenes->LoadTimeLine(cutscene->timeLineName, {this, &DirectorController::OnCutsceneLoaded});
}

void DirectorController::OnCutsceneLoaded() {
  hideLoading();
  mvc->Find<TimeLineCutsceneController>()->Play({this, &DirectorController::OnCutsceneOver});
}

/// New actors appear one after another: the rivals first, each side by its places. A cut-scene finds the
/// rivals in place, and nobody waits for one who cannot be seen.
void DirectorController::ArrangeAvatarShowUp() {
  // With a cut-scene pending the loading screen stays until OnCutsceneLoaded hides it.
  if (isCutsceneFinished && directorModel->stateId == BattleStateId::BattleStart) hideLoading();

  List<Ref<AvatarInfo>> line;
  for (const Ref<L2cBaseMsg>& msg : directorModel->stateMsgs) {
    auto created = msg.to<SyncMsgCreate>();
    auto avatar = created ? battleModel->FindAvatarInfo(created->actor) : nullptr;
    if (avatar && avatar->avatarView) line.add(avatar);
  }
  line.sortBy([this](auto& avatar) {
    return std::pair(battleModel->IsActorInHostTeam(*avatar), avatar->slot->slot);
  });

  float wait = 0;
  for (const Ref<AvatarInfo>& avatar : line) {
    // A rival switched on here does not add to the wait: two rivals and two hosts would otherwise
    // start at 0, 0.5, 1.0 and 1.5, but now the hosts start at 0 and 0.5.
    if (!isCutsceneFinished && !battleModel->IsActorInHostTeam(*avatar)) {
      avatar->avatarView->active(true);
      continue;
    }
    timelineMgr->AddStub(*avatar, wait, appended);
    wait += betweenShowUps;
  }
}

// What happens to an actor

void DirectorController::ProcessNoneCastMessages() {
  for (const Ref<ActorSyncEntry>& entry : directorModel->syncInfo) SyncAvatar(*entry);
}

void DirectorController::SyncAvatar(const ActorSyncEntry& entry) {
  auto avatar = battleModel->FindAvatarInfo(entry.actor);
  if (!avatar) {
    if (entry.actor == ENVIRONMENT_ACTOR_ID)
      logError(format("[Director]同步消息错误，找不到Actor({0})!", entry.actor));
    return;
  }
  for (const Ref<L2cBaseMsg>& msg : entry.msgs)
    guard(this, "an actor's message", [&] { applyAvatarMsg(*avatar, msg); });
}

// Changes the avatar first and tells listeners afterwards. A creation message only plays the
// show-up, since CreateAvatars has been given these messages before.
void DirectorController::applyAvatarMsg(AvatarInfo& avatar, const Ref<L2cBaseMsg>& msg) {
  if (auto buff = msg.to<SyncMsgBuff>()) {
    auto changed = avatar.Sync(*buff);
    if (!changed) return;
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

// The number, the reaction and the removal are decided separately. A hit with ShowHp, Hit and
// Death sends DISPLAY_ATTR and plays Die alone, because Death stands before Hit in the table.
void DirectorController::applyHit(AvatarInfo& avatar, const Ref<SyncMsgHit>& hit) {
  if (hit->act & shownHit) notifier->SendNotify(BattleMsgID::DISPLAY_ATTR, hit);
  for (auto [act, reaction] : reactions) {
    if (!(hit->act & act)) continue;
    PlayPrecastTimeline(avatar, reaction);
    break;
  }
  if (hit->act & HitAction::Remove) timelineMgr->AddActorRemove(avatar, 0, appended);
}

// Casts

void DirectorController::ProcessCastMessages() {
  for (const Ref<CastInfoEntry>& cast : directorModel->castInfo)
    guard(this, "a cast", [&] { PlaySkillCastTimeline(cast); });
}

/// A cast that cannot be shown still has its effect.
void DirectorController::PlaySkillCastTimeline(const Ref<CastInfoEntry>& castInfo) {
  if (castInfo->caster == ENVIRONMENT_ACTOR_ID)
    notifier->SendNotify(BattleMsgID::ENVIRONMENT_SKILL_CASTED, castInfo->skill);
  auto caster = battleModel->FindAvatarInfo(castInfo->caster);
  auto skill = caster && caster->avatarView ? caster->GetSkill(castInfo->skill) : nullptr;
  if (!skill) return land(*castInfo);
  auto groups = timelineCache->GetSkillTimelineConfig(*caster, skill);
  int attacks = groups.count([](auto& group) { return group->groupType == Group::SkillAttack; });
  if (attacks == 0) return land(*castInfo);

  // Blows cannot outnumber the attack groups. With 3 groups, 5 attack times become 3, 2 stay 2,
  // and 1 or 0 become 3. SplitAttack needs this number, so it follows.
  castInfo->attackTimes = castInfo->attackTimes > 1 ? std::min(attacks, castInfo->attackTimes) : attacks;
  directorModel->SplitAttack(*castInfo);
  auto setup = [this, id = skill->id](Schedule& sch) { OnSkillCastScheduleSetup(sch, id); };
  // Holds a reference to the entry, which keeps it alive after the model has cleared its list for
  // the next state.
  auto finish = [this, castInfo](AvatarInfo& avatar) { OnSkillCastFinish(*castInfo, avatar); };
  timelineMgr->AddScheduleGroups(*caster, groups, {this, setup}, {this, finish}, appended);
  notifier->SendNotifyImmediately(BattleMsgID::AVATAR_CAST, caster, skill);
}

void DirectorController::OnSkillCastScheduleSetup(Schedule& sch, int skillId) {
  sch.skill = skillId;
  if (EffectActor filter = sch.GetTargetFilter(); filter != EffectActor::None)
    sch.targets = directorModel->GetActors(sch.actorId, skillId, sch.attackIndex, filter);
  if (auto* blow = dynamic_cast<Timeline::ScheduleAttackOn*>(&sch))
    blow->onApplyActorAttackIndex = {this, &DirectorController::OnApplyAttackIndex};
}

// The index counts from 0 and land takes a number of attacks: index 2 means the first three, so
// blows that were skipped are caught up.
void DirectorController::OnApplyAttackIndex(int caster, int skill, int attackIndex) {
  if (auto cast = directorModel->FindCast(caster, skill)) land(*cast, attackIndex + 1);
}

/// A timeline may lack the moments at which its blows land.
void DirectorController::OnSkillCastFinish(CastInfoEntry& cast, AvatarInfo& caster) {
  land(cast);
  GoIdle(caster);
}

// Each frame is applied once, because landed is raised before its messages are handled, even if
// handling them leads back here. With 3 frames and 1 landed, a call without a number applies
// frames 1 and 2. An unsplit cast counts as one frame.
void DirectorController::land(CastInfoEntry& cast, int attacks) {
  while (cast.landed < std::min(attacks, cast.frameCount()))
    for (const auto& entry : directorModel->GetAttackIndexMessage(cast.caster, cast.skill, cast.landed++))
      SyncAvatar(*entry);
}

// Reactions and buffs

void DirectorController::PlayPrecastTimeline(AvatarInfo& avatar, Group groupType) {
  if (groupType == Group::Hurt && avatar.isFrozen()) groupType = Group::FrozenHurt;
  if (groupType == Group::ShowUp) notifier->SendNotifyImmediately(BattleMsgID::AVATAR_SHOWUP, avatar.id);
  if (groupType == Group::Miss) notifier->SendNotifyImmediately(BattleMsgID::DISPLAY_MISS, avatar.id);
  if (groupType == Group::Die) notifier->SendNotifyImmediately(BattleMsgID::AVATAR_DIE, avatar.id);

  auto group = timelineCache->GetPrecastTimeline(avatar, groupType);
  // The notifications above have gone out already; without a timeline the end follows at once, so
  // that an actor who was only hurt still returns to idle.
  if (!group) return OnPrecastTimlineFinish(avatar, groupType);
  bool interrupts = groupType == Group::Hurt || groupType == Group::FrozenHurt;
  timelineMgr->AddScheduleGroup(
      avatar, group, {this, &DirectorController::OnPrecastScheduleSetup},
      {this, &DirectorController::OnPrecastTimlineFinish}, !interrupts);
}

void DirectorController::OnPrecastTimlineFinish(AvatarInfo& avatar, Group groupType) {
  if (groupType != Group::Die) GoIdle(avatar);
}

void DirectorController::PlayBuffTimeline(AvatarInfo& info, int buffId, int action) {
  auto row = GameConfigMgr::Instance()->FindNewBuffData(buffId);
  if (!row) return;
  for (auto [act, type] : buffGroups)
    if (action & act)
      timelineMgr->AddScheduleGroup(
          info, timelineCache->GetBuffTimeline(row->timeline, type), {}, {}, appended);
}

// The check keeps an actor who died while another timeline was running from being sent to idle at
// its end.
void DirectorController::GoIdle(AvatarInfo& actor) {
  if (actor.isAlive()) notifier->SendNotifyImmediately(BattleMsgID::GO_IDLE, Ref<AvatarInfo>(&actor));
}

}  // namespace Kiv::Battle3
