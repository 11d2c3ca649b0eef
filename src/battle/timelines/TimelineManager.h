#pragma once
#include "battle/timelines/Schedules.h"

namespace Kiv::Battle3::Timeline {

/// What one avatar does, in order of time.
class Timeline : public Object {
 public:
  static constexpr float TINY_OFFSET_TIME = 1e-6f, FRAME_OFFSET = 0.0065f;

  explicit Timeline(Ref<AvatarInfo> actor) : Actor(std::move(actor)) {}

  const Ref<AvatarInfo> Actor;
  float CurrentTime = 0;

  float EndTime() const { return schedules.empty() ? 0 : schedules.last()->time; }
  bool IsPlaying() const { return !schedules.empty(); }
  bool IsStoped() const { return CurrentTime > TINY_OFFSET_TIME && !IsPlaying(); }
  bool HasScheduleOf(TimelineEventGroupType groupType) const;

  /// Behind those of the same time. What is too late already is left out.
  void AddSchedule(const Ref<Schedule>& sch);
  void Tick(float deltaTime);
  void Reset();

 private:
  List<Ref<Schedule>> schedules;
};

/// Plays the timelines of all avatars. What is added with `append` waits for what the avatar does already;
/// anything else begins at once.
class TimelineManager : public Component {
 public:
  using Setup = Action<Schedule&>;
  using Finish = Action<AvatarInfo&, TimelineEventGroupType>;

  float Speed = 1;  ///< beside the game's time scale

  /// Made when he has none yet.
  Ref<Timeline> GetTimeline(AvatarInfo& actor);
  Ref<Timeline> FindTimeline(int actorId) const;
  void RemoveAvatar(int actorId);

  void AddScheduleGroup(AvatarInfo& actor, const Ref<TimelineEventGroup>& group, const Setup& setupSchedule,
                        const Finish& onFinish, bool append);
  /// The times of all groups count from the same start. Each attack has its number.
  void AddScheduleGroups(AvatarInfo& actor, const List<Ref<TimelineEventGroup>>& groups,
                         const Setup& setupSchedule, const Finish& onFinish, bool append);
  /// Keeps him busy for these seconds.
  void AddStub(AvatarInfo& actor, float time, bool append);
  void AddActorRemove(AvatarInfo& actor, float time, bool append);
  /// He is seen at once, standing idle.
  void AddActorShowup(AvatarInfo& actor, float time, bool append);

  bool IsActorIdle(int actorId) const;
  bool IsAllActorIdle() const;
  bool IsAnyActorHasSecheduleOf(TimelineEventGroupType groupType) const;

  void Tick(float deltaTime);

 protected:
  void onFrame() override { Tick(clock().delta); }

 private:
  List<Ref<Timeline>> timelines;
};

}  // namespace Kiv::Battle3::Timeline

namespace Kiv::Battle3 {
using Timeline::TimelineManager;
}
