/*
 * Keeps a queue of timed schedules for each avatar and runs what is due every frame. Event groups
 * come from configs among the scene's dependencies; `add` turns their events into schedules,
 * shifts them to a common base time and sorts them into the avatar's Timeline. Behind the last
 * event it puts an entry that calls onFinish. Appending and the idle checks rest on the same
 * queue: its last entry gives the end time, and an empty queue means idle.
 */
#include "battle/actors/TimelineManager.h"

#include "battle/actors/AvatarView.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Battle3 {
namespace {

using Group = TimelineEventGroupType;

Ref<TimelineConfig> assetAt(const MVCContext& mvc, const std::string& address) {
  auto scene = mvc.scene();
  return scene ? scene->FindDependency(address).to<TimelineConfig>() : nullptr;
}

Ref<TimelineEventGroup> groupAt(const MVCContext& mvc, const std::string& address, Group type) {
  auto config = assetAt(mvc, address);
  return config ? config->FindGroup(type) : nullptr;
}

/// None for somebody who cannot be seen.
std::string folderOf(const AvatarInfo& avatar) {
  return avatar.avatarView ? "Export/Skills/" + avatar.avatarView->timelinePrefix + "/" : std::string();
}

}  // namespace

// One avatar

bool Timeline::HasScheduleOf(Group groupType) const {
  return schedules_.any([&](auto& schedule) { return schedule->group == groupType; });
}

void Timeline::AddSchedule(const Ref<AvatarSchedule>& schedule) {
  // The small tolerance lets an entry for this very moment in despite rounding.
  if (schedule->time < CurrentTime - TINY_OFFSET_TIME) return;
  // With entries at 0, 0.5, 0.5 and 1, a new one at 0.5 goes to index 3, so equal times run in the
  // order of adding.
  int later = schedules_.indexWhere([&](auto& other) { return other->time > schedule->time; });
  schedules_.insert(later < 0 ? schedules_.size() : later, schedule);
}

/// What runs may add to this timeline, also for this very moment.
void Timeline::Tick(float seconds) {
  // The clock stands still while there is nothing to do, so the next group starts from 0 and not
  // from the time spent idle.
  if (schedules_.empty()) return;
  CurrentTime += seconds;
  while (!schedules_.empty() && schedules_[0]->time <= CurrentTime) {
    // Taken out before it runs, because OnExecute may insert entries at the front and index 0
    // would then be another one. The local reference keeps it alive meanwhile.
    auto schedule = schedules_[0];
    schedules_.removeAt(0);
    guard(this, "a timeline", [&] { schedule->OnExecute(Actor); });
    // The clock has already moved on, so entries that are due behind a blocking one run in the
    // next Tick.
    if (schedule->Block()) break;
  }
  if (schedules_.empty()) CurrentTime = 0;
}

// All of them

void TimelineManager::OnRegister() {
  start(
      [this]() -> Task<> {
        for (;;) {
          co_await nextFrame();
          Tick(clock().delta);
        }
      },
      EndWith{this});
}

void TimelineManager::Tick(float seconds) {
  // A schedule may remove its own avatar; the extra reference keeps the Timeline alive until its
  // Tick returns. The size is read anew each round because the list can change on the way.
  for (int i = 0; i < timelines_.size(); ++i) Ref<Timeline>(timelines_[i])->Tick(seconds * Speed);
}

// Makes the timeline on first use. The list holds references, so the result stays valid when other
// avatars are added, but not after RemoveAvatar.
Timeline& TimelineManager::timelineOf(AvatarInfo& avatar) {
  auto found = timelines_.find([&](auto& one) { return one->Actor == &avatar; });
  return *(found ? found : timelines_.add(make<Timeline>(&avatar)));
}

// An actor without a timeline counts as idle.
bool TimelineManager::IsActorIdle(int actorId) {
  return !timelines_.any([&](auto& one) { return one->Actor->id == actorId && one->IsPlaying(); });
}
bool TimelineManager::IsAllActorIdle() {
  return !timelines_.any([](auto& one) { return one->IsPlaying(); });
}
bool TimelineManager::IsAnyActorHasSecheduleOf(Group type) {
  return timelines_.any([&](auto& one) { return one->HasScheduleOf(type); });
}
// Pending entries go with the timeline, so an onFinish still waiting in it is not called, unless a
// Tick of that timeline is just under way and reaches it.
void TimelineManager::RemoveAvatar(int actorId) {
  timelines_.removeWhere([&](auto& one) { return one->Actor->id == actorId; });
}

// What there is to show

List<Ref<TimelineEventGroup>> TimelineManager::GetSkillTimelineConfig(
    AvatarInfo& avatar, AvatarSkill& skill) {
  auto row = skill.config();
  if (!row) {
    logError(format("[Timeline] 没有找到技能配置 {0}", skill.id));
    return {};
  }
  auto config = assetAt(*mvc.lock(), folderOf(avatar) + row->time_line);
  return config ? config->timeline : List<Ref<TimelineEventGroup>>();
}

