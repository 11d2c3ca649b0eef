#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/AvatarInfo.h"

namespace Kiv::Battle3 {

/// One event on the timeline of an avatar.
class Schedule : public Object {
 public:
  float time = 0;  ///< seconds on that timeline
  int actorId = 0;
  TimelineEventGroupType group{};
  int skill = 0, attackIndex = 0;  ///< of a cast
  BattleStateId battleState{};     ///< of a reaction
  Opt<List<int>> targets;
  Ref<TimelineEvent> ConfigEvent;
  Action<int, int, int> onApplyActorAttackIndex;  ///< caster, skill, attack: its hit lands

  /// Whom it wants as its targets.
  virtual EffectActor GetTargetFilter() const { return EffectActor::None; }
};

/// Shows what happens to avatars, each on a timeline of its own. The battle scene registers one. Without it a
/// battle is played as well: there is nothing to see, and nothing takes time.
class IAvatarTimelines {
 public:
  using Setup = Action<Schedule&>;
  using Finish = Action<AvatarInfo&, TimelineEventGroupType>;

  virtual ~IAvatarTimelines() = default;

  // What there is to show, if anything
  virtual List<Ref<TimelineEventGroup>> GetSkillTimelineConfig(AvatarInfo& avatar, AvatarSkill& skill) = 0;
  virtual Ref<TimelineEventGroup> GetPrecastTimeline(AvatarInfo& avatar, TimelineEventGroupType type) = 0;
  virtual Ref<TimelineEventGroup> GetBuffTimeline(const std::string& name, TimelineEventGroupType type) = 0;

  // Appended to what the avatar does already, or begun at once
  virtual void AddScheduleGroup(
      AvatarInfo& avatar, const Ref<TimelineEventGroup>& group, Setup setup, Finish onFinish,
      bool append) = 0;
  virtual void AddScheduleGroups(
      AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, Setup setup, Finish onFinish,
      bool append) = 0;
  virtual void AddStub(AvatarInfo& avatar, float seconds) = 0;
  virtual void AddActorRemove(AvatarInfo& avatar) = 0;  ///< ends with the message that it is removed
  virtual void AddActorShowup(AvatarInfo& avatar) = 0;
  virtual void ShowAtOnce(AvatarInfo& avatar) = 0;

  virtual bool IsActorIdle(int actorId) = 0;
  virtual bool IsAllActorIdle() = 0;
  virtual bool IsAnyActorHasSecheduleOf(TimelineEventGroupType type) = 0;
  virtual void RemoveAvatar(int actorId) = 0;
};

/// Plays the cut-scene of a stage. `onLoaded` runs when its first picture can be seen; `onOver` runs in every
/// case, also when it could not be loaded.
class IStageCutscenes {
 public:
  virtual ~IStageCutscenes() = default;
  virtual void PlayStageCutscene(const std::string& name, Action<> onLoaded, Action<> onOver) = 0;
};

}  // namespace Kiv::Battle3
