#pragma once
#include "engine/script/patch.h"

namespace engine::detail {

/// The call whose replacement runs at this moment, the innermost of several; null outside of any.
const PatchedCall* runningCall();

}  // namespace engine::detail
