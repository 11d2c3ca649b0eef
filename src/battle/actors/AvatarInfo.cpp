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

namespace Kiv::Battle3 {
namespace {

void update(AttributeMap& values, const AttributeMap& changed) {
  for (const auto& [key, value] : changed) values.set(key, value);
}

}  // namespace

Ref<ConfigNewSkillData> AvatarSkill::config() const {
  return GameConfigMgr::Instance()->FindNewSkillData(id);
}

bool AvatarSkill::CanBeCast() const {
  constexpr int none = 0, passive = 2;
  auto row = config();
  return Avaiable() && row && row->skill_type != none && row->skill_type != passive;
}

Ref<ConfigNewBuffData> AvatarBuff::config() const {
  return GameConfigMgr::Instance()->FindNewBuffData(configId);
}

std::string AvatarInfo::name() const {
  if (daoNpc) return format("npc-{0}-{1}", id, daoNpc->npcId);
  if (daoHero) return format("hero-{0}-{1}_{2}", id, int(daoHero->job), int(daoHero->gender));
  return isBoss() ? std::to_string(config->id) : format("monster-{0}-{1}", id, config->id);
}

List<Ref<ConfigBtTalkList>> AvatarInfo::talkList() const {
  std::string talker = config ? config->model : "";
  if (daoHero && isHero()) talker = std::to_string(int(daoHero->jobCategory));
  if (auto row = daoNpc ? daoNpc->npcInfo() : nullptr) talker = row->prefabName;
  return GameConfigMgr::Instance()->FindBtTalkList(talker).orElse({});
}

void AvatarInfo::SetAvatarView(const Ref<AvatarView>& view) {
  if (!view) return;
  if (auto old = avatarView.lock(); old && old != view) {
    view->node().setParent(old->node().parentOrNull());
    view->node().setPosition(old->node().position());
    view->node().setRotation(old->node().rotation());
  }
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

void AvatarInfo::SetupWithSyncMsg(const ActorMsgEntry& msg) {
  id = msg.actorId;
  actorType = msg.actorType;
  inputType = msg.inputType;
  btName = msg.ai;
  slot = make<ActorPosition>(msg.camp, msg.slot);
  update(fixedAttr, msg.fixAttrs);
  update(curAttr, msg.curAttrs);
  for (const Ref<SkillMsgEntry>& entry : msg.skills) {
    auto skill = make<AvatarSkill>();
    skill->id = entry->id;
    skill->slot = entry->slot;
    skill->level = entry->level;
    skills.add(skill);
  }
}

Ref<AvatarBuff> AvatarInfo::Sync(const SyncMsgBuff& msg) {
  bool ends = msg.act & BuffAction::Remove;
  auto buff = GetBuff(msg.buffId);
  if (buff && ends) buffs.remove(buff);
  if (!buff) {
    buff = make<AvatarBuff>();
    if (!ends) buffs.add(buff);
  }
  buff->buffId = msg.buffId;
  buff->configId = msg.buffCfgId;
  buff->lifeTime = msg.lifeTime;
  return buff;
}

void AvatarInfo::Sync(const SyncMsgAttribute& msg) {
  update(curAttr, msg.curAttrs);
  update(fixedAttr, msg.fixAttrs);
}

void AvatarInfo::Sync(const SyncMsgSkill& msg) {
  auto skill = GetSkill(msg.skill);
  if (!skill) {
    skills.add(skill = make<AvatarSkill>());
    skill->id = msg.skill;
  }
  skill->cd = msg.cd;
  if (msg.targets) skill->targetRange = msg.targets;
}

void AvatarInfo::SynchronizeAttrs(const AttributeMap& fixedAttrs, const AttributeMap& curAttrs) {
  fixedAttr = fixedAttrs;
  curAttr = curAttrs;
}

void AvatarInfo::SyncSkillTarget(int skillId, const List<Ref<ActorPosition>>& targets) {
  if (auto skill = GetSkill(skillId)) skill->targetRange = targets;
}

}  // namespace Kiv::Battle3
