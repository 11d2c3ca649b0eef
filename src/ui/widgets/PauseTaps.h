#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// For half a second no tap counts. For lists whose next row slides under the finger when one goes: it is not
/// what the second of two quick taps means.
void PauseTaps(const Ref<Object>& owner);

}  // namespace Kiv::UI