/// His own way, or that of all heroes or all others.
Ref<TimelineEventGroup> TimelineManager::GetPrecastTimeline(AvatarInfo& avatar, Group type) {
  if (!avatar.avatarView) return {};
  // The shared asset also steps in when the avatar has an asset of his own that lacks a group of
  // this type.
  if (auto own = groupAt(*mvc.lock(), folderOf(avatar) + avatar.avatarView->timelinePrefix, type)) return own;
  return groupAt(*mvc.lock(), avatar.isHero() ? "Export/Skills/0/hero" : "Export/Skills/0/monster", type);
}

Ref<TimelineEventGroup> TimelineManager::GetBuffTimeline(const std::string& name, Group type) {
  return trimmed(name).empty() ? nullptr : groupAt(*mvc.lock(), "Export/Buff/" + name, type);
}

// Adding

void TimelineManager::AddScheduleGroup(
    AvatarInfo& avatar, const Ref<TimelineEventGroup>& group, Setup setup, Finish onFinish, bool append) {
  // Without a group nothing is queued and onFinish is not called.
  if (!group) return;
  Timeline& line = timelineOf(avatar);
  // Appending leaves a small gap: behind a last entry at 1.2 the base is 1.2065. Otherwise the
  // group starts now and runs alongside what is already queued. AddScheduleGroups appends without
  // the gap.
  add(avatar, {group}, append ? line.EndTime() + Timeline::FRAME_OFFSET : line.CurrentTime, std::move(setup),
      std::move(onFinish));
}

void TimelineManager::AddScheduleGroups(
    AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, Setup setup, Finish onFinish,
    bool append) {
  Timeline& line = timelineOf(avatar);
  add(avatar, groups, append ? line.EndTime() : line.CurrentTime, std::move(setup), std::move(onFinish));
}

/// The times of all groups count from the same base. Each blow has its number.
void TimelineManager::add(
    AvatarInfo& avatar, const List<Ref<TimelineEventGroup>>& groups, float base, Setup setup,
    Finish onFinish) {
  Timeline& line = timelineOf(avatar);
  auto finish = make<ScheduleGroupFinish>();
  // Moved back below to the latest event. If there are no events it stays at the base, and
  // onFinish is still called.
  finish->time = base;
  finish->actorId = avatar.id;
  finish->action = std::move(onFinish);
  int attackIndex = 0;
  for (const Ref<TimelineEventGroup>& group : groups) {
    for (const Ref<TimelineEvent>& event : group->events) {
      auto schedule = CreateSchedule(event);
      schedule->time += base;
      schedule->actorId = avatar.id;
      schedule->group = group->groupType;
      schedule->attackIndex = attackIndex;
      // Runs once time, group and number are filled in, but before AddSchedule, which sorts by
      // time: a change made to the time afterwards would leave the queue out of order.
      setup(*schedule);
      line.AddSchedule(schedule);
      if (schedule->time < finish->time) continue;
      finish->time = schedule->time;
      finish->group = group->groupType;
    }
    // Only attacks raise the number. Groups in the order other, attack, attack, other get 0, 0, 1
    // and 2.
    if (group->groupType == Group::SkillAttack) ++attackIndex;
  }
  // A single group without events would otherwise leave the finish without its type.
  if (groups.size() == 1) finish->group = groups[0]->groupType;
  finish->time += Timeline::TINY_OFFSET_TIME;
  if (finish->action) line.AddSchedule(finish);
}

// `time` is a moment on the avatar's clock and replaces the time given by the event.
void TimelineManager::add(AvatarInfo& avatar, const Ref<TimelineEvent>& event, float time) {
  auto schedule = CreateSchedule(event);
  schedule->time = time;
  schedule->actorId = avatar.id;
  timelineOf(avatar).AddSchedule(schedule);
}

void TimelineManager::AddStub(AvatarInfo& avatar, float seconds) {
  // The stub moves EndTime back, so whatever is appended next waits that long, and the avatar is
  // not idle until then.
  if (seconds >= Timeline::TINY_OFFSET_TIME)
    add(avatar, make<TimelineEventStub>(), timelineOf(avatar).EndTime() + seconds);
}

void TimelineManager::AddActorRemove(AvatarInfo& avatar) {
  auto schedule = make<ScheduleActorDelete>();
  // Equal times keep their order, so this runs behind everything queued so far. On an empty
  // timeline it is due at the next Tick.
  schedule->time = timelineOf(avatar).EndTime();
  schedule->actorId = avatar.id;
  timelineOf(avatar).AddSchedule(schedule);
}

void TimelineManager::AddActorShowup(AvatarInfo& avatar) {
  auto show = make<TimelineEventActorActive>();
  show->isActive = true;
  show->actor = EffectActor::Self;
  auto idle = make<TimelineEventActorAnimation>();
  idle->animName = AvatarView::ANIMATION_NAME_IDLE;
  float now = timelineOf(avatar).EndTime();
  add(avatar, show, now);
  // Slightly later than the activation, so that the actor is switched on before his animation
  // starts.
  add(avatar, idle, now + 1e-4f);
}

void TimelineManager::ShowAtOnce(AvatarInfo& avatar) {
  if (avatar.avatarView) avatar.avatarView->SetActive(true);
}

}  // namespace Kiv::Battle3
