#include "battle/logic/RemoteDataController.h"

#include <boost/json.hpp>

#include "core/AccountModel.h"
#include "core/GameContext.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/SceneAttribute.h"
#include "net/GameServer.h"
#include "net/WebsocketMsgIds.h"
#include "net/WebsocketRequest.h"

namespace Kiv::Controllers {
namespace {

constexpr int startRoom = 1002, command = 1003, snapshot = 1004;
constexpr const char* snapshotRequest = R"([{"type":205,"caster":123}])";

constexpr double patience = 8;  // seconds for an answer
constexpr int mostVainCalls = 3;

constexpr int afterNetworkError = 1;  // how the login scene is entered

}  // namespace

void RemoteDataController::StartUp(Action<> onComplete) {
  using namespace Networking::WebsocketMsgIds;
  inBattle_ = true;
  Heard(true);
  onFirstConnection_ = std::move(onComplete);
  notifier->AddNotify(WEBSOCKET_ONCONNECTSUCCESS, {this, &RemoteDataController::onConnected})
      .AddNotify(WEBSOCKET_ONPUSH, {this, &RemoteDataController::onPush})
      .AddNotify(WEBSOCKET_ONERROR, {this, &RemoteDataController::reconnect})
      .AddNotify(WEBSOCKET_ONHEARTBEATERROR, {this, &RemoteDataController::reconnect})
      .AddNotify(WEBSOCKET_ONCONNECTTIMEOUT, {this, &RemoteDataController::onUnreachable});
  connect();
}

void RemoteDataController::Close() {
  inBattle_ = recoverRoom = false;
  onFirstConnection_ = {};
  Networking::WebsocketRequest::Stop();
  notifier->RemoveAll();
}

void RemoteDataController::OnRemove() {
  if (inBattle_) Close();
}

void RemoteDataController::connect() {
  isConnecting_ = true;
  auto server = GameContext::Instance()->gameServer->props->battleServer;
  Networking::WebsocketRequest::Connect(server->host + ":" + std::to_string(server->port), true);
}

/// Only those count as vain that keep the player waiting.
void RemoteDataController::reconnect() {
  if (!waitingSince_ || ++vainCalls_ <= mostVainCalls) return connect();
  Close();
  onUnreachable();
}

void RemoteDataController::Await() {
  if (!inBattle_ || isConnecting_) return;
  if (!waitingSince_) waitingSince_ = steadyNow();
  if (!Networking::WebsocketRequest::IsConnect() || steadyNow() - *waitingSince_ > patience) reconnect();
}

void RemoteDataController::Heard(bool isProgress) {
  waitingSince_.reset();
  if (isProgress) vainCalls_ = 0;
}

void RemoteDataController::onConnected() {
  isConnecting_ = false;
  if (waitingSince_) waitingSince_ = steadyNow();
  std::exchange(onFirstConnection_, {})();
  if (!inBattle_) return;
  if (std::exchange(recoverRoom, true))
    request(snapshot, snapshotRequest);
  else
    request(startRoom, "");
}

void RemoteDataController::onPush(NotifyArg& arg) {
  auto text = arg.Params.to<std::string>();
  if (text && !trimmed(*text).empty()) OnDataRecived(*text);
}

void RemoteDataController::SendData(const std::string& json, Action<> onComplete) {
  request(command, json);
  onComplete();
}

void RemoteDataController::request(int protocol, const std::string& data) {
  auto account = GameContext::Instance()->Account();
  Networking::WebsocketRequest::Request(
      protocol,
      boost::json::object{
          {"protocol", protocol},
          {"id", account->GameAccount->accountId},
          {"battleId", battleId},
          {"type", 0},
          {"serial", 0},
          {"roomId", roomId},
          {"data", data}});
}

void RemoteDataController::onUnreachable() {
  auto question = make<ConfirmMessage>();
  question->type = ShowDialogType::CONFIRM;
  question->msg = "TEXT_NETERR_MAXTRY";
  question->onYes = question->onCancel = {this, &RemoteDataController::leaveMatch};
  notifier->SendNotify(GameNotifyIds::SHOW_CONFIRM_DIALOG, question);
}

void RemoteDataController::leaveMatch() {
  Close();
  notifier->SendNotify(GameNotifyIds::LOGOUT_SUCCESS);
  ChangeScene(SceneOf(SceneRole::Login), afterNetworkError);
}

void RemoteDataController::OnAppGoForeground() {
  if (inBattle_) connect();
}

void RemoteDataController::OnAppQuit() { Networking::WebsocketRequest::Stop(); }

}  // namespace Kiv::Controllers

namespace Kiv::Battle3::DataProvider {

void RemoteDataProvider::Prepare(Action<> onComplete) {
  room_->battleId = battleId;
  room_->roomId = roomId;
  room_->recoverRoom = isRecoveryBattle;
  room_->StartUp(std::move(onComplete));
}

bool RemoteDataProvider::NextState() {
  if (!BattleDataProvider::NextState()) {
    room_->Await();
    return false;
  }
  room_->Heard(currentStateId != BattleStateId::RoundInput && currentStateId != BattleStateId::Error);
  return true;
}

}  // namespace Kiv::Battle3::DataProvider
