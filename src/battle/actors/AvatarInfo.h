#pragma once
#include "battle/logic/BattleDisplayInfo.h"
#include "config/Skills.h"

namespace Kiv::Ai {
class ActorAgent;
}

namespace Kiv::Config {
struct ConfigBtTalkList;
}

namespace Kiv::Battle3 {

class AvatarView;
class AvatarInfoHero;
class AvatarInfoMonster;

/// A skill of an actor, as the logic last told.
struct AvatarSkill : Object {
  int id = 0, cd = 0, slot = 0, level = 0;
  Opt<List<Ref<ActorPosition>>> targetRange;  // none until the logic has told it

  Ref<ConfigNewSkillData> config() const;
  bool Avaiable() const { return targetRange && !targetRange->empty() && cd == 0; }
  /// Neither passive nor of no type.
  bool isCastType() const;
  bool CanBeCast() const { return Avaiable() && isCastType(); }

  void CopyFromMsg(const SkillMsgEntry& msg);
  void CopyFromSyncMsg(const SyncMsgSkill& msg);
};

struct AvatarBuff : Object {
  int buffId = 0;  // of this one, as opposed to its row
  int configId = 0, lifeTime = 0;

  Ref<ConfigNewBuffData> config() const;
};

/// An actor on the battle field, as the logic's messages have made him. Nothing else changes him.
class AvatarInfo : public Object {
 public:
  static constexpr float MIN_HP = 1e-10f;

  explicit AvatarInfo(ActorType actorType = {}) : actorType(actorType) {}

  int id = 0;
  ActorType actorType;
  ActorInputType inputType{};
  std::string btName;  ///< behaviour tree of automatic play
  Ref<ActorPosition> slot;
  AttributeMap curAttr, fixedAttr;
  List<Ref<AvatarSkill>> skills;
  List<Ref<AvatarBuff>> buffs;

  // Only scripts use these
  EquipWeaponType weaponType = EquipWeaponType::NONE;
  int roundCount = 0;

  // Who he is; each kind has one of these
  Ref<DAOHero> daoHero;
  Ref<DAONPC> daoNpc;
  Ref<ConfigMonsterShape> config;

  // What shows him now, and what showed him first: he may have been turned into something else
  Weak<AvatarView> avatarView, originalView;
  /// The new one takes the place of the old one.
  void SetAvatarView(const Ref<AvatarView>& view);
  bool isAvatarViewReady() const;
  /// Plays him automatically; none without a view.
  Ref<Ai::ActorAgent> castBT() const;

  /// Also the name of his model.
  virtual std::string name() const { return {}; }
  Ref<AvatarInfoHero> heroInfo();
  /// What he may say: by a hero's category, a companion's or a monster's model.
  List<Ref<ConfigBtTalkList>> talkList() const;
  bool isHero() const { return actorType == ActorType::Hero; }
  bool isBoss() const { return config && config->type == MonsterType::BOSS; }

  float GetCurrentAttr(const std::string& key) const { return curAttr.orElse(key, 0); }
  float GetFixedAttr(const std::string& key) const { return fixedAttr.orElse(key, 0); }
  void SetCurrentAttr(const std::string& key, float value) { curAttr.set(key, value); }
  void SetFixedAttr(const std::string& key, float value) { fixedAttr.set(key, value); }
  float hp() const { return GetCurrentAttr(ActorAttributeKey::HP); }
  float maxHp() const { return GetFixedAttr(ActorAttributeKey::HP); }
  float Shield() const { return GetCurrentAttr(ActorAttributeKey::Shield); }
  float maxShield() const { return GetFixedAttr(ActorAttributeKey::Shield); }
  float actionDistance() const { return GetCurrentAttr(ActorAttributeKey::NormalizedActionBar); }
  bool isAlive() const { return hp() > MIN_HP; }
  bool isDead() const { return !isAlive(); }
  bool isFrozen() const { return false; }

  Ref<AvatarSkill> GetSkill(int skillId) const;
  Ref<AvatarBuff> GetBuff(int buffId) const;

  virtual void SetupWithSyncMsg(const ActorMsgEntry& msg);
  /// The buff that the message is about, also when it is gone now. None when he bears no more.
  Ref<AvatarBuff> Sync(const SyncMsgBuff& msg);
  void Sync(const SyncMsgAttribute& msg);
  void Sync(const SyncMsgSkill& msg);
  /// Each takes the place of all that he had, unless it is absent.
  void SynchronizeAttrs(const Opt<AttributeMap>& fixedAttrs, const Opt<AttributeMap>& curAttrs);
  void SyncSkillTarget(int skillId, const List<Ref<ActorPosition>>& targets);
  /// Only his fixed attributes stay.
  void Clear();

  // For scripts
  virtual std::string ToString() const { return format("id:{0}", id); }
  Ref<AvatarInfoMonster> monsterInfo();

 private:
  void setAttrs(const AttributeMap& fixed, const AttributeMap& current);
};

class AvatarInfoHero : public AvatarInfo {
 public:
  explicit AvatarInfoHero(const Ref<DAOHero>& hero) : AvatarInfo(ActorType::Hero) { daoHero = hero; }
  CharacterGender gender() const { return daoHero->gender; }
  std::string name() const override;
};

class AvatarInfoMonster : public AvatarInfo {
 public:
  explicit AvatarInfoMonster(const Ref<ConfigMonsterShape>& shape) : AvatarInfo(ActorType::Monster) {
    config = shape;
  }
  std::string name() const override;
};

class AvatarInfoNpc : public AvatarInfo {
 public:
  explicit AvatarInfoNpc(const Ref<DAONPC>& npc) : AvatarInfo(ActorType::NPC) { daoNpc = npc; }
  std::string name() const override;
};

}  // namespace Kiv::Battle3
