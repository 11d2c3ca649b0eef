// A tracking event made, posted, routed and queued for upload: under 20 microseconds of the main thread.
#include "features/tracking/shared/TableStoreSDK.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/ClientTest.h"

#include <benchmark/benchmark.h>

namespace Kiv {
namespace {

using namespace NSThirdSDK;

struct Tracked : ClientTest {
  Ref<TrackEventSDKComponent> arrive() {
    Object::trackObjects(false);
    GameLaunch::LaunchOptions::Current().tracking = "http://demo/tracking";
    playAsVeteran();
    return ThirdSDK::Instance()->GetSDK<TableStoreSDK>()->component.as<TrackEventSDKComponent>();
  }
  void TestBody() override {}

  using ClientTest::until;
};

void postATrackingEvent(benchmark::State& state) {
  Tracked client;
  auto uploader = client.arrive();
  for (auto _ : state) {
    NotifyHelper::Send(GameNotifyIds::TRACK_EVENT, TrackEventUiClick::New("mall.entrance.1", 1));
    NotifyCenter::Instance()->NativeNotifyProc();
    if (uploader->queued() < TrackEventSDKComponent::MAX_QUEUED) continue;
    state.PauseTiming();  // a full queue would drop them, which costs less
    client.until([&] { return uploader->queued() == 0; }, 600);
    state.ResumeTiming();
  }
}
BENCHMARK(postATrackingEvent)->Unit(benchmark::kMicrosecond)->Iterations(3000);

}  // namespace
}  // namespace Kiv
