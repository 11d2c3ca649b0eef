#pragma once

// What shops charge. The client shows it and the server takes it, so a rule of prices stands here alone.

namespace Kiv::Config {

/// After the cut-off.
constexpr float PriceOfOne(float cost, float cutOff) { return cost * cutOff; }
constexpr float PriceOfAll(float priceOfOne, int count) { return priceOfOne * float(count); }

}  // namespace Kiv::Config
