/*
 * Asks the server for its time at a steady beat and spreads the answer to the clock, the account's
 * online times and the local counter. One request runs at a time, guarded by isIdle_. A failure of
 * any other request sets isBehind_, and the next heartbeat reply then asks for the account again.
 */
#include "core/HeartbeatModel.h"

#include "core/GameContext.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/TimerManager.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void HeartbeatModel::OnRegistered() {
  TimerManager::Instance()->AddTimer(HEATBEAT_TIME, {this, &HeartbeatModel::OnTimeTick}, -1);
  notifier->AddNotify(GameNotifyIds::NETWORK_ERR, {this, &HeartbeatModel::OnNetworkError});
}

void HeartbeatModel::OnRemoved() {
  TimerManager::Instance()->RemoveTimer({this, &HeartbeatModel::OnTimeTick});
}

void HeartbeatModel::OnNetworkError(NotifyArg& arg) {
  // A lost heartbeat does not count; the flag stays set until a reply arrives.
  isBehind_ |= arg.As<Ref<HttpResponse>>()->Protocol != Game::ProtocolIds::HEARTBEAT_SYNC;
}

void HeartbeatModel::OnTimeTick() {
  // A tick is skipped, not queued, while a request is open or nobody is logged in.
  if (!isIdle_ || !Account() || !Account()->hasLogin) return;
  isIdle_ = false;
  askedAt_ = steadyNow();
  Post(Game::ProtocolIds::HEARTBEAT_SYNC, {}, {this, &HeartbeatModel::takeTimes},
       {this, [this] { isIdle_ = true; }});
}

/// Nobody asked for this reply, so what it lacks is not worth a word to the player.
void HeartbeatModel::takeTimes(const JsonValue& data) {
  if (std::exchange(isBehind_, false)) notifier->SendNotify(GameNotifyIds::C2S_SYNC_ACCOUNT_BASIC);
  auto timeOf = [&](std::string_view name) {
    auto sent = find(data, name);
    return sent ? parseNumber<int64_t>(textOf(*sent)) : Opt<int64_t>();
  };
  constexpr double freshFor = 3;  // a later answer would set the clock back
  auto now = timeOf("st");
  // A reply after 4 seconds leaves the clock alone, yet its online times below are still used.
  if (now && steadyNow() - askedAt_ < freshFor) GameContext::Instance()->SyncTime(*now);

  auto all = timeOf("onlineTime"), today = timeOf("dayOnlineTime");
  auto account = Account() ? Account()->GameAccount : nullptr;
  if (!account || !all || !today) return;
  if (account->flags) account->flags->onlineTime = *all;
  if (account->dayFlags) account->dayFlags->onlineTime = *today;
  if (auto counter = OnlineTime()) counter->ResetStrartPoint();
}

}  // namespace Kiv::Models
