#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/autoplay/Ai.h"
#include "engine/scene.h"

namespace Kiv::Battle3 {
class BattleModel;
}

namespace Kiv::Ai {

using Battle3::ActorPosition;
using Battle3::AvatarInfo;
using Battle3::AvatarSkill;
using Battle3::BattleModel;

/// A skill as behaviour trees see it.
class SkillAgent : public Object {
 public:
  int ID = 0;
  std::string group;
  bool canHitCorpse = false, canHitEnemy = false, canHitAlly = false, canHitAlive = false;
  bool canHitSlot = false;
  bool isReady = false;
  int index = 0;  ///< its slot

  void Sync(const AvatarSkill& skill);
};

/// Plays an actor by his behaviour tree. Before each run it gathers what he can do now; the tree narrows that
/// down and chooses. There are two ways to do it: with agents in queues, or with plain ids and places in
/// lists. Operations that answer a bool tell the tree whether they succeeded. A filter that would leave
/// nothing fails and changes nothing.
class ActorAgent : public Component, public TreeAgent {
 public:
  // Who he is
  std::string ID;
  Ai::ActorType actorType = Ai::ActorType::Hero;
  Character baseJob{}, job{};
  int configID = 0;  ///< of a monster or companion
  WeaponType weaponType = WeaponType::Samurai;
  ActorGender gender{};
  ActorTeam team = ActorTeam::Player;
  int HP = 0;  ///< as of the last run in which he chose or could be chosen
  float HpPersent = 0;

  // Chosen from queues
  List<Ref<SkillAgent>> historySkill;  ///< only trees add to it
  Ref<SkillAgent> selectedSkill;
  Ref<ActorAgent> selectedTarget, previousTarget;
  Ref<ActorPosition> selectedSlot;
  List<Ref<SkillAgent>> skillQueue, allSkillAgents;
  List<Ref<ActorAgent>> targetQueue;

  // Chosen from lists
  int outputSkill = 0;
  Ref<ActorPosition> outputTarget;
  List<int> skillList;
  List<Ref<ActorPosition>> targetList;

  Weak<AvatarInfo> avatarInfo;
  Weak<BattleModel> battleModel;

  virtual void Setup(const Ref<AvatarInfo>& info);
  /// The part of it that the lists need.
  void NewSetup(const Ref<BattleModel>& battle, const Ref<AvatarInfo>& info);
  /// Gathers what the tree chooses from.
  void BeforeExecute();
  /// The part of it that the lists need.
  void NewBeforeExecute();
  /// The part of it that the queues need.
  void SyncSkill();

  // With queues
  void ResetSkillQueue();
  void ResetTargetQueue();
  void RandomSelectSkillFromAll(const List<int>& weight);
  void RandomSelectSkillFromQueue(const List<int>& weight);
  void RandomSelectTargetFromQueue(const List<int>& weight);
  void SelectSkillByID(int ID);
  void SelectSkillByIndex(int index);
  bool SelectNearSlot();
  bool PassCast();
  bool IsSelectedSkillAndTargetMatch();
  bool IsSelectedSkillAvailable();
  bool IsSelectedTargetAlive();
  bool IsSelectedTargetAvailable();
  bool IsTargetHasBuffGroup(const List<std::string>& buffGroup);
  bool HasCastSkill(const List<int>& skills);
  float GetPropertyValue(int key);
  void SortSkillQueue(SkillQueueSortFunctions sortFunction);
  void SortTargetQueue(TargetQueueSortFunctions sortFunction);
  bool FilterSkillQueueByGroup(const List<std::string>& group);
  bool FilterTargetQueueBySkill(const Ref<SkillAgent>& skill);
  bool FilterTargetQueueByHP(float hp, bool persent, bool lesser);
  bool FilterTargetQueueByJob(const List<Character>& jobs);
  bool FilterTargetQueueByStatus(const List<State>& status);
  bool FilterTargetQueueByCamp(Camp camp);

  // With lists
  bool FilterSkillByID(const List<int>& ids);
  bool FilterSkillByGroup(const List<std::string>& groups);
  bool FilterSkillByType(const List<SkillType>& types);
  bool FilterSkillByOutputTarget();
  bool FilterTargetByBuffType(const List<int>& buffTypes);
  bool FilterTargetByID(const List<int>& ids);
  bool FilterTargetByActorType(const List<Ai::ActorType>& types);
  bool FilterTargetByOutputSkill();
  bool FilterTargetByWeapon(const List<WeaponType>& types);
  bool FilterTargetByGender(ActorGender gender);
  bool FilterTargetByTeam(ActorTeam team);
  bool FilterTargetByAttrs(
      ActorAttribute attrKey, ActorAttributeValueType valueType, bool lesser, float value);
  bool StoreQueue(bool skillQueue, bool targetQueue, QueueCacheLevel cacheLevel);
  bool ResetQueue(bool skillQueue, bool targetQueue, QueueCacheLevel cacheLevel);
  bool SortSkillByID(SortDirection dir);
  bool SortTargetsBySlot(SortDirection dir);
  bool SortTargetByAttr(ActorAttribute key, ActorAttributeValueType valType, SortDirection dir);
  bool IsSkillValid();
  bool IsTargetAndSkillMatch();
  bool IsTargetValid();
  float GetAttributeValue(ActorAttribute attrName, ActorAttributeValueType valueType);
  float RandomNumber();
  bool RandomSkill(const List<int>& weights);
  bool RandomTarget(const List<int>& weights);

  // What the operations share
  bool IsSkillAndTargetMatch(const Ref<SkillAgent>& skill, const Ref<ActorAgent>& target) const;
  static bool IsTargetAlive(const Ref<ActorAgent>& agent) { return agent && agent->HP > 0; }
  /// The first that is his line or his job, or -1.
  static int IndexOfJob(const ActorAgent& agent, const List<Character>& jobs);
  /// Each brings back a list that was put aside, and answers whether there is anything in it.
  bool GetSkillCache(QueueCacheLevel level);
  bool GetTargetCache(QueueCacheLevel level);
  /// By chance, as the positive weights say; -1 when there is none among the first `count`.
  static int RandomIndex(const List<int>& weights, int count);
  float GetAttributeValue(const AvatarInfo& info, ActorAttribute attrName, ActorAttributeValueType valueType);
  static TreeResult ToBtResult(bool condi) { return condi ? TreeResult::Success : TreeResult::Failure; }

 protected:
  void onDestroy() override;

 private:
  void readHealth();

  /// The skill, if it can be cast now.
  Ref<AvatarSkill> castable(int skillId) const;
  List<Ref<AvatarSkill>> castableSkills() const;
  Ref<AvatarInfo> actorAt(const ActorPosition& place) const;
  Ref<ActorAgent> agentAt(const ActorPosition& place) const;
  template <class Test>
  bool filterActors(Test test);
  template <class Test>
  bool filterAgents(Test test);

  Map<QueueCacheLevel, List<int>> skillCache;
  Map<QueueCacheLevel, List<Ref<ActorPosition>>> targetCache;
};

// Shared by both ways

bool contains(const List<Ref<ActorPosition>>& places, const ActorPosition& place);
/// A skill's groups are divided by '|'. The name may be the end of a longer one.
bool matchesGroup(const std::string& groups, const List<std::string>& names);
template <class T, class Test>
bool keep(List<T>& list, Test test) {
  List<T> kept = list.where(test);
  if (kept.empty()) return false;
  list = kept;
  return true;
}

}  // namespace Kiv::Ai
