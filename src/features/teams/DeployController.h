#pragma once
#include "core/AccountModel.h"
#include "core/GameEnums.h"
#include "features/teams/DeployPanel.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class DeployModel;
class HeroModel;
}  // namespace Kiv::Models

namespace Kiv::Controllers {

/// Arranges the team on its stage before a battle (SHOW_DEPLOY). The panel is kept hidden between its uses.
class DeployController : public MVCController {
 public:
  /// For scenes that end.
  void ClearScene();

 protected:
  void OnRegister() override;
  void OnRemove() override { ClearScene(); }

 private:
  void ShowDeployPanel(NotifyArg& arg);
  void onPanelStart(DeployPanel& panel);
  void showTeam(DeployPanel& panel);
  List<Ref<DAOHero>> AddNpcTeam() const;
  int GetPayEnergy() const;
  void CloseOther();
  void RevertOther();

  bool hasHero() const;
  void SaveTeam(Action<> callback);
  void OnBattle();
  void onSavedForBattle();
  void GoWar(const BattleNotifyArg& stage);
  void OnDeployBack();
  void leave();

  Ref<AccountModel> accountModel;
  Ref<DeployModel> model;
  Ref<HeroModel> heroModel;
  Ref<BattleNotifyArg> stageInfo;
  Ref<DeployPanel> view;
  Ref<DeployUtil> util;
  List<Ref<Node>> panels;  // of other views, hidden meanwhile
};

}  // namespace Kiv::Controllers
