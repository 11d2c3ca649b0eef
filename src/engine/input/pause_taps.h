#pragma once
#include "engine/core/numbers.h"

namespace engine {

/// Within these seconds a second tap at the same place belongs to the first.
inline constexpr float doubleTapTime = 0.35f;

/// For a moment no tap counts where the last one was; elsewhere all do. For what changes under the finger, as
/// when the next row of a list slides up or another pack is on offer: the second of two quick taps does not
/// mean that.
void pauseTaps(float seconds = 0.8f);
bool tapsPauseAt(Vec2 position);

}  // namespace engine
