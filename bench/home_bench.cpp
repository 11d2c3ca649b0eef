// The game's own work in a frame of the home base: 19 buildings with their names and bubbles, and all that
// stands over them. Under 1 ms. What the graphics card does is not in it.
#include "features/home/BuildingController.h"
#include "tests/support/client/ClientTest.h"

#include <benchmark/benchmark.h>

namespace Kiv {
namespace {

struct Home : ClientTest {
  bool arrive() {
    Object::trackObjects(false);
    launch();
    bool stands =
        playToHome() && until([this] {
          auto home = mvc()->Find<BuildingController>();
          return home && home->homeBuilds.size() == 19 && home->homeBuilds.all([](auto& each) {
            return each->buildState && each->IsReady();
          });
        });
    app->frame(200);  // until everything has come to rest
    return stands;
  }
  void TestBody() override {}

  using ClientTest::app;
};

void frameOfTheHomeBase(benchmark::State& state) {
  Home home;
  if (!home.arrive()) return state.SkipWithError("nobody came home");
  for (auto _ : state) home.app->frame();
}
BENCHMARK(frameOfTheHomeBase)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Kiv
