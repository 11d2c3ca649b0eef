#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/AvatarInfo.h"

namespace Kiv::Battle3::Timeline {

/// Finds what there is to show among the assets that came with the scene. It loads nothing.
class TimelineConfigCache : public Object {
 public:
  // The reactions of those who have none of their own
  static constexpr const char* HERO = "Export/Skills/0/hero";
  static constexpr const char* MONSTER = "Export/Skills/0/monster";

  /// Empty when the avatar has no timeline for the skill.
  List<Ref<TimelineEventGroup>> GetSkillTimelineConfig(
      const AvatarInfo& info, const Ref<AvatarSkill>& skill) const;
  /// How he reacts; none for somebody who cannot be seen.
  Ref<TimelineEventGroup> GetPrecastTimeline(const AvatarInfo& info, TimelineEventGroupType groupType) const;
  Ref<TimelineEventGroup> GetBuffTimeline(
      const std::string& buffTimeline, TimelineEventGroupType groupType) const;
  Ref<TimelineEventGroup> GetTimelineGroup(
      const std::string& address, TimelineEventGroupType groupType) const;
};

}  // namespace Kiv::Battle3::Timeline

namespace Kiv::Battle3 {
using Timeline::TimelineConfigCache;
}
