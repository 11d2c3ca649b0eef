#pragma once
#include "core/DeployType.h"
#include "features/arena/ArenaModel.h"
#include "features/heroes/HeroModel.h"
#include "framework/mvc/IMVCStartup.h"

namespace Kiv::UI {
class ArenaPanel;
class ArenaTierRewardPanel;
class GlobalRankingPanel;
class HeroSkillShowPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// The screens of the arena's scene, and the ways from them into its battles.
class ArenaController : public MVCController, public IMVCStartup {
 public:
  int priority() const override { return 1; }
  Task<> Startup() override;
  int GetTier(int points) const;

 protected:
  void OnRegister() override;

 private:
  // The panel
  void ShowArenaPanel();
  void wire(ArenaPanel& panel);
  void RereshArenaData();
  void RequestEnergyRefresh();
  void updatePanel();
  void OnRefreshPanel();
  void AddEnergy();
  void LeaveScene();

  // Battles
  void OnMatch();
  void OnArenaBattleReady(NotifyArg& arg);
  void OnSpar(const Ref<CheckRankingData>& data);
  void OnRevebge(const std::string& attacker, const std::string& entryId);

  // Other players
  void ShowRankPanel();
  void RelyRankInfos(NotifyArg& arg);
  void wireRanking(GlobalRankingPanel& panel);
  void RequestCheckRankInfo(const std::string& uuid);
  void RelyCheckRankInfo(NotifyArg& arg);
  void ShowDefenseLogPanel() { RequestDefenseLog(); }
  void RequestDefenseLog();
  void RelyDefenseLog(NotifyArg& arg);

  // The rest of the menu
  void ShowTierRewardPanel();
  void wireTiers(ArenaTierRewardPanel& panel);
  void ShowRulePanel();
  void ShowShopPanel();

  // Teams
  void GoAttackDeploy() { showFormation(DeployType::PVP_POS_TYPE_ATTACK); }
  void GoDefenseDeploy() { showFormation(DeployType::PVP_POS_TYPE_GUARD); }
  void showFormation(DeployType team);
  void ChangeSkill(const std::string& heroId, DeployType team);
  void wireSkills(HeroSkillShowPanel& panel);
  void OnChangeHeroSkill(
      const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType team);
  void OnChangeSkillSuccess();

  Ref<HeroModel> heroModel;
  Ref<AccountModel> accountModel;
  Ref<ArenaModel> arenaModel;
};

}  // namespace Kiv::Controllers
