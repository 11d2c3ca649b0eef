/*
 * Follows a request from sending to its end and tells the rest of the game by notifications.
 * OnSend and OnFinish lock and unlock the screen by way of awaited_, and AskPlayer lifts those
 * locks while a question is open. A reply with status 200 first brings its changes to the models,
 * then goes to the success or the error side by its code, and last to the request's own callback,
 * which therefore finds the models up to date.
 */
#include "net/KivGameHttpGuard.h"

#include "framework/Framework.h"
#include "framework/GameSetting.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "net/ErrorText.h"
#include "net/KivGameHttp.h"
#include "net/NetworkLog.h"
#include "net/ReplyCodes.h"

namespace Kiv::Networking::Impl {
namespace {

void post(NotifyId id, Value params) {
  NotifyCenter::Instance()->Send(id, make<NotifyArg>(std::move(params)));
}

/// Names the request, so that its end never opens a lock of somebody else.
void tellLocker(NotifyId id, HttpRequest& request) {
  NotifyCenter::Instance()->Send(id, make<NotifyArg>(Value(&request)), true);
}

std::string dataText(const ProtocolValue& reply) {
  return reply.data.is_null() ? std::string() : Models::Redacted(reply.data);
}

void logRequest(const HttpRequest& request) {
  std::string line = format("[HTTP SEND]Protocol:{0} URL : {1}\nData:", request.Protocol, request.Url);
  // A body given as ready text is left out of the log, since it has no named fields that Redacted
  // could blank.
  if (auto* form = std::get_if<KivForm>(&request.Rawdata)) line += form->Redacted().ToString();
  line += "\nHeader:";
  for (auto& [name, value] : request.Headers)
    line += name + ":" + (Models::IsSecret(name) ? "***" : value) + ", ";
  logInfo(line);
}

void tellModels(const RecordOrder::Changes& changes, void (Models::ISyncModel::*tell)(const ChunkNode&)) {
  if (changes.empty()) return;
  // The models are gathered once for all changes, so one that is added while they are being told
  // hears none of them.
  auto models = Framework::Instance()->mvc->FindAll([](IMVCComponent& component) {
    return dynamic_cast<Models::ISyncModel*>(&component) != nullptr;
  });
  for (const ChunkNode& chunk : changes)
    for (auto& component : models) {
      auto model = component.to<Models::ISyncModel>();
      if (!model) continue;  // removed by an earlier change
      // Each model has a guard of its own for each change, so a failure in one does not keep the
      // change from the next.
      guard(component.object(), "数据同步错误", [&] {
        if (model->Syncable(chunk.chunk)) ((*model).*tell)(chunk);
      });
    }
}

}  // namespace

void KivGameHttpGuard::put(Handlers& handlers, int protocol, const ProtocolHandler& handler) {
  auto present = handlers.find(protocol);
  // With A registered for 10042, a later B is dropped without a word, unless A has become empty.
  if (!present || !*present) handlers.set(protocol, handler);
}

void KivGameHttpGuard::drop(Handlers& handlers, int protocol, const ProtocolHandler& handler) {
  auto present = handlers.find(protocol);
  // Only the handler that is present can remove itself; a caller whose registration was dropped
  // cannot remove another's.
  if (present && *present == handler) handlers.remove(protocol);
}

void KivGameHttpGuard::OnSend(HttpRequest& request) {
  if (GameSettingInstance::PrintNetworkLog()) logRequest(request);
  if (!request.IsAwaited) return;
  // Recorded even during a question, when no lock is sent, so that AskPlayer(false) can lock for
  // it afterwards.
  awaited_.add(&request);
  if (!isPlayerAsked_) tellLocker(GameNotifyIds::SCENE_LOCK, request);
}

void KivGameHttpGuard::OnFinish(HttpRequest& request) {
  // A request that was never awaited, or has finished already, is not in the list and sends
  // nothing. During a question the unlock goes out although no lock is held, so its receiver must
  // bear that.
  if (awaited_.remove(&request)) tellLocker(GameNotifyIds::SCENE_UNLOCK, request);
}

void KivGameHttpGuard::AskPlayer(bool isAsked) {
  if (std::exchange(isPlayerAsked_, isAsked) == isAsked) return;
  // Runs over a copy, because a receiver may send or finish a request and so change awaited_.
  for (auto& request : List(awaited_))
    tellLocker(isAsked ? GameNotifyIds::SCENE_UNLOCK : GameNotifyIds::SCENE_LOCK, *request);
}

void KivGameHttpGuard::OnError(HttpResponse& response) { post(GameNotifyIds::NETWORK_ERR, &response); }

void KivGameHttpGuard::OnReceive(HttpResponse& response) {
  if (response.ResponseCode != 200) {
    OnError(response);
  } else {
    // Comes before the code is looked at, so the changes in a refused reply reach the models too.
    sync(response);
    if (response.Body->code == 0)
      OnLogicSuccess(response);
    else
      OnLogicError(response);
  }
  // The callback runs after failures as well and must look at the outcome itself.
  guard(this, ProtocolText(response.Protocol) + "callback处理函数错误", [&] {
    response.Request->Callback(response);
  });
}

void KivGameHttpGuard::sync(HttpResponse& response) {
  RecordOrder::Changes& changes = response.Body->extend;
  RecordOrder::Changes outdated = records_.TakeOutdated(changes, response.Request->Turn);
  tellModels(changes, &Models::ISyncModel::Sync);
  if (outdated.empty()) return;
  // What TakeOutdated returned goes to Renew, after the other changes are synced. Requests that a
  // model sends from there do not lock the screen.
  KivGameHttp::Instance()->SendUnasked([&] { tellModels(outdated, &Models::ISyncModel::Renew); });
}

void KivGameHttpGuard::OnLogicSuccess(HttpResponse& response) {
  post(GameNotifyIds::REQUEST_SUCCEEDED, response.Protocol);
  if (auto handler = logicSuccessHandlers_.find(response.Protocol))
    guard(this, ProtocolText(response.Protocol) + "Success处理函数错误", [&] { (*handler)(*response.Body); });
}

void KivGameHttpGuard::OnLogicError(HttpResponse& response) {
  ProtocolValue& reply = *response.Body;
  // Codes from this limit up count as network failures and never reach a registered handler.
  if (reply.code >= firstNetworkCode) return OnError(response);

  std::string protocol = ProtocolText(response.Protocol);
  auto handler = logicErrorHandlers_.find(response.Protocol);
  if (!handler || !*handler) {
    post(GameNotifyIds::NETWORK_PROTOCOL_ERR, &response);
    logNetwork(
        format("Error protocol:{0} status:{1}\n{2}", protocol, response.ResponseCode, dataText(reply)));
    return;
  }
  logNetwork(format("code test protocol:{0} code:{1}", protocol, reply.code));
  // Put together first, because the handler gets the reply by reference and may change it.
  std::string label = format(
      "[Error处理函数错误] protocol:{0} status:{1}\n{2}", protocol, response.ResponseCode, dataText(reply));
  // The popup appears only when the handler fails; one that succeeds has to tell the player
  // whatever is needed.
  if (!guard(this, label, [&] { (*handler)(reply); }))
    post(GameNotifyIds::SHOW_POPUP_MSG, ErrorText(reply.code));
}

}  // namespace Kiv::Networking::Impl
