#include "net/UnheardRequests.h"

#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/scenes/SceneAttribute.h"
#include "framework/StoredIds.h"
#include "framework/TimerManager.h"
#include "net/KivGameHttp.h"

namespace Kiv::Networking {
namespace {

constexpr float sendAgain = 30;  // seconds
constexpr const char* keptForLater = "Nothing is lost: it counts as soon as the server answers.";
constexpr const char* battleKeptForLater =
    "Your battle counts when the server answers, unless you start another first.";
constexpr const char* perhapsNotCounted = "Your last battle may not have been counted.";

bool isResult(const Ref<HttpRequest>& request) { return request->Kind == RequestKind::Result; }

/// Whose results wait for the server. A logout leaves them, so nobody can log in by what stands there.
Preferences unheardResults() { return preferences().scope("unheard.battle"); }
std::string playersMark() { return sha256(Game::StoredIds::Player()); }

}  // namespace

void UnheardRequests::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SEND_UNHEARD, {this, &UnheardRequests::sendAll})
      .AddNotify(GameNotifyIds::FORGET_RESULTS, {this, &UnheardRequests::forgetResults})
      .AddNotify(NotifyIds::POST_SWITCH_SCENE, {this, &UnheardRequests::TellOnArrival});
  TimerManager::Instance()->AddTimer(sendAgain, {this, &UnheardRequests::sendAll}, -1);
}

void UnheardRequests::OnRemove() { TimerManager::Instance()->RemoveTimer({this, &UnheardRequests::sendAll}); }

void UnheardRequests::Keep(const Ref<HttpRequest>& request) {
  auto ended = [this, kept = request.raw(), tellSender = request->OnFinish](RequestEnd end) {
    onEnded(Ref(kept), end);
    tellSender(end);
  };
  request->IsAwaited = false;
  request->OnFinish = {this, ended};
  requests_.add(request);
  noteResults();
  wordOnArrival_ = isResult(request) ? battleKeptForLater : keptForLater;
}

void UnheardRequests::onEnded(const Ref<HttpRequest>& request, RequestEnd end) {
  bool isAnswered = end == RequestEnd::Success || end == RequestEnd::Refused;
  if (isAnswered && requests_.remove(request)) noteResults();
  bool isLost = end == RequestEnd::Refused || (request->IsOver && end != RequestEnd::Success);
  if (!isLost || !isResult(request)) return;
  wordOnArrival_ = perhapsNotCounted;
  if (end != RequestEnd::Dropped) TellOnArrival();
}

/// They live only as long as the game runs, so the next start knows what to tell.
void UnheardRequests::noteResults() {
  if (requests_.any(isResult))
    unheardResults().set(playersMark(), 1);
  else
    unheardResults().remove(playersMark());
  preferences().save();
}

/// By an earlier run, or a logout.
bool UnheardRequests::isResultLeftBehind() const {
  return !requests_.any(isResult) && unheardResults().has(playersMark());
}

/// A player who arrives in a battle without having begun one was given back the one that was interrupted.
void UnheardRequests::TellOnArrival() {
  const ClassInfo* scene = mvc->SceneType();
  if (scene == &SceneOf(SceneRole::Login)) return;
  if (isResultLeftBehind()) {
    if (scene != &SceneOf(SceneRole::Battle)) wordOnArrival_ = perhapsNotCounted;
    noteResults();
  }
  if (!wordOnArrival_.empty())
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, std::exchange(wordOnArrival_, {}));
}

void UnheardRequests::sendAll() {
  for (auto& request : List(requests_))
    if (request->Sendings == 0) Impl::KivGameHttp::Instance()->Send(request);
}

/// A new battle has begun, and the server would take the result of an older one for its own. The player hears
/// of his loss: of one that is on its way at its end.
void UnheardRequests::forgetResults() {
  if (isResultLeftBehind()) wordOnArrival_ = perhapsNotCounted;
  for (auto& request : requests_.where(isResult)) {
    request->IsOver = true;
    if (request->Sendings == 0) wordOnArrival_ = perhapsNotCounted;
  }
  requests_.removeWhere(isResult);
  noteResults();
}

}  // namespace Kiv::Networking
