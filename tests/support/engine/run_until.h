#pragma once
#include <chrono>
#include <thread>

#include "engine/loop.h"

/// Runs frames in real time until the condition holds. False when it never does.
template <class Condition>
bool runUntil(Condition condition, double seconds = 10) {
  auto last = std::chrono::steady_clock::now();
  auto end = last + std::chrono::duration<double>(seconds);
  while (!condition()) {
    if (last > end) return false;
    std::this_thread::sleep_for(std::chrono::microseconds(500));
    auto now = std::chrono::steady_clock::now();
    engine::runFrame(std::chrono::duration<double>(now - last).count());
    last = now;
  }
  return true;
}
