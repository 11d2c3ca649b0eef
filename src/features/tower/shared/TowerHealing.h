#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Asks whether all heroes in the tower are to be healed for gems, and has them healed.
void OfferHealing(MVCController& asker);

}  // namespace Kiv::Controllers
