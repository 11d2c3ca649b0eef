// The way to the home base, and the game's own work in a frame there: 19 buildings with their names and
// bubbles, and all that stands over them. Under a second, and under 1 ms. What the graphics card does is not
// in it.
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

  using ClientTest::app, ClientTest::launch, ClientTest::playToHome;
};

void fromTheStartToHome(benchmark::State& state) {
  for (auto _ : state) {
    Home home;
    Object::trackObjects(false);
    home.launch();
    if (!home.playToHome()) return state.SkipWithError("nobody came home");
  }
}
BENCHMARK(fromTheStartToHome)->Unit(benchmark::kMillisecond);

void frameOfTheHomeBase(benchmark::State& state) {
  Home home;
  if (!home.arrive()) return state.SkipWithError("nobody came home");
  for (auto _ : state) home.app->frame();
}
BENCHMARK(frameOfTheHomeBase)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Kiv
