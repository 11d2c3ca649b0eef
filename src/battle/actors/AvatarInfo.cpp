/*
 * Keeps what the battle logic has told about an actor: attributes, skills, buffs and his place.
 * SetupWithSyncMsg fills a fresh info, and the Sync methods then bring it up to date message by
 * message. Attributes and skills are merged into what is there, while SynchronizeAttrs replaces
 * whole maps. The info also points to the view that shows him now and to his first one, so that a
 * change of form can be undone.
 */
#include "battle/actors/AvatarInfo.h"

#include "battle/actors/AvatarView.h"
#include "battle/autoplay/ActorAgent.h"
#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::AvatarSkill, (), (id, cd, slot, level, targetRange))
ENGINE_CLASS(Kiv::Battle3::AvatarBuff, (), (buffId, configId, lifeTime))
ENGINE_CLASS(Kiv::Battle3::AvatarInfo, (),
             (id, actorType, inputType, btName, slot, curAttr, fixedAttr, skills, buffs, roundCount, daoHero,
              daoNpc, config))
ENGINE_CLASS(Kiv::Battle3::AvatarInfoHero, (Kiv::Battle3::AvatarInfo), ())
ENGINE_CLASS(Kiv::Battle3::AvatarInfoMonster, (Kiv::Battle3::AvatarInfo), ())
ENGINE_CLASS(Kiv::Battle3::AvatarInfoNpc, (Kiv::Battle3::AvatarInfo), ())

