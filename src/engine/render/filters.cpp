/*
 * Makes one picture from another by drawing a single triangle over the target: filtered chooses
 * step and spread, softened sets up program and offsets, and fillPicture runs the pass.
 */
#include "engine/render/filters.h"

namespace engine {

void fillPicture(const RenderTexture* target, gpu::Draw draw, gpu::Blend blend) {
  gpu::Pass pass;
  pass.target = target ? target->id() : 0;
  gpu::backend().begin(pass);
  draw.state.blend = blend;
  draw.state.depthTest = draw.state.depthWrite = false;
  draw.state.bothSides = true;
  draw.count = 3;
  gpu::backend().draw(draw);
}

Ref<RenderTexture> softened(const Texture& picture, int width, int height, Softening step, float spread) {
  Ref<RenderTexture> made = temporaryTexture(width, height);
  gpu::Draw draw;
  draw.state.program = step == Softening::Shrink ? gpu::Program::Shrink : gpu::Program::Blur;
  draw.texture = picture.id();
  // Shrink gets both offsets, the other steps one each: a spread of 2 at width 200 gives 0.01.
  if (step != Softening::Upwards) draw.extra.x = spread / float(width);
  if (step != Softening::Sideways) draw.extra.y = spread / float(height);
  fillPicture(made.get(), draw);
  return made;
}

Ref<RenderTexture> filtered(
    const Texture& picture, int width, int height, const Material& material, Softening step) {
  Opt<float> spread = numberOf(material);
  // Without a number the step gives way to Shrink.
  return softened(picture, width, height, spread ? step : Softening::Shrink, spread.orElse(0));
}

}  // namespace engine
