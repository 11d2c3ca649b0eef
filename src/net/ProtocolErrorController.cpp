#include "net/ProtocolErrorController.h"

#include "framework/IAccount.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "net/ErrorText.h"
#include "net/KivGameHttp.h"
#include "net/ProtocolIds.h"

namespace Kiv::Controllers {
namespace {

constexpr int enteredByNetworkError = 1;  // SlashScene::EnterStatus
constexpr const char* partIsSilent = "Part of the server does not answer right now.";

using Networking::EndsSession;
using Networking::Impl::KivGameHttp;

/// Beside what the player asks for, it is for the heartbeat to say. Chat or activities may be down alone.
bool speaksForSession(const Ref<Networking::HttpRequest>& request) {
  return !request || request->IsAwaited || request->Protocol == Game::ProtocolIds::HEARTBEAT_SYNC;
}

}  // namespace

void ProtocolErrorController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::NETWORK_PROTOCOL_ERR, {this, &ProtocolErrorController::OnProtocolError})
      .AddNotify(GameNotifyIds::NETWORK_ERR, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_DISCONNECT, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_TIMEOUT, {this, &ProtocolErrorController::OnNetworkError})
      .AddNotify(GameNotifyIds::NETWORK_RETRY_MAX, {this, &ProtocolErrorController::OnNetworkRetryMax})
      .AddNotify(GameNotifyIds::REQUEST_SUCCEEDED,
                 {this, [this](NotifyArg& arg) { toldOfPolls_.remove(arg.As<int>()); }})
      .AddNotify(NotifyIds::SWITCH_SCENE, {this, &ProtocolErrorController::askAgain});
  for (NotifyId dialog :
       {GameNotifyIds::SHOW_CONFIRM_DIALOG, GameNotifyIds::SHOW_NET_ERROR_QUIT,
        GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG})
    notifier->AddNotify(dialog, {this, &ProtocolErrorController::onDialogOpens});
  unheard_->SetMvc(*mvc.lock());
  unheard_->Register();
}

void ProtocolErrorController::OnRemove() {
  closeQuestion();
  unheard_->Remove();
}

void ProtocolErrorController::OnProtocolError(NotifyArg& arg) {
  auto response = arg.As<Ref<HttpResponse>>();
  int code = response->Body->code;
  std::string message = Networking::ErrorText(code);
  if (EndsSession(code) && speaksForSession(response->Request)) return ForceLogout(message);
  if (EndsSession(code)) return tell(response->Request, partIsSilent);
  if (code > Networking::firstNetworkCode && isIn(SceneRole::Battle))
    return ChangeScene(SceneOf(SceneRole::StageMap));
  tell(response->Request, message);
}

/// Nobody waits for what comes by itself: the player hears once what is wrong with it.
void ProtocolErrorController::tell(const Ref<HttpRequest>& request, const std::string& message) {
  bool isNews = true;
  if (request && !request->IsAwaited) {
    if (request->MustArrive()) return;  // he has heard of it, and whoever sent it tells its end
    isNews = !toldOfPolls_.values().contains(message);
    toldOfPolls_.set(request->Protocol, message);
  }
  if (isNews) notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, message);
}

/// Without a request it was the first connection that failed: the title has no other way on.
void ProtocolErrorController::OnNetworkError(NotifyArg& arg) {
  auto response = arg.As<Ref<HttpResponse>>();
  const Ref<HttpRequest>& request = response->Request;
  int64_t status = response->ResponseCode;
  if (!request) return askToRetry(request);
  if (status == 401 && speaksForSession(request)) return endSession();
  if (!request->IsAwaited) return tell(request, partIsSilent);

  bool isGone = status == 0 || status == 502 || status == 504;
  if (isGone || (status < 400 && response->End() == Networking::RequestEnd::NoAnswer))
    return askToRetry(request);
  // The server has done what it was asked, so nothing is sent again. The next heartbeat brings what is
  // missing.
  if (status < 400) return tell(request, Networking::StatusText(status));
  if (!failed_.empty()) return askToRetry(request);
  failed_.add(request);
  ask(Question::Leave, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", "TEXT_CONFIRM",
      {this, &ProtocolErrorController::giveUp});
}

