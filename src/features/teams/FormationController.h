#pragma once
#include "core/AccountModel.h"
#include "features/teams/FormationPanel.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class HeroModel;
}

namespace Kiv::UI {
class SpecialBuffViewPopup;
}

namespace Kiv::Controllers {

/// Lets the player arrange his team before a battle (SHOW_FORMATION), saves it and takes him into the battle.
class FormationController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowFormationPanel(NotifyArg& arg);
  void wire(FormationPanel& panel);
  static int GetPayEnergy(const ShowFormationArg& arg);

  void OnBattle(DeployType type);
  void GoWar();
  bool BattleSaveTeam(Action<> callback, DeployType type);
  void PagodaSaveTeam();
  /// The units on the panel, in the order of the slots; none on free ones. Tells when nobody can fight.
  Opt<List<Ref<DAOHero>>> fighters() const;

  void OnBack(DeployType type);
  void closePanel();
  bool IsChangTeam(DeployType type) const;

  void OnViewBuff();
  void showBuffs(SpecialBuffViewPopup& popup);
  void OnHeal();
  void OnHealSuccess();

  Ref<HeroModel> heroModel;
  Ref<FormationModel> formationModel;
  Ref<ShowFormationArg> showFormationArg;
  Ref<FormationPanel> formationPanel;
};

}  // namespace Kiv::Controllers
