/*
 * Shows the community tab, marks the communities whose reward is already claimed, and passes a tap
 * on as a claim for the shown activity.
 */
#include "features/activities/CommunityPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"

namespace Kiv::UI {

void CommunityPanel::OnInitialize() {
  ShowPicture(Bg, "Background/Community_03");
  ShowPicture(
      RewardIcon, IconAddress(GameConfigMgr::Instance()->GlobalParam(ConfigConstants::COMMUNITY_GEM_ICON)));
  List<Ref<Button>> buttons{FacebookBtn, DiscordBtn, InstagramBtn, RedditBtn};
  // A button's position becomes its COMMUNITY_TYPE, so the list must keep the enum's order.
  for (int kind = 0; kind < buttons.size(); ++kind)
    OnTap(buttons[kind], {this, [this, kind] { visit(COMMUNITY_TYPE(kind)); }});
}

void CommunityPanel::RefreshBtnStatus() {
  dAOActivity = shown();
  List<int> claimed = dAOActivity ? dAOActivity->rewardList.orElse({}) : List<int>();
  for (int kind = 0; kind < Hooks.size(); ++kind) Hooks[kind]->node().setActive(claimed.contains(kind));
}

void CommunityPanel::visit(COMMUNITY_TYPE kind) {
  // Without a record there is no id to claim with, so the tap does nothing.
  if (dAOActivity) OnClaim(dAOActivity->activityId, kind);
}

}  // namespace Kiv::UI
