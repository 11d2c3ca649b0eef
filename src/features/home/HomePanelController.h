#pragma once
#include "core/AccountModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class HomePanel;
}

namespace Kiv::Controllers {

/// Keeps the header of the home screen up to date, and leads from it to shop and settings.
class HomePanelController : public MVCController {
 public:
  void OnSyncBasic();
  void OpenHomePanelTimer();
  void RefreHomePanel();
  void OnFacebookConnet();
  void SetAccountOpenTimer();

  void GotoCoinShop();
  void GotoGemShop();
  void GotoEnergyShop();
  void GotoSettings();

  // For scripts
  void GotoClan();

 protected:
  void OnRegister() override;

 private:
  void OnPanelShowDone(HomePanel& panel);
  Ref<HomePanel> panel() const;

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Controllers
