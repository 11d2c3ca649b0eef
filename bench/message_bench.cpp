// A message posted and delivered to one handler: under 200 ns.
#include "framework/messages/GameNotifyIds.h"
#include "framework/mvc/MVCNotifier.h"

#include <benchmark/benchmark.h>

namespace Kiv {

// Times one message at a time, from SendNotify to the handler that NativeNotifyProc calls, after
// one run of the queue outside the timing.
static void postAndDeliver(benchmark::State& state) {
  auto notifier = make<MVCNotifier>();
  auto center = NotifyCenter::Instance();
  int64_t sum = 0;
  notifier->AddNotify(
      GameNotifyIds::REFRESH_REDDOT, {notifier, [&sum](NotifyArg& arg) { sum += arg.As<int>(); }});
  center->NativeNotifyProc();
  for (auto _ : state) {
    notifier->SendNotify(GameNotifyIds::REFRESH_REDDOT, 1);
    center->NativeNotifyProc();
  }
  // Each message carries a 1, so the sum equals the iterations when none is missing.
  if (sum != int64_t(state.iterations())) state.SkipWithError("messages were lost");
}
BENCHMARK(postAndDeliver);

}  // namespace Kiv
