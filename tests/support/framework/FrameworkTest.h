#pragma once
#include "engine/scene.h"
#include "framework/Framework.h"
#include "framework/messages/NotifyCenter.h"

#include "engine/loop/test_clock.h"

#include <gtest/gtest.h>
#include <thread>

/// A started framework, a clock that the test moves, and the log.
class FrameworkTest : public testing::Test {
 protected:
  FrameworkTest() {
    engine::setLogEcho(getenv("LOG") != nullptr);
    LumoSDK::Core::Framework::Instance()->Startup();
    clock.frame();
  }
  ~FrameworkTest() override {
    engine::clearWorld();
    engine::resetLoop();
    LumoSDK::Utils::ForgetSingletons();
    engine::setLogEcho(true);
  }

  LumoSDK::Mvc::MVCContext& mvc() { return *LumoSDK::Core::Framework::Instance()->mvc; }
  LumoSDK::Notification::NotifyCenter& messages() { return *LumoSDK::Notification::NotifyCenter::Instance(); }

  /// Lets frames pass while a real server answers. A frame of the game takes far less real time.
  template <class Condition>
  bool waitFor(Condition condition, double realSeconds = 10) {
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(realSeconds);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > end) return false;
      std::this_thread::sleep_for(std::chrono::microseconds(200));
      clock.frame();
    }
    return true;
  }

  /// How many warnings, errors and failures hold this text.
  int complaints(std::string_view text) const {
    return int(std::count_if(log_.begin(), log_.end(), [&](auto& line) {
      return line.find(text) != line.npos;
    }));
  }

  engine::TestClock clock;

 private:
  std::vector<std::string> log_;
  std::shared_ptr<void> listening_ =
      engine::listenToLog([this](engine::LogLevel level, const std::string& text, const std::string&) {
        if (level >= engine::LogLevel::Warning) log_.push_back(text);
      });
};
