// How behaviour trees choose with ids of skills and places of the field in lists.
#include "battle/autoplay/ActorAgent.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Ai {

/// Places where nobody stands are left out.
template <class Test>
bool ActorAgent::filterActors(Test test) {
  // Since keep swaps the list only when someone passes, places without an actor drop out only
  // together with a filter that succeeds. A filter that fails leaves them in.
  return keep(targetList, [&](auto& place) {
    auto actor = actorAt(*place);
    return actor && test(*actor);
  });
}
template <class Test>
bool ActorAgent::filterAgents(Test test) {
  return keep(targetList, [&](auto& place) {
    auto agent = agentAt(*place);
    return agent && test(*agent);
  });
}

// Skills

bool ActorAgent::FilterSkillByID(const List<int>& ids) {
  return keep(skillList, [&](int id) { return ids.contains(id); });
}

// An id whose skill or config row cannot be found counts as not matching, so it is dropped when
// another id passes.
bool ActorAgent::FilterSkillByGroup(const List<std::string>& groups) {
  return keep(skillList, [&](int id) {
    auto skill = avatarInfo->GetSkill(id);
    auto row = skill ? skill->config() : nullptr;
    return row && matchesGroup(row->skill_group, groups);
  });
}

// Normal and Summon share the number 4 in SkillType, so asking for either one keeps rows of both.
bool ActorAgent::FilterSkillByType(const List<SkillType>& types) {
  return keep(skillList, [&](int id) {
    auto skill = avatarInfo->GetSkill(id);
    auto row = skill ? skill->config() : nullptr;
    return row && types.contains(SkillType(row->skill_type));
  });
}

// Needs outputTarget first, so a tree that chooses in this order calls RandomTarget before it.
// Without one it fails and skillList stays as it was.
bool ActorAgent::FilterSkillByOutputTarget() {
  return outputTarget && keep(skillList, [&](int id) {
           auto skill = castable(id);
           return skill && contains(*skill->targetRange, *outputTarget);
         });
}

bool ActorAgent::SortSkillByID(SortDirection dir) {
  skillList.sort([&](int a, int b) { return dir == SortDirection::Ascending ? a < b : b < a; });
  return !skillList.empty();
}

// Targets

bool ActorAgent::FilterTargetByBuffType(const List<int>& buffTypes) {
  // One buff of a wanted type is enough, and buffs without a config row never match.
  return filterActors([&](const AvatarInfo& actor) {
    return actor.buffs.any([&](auto& buff) {
      auto row = buff->config();
      return row && buffTypes.contains(row->buff_type);
    });
  });
}

// The ids are compared with configID, the number of a monster or companion, not with the agent's
// text ID.
bool ActorAgent::FilterTargetByID(const List<int>& ids) {
  return filterAgents([&](const ActorAgent& agent) { return ids.contains(agent.configID); });
}
bool ActorAgent::FilterTargetByActorType(const List<Ai::ActorType>& types) {
  return filterAgents([&](const ActorAgent& agent) { return types.contains(agent.actorType); });
}
bool ActorAgent::FilterTargetByWeapon(const List<WeaponType>& types) {
  return filterAgents([&](const ActorAgent& agent) { return types.contains(agent.weaponType); });
}
bool ActorAgent::FilterTargetByGender(ActorGender wanted) {
  return filterAgents([&](const ActorAgent& agent) { return agent.gender == wanted; });
}

// The counterpart of FilterSkillByOutputTarget for trees that choose the skill first. It fails
// when outputSkill cannot be cast now.
bool ActorAgent::FilterTargetByOutputSkill() {
  auto skill = castable(outputSkill);
  return skill && keep(targetList, [&](auto& place) { return contains(*skill->targetRange, *place); });
}

bool ActorAgent::FilterTargetByTeam(ActorTeam wanted) {
  // Player and Opponent are measured from the host's camp, Ally and Enemy from this actor's own.
  // With host camp 1 and an actor of camp 2, Player keeps places of camp 1 and Ally those of camp
  // 2. Only the camp is compared, so empty places can stay.
  int host = battleModel->dataProvider->hostCampId, own = avatarInfo->slot->camp;
  return keep(targetList, [&](auto& place) {
    switch (wanted) {
      case ActorTeam::Player:
        return place->camp == host;
      case ActorTeam::Opponent:
        return place->camp != host;
      case ActorTeam::Ally:
        return place->camp == own;
      case ActorTeam::Enemy:
        return place->camp != own;
    }
    return false;
  });
}

