#pragma once
#include "features/clans/ClanModel.h"
#include "features/clans/hunting/HuntingBindings.h"
#include "features/clans/hunting/IClanHuntingPanelPublicAction.h"

namespace Kiv::UI {

/// The boss that the clan feeds, opens and hunts together. While it shows, it asks what the others have done.
class ClanHuntingPublicPanel
    : public Shows<Ref<ConfigJumpPoint>, UI::View::UIClanHuntingPublicPanel>,
      public IClanHuntingPanelPublicAction {
 public:
  Action<const Ref<ConfigClanHunting>&> onRecommandMonster, onFeedingMonster, onOpenMonster,
      onChallengeMonster, onRefreshMonsterData;
  Ref<ConfigClanHunting> CurrentConfig;
  int FEEDING_COST = 0;                                               ///< energy
  bool IsClanLeader = false, IsRecommand = false, IsOpening = false;  ///< for scripts

  int CurrentConfigID() const { return CurrentConfig ? CurrentConfig->id : 0; }
  void CurrentConfigID(int id);
  /// What the clan keeps of the shown kind of boss, or none.
  Ref<DAOClanBossData> CurrentBOSS() const { return clanModel->GetClanBossData(CurrentConfig); }

  void OnInitialize() override;
  void OnOpen() override;
  void OnHide() override { poll_.stop(); }
  void OnMonsterLevelChanged(int level) override { show(hunts().atLevel(level)); }
  void OnPreviousMonsterHunting() override { show(hunts().previous()); }
  void OnNextMonsterHunting() override { show(hunts().next()); }

  void RefreshMonsterView();
  /// Only what changes with the state of the hunt.
  void RefreshMonsterInfo();
  void SetupTittle();
  void SetupRecommend();
  void SetupFeedingPanel();
  void SetupActionPanel();
  void SetProgress(const Ref<Image>& bar, float fraction, bool animate);

  void OnChallenageMonsterClick() { onChallengeMonster(CurrentConfig); }
  void OnOpenMonsterClick() { onOpenMonster(CurrentConfig); }
  void OnFeedingMonsterClick() { onFeedingMonster(CurrentConfig); }
  void OnRecommondMonsterClick() { onRecommandMonster(CurrentConfig); }

 private:
  HuntBrowser<ConfigClanHunting> hunts() const;
  Ref<ConfigMonsterShape> monster() const;
  void show(const Ref<ConfigClanHunting>& row);
  void tick();

  Ref<ClanModel> clanModel;
  TimerHandle poll_;  // ends with the view too
};

}  // namespace Kiv::UI
