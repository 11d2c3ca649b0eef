/*
 * Turns its node at a steady speed from the angles it starts with, wrapping at 360 degrees.
 */
#include "ui/widgets/Rotate.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Rotate, (engine::Component), (angle))

void Rotate::onStart() { angle = node().localEuler(); }

void Rotate::onFrame() {
  angle.y = std::fmod(angle.y + engine::clock().delta * SPEED, 360.0f);
  node().setLocalEuler(angle);
}