namespace Kiv::Battle3 {

// Skills and buffs

Ref<ConfigNewSkillData> AvatarSkill::config() const {
  return GameConfigMgr::Instance()->FindNewSkillData(id);
}

// A skill without a row in the config counts as one that cannot be cast.
bool AvatarSkill::isCastType() const {
  constexpr int none = 0, passive = 2;
  auto row = config();
  return row && row->skill_type != none && row->skill_type != passive;
}

void AvatarSkill::CopyFromMsg(const SkillMsgEntry& msg) {
  id = msg.id;
  cd = msg.cd;
  slot = msg.slot;
  level = msg.level;
}

// Slot and level are not in this message, so they keep what CopyFromMsg gave them.
void AvatarSkill::CopyFromSyncMsg(const SyncMsgSkill& msg) {
  id = msg.skill;
  cd = msg.cd;
  targetRange = msg.targets;
}

Ref<ConfigNewBuffData> AvatarBuff::config() const {
  return GameConfigMgr::Instance()->FindNewBuffData(configId);
}

// Who he is

std::string AvatarInfoHero::name() const {
  // Id 3 with job 1 and gender 2 gives "hero-3-1_2".
  return format("hero-{0}-{1}_{2}", id, int(daoHero->job), int(gender()));
}

std::string AvatarInfoMonster::name() const {
  // A boss is named by his row alone. Actor 7 of row 4012 is "monster-7-4012", but as a boss just
  // "4012".
  return isBoss() ? std::to_string(config->id) : format("monster-{0}-{1}", id, config->id);
}

std::string AvatarInfoNpc::name() const { return format("npc-{0}-{1}", id, daoNpc->npcId); }

// Null for an actor of another kind.
Ref<AvatarInfoHero> AvatarInfo::heroInfo() { return dynamic_cast<AvatarInfoHero*>(this); }

Ref<AvatarInfoMonster> AvatarInfo::monsterInfo() { return dynamic_cast<AvatarInfoMonster*>(this); }

List<Ref<ConfigBtTalkList>> AvatarInfo::talkList() const {
  // Later sources override earlier ones: a companion's row beats a hero's category, which beats
  // the monster's model. A talker without lines gives an empty list.
  std::string talker = config ? config->model : "";
  if (daoHero && isHero()) talker = std::to_string(int(daoHero->jobCategory));
  if (auto row = daoNpc ? daoNpc->npcInfo() : nullptr) talker = row->prefabName;
  return GameConfigMgr::Instance()->FindBtTalkList(talker).orElse({});
}

void AvatarInfo::SetAvatarView(const Ref<AvatarView>& view) {
  if (!view) return;
  if (auto old = avatarView.lock(); old && old != view) {
    // The parent comes first, so the copied position and rotation are not disturbed by the move.
    // Scale is not copied.
    view->node().setParent(old->node().parentOrNull());
    view->node().setPosition(old->node().position());
    view->node().setRotation(old->node().rotation());
  }
  // The first view given is remembered as the original, and later forms do not replace it while it
  // exists.
  if (!originalView) originalView = view;
  avatarView = view;
}

bool AvatarInfo::isAvatarViewReady() const { return avatarView && avatarView->isReady; }

Ref<Ai::ActorAgent> AvatarInfo::castBT() const { return avatarView ? avatarView->castBT : nullptr; }

Ref<AvatarSkill> AvatarInfo::GetSkill(int skillId) const {
  return skills.find([&](auto& skill) { return skill->id == skillId; });
}

Ref<AvatarBuff> AvatarInfo::GetBuff(int buffId) const {
  return buffs.find([&](auto& buff) { return buff->buffId == buffId; });
}

// What the logic tells

void AvatarInfo::SetupWithSyncMsg(const ActorMsgEntry& msg) {
  id = msg.actorId;
  actorType = msg.actorType;
  inputType = msg.inputType;
  btName = msg.ai;
  slot = make<ActorPosition>(msg.camp, msg.slot);
  setAttrs(msg.fixAttrs.orElse({}), msg.curAttrs.orElse({}));
  for (const Ref<SkillMsgEntry>& entry : msg.skills.orElse({})) {
    // Skills are appended without a search for the same id, so this is meant for a fresh info, as
    // bringIn uses it.
    auto skill = skills.add(make<AvatarSkill>());
    skill->CopyFromMsg(*entry);
    skill->cd = 0;  // until his turn brings it, with the targets
  }
}

void AvatarInfo::setAttrs(const AttributeMap& fixed, const AttributeMap& current) {
  // Keys that the message leaves out keep their values: HP 100 and Shield 20, told HP 80, become
  // HP 80 and Shield 20.
  for (const auto& [key, value] : fixed) SetFixedAttr(key, value);
  for (const auto& [key, value] : current) SetCurrentAttr(key, value);
}

Ref<AvatarBuff> AvatarInfo::Sync(const SyncMsgBuff& msg) {
  bool ends = msg.act & BuffAction::Remove;
  auto buff = GetBuff(msg.buffId);
  // A removed buff is still held here, so it gets the message's last values below and goes back to
  // the caller.
  if (buff && ends) buffs.remove(buff);
  if (!buff) {
    // The limit is checked for a buff he does not have; those he bears are updated even when the
    // list is full.
    if (buffs.size() >= MOST_BUFFS) return {};
    buff = make<AvatarBuff>();
    // The end of an unknown buff yields an object for the caller that never enters the list.
    if (!ends) buffs.add(buff);
  }
  buff->buffId = msg.buffId;
  buff->configId = msg.buffCfgId;
  buff->lifeTime = msg.lifeTime;
  return buff;
}

void AvatarInfo::Sync(const SyncMsgAttribute& msg) { setAttrs(msg.fixAttrs, msg.curAttrs); }

void AvatarInfo::Sync(const SyncMsgSkill& msg) {
  auto skill = GetSkill(msg.skill);
  // A skill first heard of here starts with slot and level 0.
  if (!skill) skill = skills.add(make<AvatarSkill>());
  skill->CopyFromSyncMsg(msg);
}

void AvatarInfo::SynchronizeAttrs(const Opt<AttributeMap>& fixedAttrs, const Opt<AttributeMap>& curAttrs) {
  if (fixedAttrs) fixedAttr = *fixedAttrs;
  if (curAttrs) curAttr = *curAttrs;
}

void AvatarInfo::SyncSkillTarget(int skillId, const List<Ref<ActorPosition>>& targets) {
  // Unlike Sync, this adds no skill: an unknown id is ignored. An empty list counts as told, but
  // leaves the skill unavailable.
  if (auto skill = GetSkill(skillId)) skill->targetRange = targets;
}

void AvatarInfo::Clear() {
  // HP is among these, so a cleared actor reads as dead.
  curAttr.clear();
  buffs.clear();
  skills.clear();
}

}  // namespace Kiv::Battle3
