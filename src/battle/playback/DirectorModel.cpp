/*
 * Sorts the messages of the current battle state into three lists: casts with what they cause,
 * changes to single actors, and control messages. OnStateChanged empties the lists, takes the
 * messages from the data provider, expands a leading snapshot, collects the casts, hands out the
 * remaining messages and finally merges what belongs to the same actor. Dividing a cast into
 * attacks comes later, through SplitAttack, because the caller has to set attackTimes first.
 * Messages are changed in place while merging and splitting, so the entries hold altered objects.
 */
#include "battle/playback/DirectorModel.h"

namespace Kiv::Battle3 {
namespace {

template <class T>
Ref<T> consequence(const L2cCastMsg& of) {
  auto msg = NewMessage<T>(of.type, of.state);
  msg->caster = of.caster;
  msg->skill = of.skill;
  msg->actor = of.actor;
  return msg;
}

Ref<ActorSyncEntry> newEntry(int actor) {
  auto entry = make<ActorSyncEntry>();
  entry->actor = actor;
  return entry;
}

// Gives an actor one entry, at the place of his first message: messages for 5, 7 and 5 make two
// entries, the first of them with two messages.
void addTo(List<Ref<ActorSyncEntry>>& entries, int actor, const Ref<L2cBaseMsg>& msg) {
  auto entry = entries.find([&](auto& each) { return each->actor == actor; });
  if (!entry) entries.add(entry = newEntry(actor));
  entry->msgs.add(msg);
}

void addMissing(AttributeMap& to, const AttributeMap& from) {
  for (const auto& [key, value] : from)
    if (!to.has(key)) to.set(key, value);
}

/// How an actor stands after some attacks of the same strength: the shield goes first.
AttributeMap after(int attacks, float share, float hp, float shield, float lastShield) {
  // Counts from the values before the first attack. With a share of -30, 100 health and a shield
  // of 50, one attack leaves a shield of 20; two take 60, so the shield is 0 and health 90.
  float change = share * float(attacks);
  if (share > 0 || lastShield == shield) return {{ActorAttributeKey::HP, hp + change}};
  float left = shield + change;
  AttributeMap values{{ActorAttributeKey::Shield, std::max(left, 0.0f)}};
  if (left < 0) values.set(ActorAttributeKey::HP, hp + left);
  return values;
}

}  // namespace

void DirectorModel::OnRegistered() { battleModel = mvc->Find<BattleModel>(); }

void DirectorModel::OnStateChanged() {
  ClearLastStage();
  stateId = battleModel->dataProvider->currentStateId;
  stateMsgs = battleModel->dataProvider->currentStateCalcSyncMsgs;
  if (stateMsgs.empty()) return;

  if (auto snapshot = stateMsgs[0].to<SyncMsgSnapshot>()) HandelSnapShotMessage(*snapshot);
  // All casts are collected before anything is handed out, so a consequence finds its cast even
  // when it stands ahead of it in the list.
  PreSplitAttackMessage();
  SplitGroup();
  MergeGroupMessage();
}

void DirectorModel::ClearLastStage() {
  stateId = BattleStateId::None;
  stateMsgs.clear();
  castInfo.clear();
  syncInfo.clear();
  ctrlMsgs.clear();
}

// A snapshot, as the messages that would have led to it

void DirectorModel::HandelSnapShotMessage(const SyncMsgSnapshot& snapshot) {
  for (const Ref<ActorMsgEntry>& entry : snapshot.actors) {
    auto avatar = battleModel->FindAvatarInfo(entry->actorId);
    AddActorSkillMsg(avatar, *entry);
    AddActorBuffMsg(avatar, *entry);
  }
  auto input = NewMessage<SyncMsgInput>(SyncMsgType::L2C_RequireInput, BattleStateId::RoundInput);
  input->caster = snapshot.intputActor;
  stateMsgs.add(input);
}

/// Also for an actor who is not there yet: he will be made without his cool-downs.
void DirectorModel::AddActorSkillMsg(const Ref<AvatarInfo>& /*avatar*/, const ActorMsgEntry& entry) {
  if (!entry.skills) return;
  auto snapshot = stateMsgs[0].as<SyncMsgSnapshot>();
  for (const Ref<SkillMsgEntry>& skill : *entry.skills) {
    auto msg = NewMessage<SyncMsgSkill>(SyncMsgType::L2C_SyncSkill, stateId);
    msg->actor = entry.actorId;
    msg->skill = skill->id;
    msg->cd = skill->cd;
    if (entry.actorId == snapshot->intputActor)
      if (auto choice = snapshot->inputSkills.find([&](auto& each) { return each->skill == skill->id; }))
        msg->targets = choice->targets;
    stateMsgs.add(msg);
  }
}

void DirectorModel::AddActorBuffMsg(const Ref<AvatarInfo>& avatar, const ActorMsgEntry& entry) {
  // No list leaves the buffs alone, whereas an empty one removes all of them. If the actor has 1
  // and 2 and the snapshot lists 2 and 3, the messages are Add 2, Add 3 and Remove 1.
  if (!entry.buffs) return;
  auto add = [&](int id, int configId, int lifeTime, int act) {
    auto msg = NewMessage<SyncMsgBuff>(SyncMsgType::L2C_SyncBuff, stateId);
    msg->actor = entry.actorId;
    msg->buffId = id;
    msg->buffCfgId = configId;
    msg->lifeTime = lifeTime;
    msg->act = act;
    stateMsgs.add(msg);
  };
  for (const Ref<BuffMsgEntry>& buff : *entry.buffs)
    add(buff->id, buff->cfgId, buff->lifeTime, BuffAction::Add);

  if (!avatar) return;
  for (const Ref<AvatarBuff>& buff : avatar->buffs)
    if (!entry.buffs->any([&](auto& each) { return each->id == buff->buffId; }))
      add(buff->buffId, buff->configId, buff->lifeTime, BuffAction::Remove);
}

// Arranging

void DirectorModel::PreSplitAttackMessage() {
  for (const Ref<L2cBaseMsg>& msg : stateMsgs) {
    auto cast = msg.to<SyncMsgCast>();
    if (!cast) continue;
    // Caster and skill are the key of a cast. A second one is dropped with its times and targets,
    // and its consequences join the entry of the first.
    if (FindCast(cast->caster, cast->skill)) {
      logError(format(
          "[Battle Sync] 玩家:{0}，在同一时刻，释放多次同一技能：{1}，前端表现不支持！将合并两次施法！",
          cast->caster, cast->skill));
      continue;
    }
    auto entry = make<CastInfoEntry>();
    entry->caster = cast->caster;
    entry->skill = cast->skill;
    entry->attackTimes = cast->times;
    entry->targets = cast->targets;
    castInfo.add(entry);
  }
  stateMsgs.removeWhere([](auto& msg) { return msg.template is<SyncMsgCast>(); });
}

void DirectorModel::SplitGroup() {
  for (const Ref<L2cBaseMsg>& msg : stateMsgs)
    if (!TryAddMsg2CastGroup(msg) && !TryAddMsgToSyncGroup(msg)) TryAddMsgToCtrlGroup(msg);
}

bool DirectorModel::TryAddMsg2CastGroup(const Ref<L2cBaseMsg>& msg) {
  auto caused = msg.to<L2cCastMsg>();
  if (!caused || caused->caster == 0 || caused->skill == 0) return false;
  if (auto cast = FindCast(caused->caster, caused->skill)) {
    addTo(cast->syncActors, caused->actor, msg);
    return true;
  }
  // Its cast is not in this state, so the message loses its cause and is offered to the actor's
  // own list instead.
  caused->caster = caused->skill = 0;
  return false;
}

bool DirectorModel::TryAddMsgToSyncGroup(const Ref<L2cBaseMsg>& msg) {
  auto target = msg.to<L2cTargetMsg>();
  if (target) addTo(syncInfo, target->actor, msg);
  return bool(target);
}

bool DirectorModel::TryAddMsgToCtrlGroup(const Ref<L2cBaseMsg>& msg) {
  ctrlMsgs.add(msg);
  return true;
}

Ref<CastInfoEntry> DirectorModel::FindCast(int caster, int skill) const {
  return castInfo.find([&](auto& cast) { return cast->caster == caster && cast->skill == skill; });
}

// An actor shows one hit, and one change of each buff. The changes of his attributes all stay.

void DirectorModel::MergeGroupMessage() {
  for (const Ref<CastInfoEntry>& cast : castInfo)
    for (const Ref<ActorSyncEntry>& entry : cast->syncActors) MergeSyncActorMsg(*entry);
  for (const Ref<ActorSyncEntry>& entry : syncInfo) MergeSyncActorMsg(*entry);
}

void DirectorModel::MergeSyncActorMsg(ActorSyncEntry& entry) {
  MergeAttributeMessage(entry);
  MergeBuffMessage(entry);
  MergeHitMessage(entry);
}

/// The last one holds the latest value of every attribute.
void DirectorModel::MergeAttributeMessage(ActorSyncEntry& entry) {
  // Goes backwards and fills only gaps, so newer values win: {HP 80}, {HP 60, Shield 10}, {Shield
  // 5} turn the last into {Shield 5, HP 60}. The earlier messages stay in the list.
  const auto& msgs = entry.msgs;
  Ref<SyncMsgAttribute> last;
  for (int i = msgs.size() - 1; i >= 0; --i) {
    auto msg = msgs[i].to<SyncMsgAttribute>();
    if (!msg) continue;
    if (!last) {
      last = msg;
      continue;
    }
    addMissing(last->curAttrs, msg->curAttrs);
    addMissing(last->fixAttrs, msg->fixAttrs);
  }
}

/// The last one of each buff stays, with the actions of all.
void DirectorModel::MergeBuffMessage(ActorSyncEntry& entry) {
  // Each message takes over the bits collected so far: Add and then Remove of buff 7 leave the
  // second message, with both bits and its own life time.
  Map<int, Ref<SyncMsgBuff>> last;
  for (const Ref<L2cBaseMsg>& msg : entry.msgs)
    if (auto buff = msg.to<SyncMsgBuff>()) {
      if (auto earlier = last.orElse(buff->buffId, nullptr)) buff->act |= earlier->act;
      last.set(buff->buffId, buff);
    }
  entry.msgs.removeWhere([&](const Ref<L2cBaseMsg>& msg) {
    auto buff = msg.to<SyncMsgBuff>();
    return buff && last[buff->buffId] != buff;
  });
}

/// One hit with the sum of all, at the end.
void DirectorModel::MergeHitMessage(ActorSyncEntry& entry) {
  auto& msgs = entry.msgs;
  auto isHit = [](const Ref<L2cBaseMsg>& msg) { return msg.is<SyncMsgHit>(); };
  auto hits = msgs.where(isHit);
  if (hits.size() < 2) return;
  auto sum = hits[0].as<SyncMsgHit>();
  for (const Ref<L2cBaseMsg>& msg : hits.slice(1)) {
    auto hit = msg.as<SyncMsgHit>();
    sum->act |= hit->act;
    sum->val += hit->val;
  }
  msgs.removeWhere(isHit);
  msgs.add(sum);
}

// Several attacks

void DirectorModel::SplitAttack(CastInfoEntry& entry) {
  // A second split would divide the hits again, hence the check for existing frames. Frames must
  // exist before splitActor, which writes into them.
  if (entry.attackTimes < 2 || !entry.syncActorGroup.empty()) return;
  CreateAttackGroupMsgFrame(entry);
  for (int i = 0; i < entry.syncActors.size(); ++i) splitActor(entry, i);
}

void DirectorModel::CreateAttackGroupMsgFrame(CastInfoEntry& entry) {
  for (int attack = 0; attack < entry.attackTimes - 1; ++attack)
    entry.syncActorGroup.add(entry.syncActors.map([](auto& each) { return newEntry(each->actor); }));
  // The last frame shares its entries with syncActors, so what splitActor changes there shows up
  // in it.
  entry.syncActorGroup.add(entry.syncActors);
}

/// The last attack keeps the messages as they came, with its share of the hit: so death comes with it, and
/// the values end where the logic says.
void DirectorModel::splitActor(const CastInfoEntry& cast, int index) {
  const Ref<ActorSyncEntry>& last = cast.syncActors[index];
  auto avatar = battleModel->FindAvatarInfo(last->actor);
  auto hit = last->FindMsg<SyncMsgHit>();
  if (!avatar || !hit || !(hit->act & VALID_HITACTION_MASK)) return;

  auto values = last->FindMsg<SyncMsgAttribute>();
  // Has to be judged before the value is divided. In 3 attacks a hit of -90 goes in steps; one of
  // -3 does not, and health then changes with the last attack only.
  bool inSteps =
      values && values->curAttrs.has(ActorAttributeKey::HP) && std::abs(hit->val) > float(cast.attackTimes);
  float lastShield = values ? values->curAttrs.orElse(ActorAttributeKey::Shield, avatar->Shield()) : 0;

  hit->val /= float(cast.attackTimes);
  // Earlier attacks must not kill, revive or remove. A hit with ShowHp and Death becomes ShowHp
  // and Hit for them, so the actor is merely hurt until the last one.
  int act = hit->act & ~(HitAction::Death | HitAction::Rivival | HitAction::Remove);
  if (hit->act & HitAction::Death) act |= HitAction::Hit;

  for (int attack = 0; attack < cast.attackTimes - 1; ++attack) {
    auto& msgs = cast.syncActorGroup[attack][index]->msgs;
    auto part = consequence<SyncMsgHit>(*hit);
    part->act = act;
    part->val = hit->val;
    msgs.add(part);
    if (!inSteps) continue;
    auto step = consequence<SyncMsgAttribute>(*values);
    // Absolute values, not differences: from 100 health and an unchanged shield, three attacks of
    // -30 give 70 and 40, and the message kept for the last attack brings the final value.
    step->curAttrs = after(attack + 1, hit->val, avatar->hp(), avatar->Shield(), lastShield);
    msgs.add(step);
  }
}

List<Ref<ActorSyncEntry>> DirectorModel::GetAttackIndexMessage(int caster, int skill, int attackIndex) const {
  auto cast = FindCast(caster, skill);
  if (!cast) return {};
  // An unsplit cast answers any index with everything, so the caller has to see that it asks just
  // once.
  if (cast->syncActorGroup.empty()) return cast->syncActors;
  if (!cast->syncActorGroup.hasIndex(attackIndex)) return {};
  return cast->syncActorGroup[attackIndex];
}

// No value means no such cast, an empty list means nobody. Of targets A, B and C, MainTarget takes
// A, SplashTarget B and C, and places without an avatar are left out.
Opt<List<int>> DirectorModel::GetActors(int caster, int skill, int /*atkIndex*/, EffectActor filter) const {
  auto cast = FindCast(caster, skill);
  if (!cast) return {};
  if (filter == EffectActor::None) return List<int>();
  if (filter == EffectActor::Self) return List<int>{caster};
  auto places = cast->targets;
  if (filter == EffectActor::MainTarget) places = places.slice(0, 1);
  if (filter == EffectActor::SplashTarget) places = places.slice(1);
  List<int> actors;
  for (const Ref<ActorPosition>& place : places)
    if (auto avatar = battleModel->FindAvatarInfo(*place)) actors.add(avatar->id);
  return actors;
}

}  // namespace Kiv::Battle3
