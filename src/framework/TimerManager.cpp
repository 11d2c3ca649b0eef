/*
 * Pairs each callback with its engine timer, so that a timer can be stopped by naming its
 * callback. Finished entries stay listed until the next timer is added, which is why a search also
 * asks whether the timer still runs.
 */
#include "framework/TimerManager.h"

#include <algorithm>

namespace LumoSDK::Core {

void TimerManager::AddTimer(int milliseconds, engine::Action<> callback, int repeat) {
  AddTimer(float(milliseconds) / 1000, std::move(callback), repeat);
}

void TimerManager::AddTimer(float seconds, engine::Action<> callback, int repeat) {
  std::erase_if(ticks_, [](const TimerTick& tick) { return !tick.handler || !tick.timer.running(); });
  // The engine gets a copy: the list needs the callback too, for the comparison in RemoveTimer.
  auto timer = engine::timer(callback.owner(), seconds, callback, {.count = repeat});
  ticks_.push_back({std::move(callback), timer});
}

void TimerManager::RemoveTimer(const engine::Action<>& callback) {
  auto isIt = [&](const TimerTick& tick) { return tick.handler == callback && tick.timer.running(); };
  auto found = std::find_if(ticks_.begin(), ticks_.end(), isIt);
  if (found == ticks_.end()) return;
  found->timer.stop();
  ticks_.erase(found);
}

void TimerManager::ClearAll() {
  for (TimerTick& tick : ticks_) tick.timer.stop();
  ticks_.clear();
}

}  // namespace LumoSDK::Core