void ProtocolErrorController::endSession() {
  KivGameHttp::Instance()->Disconnect();
  ask(Question::LogIn, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_SESSION_EXPIRE", "TEXT_CONFIRM",
      {this, [this] { ForceLogout(); }});
}

/// The player gets one question for all.
void ProtocolErrorController::askToRetry(const Ref<HttpRequest>& failed) {
  if (failed) ++failed->Failures;
  if (!failed_.contains(failed)) failed_.add(failed);
  askAboutFailed();
}

/// What has failed twice may fail all day, so there is a way on without it.
void ProtocolErrorController::askAboutFailed() {
  if (failed_.empty()) return;
  bool isStubborn = failed_.any([this](const Ref<HttpRequest>& each) {
    return each && (each->Failures > 1 || givenUp_.has(each->Protocol));
  });
  ask(Question::SendAgain, GameNotifyIds::SHOW_CONFIRM_DIALOG, "TEXT_NETERR_TRY", "TEXT_TRYAGAIN",
      {this, &ProtocolErrorController::retry}, {this, &ProtocolErrorController::giveUp},
      isStubborn ? "Not now" : "");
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

/// Whoever waits for one of the answers would wait for ever, so he is told and the player is led out. Only
/// from a battle that goes on nobody is taken.
void ProtocolErrorController::giveUp() {
  bool goesOn = isIn(SceneRole::Battle);
  for (auto& request : std::exchange(failed_, {})) {
    if (!request) continue;
    givenUp_.add(request->Protocol);
    goesOn &= request->Kind != RequestKind::Result;
    if (request->MustArrive())
      unheard_->Keep(request);
    else
      guard(this, "a request that is given up", [&] { request->OnFinish(RequestEnd::Dropped); });
  }
  if (!goesOn) leave();
  if (goesOn || isIn(SceneRole::Home)) unheard_->TellOnArrival();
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
  closeQuestion();
  failed_.clear();
  unheard_->LeaveBehind();
  notifier->SendNotify(GameNotifyIds::LOGOUT_SUCCESS);
  ChangeScene(SceneOf(SceneRole::Login), enteredByNetworkError);
}

void ProtocolErrorController::OnNetworkRetryMax(NotifyArg&) {
  ask(Question::LogIn, GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG, "TEXT_NETERR_MAXTRY", "TEXT_CONFIRM",
      {this, &ProtocolErrorController::finishLogout});
}

bool ProtocolErrorController::isIn(SceneRole scene) const { return mvc->SceneType() == &SceneOf(scene); }

void ProtocolErrorController::ask(
    Question about, NotifyId dialog, std::string text, std::string yes, Action<> onYes, Action<> onCancel,
    std::string cancel) {
  if (question_ && about <= about_) return;
  question_ = make<ConfirmMessage>();
  isDialogOpen_ = false;
  auto answered = [this, question = question_.raw()](const Action<>& choice) -> Action<> {
    return {this, [this, question, choice] {
              if (question_.raw() != question) return;  // a graver one has taken its place
              closeQuestion();
              choice();
              askAboutFailed();
            }};
  };
  about_ = about;
  dialog_ = dialog;
  question_->type = cancel.empty() ? ShowDialogType::CONFIRM : ShowDialogType::YES_NO;
  question_->msg = std::move(text);
  if (!yes.empty()) question_->yes = std::move(yes);
  if (!cancel.empty()) question_->cancel = std::move(cancel);
  question_->onYes = answered(onYes);
  question_->onCancel = answered(onCancel ? onCancel : onYes);
  KivGameHttp::Instance()->AskPlayer(true);
  notifier->SendNotify(dialog, question_);
}

void ProtocolErrorController::closeQuestion() {
  question_ = nullptr;
  KivGameHttp::Instance()->AskPlayer(false);
}

void ProtocolErrorController::onDialogOpens(NotifyArg& arg) {
  if (question_ && arg.Params.object() == question_.object()) isDialogOpen_ = true;
}

/// A switch of the scene has closed the dialog unanswered. One that has yet to open comes by itself.
void ProtocolErrorController::askAgain() {
  if (question_ && std::exchange(isDialogOpen_, false)) notifier->SendNotify(dialog_, question_);
}

}  // namespace Kiv::Controllers
