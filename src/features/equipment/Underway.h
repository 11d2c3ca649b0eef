#pragma once
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Tells whether a wish of the player is still on its way. Its waits and the callback of its request each
/// keep a hold, so it is over however the request ends.
class Underway {
 public:
  explicit operator bool() const { return bool(mark_); }

  Ref<Object> Hold() {
    Ref<Object> mark = mark_ ? mark_.lock() : Ref<Object>(make<Mark>());
    mark_ = mark;
    return mark;
  }

 private:
  struct Mark : Object {};
  Weak<Object> mark_;
};

}  // namespace Kiv::Controllers
