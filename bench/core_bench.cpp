// The vocabulary of the engine beside what it stands in for.
#include <benchmark/benchmark.h>
#include "engine/core.h"
#include "engine/loop.h"
#include "engine/loop/test_clock.h"
#include "engine/scene.h"

using namespace engine;

namespace {

// Most measures here come in pairs, the engine's own means first and then plain C++ doing like
// work: a signal and a vector of functions, waiting tasks and called functions, nodes and bare
// matrices. The empty frame shows what the clock costs by itself, which is part of the figure for
// the tasks. Listener is the receiver in the first pair and the owner of the tasks in the second.
struct Listener : Object {
  int64_t sum = 0;
  void hear(int number) { sum += number; }
};

void signalWithTenListeners(benchmark::State& state) {
  Signal<int> signal;
  List<Ref<Listener>> listeners;
  // The signal is given a raw pointer; the list beside it holds the reference that keeps the
  // listener alive.
  for (int i = 0; i < 10; ++i) signal.add({listeners.add(make<Listener>()).raw(), &Listener::hear});
  for (auto _ : state) signal(1);
}
BENCHMARK(signalWithTenListeners);

void vectorOfTenFunctions(benchmark::State& state) {
  std::vector<std::function<void(int)>> functions;
  std::vector<std::unique_ptr<Listener>> listeners;
  for (int i = 0; i < 10; ++i) {
    auto& listener = listeners.emplace_back(std::make_unique<Listener>());
    // Takes the pointer itself and not the reference `listener`, which the next emplace_back may
    // leave dangling when the vector grows. The object stays where it is.
    functions.push_back([held = listener.get()](int number) { held->hear(number); });
  }
  for (auto _ : state)
    for (auto& function : functions) function(1);
}
BENCHMARK(vectorOfTenFunctions);

constexpr int crowd = 10'000;

// Has no end of its own, so it is started with an owner to end with, and `woken` must outlive it.
Task<> waitForEver(int64_t* woken) {
  while (true) {
    co_await nextFrame();
    ++*woken;
  }
}

void tasksWaitingForTheFrame(benchmark::State& state) {
  TestClock time;
  auto owner = make<Listener>();
  int64_t woken = 0;
  for (int i = 0; i < crowd; ++i) start(waitForEver(&woken), EndWith{owner});
  for (auto _ : state) time.frame();
  // Counts wakings that really happened, so the rate is per task and can be set beside that of the
  // plain functions.
  state.SetItemsProcessed(woken);
}
BENCHMARK(tasksWaitingForTheFrame)->Unit(benchmark::kMicrosecond);

void functionsCalledEachFrame(benchmark::State& state) {
  int64_t woken = 0;
  std::vector<std::function<void()>> functions(crowd, [&woken] { ++woken; });
  for (auto _ : state)
    for (auto& function : functions) function();
  state.SetItemsProcessed(woken);
}
BENCHMARK(functionsCalledEachFrame)->Unit(benchmark::kMicrosecond);

void emptyFrame(benchmark::State& state) {
  TestClock time;
  for (auto _ : state) time.frame();
}
BENCHMARK(emptyFrame);

constexpr int parents = 100;

void nodesMovingUnderParents(benchmark::State& state) {
  TestClock time;
  std::vector<Ref<Node>> roots, nodes;
  for (int i = 0; i < parents; ++i) {
    Ref<Node> root = roots.emplace_back(Node::create("Parent"));
    // 100 parents with 100 children each make the same 10,000 that the matrices use.
    for (int k = 0; k < crowd / parents; ++k) nodes.push_back(Node::create("Child", root.raw()));
  }
  float at = 0, sum = 0;
  for (auto _ : state) {
    at += 0.01f;
    for (auto& root : roots) root->setLocalPosition({at, 0, 0});
    for (auto& node : nodes) {
      node->setLocalPosition({0, at, 0});
      // Reading the matrix right after the move makes each node's new place count. Its x comes
      // from the parent, as the child itself moves only in y.
      sum += node->matrix()[3].x;
    }
  }
  benchmark::DoNotOptimize(sum);
  // Leaves no nodes behind for the measures that follow.
  clearWorld();
}
BENCHMARK(nodesMovingUnderParents)->Unit(benchmark::kMicrosecond);

void matricesMultiplied(benchmark::State& state) {
  std::vector<Mat4> roots(parents, Mat4(1)), nodes(crowd, Mat4(1));
  float at = 0, sum = 0;
  for (auto _ : state) {
    at += 0.01f;
    for (auto& root : roots) root[3].x = at;
    for (int i = 0; i < crowd; ++i) {
      nodes[size_t(i)][3].y = at;
      // Column 3 holds the translation, so this x is the parent's `at`, as in the measure of the
      // nodes.
      sum += (roots[size_t(i % parents)] * nodes[size_t(i)])[3].x;
    }
  }
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(matricesMultiplied)->Unit(benchmark::kMicrosecond);

}  // namespace
