#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Lets the enter key in a field do what the button beside it does. Leaving the field in another way does
/// nothing.
void OnEnterKey(InputField& field, Action<> confirm);

}  // namespace Kiv::UI
