#pragma once
#include "features/clans/ClanModel.h"
#include "features/clans/hunting/HuntingBindings.h"
#include "features/clans/hunting/IClanHuntingPanelPublicAction.h"

namespace Kiv::UI {

/// The hunts that a member goes on alone, a few times a day. The server keeps the count.
class ClanHuntingPrivatePanel
    : public UI::View::UIClanHuntingPrivatePanel,
      public IClanHuntingPanelPublicAction {
 public:
  Action<const Ref<ConfigClanPrivateHunting>&> onChallenageMonster;
  Ref<ConfigClanPrivateHunting> CurrentHuntingConfig;

  int CurrentConfigID() const { return CurrentHuntingConfig ? CurrentHuntingConfig->id : 0; }
  /// An id without a row changes nothing.
  void CurrentConfigID(int id);
  Ref<ConfigMonsterShape> GetCurrentMonsterConfig() const;

  void OnInitialize() override;
  void OnOpen() override { RefreshMonsterView(); }
  void OnHide() override {}
  void OnMonsterLevelChanged(int level) override { show(hunts().atLevel(level)); }
  void OnPreviousMonsterHunting() override { show(hunts().previous()); }
  void OnNextMonsterHunting() override { show(hunts().next()); }

  void RefreshMonsterView();
  void SetupActions();
  void OnChallenageClick() { onChallenageMonster(CurrentHuntingConfig); }

 private:
  HuntBrowser<ConfigClanPrivateHunting> hunts() const;
  void show(const Ref<ConfigClanPrivateHunting>& row);

  Ref<ClanModel> clanModel;
  List<Ref<ConfigClanPrivateHunting>> huntingConfigs;
};

}  // namespace Kiv::UI
