#include "net/ProtocolErrorController.h"

#include "framework/IAccount.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "net/ErrorText.h"
#include "net/KivGameHttp.h"

namespace Kiv::Controllers {
namespace {

constexpr int enteredByNetworkError = 1;  // SlashScene::EnterStatus
constexpr int lastLogicCode = 90000;

using Networking::Impl::KivGameHttp;

bool isPoll(const Ref<Networking::HttpRequest>& request) {
  return request && KivGameHttp::Instance()->noBlockScreenRequestProtocolIds.contains(request->Protocol);
}

}  // namespace

void ProtocolErrorController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::NETWORK_PROTOCOL_ERR, {this, &ProtocolErrorController::OnProtocolError})
      .AddNotify(GameNotifyIds::NETWORK_ERR, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_DISCONNECT, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_TIMEOUT, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_RETRY_MAX, {this, &ProtocolErrorController::OnNetworkRetryMax})
      .AddNotify(GameNotifyIds::POLL_SUCCEEDED,
                 {this, [this](NotifyArg& arg) { toldOfPolls_.remove(arg.As<int>()); }})
      .AddNotify(NotifyIds::SWITCH_SCENE, {this, &ProtocolErrorController::askAgain});
}

void ProtocolErrorController::OnProtocolError(NotifyArg& arg) {
  using namespace Game::ProtocolErrorCode;
  auto response = arg.As<Ref<HttpResponse>>();
  int code = response->Body->code;
  std::string message = Networking::ErrorText(code);
  if (code == TOKEN_EXPIRED || code == SERVEER_MAINTAIN || code == ERROR_ACCOUNT_NOLOGIN)
    return ForceLogout(message);
  if (code > lastLogicCode && isIn(SceneRole::Battle)) return ChangeScene(SceneOf(SceneRole::StageMap));
  tell(*response, message);
}

/// Polls come again and again: the player hears once what is wrong with them.
void ProtocolErrorController::tell(const HttpResponse& response, const std::string& message) {
  bool isNews =
      !isPoll(response.Request) ||
      std::exchange(toldOfPolls_.ensure(response.Request->Protocol), message) != message;
  if (isNews) notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, message);
}

/// Without a request it was the first connection that failed: the title has no other way on.
void ProtocolErrorController::OnNetworkError(NotifyArg& arg) {
  auto response = arg.As<Ref<HttpResponse>>();
  int64_t status = response->ResponseCode;
  if (!response->Request || status == 0 || status == 502 || status == 504)
    return askToRetry(response->Request);
  if (status == 401) {
    KivGameHttp::Instance()->Disconnect();
    return ask(Question::LogIn, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_SESSION_EXPIRE", "TEXT_CONFIRM",
               {this, [this] { ForceLogout(); }});
  }
  // Nobody waits for a poll, so its failure is no reason to leave, in the middle of a battle least of all.
  if (status >= 400 && (isPoll(response->Request) || !failed_.empty())) return askToRetry(response->Request);
  if (status >= 400)
    return ask(Question::Leave, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", "TEXT_CONFIRM",
               {this, &ProtocolErrorController::leave});

  // The server has done what it was asked, so nothing is sent again. The next heartbeat brings what is
  // missing.
  if (!response->Body && isPoll(response->Request)) return;
  tell(*response, ToLang("net_error_" + std::to_string(status)));
}

/// The player gets one dialog for all. Polls go on failing while it is open, and one of each kind is enough
/// to send again.
void ProtocolErrorController::askToRetry(const Ref<HttpRequest>& failed) {
  bool isWaiting = failed_.any([&](const Ref<HttpRequest>& each) {
    return each == failed || (isPoll(failed) && each && each->Protocol == failed->Protocol);
  });
  if (!isWaiting) failed_.add(failed);
  askAboutFailed();
}

void ProtocolErrorController::askAboutFailed() {
  if (failed_.empty()) return;
  ask(Question::SendAgain, GameNotifyIds::SHOW_CONFIRM_DIALOG, "TEXT_NETERR_TRY", "TEXT_TRYAGAIN",
      {this, &ProtocolErrorController::retry}, {this, &ProtocolErrorController::giveUp});
}

void ProtocolErrorController::retry() {
  auto http = KivGameHttp::Instance();
  for (auto& request : std::exchange(failed_, {})) {
    if (request)
      http->Send(request);
    else
      http->Connect(http->Host(), http->Port(), http->SSL());
  }
  notifier->SendNotify(GameNotifyIds::NETWORK_ERR_RETRY);
}

/// Whoever waits for one of the answers would wait for ever.
void ProtocolErrorController::giveUp() {
  if (!std::exchange(failed_, {}).all(isPoll)) leave();
}

void ProtocolErrorController::leave() {
  auto account = mvc->Find<IAccount>();
  if (!account || !account->HasHeroes()) return finishLogout();
  if (!isIn(SceneRole::Home)) ChangeScene(SceneOf(SceneRole::Home));
}

void ProtocolErrorController::ForceLogout(const std::string& message) {
  if (isAskedToLogIn() || std::exchange(isLogingout_, true)) return;
  auto all = mvc->FindAll([](IMVCComponent& each) {
    return dynamic_cast<Models::ILogoutReset*>(&each) != nullptr;
  });
  for (auto& component : all)
    guard(component.object(), "LogoutReset", [&] { component.as<Models::ILogoutReset>()->LogoutReset(); });
  if (trimmed(message).empty()) return finishLogout();
  ask(Question::LogIn, GameNotifyIds::SHOW_CONFIRM_DIALOG, message, "TEXT_CONFIRM",
      {this, &ProtocolErrorController::finishLogout});
}

bool ProtocolErrorController::IsSessionOver() const {
  return isLogingout_ || !KivGameHttp::Instance()->IsConnected();
}

void ProtocolErrorController::finishLogout() {
  isLogingout_ = false;
  question_ = nullptr;
  failed_.clear();
  notifier->SendNotify(GameNotifyIds::LOGOUT_SUCCESS);
  ChangeScene(SceneOf(SceneRole::Login), enteredByNetworkError);
}

void ProtocolErrorController::OnNetworkRetryMax(NotifyArg&) {
  ask(Question::LogIn, GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG, "TEXT_NETERR_MAXTRY", "TEXT_CONFIRM",
      {this, &ProtocolErrorController::finishLogout});
}

bool ProtocolErrorController::isIn(SceneRole scene) const { return mvc->SceneType() == &SceneOf(scene); }

void ProtocolErrorController::ask(
    Question about, NotifyId dialog, std::string text, std::string yes, Action<> onYes, Action<> onCancel) {
  if (question_ && about <= about_) return;
  question_ = make<ConfirmMessage>();
  auto answered = [this, question = question_.raw()](const Action<>& choice) -> Action<> {
    return {this, [this, question, choice] {
              if (question_.raw() != question) return;  // a graver one has taken its place
              question_ = nullptr;
              choice();
              askAboutFailed();
            }};
  };
  about_ = about;
  dialog_ = dialog;
  question_->type = ShowDialogType::CONFIRM;
  question_->msg = std::move(text);
  if (!yes.empty()) question_->yes = std::move(yes);
  question_->onYes = answered(onYes);
  question_->onCancel = answered(onCancel ? onCancel : onYes);
  notifier->SendNotify(dialog, question_);
}

/// A switch of the scene has closed the dialog unanswered.
void ProtocolErrorController::askAgain() {
  if (question_) notifier->SendNotify(dialog_, question_);
}

}  // namespace Kiv::Controllers
