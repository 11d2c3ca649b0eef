#include "ui/widgets/PauseTaps.h"

#include "engine/input.h"
#include "engine/loop.h"

namespace Kiv::UI {

namespace {

Task<> pause(GateHold /*closed*/) { co_await realSeconds(0.8f); }

}  // namespace

void PauseTaps(const Ref<Object>& owner) { start(pause(gate().close(owner)), EndWith{owner}); }

}  // namespace Kiv::UI
