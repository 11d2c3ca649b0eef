#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// For a moment no tap counts. For what changes under the finger, as when the next row of a list slides up or
/// another pack is on offer: the second of two quick taps does not mean that.
void PauseTaps(const Ref<Object>& owner, float seconds = 0.8f);

}  // namespace Kiv::UI
