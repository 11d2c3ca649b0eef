#pragma once
#include "engine/script/patch.h"

namespace engine {

class Substitute;

/// A call on its way through a replacement.
struct RunningCall {
  /// The innermost one of this method that is in its replacement; null outside of any.
  static RunningCall* find(std::string_view cls, std::string_view method);
  /// The game's own only when all that is null or gone among them was so in its call.
  Arguments::From from(const Values& arguments) const;
  /// Runs the original for the replacement.
  Value original(const std::function<Value()>& run);

  Ref<Substitute> substitute;
  LentScope scope;
  PatchedCall call;
  RunningCall* outer = nullptr;

  // What the original has answered
  Value answer;
  const void* referred = nullptr;
  bool answeredNone = false;
};

}  // namespace engine
