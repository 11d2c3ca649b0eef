#pragma once
#include "features/clans/ClanModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class ClanHuntingPanel;
}

namespace Kiv::Controllers {

/// Opens the hunting screen, turns its taps into requests, and keeps it in step with the clan.
class ClanHuntingController : public MVCController {
 public:
  void OnShowClanHunting(NotifyArg& arg);
  void OnShowClanHuntingPanelComplete(UI::ClanHuntingPanel& panel);
  void OnMonsterUpdate(NotifyArg& arg);

  void OpenRankingPanel();
  void OpenRulesPanel(ClanHuntingType type);
  void OpenHuntingGroundUpgradePanel(ClanHuntingType type);

  /// A place for scripts.
  void OnRecommandMonster(const Ref<ConfigClanHunting>&) {}
  void OnOpenMonster(const Ref<ConfigClanHunting>& row);
  void OnFeedingMonster(const Ref<ConfigClanHunting>& row);
  void OnRefreshMonsterData(const Ref<ConfigClanHunting>& row);
  void OnChallengeMonster(const Ref<ConfigClanHunting>& row);
  void OnChallengePrivateMonster(const Ref<ConfigClanPrivateHunting>& row);

 protected:
  void OnRegister() override;

 private:
  void followClan();
  void showRanking(const List<Ref<DAOClanHuntingRank>>& ranks);
  void showFormation(int configId, bool isPrivate);

  Ref<ClanModel> clanModel;
  Weak<Object> poll_;  // lives as long as the request of the last poll
};

}  // namespace Kiv::Controllers
