/*
 * Adds the server time that has passed since the last known total to that total from the account's
 * flags.
 */
#include "core/OnlineTimeModel.h"

#include "engine/core/class_tables.h"
#include "framework/ServerClock.h"

ENGINE_CLASS(Kiv::Models::OnlineTimeModel, (), ())
ENGINE_PROPERTIES(Kiv::Models::OnlineTimeModel, ((serverTime), (onlineTime), (onlineDay)))

namespace Kiv::Models {

int64_t OnlineTimeModel::serverTime() const { return ServerTimeMills(); }

Ref<GameAccountFlags> OnlineTimeModel::flags() const {
  auto account = accountModel();
  return account && account->GameAccount ? account->GameAccount->flags : nullptr;
}

int64_t OnlineTimeModel::onlineTime() const {
  auto account = accountModel();
  if (!account || !account->hasLogin) return 0;
  return serverTime() - startedTime + deltaTime + (flags() ? flags()->onlineTime : 0);
}

int OnlineTimeModel::onlineDay() const { return flags() ? flags()->loginDays : 0; }

void OnlineTimeModel::ResetStrartPoint() {
  deltaTime = 0;
  startedTime = serverTime();
}

void OnlineTimeModel::Pause() {
  int64_t now = serverTime();
  // Banks the running period and starts a new one at the same moment, so onlineTime() does not
  // jump: started at 1000 and paused at 4000, deltaTime grows by 3000. Resume() moves the start
  // again, which drops the pause.
  deltaTime += now - std::exchange(startedTime, now);
}

}  // namespace Kiv::Models
