#pragma once
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <string>

inline size_t memoryInUse() {
  auto info = mallinfo2();
  return info.uordblks + info.hblkhd;
}

/// Runs `read` and reports its speed, and what its result holds in memory by the length of the document.
template <class Read>
void measure(benchmark::State& state, const std::string& text, Read read) {
  double memory = 0;
  for (auto _ : state) {
    size_t before = memoryInUse();
    auto result = read(text);
    benchmark::DoNotOptimize(result);
    state.PauseTiming();
    memory = double(memoryInUse() - before) / double(text.size());
    result = {};
    state.ResumeTiming();
  }
  state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(text.size()));
  state.counters["memory"] = memory;
}
