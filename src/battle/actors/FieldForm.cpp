/*
 * Keeps a layout active only if it fits the screen at its creation; a square screen counts as not
 * tall.
 */
#include "battle/actors/FieldForm.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::Battle3::FieldForm, (engine::Component), (tall))

namespace Kiv::Battle3 {

void FieldForm::onCreate() {
  glm::ivec2 screen = gpu::backend().screenSize();
  node().setActive(tall == (screen.y > screen.x));
}

}  // namespace Kiv::Battle3
