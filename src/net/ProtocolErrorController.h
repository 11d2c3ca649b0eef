#pragma once
#include "framework/messages/ConfirmMessage.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/scenes/SceneAttribute.h"
#include "net/HttpMessages.h"
#include "net/ReplyCodes.h"
#include "net/UnheardRequests.h"

namespace Kiv::Models {

/// A component that forgets the player at a forced logout.
class ILogoutReset {
 public:
  virtual ~ILogoutReset() = default;
  virtual void LogoutReset() = 0;
  virtual void ReconnectReset(const Value& loginPack) = 0;
  virtual void ReconnectResetComplete() = 0;
};

}  // namespace Kiv::Models

namespace Kiv::Controllers {

/// Shows the player what went wrong with a request, and the way on. What becomes of each kind of request is
/// told in docs/architecture.md.
class ProtocolErrorController : public MVCController {
 public:
  /// Back to the login scene, after the player has read the message if there is one.
  void ForceLogout(const std::string& message = {});
  /// From then on the player is being asked, and his answer leads to the login scene.
  bool IsSessionOver() const;

 protected:
  void OnRegister() override;
  void OnRemove() override;
  virtual void OnNetworkRetryMax(NotifyArg& arg);

 private:
  using HttpRequest = Networking::HttpRequest;
  using HttpResponse = Networking::HttpResponse;

  void OnProtocolError(NotifyArg& arg);
  void OnNetworkError(NotifyArg& arg);
  void endSession();
  void tell(const Ref<HttpRequest>& request, const std::string& message);

  void askToRetry(const Ref<HttpRequest>& failed);
  void askAboutFailed();
  void retry();
  void giveUp();
  void leave();
  void finishLogout();
  bool isAskedToLogIn() const { return question_ && about_ == Question::LogIn; }
  bool isIn(SceneRole scene) const;

  enum class Question { SendAgain, Leave, LogIn };
  /// One question is open at a time, and only a graver one takes its place. Closing the dialog in any other
  /// way is the same as its button, unless `onCancel` is given. With `cancel` that has a button, too.
  void ask(Question about, NotifyId dialog, std::string text, std::string yes, Action<> onYes,
           Action<> onCancel = {}, std::string cancel = {});
  void onDialogOpens(NotifyArg& arg);
  void askAgain();
  void closeQuestion();

  bool isLogingout_ = false;
  NotifyId dialog_{""};
  Ref<ConfirmMessage> question_;  // that the player has not answered yet
  Question about_{};
  bool isDialogOpen_ = false;
  List<Ref<HttpRequest>> failed_;      // to be sent again when the player says so
  Set<int> givenUp_;                   // protocols that have failed him for long
  Map<int, std::string> toldOfPolls_;  // the last message since a success, by protocol
  Ref<Networking::UnheardRequests> unheard_ = make<Networking::UnheardRequests>();
};

}  // namespace Kiv::Controllers
