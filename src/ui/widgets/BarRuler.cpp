/*
 * Shows a number as ticks, reusing children that are there, copying the first for those lacking
 * and hiding the surplus instead of destroying it.
 */
#include "ui/widgets/BarRuler.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(BarRuler, (engine::Component), ())

void BarRuler::SetValue(int value) {
  using namespace engine;
  value_ = value;
  int known = node().childCount();
  // With 2 children and a value of 4, child 1 is reused, and 2 and 3 are copies.
  for (int i = 1; i < value; ++i) {
    Ref<Node> tick = i < known ? node().child(i) : copyNode(*node().child(0), &node());
    if (i >= known) {
      tick->setLocalScale(Vec3(1));
      tick->setLocalPosition(Vec3(0));
    }
    tick->setActive(true);
  }
  for (int i = std::max(value, 0); i < known; ++i) node().child(i)->setActive(false);
}
