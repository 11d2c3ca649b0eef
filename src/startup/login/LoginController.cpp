#include "startup/login/LoginController.h"

#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ErrorText.h"
#include "startup/launch/Content.h"
#include "startup/scenes/Scenes.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void LoginPanel::OnInitialize() {
  OnTap(BtnGuestLogin, {this, [this] { onPlay(); }});
  OnTap(BtnContinue, {this, [this] { onPlay(); }});
  OnTap(BtnFBLogin, {this, [this] { onLoginThroughFacebook(); }});
  OnTap(BtnAnnouncement, {this, [this] { OnClickAnnouncement(); }});
  auto slash = mvc->Find<SlashModel>();
  BtnAnnouncement->node().setActive(slash && !slash->announcements.empty());
}

void LoginPanel::SetupButtons(const AccountModel& account, bool isFacebookReady) {
  SetWatting(false);
  BtnGuestLogin->node().setActive(!account.hasAccount());
  BtnContinue->node().setActive(account.hasAccount());
  BtnFBLogin->node().setActive(isFacebookReady);
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

using NSThirdSDK::IAuth;
using NSThirdSDK::SDKActionStatus;
using NSThirdSDK::ThirdSDK;
using NSThirdSDK::TrackEventConstants;
using NSThirdSDK::TrackEventLoading;

void LoginController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  slashModel = mvc->Find<SlashModel>();
  notifier->AddNotify(GameNotifyIds::LOGIN, {this, &LoginController::OnLogin})
      .AddNotify(GameNotifyIds::ANNOUNCEMENT_ACQUIRED, {this, &LoginController::OnAnnouncements});
}

/// Scripts may have closed the scene for input during a login.
void LoginController::OnRemove() {
  if (auto scene = mvc->scene().to<SlashScene>()) scene->SceneCanvas->takesInput = true;
}

void LoginController::OnLogin() {
  auto scene = mvc->scene().to<SlashScene>();
  bool cameBack = scene && scene->enterStatus() != SlashScene::EnterStatus::None;
  bool asks = cameBack || GameLaunch::LaunchOptions::Current().asksWhoPlays;
  if (accountModel->hasAccount() && !asks)
    Play();
  else
    ShowLoginPanel();
}

void LoginController::OnAnnouncements() {
  if (auto panel = viewManager->FindView<LoginPanel>(); panel && !slashModel->announcements.empty())
    panel->BtnAnnouncement->node().setActive(true);
}

// The panel

/// One that is open already is used again: the line may have been lost and found while it was.
void LoginController::ShowLoginPanel() {
  if (auto panel = viewManager->FindView<LoginPanel>()) return setupButtons(*panel);
  viewManager->ShowOnce<LoginPanel>()->onStart = {this, &LoginController::OnShowLoginDone};
}

void LoginController::OnShowLoginDone(LoginPanel& panel) {
  notifier->SendNotify(GameNotifyIds::TRACK_EVENT, TrackEventLoading::New(TrackEventConstants::SHOW_LOGIN));
  panel.onPlay = {this, &LoginController::Play};
  panel.onLoginThroughFacebook = {this, &LoginController::LoginThroughFacebook};
  panel.OnClickAnnouncement = {this, [this] { notifier->SendNotify(GameNotifyIds::SHOW_ANNOUNCEMENT); }};
  setupButtons(panel);
  notifier->SendNotify(GameNotifyIds::LOGIN_SHOWUP);
}

void LoginController::setupButtons(LoginPanel& panel) {
  panel.SetupButtons(*accountModel, bool(ThirdSDK::Instance()->GetReadySDK<IAuth>()));
  if (!isStranger_) return;
  panel.BtnGuestLogin->node().setActive(true);
  OnTap(panel.BtnGuestLogin, {this, &LoginController::BeginAnew});
}

void LoginController::wait() {
  if (auto panel = viewManager->FindView<LoginPanel>()) panel->SetWatting(true);
}

void LoginController::OnAppGoForeground() {
  auto panel = viewManager->FindView<LoginPanel>();
  if (panel && !isLoging) setupButtons(*panel);
}

// Logging in

void LoginController::Play() {
  requestLogin(accountModel->hasAccount() ? AuthType::Guest : AuthType::DeviceID);
}

/// What is stored stays until the server has given this device a player.
void LoginController::BeginAnew() { requestLogin(AuthType::DeviceID); }

void LoginController::LoginThroughFacebook() {
  auto service = ThirdSDK::Instance()->GetReadySDK<IAuth>();
  if (!service) {
    logError("Facebook SDK isn't ready");
    return ShowLoginPanel();
  }
  wait();
  service->Login({this, &LoginController::OnFacebookAnswer});
}

void LoginController::OnFacebookAnswer(SDKActionStatus status) {
  if (isLoging || accountModel->hasLogin) return;  // the player has gone another way meanwhile
  if (status != SDKActionStatus::Succeed) return ShowLoginPanel();
  auto service = ThirdSDK::Instance()->GetSDK<IAuth>();
  requestLogin(AuthType::Facebook, service->userID(), service->token());
}

void LoginController::requestLogin(AuthType type, const std::string& id, const std::string& token) {
  wait();
  isLoging = true;
  accountModel->RequestLogin({this, &LoginController::OnLoginEnd}, type, id, token);
}

void LoginController::OnLoginEnd(bool success, const Ref<ProtocolValue>& refusal) {
  isLoging = false;
  if (success) {
    viewManager->CloseView<LoginPanel>();
    return;
  }
  int code = refusal ? refusal->code : 0;
  isStranger_ |= code == LOGIN_ERR_ACCOUNT_NO_EXISTS || code == LOGIN_ERR_ACCOUNT_UUID_NOT_EQUALS;
  ShowLoginPanel();
  if (refusal) notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, Networking::ErrorText(code));
}

}  // namespace Kiv::Controllers
