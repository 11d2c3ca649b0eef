/*
 * Gives the victory screens of the hunts their contents: where the rewards sit, which heroes are
 * listed, what the guide is told and, for the clan's boss, which items were won. Heroes and guide
 * numbers come from the battle, the boss's items from the configured kill reward.
 */
#include "features/clans/hunting/ClanHuntingVictoryViews.h"

#include "config/GameConfigMgr.h"

namespace Kiv::UI {

/// Without cards above them the rewards have a place of their own, where the layout has one.
void HuntVictoryView::OnInitialize() {
  VictoryView::OnInitialize();
  auto alone = node().child("RewardsAlone");
  if (!alone) return;
  for (const Ref<Node>& place : RewardLayout) place->setParent(alone.raw(), Place::Local);
}

List<int> HuntVictoryView::guideTrigger() const {
  constexpr int asDungeon = 2;
  auto wave = battle().as<Battle3::BattlePveDisplayInfo>()->cfgWaveInfo;
  return {asDungeon, wave->level, wave->islandId, wave->stageId};
}

List<Ref<DAOHero>> HuntVictoryView::fighters() const {
  auto setup = battle()->FindInitMsg<Battle3::R2LMsgWaveInfo>();
  List<Ref<DAOHero>> team;
  for (const auto& actor : setup->actors) {
    auto type =
        actor->actorType == ActorType::None ? ActorType::NPC : actor->actorType;  // companions may lack one
    // Only the first wave counts: an actor of wave 2 adds nothing, and neither does a null
    // fighter.
    if (auto hero = actor->wave == 1 ? fighter(type, actor->configId) : nullptr) team.add(hero);
  }
  return team;
}

Value ClanHuntingVictoryView::awards() const {
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(Data().as<Ref<ConfigClanHunting>>()->killReward);
  return bundle ? bundle->items : List<Ref<ConfigBundleItem>>();
}

}  // namespace Kiv::UI
