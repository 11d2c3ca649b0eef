/*
 * Asks the server for its times at a fixed interval while the player is logged in, then sets the
 * clock and passes the online times to the account link.
 */
#include "net/HeartbeatModel.h"

#include "framework/ServerClock.h"
#include "framework/TimerManager.h"
#include "net/AccountLink.h"
#include "net/ProtocolIds.h"

namespace Kiv::Networking {

AccountLink& AccountLink::Instance() {
  static AccountLink link;
  return link;
}

}  // namespace Kiv::Networking

namespace Kiv::Models {

void HeartbeatModel::OnRegistered() {
  TimerManager::Instance()->AddTimer(HEATBEAT_TIME, {this, &HeartbeatModel::OnTimeTick}, -1);
}

void HeartbeatModel::OnRemoved() {
  // Names the same object and method as OnRegistered, which is how the timer is found.
  TimerManager::Instance()->RemoveTimer({this, &HeartbeatModel::OnTimeTick});
}

void HeartbeatModel::OnTimeTick() {
  // A tick is skipped, not queued, while an earlier heartbeat has not ended.
  if (!isIdle_ || !AccountLink::Instance().hasLogin()) return;
  // Cleared before posting, so an end reported at once is not overwritten.
  isIdle_ = false;
  Post(Game::ProtocolIds::HEARTBEAT_SYNC, {}, {this, &HeartbeatModel::takeTimes},
       {this, [this] { isIdle_ = true; }});
}

void HeartbeatModel::takeTimes(const JsonValue& data) {
  SyncServerTime(read<int64_t>(member(data, "st")));
  AccountLink::Instance().onlineTimes(
      read<int64_t>(member(data, "onlineTime")), read<int64_t>(member(data, "dayOnlineTime")));
}

}  // namespace Kiv::Models
