#pragma once
#include "core/FuncPanelType.h"
#include "net/records/Heroes.h"
#include "ui/cells/HeroFace.h"
#include "ui/widgets/UIImageClip.h"

// What several hero screens draw in the same way.

namespace Kiv::UI {

inline constexpr int skillSlots = 4;  ///< of a set

/// What the player has typed, with tags off; of an NPC hero the name in his row.
void ShowHeroName(const Ref<Text>& label, const DAOHero& hero);
/// A card of an NPC hero; 0 hides who he is.
void ShowNpcCard(const Ref<Image>& image, int npcId);
/// One of his skills, or none. Number 0 is the attack, which nobody asks about.
Ref<ConfigNewSkillData> NpcSkill(const ConfigNPCInfo& npc, int number);
/// Those from number 1 on; an icon without a skill is hidden.
void ShowNpcSkills(const List<Ref<Image>>& icons, const ConfigNPCInfo& npc);
/// Ratings: as many lights as the value says.
void ShowRating(const List<Ref<UIImageClip>>& lights, int value);
/// What a job is good at, on a panel that has the four groups of lights.
template <class Panel>
void ShowRatings(const Panel& panel, const ConfigJobInit& job) {
  ShowRating(panel.AttackGroup, job.jobAtk);
  ShowRating(panel.HpGroup, job.jobHp);
  ShowRating(panel.DefenceGroup, job.jobArm);
  ShowRating(panel.SpeedGroup, job.jobSpd);
}

}  // namespace Kiv::UI
