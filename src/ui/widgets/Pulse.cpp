/*
 * Scales its node up and down in a smooth, endless wave and resets it when disabled.
 */
#include "ui/widgets/Pulse.h"

#include <numbers>

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::Pulse, (engine::Component), (scale, seconds))

namespace Kiv::UI {

void Pulse::onFrame() {
  time_ += float(clock().delta);
  // With the defaults, 0.25 s gives a swell of 0.5 and scale 1.05, 0.5 s gives 1.1, and 1 s is
  // back at 1.
  float swell = (1 - std::cos(std::numbers::pi_v<float> * ratio(time_, seconds))) / 2;
  node().setLocalScale(Vec3(1 + (scale - 1) * swell));
}

void Pulse::onDisable() {
  time_ = 0;
  node().setLocalScale(Vec3(1));
}

}  // namespace Kiv::UI
