// The arena's ranking is opened, scrolled for two seconds and closed. With 10,000 rows that costs at most
// twice as much as with 10.
#include "features/arena/ArenaPanel.h"
#include "features/arena/GlobalRankingPanel.h"
#include "features/arena/shared/SceneArena.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/ClientTest.h"

#include <benchmark/benchmark.h>

namespace Kiv {
namespace {

// Plays a client into the arena once and then times whole visits to the ranking. The rows are made
// before the loop and handed to browse, which shows the panel, moves its content for 60 frames and
// closes it again, so each iteration starts from a closed panel. The two arguments run the same 60
// frames, and only the number of rows differs.
struct Visitor : ClientTest {
  bool arrive() {
    Object::trackObjects(false);
    playAsVeteran();
    NotifyHelper::ChangeScene(classOf<Scene::View::SceneArena>());
    return reaches<Scene::View::SceneArena>() && waitFor<ArenaPanel>();
  }

  void browse(const List<Ref<GlobalRankingItemData>>& rows) {
    constexpr int frames = 60;
    constexpr float unitsAFrame = 30;
    auto views = mvc()->Find<MVCViewManager>();
    views->ShowView<GlobalRankingPanel>()->data = rows;
    app->until([this] { return bool(view<GlobalRankingPanel>()); }, 10);
    Ref<Rect> content = view<GlobalRankingPanel>()->ItemScroller->ItemContent;
    for (int frame = 0; frame < frames; ++frame) {
      // The position starts again at the top when it passes the end of the content: at a height of
      // 1,000, frame 40 would stand at 1,200 and is set to 200.
      content->setAnchoredPosition({0, std::fmod(float(frame) * unitsAFrame, content->height())});
      app->frame();
    }
    views->CloseView<GlobalRankingPanel>();
  }

  void TestBody() override {}
};

void arenaRanking(benchmark::State& state) {
  Visitor visitor;
  if (!visitor.arrive()) return state.SkipWithError("the arena did not open");
  List<Ref<GlobalRankingItemData>> rows;
  for (int rank = 1; rank <= state.range(0); ++rank) {
    auto row = rows.add(make<GlobalRankingItemData>());
    row->name = row->uuid = format("Player {0}", rank);
    row->arenaPanelRanking = rank;
    // Scores fall as the rank grows and stay positive: 19,999 for the first, 10,000 for row
    // 10,000.
    row->arenaPanelScore = 20'000 - rank;
  }
  for (auto _ : state) visitor.browse(rows);
}
BENCHMARK(arenaRanking)->Arg(10)->Arg(10'000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Kiv
