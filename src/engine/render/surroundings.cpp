#include "engine/render/surroundings.h"

#include "engine/core/class_tables.h"

namespace engine {

Surroundings& surroundings() {
  static auto& one = *new Surroundings;
  return one;
}

namespace gpu {
namespace {

// Directional lights come first, then what is near.
float rank(const Light& light, Vec3 eye) {
  return light.kind == Light::Kind::Directional
             ? -light.intensity
             : glm::length(light.node().position() - eye);
}

void add(View& view, size_t at, const Light& light) {
  bool point = light.kind == Light::Kind::Point;
  view.lightPlace[at] = point ? Vec4(light.node().position(), 1) : Vec4(-light.node().forward(), 0);
  view.lightColor[at] = light.color * light.intensity;
  view.lightColor[at].w = point ? 1 / std::max(light.range * light.range, 1e-6f) : 0;
}

}  // namespace

void lightUp(View& view, Vec3 eye) {
  const Surroundings& around = surroundings();
  view.ambient = {around.sky, around.equator, around.ground};
  view.fogColor = around.fogColor;
  view.fogRange = {
      around.fogStart, 1 / std::max(around.fogEnd - around.fogStart, 1e-6f), around.fogDensity,
      float(int(around.fog) - 1)};

  std::array<const Light*, maxLights> nearest{};
  size_t count = 0;
  for (const Light* light : Light::all()) {
    if (!light->running()) continue;
    size_t at = count;
    while (at > 0 && rank(*light, eye) < rank(*nearest[at - 1], eye)) --at;
    if (at == maxLights) continue;
    count = std::min(count + 1, maxLights);
    std::move_backward(
        nearest.begin() + ptrdiff_t(at), nearest.begin() + ptrdiff_t(count) - 1,
        nearest.begin() + ptrdiff_t(count));
    nearest[at] = light;
  }
  for (size_t i = 0; i < count; ++i) add(view, i, *nearest[i]);
  for (size_t i = count; i < maxLights; ++i)
    view.lightPlace[i] = {0, 1, 0, 0};  // a direction, though a dark one
}

}  // namespace gpu
}  // namespace engine

ENGINE_ENUM(engine::Light::Kind, (Directional, Point))
ENGINE_CLASS(engine::Light, (engine::Component), (kind, color, intensity, range))
