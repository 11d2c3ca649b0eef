#pragma once
#include "battle/playback/Timelines.h"

namespace Kiv::Battle3 {

/// What a timeline does at one moment.
class AvatarSchedule : public Schedule {
 public:
  /// `info` is the avatar whose timeline it is.
  virtual void OnExecute(const Ref<AvatarInfo>& /*info*/) {}
  /// Whether the timeline rests until the next frame after it.
  virtual bool Block() const { return false; }
};

/// Does what the event says. An event only becomes visible through the messages that it causes.
Ref<AvatarSchedule> CreateSchedule(const Ref<TimelineEvent>& configEvent);

/// Tells that its avatar is gone.
class ScheduleActorDelete : public AvatarSchedule {
 public:
  void OnExecute(const Ref<AvatarInfo>& info) override;
};

/// Tells the owner of a group that all of it has been done.
class ScheduleGroupFinish : public AvatarSchedule {
 public:
  IAvatarTimelines::Finish action;
  void OnExecute(const Ref<AvatarInfo>& info) override { action(*info, group); }
};

}  // namespace Kiv::Battle3
