/*
 * Closes the input gate for some real seconds by handing its hold to a coroutine, which keeps it
 * until it ends.
 */
#include "ui/widgets/PauseTaps.h"

#include "engine/input.h"
#include "engine/loop.h"

namespace Kiv::UI {

namespace {

Task<> pause(float seconds, GateHold /*closed*/) { co_await realSeconds(seconds); }

}  // namespace

void PauseTaps(const Ref<Object>& owner, float seconds) {
  start(pause(seconds, gate().close(owner)), EndWith{owner});
}

}  // namespace Kiv::UI
