/*
 * Ends operations and calls their listeners, at the end or, for late ones, at once.
 */
#include "engine/loop/operation.h"
#include "engine/core/log.h"

namespace engine {

void OperationState::end(std::string text) {
  // A listener may drop the last other reference to this state.
  Ref<OperationState> self = this;
  done = true;
  error = std::move(text);
  if (error.empty()) progress = 1;
  ended();
  ended.clear();
}

void detail::whenDone(OperationState& state, const Action<>& action) {
  if (!state.done) {
    state.ended.add(action);
    return;
  }
  Ref<Object> owner = action.owner();
  guard(owner.raw(), "whenDone", action);
}

}  // namespace engine
