#pragma once
#include "framework/Prelude.h"

namespace NSThirdSDK {

/// Turns methods into plain functions for a library, which may call, copy and drop them on any thread. The
/// methods run on the main thread, and only while the inbox lives: it is a member of their object.
// no patch points
class Inbox {
 public:
  template <class Owner, class... Args>
  std::function<void(std::decay_t<Args>...)> to(Owner* owner, void (Owner::*method)(Args...)) const {
    return [life = std::weak_ptr(life_), owner, method](std::decay_t<Args>... args) {
      engine::toMain([=] {
        if (!life.expired()) (owner->*method)(args...);
      });
    };
  }

 private:
  std::shared_ptr<bool> life_ = std::make_shared<bool>();
};

}  // namespace NSThirdSDK
