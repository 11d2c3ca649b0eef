#pragma once
#include "features/heroes/HeroModel.h"
#include "features/tower/ClimbingTowerModel.h"

namespace Kiv::UI {
class ClimbingTowerDeployPanel;
class DeployUtil;
class SpecialBuffViewPopup;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// The tower's team on a stage of its own, for scripts. The tower's own screen leads to the formation panel.
class ClimbingTowerDeployController : public MVCController {
 public:
  // For scripts
  /// A saved team asks for its battle by itself.
  void OnTeamChanged(NotifyArg& arg);

 protected:
  void OnRegister() override;

 private:
  void OnClimbingCreated(NotifyArg& arg);
  List<Ref<DAOHero>> AddNpcTeam(const Ref<HeroModel>& heroes) const;
  void OnViewCreated(UI::ClimbingTowerDeployPanel& view);
  void leave();
  void CloseOtherWindows(const Ref<Node>& own);
  void AwakeWindows();

  void OnBattle();
  bool HaveOneHpHero() const;
  void OnHeal();
  void OnHealSuccess(NotifyArg& arg);
  void OnViewBuff();
  void showBuffs(UI::SpecialBuffViewPopup& popup);

  Ref<ClimbingTowerModel> model;
  Ref<AccountModel> accountModel;
  Ref<HeroModel> heroModel;
  Ref<UI::DeployUtil> util;
  List<Ref<Node>> sleepWindows;
};

}  // namespace Kiv::Controllers
