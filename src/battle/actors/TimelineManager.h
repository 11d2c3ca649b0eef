#pragma once
#include "battle/actors/Schedules.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// What one avatar does, in order of time. Its clock starts at 0 whenever there is something to do again.
class Timeline : public Object {
 public:
  static constexpr float TINY_OFFSET_TIME = 1e-6f, FRAME_OFFSET = 0.0065f;

  explicit Timeline(Ref<AvatarInfo> actor) : Actor(std::move(actor)) {}

  const Ref<AvatarInfo> Actor;
  float CurrentTime = 0;

  float EndTime() const { return schedules_.empty() ? 0 : schedules_.last()->time; }
  bool IsPlaying() const { return !schedules_.empty(); }
  bool HasScheduleOf(TimelineEventGroupType groupType) const;
  /// Behind those of the same time. What is too late already is left out.
  void AddSchedule(const Ref<AvatarSchedule>& schedule);
  void Tick(float seconds);

 private:
  List<Ref<AvatarSchedule>> schedules_;
};

/// Plays the timelines of all avatars, from the assets that came with the scene.
class TimelineManager : public MVCController, public IAvatarTimelines {
 public:
  float Speed = 1;  ///< beside the game's time scale

  List<Ref<TimelineEventGroup>> GetSkillTimelineConfig(AvatarInfo& avatar, AvatarSkill& skill) override;
  Ref<TimelineEventGroup> GetPrecastTimeline(AvatarInfo& avatar, TimelineEventGroupType type) override;
  Ref<TimelineEventGroup> GetBuffTimeline(const std::string& name, TimelineEventGroupType type) override;

  void AddScheduleGroup(AvatarInfo& avatar, const Ref<TimelineEventGroup>& group, Setup setup,
                        Finish onFinish, bool append) override;
  void AddScheduleGroups(AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, Setup setup,
                         Finish onFinish, bool append) override;
  void AddStub(AvatarInfo& avatar, float seconds) override;
  void AddActorRemove(AvatarInfo& avatar) override;
  void AddActorShowup(AvatarInfo& avatar) override;
  void ShowAtOnce(AvatarInfo& avatar) override;

  bool IsActorIdle(int actorId) override;
  bool IsAllActorIdle() override;
  bool IsAnyActorHasSecheduleOf(TimelineEventGroupType type) override;
  void RemoveAvatar(int actorId) override;

  void Tick(float seconds);

 protected:
  void OnRegister() override;

 private:
  Timeline& timelineOf(AvatarInfo& avatar);
  void add(AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, float base, Setup setup,
           Finish onFinish);
  void add(AvatarInfo& avatar, const Ref<TimelineEvent>& event, float time);

  List<Ref<Timeline>> timelines_;
};

}  // namespace Kiv::Battle3
