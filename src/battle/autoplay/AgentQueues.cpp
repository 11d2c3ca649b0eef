// How behaviour trees choose with agents in queues.
#include "battle/autoplay/ActorAgent.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Ai {
namespace {

template <class T>
Ref<T> byChance(const List<Ref<T>>& queue, const List<int>& weight) {
  // A draw without result gives null, so the callers lose their earlier selection instead of
  // keeping it as RandomSkill and RandomTarget do.
  int index = ActorAgent::RandomIndex(weight, queue.size());
  return index < 0 ? nullptr : queue[index];
}

}  // namespace

// Takes the agents from allSkillAgents instead of making new ones, so that list has to be filled
// first. A castable skill without an agent is left out.
void ActorAgent::ResetSkillQueue() {
  skillQueue.clear();
  for (const Ref<AvatarSkill>& skill : castableSkills())
    if (auto agent = allSkillAgents.find([&](auto& each) { return each->ID == skill->id; }))
      skillQueue.add(agent);
}

// Collects whoever stands within range of at least one castable skill. Someone reached by two
// skills is added once, which keeps him from taking up two positions when weights are drawn.
void ActorAgent::ResetTargetQueue() {
  targetQueue.clear();
  for (const Ref<AvatarSkill>& skill : castableSkills())
    for (const Ref<ActorPosition>& place : *skill->targetRange)
      if (auto agent = agentAt(*place); agent && !targetQueue.contains(agent)) targetQueue.add(agent);
  // The HP sorts and filters read the HP and HpPersent fields, not the battle's own data, so these
  // are refreshed whenever the queue is rebuilt.
  for (const Ref<ActorAgent>& target : targetQueue) target->readHealth();
}

// Choosing

void ActorAgent::RandomSelectSkillFromAll(const List<int>& weight) {
  // The weights go by position among all of the actor's skills, including those that cannot be
  // cast now, so the tree may still have to ask IsSelectedSkillAvailable.
  int index = RandomIndex(weight, avatarInfo->skills.size());
  selectedSkill = nullptr;
  if (index >= 0) SelectSkillByID(avatarInfo->skills[index]->id);
}
void ActorAgent::RandomSelectSkillFromQueue(const List<int>& weight) {
  selectedSkill = byChance(skillQueue, weight);
}
void ActorAgent::RandomSelectTargetFromQueue(const List<int>& weight) {
  selectedTarget = byChance(targetQueue, weight);
}
// An id that no agent has clears the selection.
void ActorAgent::SelectSkillByID(int id) {
  selectedSkill = allSkillAgents.find([&](auto& each) { return each->ID == id; });
}
void ActorAgent::SelectSkillByIndex(int index) {
  selectedSkill = allSkillAgents.find([&](auto& each) { return each->index == index; });
}

/// The first of the lowest slots.
bool ActorAgent::SelectNearSlot() {
  if (!selectedSkill || !selectedSkill->canHitSlot || !selectedSkill->isReady) return false;
  for (const Ref<ActorPosition>& place : *avatarInfo->GetSkill(selectedSkill->ID)->targetRange)
    if (!selectedSlot || place->slot < selectedSlot->slot) selectedSlot = place;
  return true;
}

// Clears the choices of both ways, so CastBtController::takeChoice finds nothing to cast and skips
// the turn, although the tree itself succeeded.
bool ActorAgent::PassCast() {
  selectedSkill = nullptr;
  selectedTarget = nullptr;
  selectedSlot = nullptr;
  outputSkill = 0;
  outputTarget = nullptr;
  return true;
}

// Asking

bool ActorAgent::IsSkillAndTargetMatch(const Ref<SkillAgent>& skill, const Ref<ActorAgent>& target) const {
  // Goes back to the real skill through castable, so a skill that was ready when the queue was
  // built but cannot be cast now does not match.
  auto cast = skill && target ? castable(skill->ID) : nullptr;
  return cast && contains(*cast->targetRange, *target->avatarInfo->slot);
}
bool ActorAgent::IsSelectedSkillAndTargetMatch() {
  return IsSkillAndTargetMatch(selectedSkill, selectedTarget);
}
bool ActorAgent::IsSelectedSkillAvailable() {
  if (!selectedSkill) return false;
  // A selected target makes the question stricter: the skill must then also reach him.
  return selectedTarget ? IsSelectedSkillAndTargetMatch() : bool(castable(selectedSkill->ID));
}
// Asks the battle data directly, whereas IsTargetAlive goes by the HP last copied to the agent.
bool ActorAgent::IsSelectedTargetAlive() { return selectedTarget && selectedTarget->avatarInfo->isAlive(); }
bool ActorAgent::IsSelectedTargetAvailable() {
  if (!selectedTarget) return false;
  if (selectedSkill) return IsSelectedSkillAndTargetMatch();
  const ActorPosition& place = *selectedTarget->avatarInfo->slot;
  // With no skill selected, it is enough that some castable skill reaches the target.
  return castableSkills().any([&](auto& skill) { return contains(*skill->targetRange, place); });
}

