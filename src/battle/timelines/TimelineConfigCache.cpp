/*
 * Builds asset addresses from an avatar, skill or buff and looks them up among the scene's assets.
 * Skills return a whole timeline, while reactions and buffs return a single group through
 * GetTimelineGroup. An asset that is not found gives an empty result.
 */
#include "battle/timelines/TimelineConfigCache.h"

#include "assets/ActorAssetProvider.h"
#include "battle/actors/AvatarView.h"

namespace Kiv::Battle3::Timeline {
namespace {

Ref<TimelineConfig> assetAt(const std::string& address) {
  return ActorAssetProvider::sceneDependencies()->Get<TimelineConfig>(address);
}

// Needs avatarView to be set. A prefix of 12 gives Export/Skills/12/.
std::string folderOf(const AvatarInfo& info) {
  return "Export/Skills/" + info.avatarView->timelinePrefix + "/";
}

}  // namespace

List<Ref<TimelineEventGroup>> TimelineConfigCache::GetSkillTimelineConfig(
    const AvatarInfo& info, const Ref<AvatarSkill>& skill) const {
  auto row = skill ? skill->config() : nullptr;
  if (!row) {
    // A null skill is logged as -1. A missing asset further down is not logged.
    logError(format("[Timeline] 没有找到技能配置 {0}", skill ? skill->id : -1));
    return {};
  }
  auto config = assetAt(folderOf(info) + row->time_line);
  return config ? config->timeline : List<Ref<TimelineEventGroup>>();
}

Ref<TimelineEventGroup> TimelineConfigCache::GetPrecastTimeline(
    const AvatarInfo& info, TimelineEventGroupType groupType) const {
  if (!info.avatarView) return {};
  // The avatar's own reactions lie in an asset named like its folder, such as Export/Skills/12/12.
  // The shared one steps in per group, so an own asset that lacks this group also falls back.
  if (auto own = GetTimelineGroup(folderOf(info) + info.avatarView->timelinePrefix, groupType)) return own;
  return GetTimelineGroup(info.isHero() ? HERO : MONSTER, groupType);
}

Ref<TimelineEventGroup> TimelineConfigCache::GetBuffTimeline(
    const std::string& buffTimeline, TimelineEventGroupType groupType) const {
  if (trimmed(buffTimeline).empty()) return {};
  return GetTimelineGroup("Export/Buff/" + buffTimeline, groupType);
}

Ref<TimelineEventGroup> TimelineConfigCache::GetTimelineGroup(
    const std::string& address, TimelineEventGroupType groupType) const {
  auto config = assetAt(address);
  return config ? config->FindGroup(groupType) : nullptr;
}

}  // namespace Kiv::Battle3::Timeline
