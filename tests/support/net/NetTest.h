#pragma once
#include "framework/messages/GameNotifyIds.h"
#include "framework/Prelude.h"
#include "net/KivGameHttp.h"
#include "tests/support/engine/local_server.h"
#include "tests/support/framework/FrameworkTest.h"

#include <thread>

/// The framework, and frames that pass while a real server answers. A frame of the game takes far less real
/// time.
class NetTest : public FrameworkTest {
 protected:
  using NotifyArg = LumoSDK::Notification::NotifyArg;
  using NotifyId = LumoSDK::Notification::NotifyId;

  /// Counts messages by their id.
  struct Counter : engine::Object {
    engine::Map<std::string, int> counts;
    engine::Map<std::string, engine::Ref<NotifyArg>> last;

    int operator[](NotifyId id) {
      auto found = counts.find(std::string(id.text()));
      return found ? *found : 0;
    }
  };

  void count(NotifyId id) {
    messages().Receive(
        id, {heard, [counter = heard.raw(), id](NotifyArg& arg) {
               std::string name(id.text());
               counter->counts.set(name, (*counter)[id] + 1);
               counter->last.set(name, &arg);
             }});
    clock.frame();
  }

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

  engine::Ref<Kiv::Networking::Impl::KivGameHttp> http() {
    return Kiv::Networking::Impl::KivGameHttp::Instance();
  }

  engine::Ref<Counter> heard = engine::make<Counter>();
};
