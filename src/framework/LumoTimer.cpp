#include "framework/LumoTimer.h"

#include <vector>

namespace LumoSDK::Utils {

using namespace engine;

namespace {

/// Keeps running timers alive, whether or not their makers hold them.
std::vector<Ref<LumoTimer>>& running() {
  static auto* all = new std::vector<Ref<LumoTimer>>;
  return *all;
}

void forgetEnded() {
  std::erase_if(running(), [](const Ref<LumoTimer>& timer) {
    return timer->IsStoped() || timer->IsFinished();
  });
}

}  // namespace

Ref<LumoTimer> LumoTimer::SetInterval(float seconds, Action<> onTime, int repeatCount, bool useScaledTime) {
  forgetEnded();
  auto made = make<LumoTimer>();
  made->onTime_ = std::move(onTime);
  made->repeatCount_ = repeatCount;
  made->isFinished_ = repeatCount == 0;
  made->timer_ = timer(
      made.raw(), seconds, {made.raw(), &LumoTimer::tick},
      {.count = repeatCount, .clock = useScaledTime ? TimeKind::Scaled : TimeKind::Real, .carry = true});
  if (!made->isFinished_) running().push_back(made);
  return made;
}

void LumoTimer::tick() {
  ++currentCount_;
  if (currentCount_ == repeatCount_) isFinished_ = true;
  if (!onTime_) Stop();
  onTime_();
}

void LumoTimer::Pause() {
  isPaused_ = true;
  timer_.pause();
}

void LumoTimer::UnPause() {
  isPaused_ = false;
  timer_.resume();
}

void LumoTimer::Stop() {
  isStoped_ = true;
  timer_.stop();
}

void LumoTimer::StopAll() {
  for (auto& timer : running()) timer->Stop();
  forgetEnded();
}

void LumoTimer::PauseAll() {
  for (auto& timer : running()) timer->Pause();
}

void LumoTimer::UnPauseAll() {
  for (auto& timer : running()) timer->UnPause();
}

}  // namespace LumoSDK::Utils
