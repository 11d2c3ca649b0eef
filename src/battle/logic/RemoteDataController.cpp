/*
 * Keeps the websocket line to a battle room alive and passes its messages on. StartUp registers
 * the handlers and connects; after that line_ moves from Connecting to Open and, once Await finds
 * the player waiting, to Awaited, from where Answered takes it back. Errors and long silence lead
 * to reconnect, which calls again or gives up through onUnreachable. Await has to be called again
 * and again during a wait, since the delays are measured there and not by a timer.
 */
#include "battle/logic/RemoteDataController.h"

#include "battle/logic/RemoteDataPacker.h"
#include "core/GameContext.h"
#include "engine/data/records.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/GameServer.h"
#include "net/WebsocketMsgIds.h"
#include "net/WebsocketRequest.h"

namespace Kiv::Controllers {
namespace {

using Battle3::DataProvider::RemoteDataPacker;

// Seconds
constexpr double patience = 8;  // for an answer
// The shortest time between two calls, and how long a troubled wait may last before the player is
// asked.
constexpr double betweenCalls = 1, untilGivenUp = 30;
constexpr double firstWord = 2, betweenWords = 2;

// The message names its own protocol, so it must carry that field before it is sent.
void request(const JsonValue& message) {
  Networking::WebsocketRequest::Request(read<int>(member(message, "protocol")), message);
}

}  // namespace

void RemoteDataController::StartUp(Action<> onComplete) {
  using namespace Networking::WebsocketMsgIds;
  inBattle = true;
  stuckSince_ = {};
  onConnectSuccessCallback = std::move(onComplete);
  // Registered before connect, so that an early success or error already finds its handler.
  notifier->AddNotify(WEBSOCKET_ONCONNECTSUCCESS, {this, &RemoteDataController::onConnected})
      .AddNotify(WEBSOCKET_ONPUSH, {this, &RemoteDataController::onPush})
      .AddNotify(WEBSOCKET_ONERROR, {this, &RemoteDataController::reconnect})
      .AddNotify(WEBSOCKET_ONHEARTBEATERROR, {this, &RemoteDataController::reconnect})
      .AddNotify(WEBSOCKET_ONCONNECTTIMEOUT, {this, &RemoteDataController::onUnreachable});
  connect();
}

// Clearing recoverRoom makes the next battle begin with the room's initial data and not with a
// snapshot.
void RemoteDataController::Close() {
  inBattle = recoverRoom = false;
  onConnectSuccessCallback = {};
  Networking::WebsocketRequest::Stop();
  notifier->RemoveAll();
}

void RemoteDataController::OnRemove() {
  if (inBattle) Close();
}

void RemoteDataController::connect() {
  line_ = Line::Connecting;
  // Noted before the server is looked up; reconnect measures its pause from here.
  calledAt_ = steadyNow();
  auto server = GameContext::Instance()->gameServer->props->battleServer;
  if (!server) return onUnreachable();
  Networking::WebsocketRequest::Connect(server->host + ":" + std::to_string(server->port), true);
}

/// A room that drops each line at once may be back in a moment, so time decides and not the number of calls.
/// It runs only while the player waits. A call that comes too early is made up for by the next `Await`.
void RemoteDataController::reconnect() {
  if (steadyNow() - calledAt_ < betweenCalls) return;
  if (line_ == Line::Awaited && !stuckSince_) stuckSince_ = steadyNow();
  // The clock matters only in an awaited line, and the line above has set stuckSince_ by then, so
  // reading it is valid. Stuck since 100, a call at 110 connects again and one at 131 gives up.
  if (line_ != Line::Awaited || steadyNow() - *stuckSince_ < untilGivenUp) return connect();
  onUnreachable();
}

void RemoteDataController::Await() {
  if (!inBattle) return;
  // Comes before the check for Connecting, so the player is told about the delay during a
  // reconnection too.
  tellIfLate();
  if (line_ == Line::Connecting) return;
  if (line_ == Line::Open) {
    line_ = Line::Awaited;
    // Set only on the change from Open, so repeated calls do not push the 8 seconds further away.
    awaitedSince_ = steadyNow();
  }
  if (!Networking::WebsocketRequest::IsConnect() || steadyNow() - awaitedSince_ > patience) reconnect();
}

void RemoteDataController::tellIfLate() {
  // The first call only sets the time. A wait that begins at 100 brings the message at about 102,
  // 104 and so on.
  if (!nextWord_) nextWord_ = steadyNow() + firstWord;
  if (steadyNow() < *nextWord_) return;
  nextWord_ = steadyNow() + betweenWords;
  ShowPopupMsg("Waiting for the server...");
}

void RemoteDataController::Answered() {
  // Lets the next wait start with its own quiet 2 seconds.
  nextWord_ = {};
  if (line_ == Line::Awaited) line_ = Line::Open;
}

void RemoteDataController::onConnected() {
  line_ = Line::Open;
  // Taken out before it runs, so a later reconnection does not call it again.
  std::exchange(onConnectSuccessCallback, {})();
  logInfo(format("inBattle:{0}  recoverRoom:{1}", inBattle, recoverRoom));
  if (!inBattle) return;
  // The first connection of a battle sends the initial data; later ones find the flag set and ask
  // for a snapshot to catch up.
  if (!std::exchange(recoverRoom, true)) return request(RemoteDataPacker::RoomInitData(battleId, roomId));
  logInfo("优先请求房间快照");
  request(RemoteDataPacker::RequestSnapshot(battleId, roomId));
}

void RemoteDataController::onPush(NotifyArg& arg) {
  auto text = arg.Params.to<std::string>();
  if (text && !trimmed(*text).empty()) OnDataRecived(*text);
}

// onComplete follows the sending at once and does not mean that the server has answered.
void RemoteDataController::SendData(const std::string& jsonString, Action<> onComplete) {
  request(RemoteDataPacker::DataTranslate(battleId, roomId, jsonString));
  onComplete();
}

/// Asked where all lost lines are asked about: the player meets one question, whichever line is noticed
/// first.
void RemoteDataController::onUnreachable() {
  // Closing first removes the handlers and clears inBattle, so late line events start no new call
  // while the player is being asked.
  Close();
  notifier->SendNotify(GameNotifyIds::NETWORK_RETRY_MAX);
}

void RemoteDataController::OnAppGoBackGround() {
  if (inBattle) logInfo("## 切后台 ##");
}

void RemoteDataController::OnAppGoForeground() {
  if (!inBattle) return;
  logInfo("## 切前台 重新建立长连接 ##");
  // Time spent in the background must not count as waiting. The call below also skips the pause
  // between calls that reconnect keeps.
  stuckSince_ = {};
  connect();
}

void RemoteDataController::OnAppQuit() { Networking::WebsocketRequest::Stop(); }

}  // namespace Kiv::Controllers
