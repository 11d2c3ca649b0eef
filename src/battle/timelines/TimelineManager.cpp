/*
 * Plays what avatars do as lists of schedules in order of time. The Add methods get the avatar's
 * timeline, turn events into schedules, shift them from their own time to that of the timeline and
 * let AddSchedule sort them in. The manager's Tick then advances the timelines that still hold
 * schedules; these run what is due and hand it back to the object pool. A timeline that has run
 * empty is set back to time zero.
 */
#include "battle/timelines/TimelineManager.h"

#include "battle/actors/AvatarView.h"
#include "engine/core/class_tables.h"
#include "framework/ObjectPool.h"

ENGINE_CLASS(Kiv::Battle3::Timeline::TimelineManager, (engine::Component), (Speed))

namespace Kiv::Battle3::Timeline {
namespace {

using Group = TimelineEventGroupType;

/// While the last schedules of a timeline run, its end lies in the past.
float startOn(const Timeline& line, bool append) {
  // With append, a current time of 1.2 and a last schedule at 2.0 give 2.0. Once the last schedule
  // is taken out to run, EndTime is 0; without the maximum, additions would land in the past and
  // AddSchedule would drop them.
  return append ? std::max(line.EndTime(), line.CurrentTime) : line.CurrentTime;
}

/// The schedule's own time counts from `start`.
void put(Timeline& line, const Ref<Schedule>& schedule, float start) {
  schedule->time += start;
  schedule->actorId = line.Actor->id;
  line.AddSchedule(schedule);
}

/// The finish is told the group that ends last.
void putGroups(Timeline& line, const List<Ref<TimelineEventGroup>>& groups, float start,
               const TimelineManager::Setup& setup, const TimelineManager::Finish& onFinish) {
  auto finish = ObjectPool::Instance()->GetObjectInstance<ScheduleGroupFinish>();
  finish->action = onFinish;
  if (!groups.empty()) finish->group = groups.first()->groupType;
  int attackIndex = 0;
  for (const Ref<TimelineEventGroup>& group : groups) {
    for (int i = 0; i < group->eventCount(); ++i) {
      auto schedule = ScheduleFactory::CreateSchdule(group->Item(i));
      schedule->time += start;
      schedule->actorId = line.Actor->id;
      schedule->group = group->groupType;
      schedule->attackIndex = attackIndex;
      // Setup sees the shifted time, the group and the attack number. It must come before
      // AddSchedule, which sorts by the time found then and does not sort again.
      setup(*schedule);
      line.AddSchedule(schedule);
    }
    // On a tie the earlier group stays. Groups of 1.0 and 1.5 seconds give a finish at 1.5 that
    // names the second.
    if (group->duration() > finish->time) {
      finish->time = group->duration();
      finish->group = group->groupType;
    }
    // Raised behind the attack, so groups up to and including the first SkillAttack carry 0 and
    // those after it 1.
    if (group->groupType == Group::SkillAttack) ++attackIndex;
  }
  // The offset puts the finish behind schedules that lie exactly at the end of the longest group.
  if (onFinish) put(line, finish, start + Timeline::TINY_OFFSET_TIME);
}

}  // namespace

// One avatar

bool Timeline::HasScheduleOf(Group groupType) const {
  return schedules.any([&](auto& schedule) { return schedule->group == groupType; });
}

void Timeline::AddSchedule(const Ref<Schedule>& sch) {
  if (!sch || sch->time < CurrentTime - TINY_OFFSET_TIME) return;
  // Searching for a strictly later entry keeps equal times in order of adding: 1.0 goes into 0.5,
  // 1.0, 2.0 at index 2.
  int later = schedules.indexWhere([&](auto& other) { return other->time > sch->time; });
  schedules.insert(later < 0 ? schedules.size() : later, sch);
}

/// What runs may add to this timeline, also for this very moment.
void Timeline::Tick(float deltaTime) {
  if (schedules.empty()) return;
  CurrentTime += deltaTime;
  while (!schedules.empty() && schedules[0]->time <= CurrentTime) {
    auto schedule = schedules[0];
    // Taken out before it runs, so OnExecute may add to the list or reset it. From here on
    // IsPlaying and HasScheduleOf no longer count it.
    schedules.removeAt(0);
    guard(this, "a timeline", [&] { schedule->OnExecute(Actor); });
    // Asked before the pool gets the schedule back. A blocking one leaves whatever else is due to
    // a later tick.
    bool rests = schedule->Block();
    ObjectPool::Instance()->ReturnObject(schedule);
    if (rests) break;
  }
}

void Timeline::Reset() {
  CurrentTime = 0;
  for (const Ref<Schedule>& schedule : std::exchange(schedules, {}))
    ObjectPool::Instance()->ReturnObject(schedule);
}

// All of them

/// What runs may add and remove timelines.
void TimelineManager::Tick(float deltaTime) {
  for (int i = 0; i < timelines.size(); ++i) {
    if (!timelines[i]->IsPlaying()) continue;
    // This reference keeps the timeline alive if it is removed while it runs.
    Ref<Timeline> line = timelines[i];
    line->Tick(deltaTime * Speed);
    if (line->IsStoped()) line->Reset();
  }
}

Ref<Timeline> TimelineManager::GetTimeline(AvatarInfo& actor) {
  auto found = timelines.find([&](auto& line) { return line->Actor == &actor; });
  return found ? found : timelines.add(make<Timeline>(&actor));
}

Ref<Timeline> TimelineManager::FindTimeline(int actorId) const {
  return timelines.find([&](auto& line) { return line->Actor->id == actorId; });
}

void TimelineManager::RemoveAvatar(int actorId) {
  // Held here through the removal. Its emptied list also ends the loop of a Timeline::Tick in
  // progress.
  auto line = FindTimeline(actorId);
  if (!line) return;
  line->Reset();  // it may be the one that runs
  timelines.remove(line);
}

bool TimelineManager::IsActorIdle(int actorId) const {
  auto line = FindTimeline(actorId);
  // An avatar without a timeline counts as idle.
  return !line || !line->IsPlaying();
}

bool TimelineManager::IsAllActorIdle() const {
  return !timelines.any([](auto& line) { return line->IsPlaying(); });
}

bool TimelineManager::IsAnyActorHasSecheduleOf(Group groupType) const {
  return timelines.any([&](auto& line) { return line->HasScheduleOf(groupType); });
}

// Adding

void TimelineManager::AddScheduleGroup(
    AvatarInfo& actor, const Ref<TimelineEventGroup>& group, const Setup& setupSchedule,
    const Finish& onFinish, bool append) {
  if (!group) return;
  Timeline& line = *GetTimeline(actor);
  // Appending behind an end at 2.0 starts at 2.0065, so the new group does not share its moment
  // with the last schedule.
  putGroups(
      line, {group}, startOn(line, append) + (append ? Timeline::FRAME_OFFSET : 0), setupSchedule, onFinish);
}

void TimelineManager::AddScheduleGroups(
    AvatarInfo& actor, const List<Ref<TimelineEventGroup>>& groups, const Setup& setupSchedule,
    const Finish& onFinish, bool append) {
  Timeline& line = *GetTimeline(actor);
  putGroups(line, groups, startOn(line, append), setupSchedule, onFinish);
}

void TimelineManager::AddStub(AvatarInfo& actor, float time, bool append) {
  if (time < Timeline::TINY_OFFSET_TIME) return;
  Timeline& line = *GetTimeline(actor);
  put(line, ScheduleFactory::CreateSchdule(make<TimelineEventStub>()), startOn(line, append) + time);
}

void TimelineManager::AddActorRemove(AvatarInfo& actor, float time, bool append) {
  // Zero is allowed here, unlike in AddStub: the removal is then due at the start itself.
  if (time < 0) return;
  Timeline& line = *GetTimeline(actor);
  put(line, ObjectPool::Instance()->GetObjectInstance<ScheduleActorDelete>(), startOn(line, append) + time);
}

void TimelineManager::AddActorShowup(AvatarInfo& actor, float time, bool append) {
  auto show = make<TimelineEventActorActive>();
  show->isActive = true;
  show->actor = EffectActor::Self;
  auto idle = make<TimelineEventActorAnimation>();
  idle->animName = AvatarView::ANIMATION_NAME_IDLE;
  idle->evtTime = 1e-4f;

  Timeline& line = *GetTimeline(actor);
  float start = startOn(line, append) + time;
  // The order matters: at equal times AddSchedule keeps the first one added in front, so he is
  // shown before he is animated.
  put(line, ScheduleFactory::CreateSchdule(show), start);
  put(line, ScheduleFactory::CreateSchdule(idle), start);
}

}  // namespace Kiv::Battle3::Timeline
