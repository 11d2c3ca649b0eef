#pragma once
#include "framework/messages/GameNotifyIds.h"
#include "framework/Prelude.h"
#include "net/KivGameHttp.h"
#include "tests/support/engine/local_server.h"
#include "tests/support/framework/FrameworkTest.h"

/// The framework in front of a real server.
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

  engine::Ref<Kiv::Networking::Impl::KivGameHttp> http() {
    return Kiv::Networking::Impl::KivGameHttp::Instance();
  }

  engine::Ref<Counter> heard = engine::make<Counter>();
};
