#pragma once
#include "framework/Prelude.h"

namespace UI {

/// Lets a node grow to its size with a little swing, after a delay in seconds. Nobody else may write its
/// scale meanwhile.
void ComeIn(const Ref<Node>& node, float delay = 0);

}  // namespace UI
