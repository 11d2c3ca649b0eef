#pragma once
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

/// Work that its owner reports by hand, as scripts do. A task waits for it with `co_await handle->Done()`.
class AsyncHandle : public Object {
 public:
  float Progress = 0;
  bool IsDone = false;
  Action<> OnComplete;  ///< for the owner to run

  auto Done() {
    return until([self = Ref(this)] { return self->IsDone; });
  }
};

}  // namespace LumoSDK::Mvc