bool ActorAgent::FilterTargetByAttrs(
    ActorAttribute attrKey, ActorAttributeValueType valueType, bool lesser, float value) {
  return filterActors([&](const AvatarInfo& actor) {
    float has = GetAttributeValue(actor, attrKey, valueType);
    // Both limits are inclusive: with 50, an actor at exactly 50 passes whether lesser is set or
    // not.
    return lesser ? has <= value : has >= value;
  });
}

bool ActorAgent::SortTargetsBySlot(SortDirection dir) {
  targetList.sort([&](auto& a, auto& b) {
    return dir == SortDirection::Ascending ? a->slot < b->slot : b->slot < a->slot;
  });
  return !targetList.empty();
}

/// Places where nobody stands come last.
bool ActorAgent::SortTargetByAttr(ActorAttribute key, ActorAttributeValueType valType, SortDirection dir) {
  float sign = dir == SortDirection::Descending ? -1 : 1;
  targetList.sortBy([&](const Ref<ActorPosition>& place) {
    auto actor = actorAt(*place);
    // The infinity is left out of the sign on purpose. If it were negated too, a descending sort
    // would put the empty places first.
    return actor ? sign * GetAttributeValue(*actor, key, valType) : std::numeric_limits<float>::infinity();
  });
  // Succeeds even for an empty list, unlike SortSkillByID and SortTargetsBySlot.
  return true;
}

// Putting lists aside

bool ActorAgent::StoreQueue(bool skills, bool targets, QueueCacheLevel cacheLevel) {
  // Trees may not overwrite Available and All; IsTargetValid relies on the first. The checks come
  // before either list is stored, so asking for both with an empty targetList stores neither.
  bool fixed = cacheLevel == QueueCacheLevel::Available || cacheLevel == QueueCacheLevel::All;
  if (fixed || (skills && skillList.empty()) || (targets && targetList.empty())) return false;
  if (skills) skillCache.set(cacheLevel, skillList);
  if (targets) targetCache.set(cacheLevel, targetList);
  return true;
}

bool ActorAgent::ResetQueue(bool skills, bool targets, QueueCacheLevel cacheLevel) {
  // The two halves are worked out separately before they are joined, so targets are still restored
  // when the skills could not be. A list that was not asked for counts as back.
  bool skillsAreBack = !skills || GetSkillCache(cacheLevel);
  bool targetsAreBack = !targets || GetTargetCache(cacheLevel);
  return skillsAreBack && targetsAreBack;
}

bool ActorAgent::GetSkillCache(QueueCacheLevel level) {
  // A level that was not stored leaves skillList alone. One that is there but empty does replace
  // it, and the answer is then false.
  if (!skillCache.has(level)) return false;
  skillList = skillCache[level];
  return !skillList.empty();
}

bool ActorAgent::GetTargetCache(QueueCacheLevel level) {
  if (!targetCache.has(level)) return false;
  targetList = targetCache[level];
  return !targetList.empty();
}

// Choosing and asking

bool ActorAgent::RandomSkill(const List<int>& weights) {
  // Weights go by position in skillList, so earlier filters and sorts decide which id each weight
  // falls on. When the draw gives -1, the previous outputSkill stays.
  int index = RandomIndex(weights, skillList.size());
  if (index >= 0) outputSkill = skillList[index];
  return index >= 0;
}
bool ActorAgent::RandomTarget(const List<int>& weights) {
  int index = RandomIndex(weights, targetList.size());
  if (index >= 0) outputTarget = targetList[index];
  return index >= 0;
}

bool ActorAgent::IsSkillValid() { return bool(castable(outputSkill)); }
bool ActorAgent::IsTargetAndSkillMatch() {
  auto skill = castable(outputSkill);
  return skill && outputTarget && contains(*skill->targetRange, *outputTarget);
}
bool ActorAgent::IsTargetValid() {
  // Compares with the places stored under Available, not with targetList, so a target stays valid
  // after later filters have dropped it from the list.
  return outputTarget && contains(targetCache[QueueCacheLevel::Available], *outputTarget);
}

float ActorAgent::GetAttributeValue(ActorAttribute attrName, ActorAttributeValueType valueType) {
  return GetAttributeValue(*avatarInfo.lock(), attrName, valueType);
}
float ActorAgent::RandomNumber() { return randomFloat(); }

}  // namespace Kiv::Ai
