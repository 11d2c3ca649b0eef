#include "framework/mvc/MVCRunner.h"

namespace LumoSDK::Mvc {

using namespace engine;

namespace {

Task<> callAfter(FrameWait wait, Action<> call) {
  co_await wait;
  call();
}

Task<> callAfterFrameEnds(int count, Action<> call) {
  for (int i = 0; i < count; ++i) co_await frameEnd();
  call();
}

}  // namespace

TaskHandle MVCRunner::Next(Action<> call) { return StartTask(callAfter(nextFrame(), std::move(call))); }

TaskHandle MVCRunner::Delay(Action<> call, float delay) {
  return StartTask(callAfter(seconds(delay), std::move(call)));
}

TaskHandle MVCRunner::DelayFrameEnd(Action<> call, int count) {
  return StartTask(callAfterFrameEnds(count, std::move(call)));
}

}  // namespace LumoSDK::Mvc
