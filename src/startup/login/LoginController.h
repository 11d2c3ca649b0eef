#pragma once
#include "core/AccountModel.h"
#include "features/services/shared/ThirdSDK.h"
#include "framework/IAppEvent.h"
#include "net/ReplyCodes.h"
#include "startup/login/LoginBindings.h"
#include "startup/login/SlashModel.h"

namespace Kiv::UI {

/// The ways into the game.
class LoginPanel : public UI::View::UILoginPanel {
 public:
  Action<> onPlay, onLoginThroughFacebook, OnClickAnnouncement;

  void OnInitialize() override;
  /// A new player sees another button than one who comes back.
  void SetupButtons(const AccountModel& account, bool isFacebookReady);
  /// Without buttons, while a login is under way.
  void SetWatting(bool wait) { ButtonsPanel->setActive(!wait); }
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Logs a known player in at once and lets all others choose how.
class LoginController : public MVCController, public IAppEvent {
 public:
  // Why the server refuses a login. The player reads the text "error_" with the number.
  static constexpr int LOGIN_ERR_RUNTIME = 100;
  static constexpr int LOGIN_ERR_ACCOUNT_NO_EXISTS = Networking::unknownPlayer;
  static constexpr int LOGIN_ERR_FACEBOOK_VERIFY = 102;
  static constexpr int LOGIN_ERR_FACEBOOK_GETINFO = 103;
  static constexpr int LOGIN_ERR_ACCOUNT_ALLOCID = 104;
  static constexpr int LOGIN_ERR_ACCOUNT_UUID_NOT_EQUALS = 105;

  void OnAppGoBackGround() override {}
  void OnAppGoForeground() override;
  void OnAppQuit() override {}

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void OnLogin();
  void OnAnnouncements();
  void ShowLoginPanel();
  void OnShowLoginDone(LoginPanel& panel);
  void Play();
  void BeginAnew();
  void LoginThroughFacebook();
  void OnFacebookAnswer(NSThirdSDK::SDKActionStatus status);
  void requestLogin(AuthType type, const std::string& id = {}, const std::string& token = {});
  void OnLoginEnd(bool success, const Ref<ProtocolValue>& refusal);
  void setupButtons(LoginPanel& panel);
  void wait();

  Ref<AccountModel> accountModel;
  Ref<SlashModel> slashModel;
  bool isLoging = false;     // the server has been asked; the social service may never answer
  bool isStranger_ = false;  // the server does not take the player whom this device remembers
};

}  // namespace Kiv::Controllers
