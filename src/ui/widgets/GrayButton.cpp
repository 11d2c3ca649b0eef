/*
 * Uses the flag as an index into the pictures, 0 or 1, and leaves the graying to the engine where
 * that entry is missing.
 */
#include "ui/widgets/GrayButton.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(GrayButton, (engine::Component), (sprites, Gray))

void GrayButton::SetGray(bool gray) {
  if (!sprites.hasIndex(gray)) return engine::showGray(node(), gray);  // nobody has drawn the second picture
  node().component<engine::Image>()->setSprite(sprites[int(gray)]);
}
