#pragma once
#include "core/AccountModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class HomePanel;
}

namespace Kiv::Controllers {

/// A social service that an account can be connected with. The outside services put theirs here.
class ISocialLogin : public Object {
 public:
  static inline Ref<ISocialLogin> Instance;
  virtual bool IsReady() const = 0;
  /// Hands over the player's token; does nothing when he did not want to.
  virtual void SignIn(Action<const std::string&> onSuccess) = 0;
};

/// Keeps the header of the home screen up to date, and leads from it to shop and settings.
class HomePanelController : public MVCController {
 public:
  void OnSyncBasic();
  void OpenHomePanelTimer();
  void RefreHomePanel();
  void OnFacebookConnet();
  void GotoClan();

 protected:
  void OnRegister() override;

 private:
  void OnPanelShowDone(HomePanel& panel);
  Ref<HomePanel> panel() const;

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Controllers