bool ActorAgent::IsTargetHasBuffGroup(const List<std::string>& buffGroup) {
  // An empty list asks only whether there is a target.
  if (!selectedTarget || buffGroup.empty()) return bool(selectedTarget);
  return selectedTarget->avatarInfo->buffs.any([&](auto& buff) {
    auto row = buff->config();
    // The groups are buff types written as text, so a row of type 12 matches "12".
    return row && buffGroup.contains(std::to_string(row->buff_type));
  });
}

bool ActorAgent::HasCastSkill(const List<int>& skills) {
  return historySkill.any([&](auto& cast) { return skills.contains(cast->ID); });
}
float ActorAgent::GetPropertyValue(int key) { return avatarInfo->GetCurrentAttr(std::to_string(key)); }

// Sorting and filtering

void ActorAgent::SortSkillQueue(SkillQueueSortFunctions sortFunction) {
  if (sortFunction == SkillQueueSortFunctions::IDAscen)
    skillQueue.sortBy([](auto& skill) { return skill->ID; });
}

// sortBy puts the smallest key first, so the descending orders negate it. A value that is not
// listed leaves the queue as it is.
void ActorAgent::SortTargetQueue(TargetQueueSortFunctions sortFunction) {
  switch (sortFunction) {
    case TargetQueueSortFunctions::HpAscending:
      return targetQueue.sortBy([](auto& target) { return target->HP; });
    case TargetQueueSortFunctions::HpDescending:
      return targetQueue.sortBy([](auto& target) { return -target->HP; });
    case TargetQueueSortFunctions::HpPersentAscending:
      return targetQueue.sortBy([](auto& target) { return target->HpPersent; });
    case TargetQueueSortFunctions::HpPersentDescending:
      return targetQueue.sortBy([](auto& target) { return -target->HpPersent; });
  }
}

bool ActorAgent::FilterSkillQueueByGroup(const List<std::string>& group) {
  // No groups means no restriction, which succeeds even when the queue is empty.
  return group.empty() || keep(skillQueue, [&](auto& skill) { return matchesGroup(skill->group, group); });
}

bool ActorAgent::FilterTargetQueueBySkill(const Ref<SkillAgent>& skill) {
  return keep(targetQueue, [&](auto& target) { return IsSkillAndTargetMatch(skill, target); });
}

bool ActorAgent::FilterTargetQueueByHP(float hp, bool persent, bool lesser) {
  // Negating both value and limit lets one test and one sort serve both directions. For a limit of
  // 50 without lesser, HP 80, 50 and 20 become -80, -50 and -20; the first two are at most -50 and
  // stay, with 80 in front.
  auto value = [&](const Ref<ActorAgent>& target) {
    return (persent ? target->HpPersent : float(target->HP)) * (lesser ? 1.f : -1.f);
  };
  float limit = lesser ? hp : -hp;
  if (!keep(targetQueue, [&](auto& target) { return value(target) <= limit; })) return false;
  targetQueue.sortBy(value);
  return true;
}

int ActorAgent::IndexOfJob(const ActorAgent& agent, const List<Character>& jobs) {
  return jobs.indexWhere([&](Character each) { return each == agent.baseJob || each == agent.job; });
}

bool ActorAgent::FilterTargetQueueByJob(const List<Character>& jobs) {
  if (!keep(targetQueue, [&](auto& target) { return IndexOfJob(*target, jobs) >= 0; })) return false;
  // The order of the jobs is an order of preference: for Priest, then Knight, the priests come
  // first. An agent whose line and job are both listed counts by the earlier one.
  targetQueue.sortBy([&](auto& target) { return IndexOfJob(*target, jobs); });
  return true;
}

/// Nobody tells agents a state.
bool ActorAgent::FilterTargetQueueByStatus(const List<State>& /*status*/) { return false; }

bool ActorAgent::FilterTargetQueueByCamp(Camp camp) {
  bool host = battleModel->IsActorInHostTeam(*avatarInfo.lock());
  ActorTeam own = host ? ActorTeam::Player : ActorTeam::Opponent;
  ActorTeam other = host ? ActorTeam::Opponent : ActorTeam::Player;
  // Ally and Enemy depend on the actor's side: outside the host team, Enemy means Player. Hero and
  // Monster can be converted directly because their numbers, 1 and 2, are those of Player and
  // Opponent. Invalid fails and leaves the queue unchanged.
  ActorTeam wanted = camp == Camp::Ally ? own : camp == Camp::Enemy ? other : ActorTeam(int(camp));
  return camp != Camp::Invalid && keep(targetQueue, [&](auto& target) { return target->team == wanted; });
}

}  // namespace Kiv::Ai
