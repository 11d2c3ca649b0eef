/*
 * Keeps the one set of surroundings, draws the halos of point lights and fills a view with light
 * and fog. `Light::draw` builds a halo as a disc facing the camera; `towardsEye` and `aboveFloor`
 * shift its points along the line of sight, so they stay put in the picture. `lightUp` starts from
 * the surroundings, lets a running `Ambient` override them, and then picks the lights that count.
 */
#include "engine/render/surroundings.h"

#include <glm/gtc/matrix_access.hpp>

#include "engine/core/class_tables.h"

namespace engine {
namespace {

/// Along which a thing keeps its place in the picture.
Vec3 wayToEye(const Viewpoint& view, Vec3 from) {
  // The last row yields w. If it is 1 everywhere, the projection is parallel and the lines of
  // sight run along the view instead of meeting at the eye.
  bool isParallel = glm::row(view.viewProjection, 3) == Vec4(0, 0, 0, 1);
  return isParallel ? -view.forward : normalized(view.eye - from);
}

}  // namespace

Surroundings& surroundings() {
  static auto& one = *new Surroundings;
  return one;
}

Vec3 aboveFloor(const Viewpoint& view, Vec3 point) {
  constexpr float gap = 0.05f, flattest = 0.05f;
  float missing = surroundings().floor + gap - point.y;
  if (missing <= 0) return point;
  Vec3 way = wayToEye(view, point);
  // With the floor at 0, a point at height -0.35 lacks 0.4; a way that rises by 0.5 takes it 0.8
  // along. Flatter ways are refused, as the shift would grow without bounds.
  return way.y > flattest ? point + way * (missing / way.y) : point;
}

Vec3 towardsEye(const Viewpoint& view, Vec3 point, float distance) {
  constexpr float most = 0.9f;  // of the way to the plane where the picture begins
  Vec3 way = wayToEye(view, point);
  // The sum of these rows is zero on the near plane. Its value at the point, divided by how fast
  // it falls along the way, is the distance left: with 10 left, the point moves 9 at most.
  Vec4 nearest = glm::row(view.viewProjection, 3) + glm::row(view.viewProjection, 2);
  float left = ratio(glm::dot(nearest, Vec4(point, 1)), -glm::dot(Vec3(nearest), way));
  return point + way * std::max(0.f, std::min(left * most, distance));
}

void Light::draw(Drawing& drawing) {
  float radius = range * surroundings().haloStrength;
  const Viewpoint& view = drawing.view;
  Vec3 center = node().position();
  if (kind != Kind::Point || radius <= 0 || !view.sees(center, radius)) return;
  if (!glow_) {
    glow_ = make<Material>();
    glow_->additive = true;
  }
  center = towardsEye(view, center, radius * 0.5f);  // before the lamp itself

  constexpr uint32_t sides = 24;
  constexpr float rings[] = {0, 0.12f, 0.26f, 0.42f, 0.6f, 0.8f, 1};
  FlatMesh& flat = drawing.addFlat({}, glow_, sortingOrder, center);
  for (float ring : rings) {
    // Fades from the centre to nothing at the rim; at ring 0.6 about a tenth is left.
    Color tint(Vec3(color), clamp01(intensity) * std::pow(1 - ring, 2.5f));
    for (uint32_t side = 0; side < sides; ++side) {
      float angle = 2 * float(M_PI) * float(side) / sides;
      Vec3 way = view.right * std::cos(angle) + view.up * std::sin(angle);
      uint32_t at = uint32_t(flat.vertices.size());
      flat.vertices.push_back({aboveFloor(view, center + way * ring * radius), {}, packColor(tint)});
      // The innermost ring also has its 24 vertices, all at the centre, so that `at - sides` finds
      // the neighbour further in for each later ring.
      if (ring == 0) continue;
      uint32_t next = side + 1 < sides ? at + 1 : at + 1 - sides;
      flat.triangle(at - sides, at, next);
      flat.triangle(at - sides, next, next - sides);
    }
  }
}

namespace gpu {
namespace {

// Directional lights come first, then what is near.
float rank(const Light& light, Vec3 eye) {
  // A light of intensity 0.8 ranks -0.8, before one of 0.5, and both before a point light 3 away,
  // which ranks 3.
  return light.kind == Light::Kind::Directional
             ? -light.intensity
             : glm::length(light.node().position() - eye);
}

void add(View& view, size_t at, const Light& light) {
  bool point = light.kind == Light::Kind::Point;
  view.lightPlace[at] = point ? Vec4(light.node().position(), 1) : Vec4(-light.node().forward(), 0);
  view.lightColor[at] = light.color * light.intensity;
  // Replaces the scaled alpha from the line above. For range 10 it is 0.01, so the shader's fade
  // is 0.75 before squaring at distance 5 and 0 at 10; directional lights do not fade.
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
  for (const Ambient* own : Ambient::all())
    if (own->running()) {
      view.ambient = {own->sky, own->equator, own->ground};
      view.fogRange = {1e9f, 1, 0, 0};  // fog begins farther away than anything is
    }

  std::array<const Light*, maxLights> nearest{};
  size_t count = 0;
  for (const Light* light : Light::all()) {
    if (!light->running()) continue;
    size_t at = count;
    while (at > 0 && rank(*light, eye) < rank(*nearest[at - 1], eye)) --at;
    if (at == maxLights) continue;
    count = std::min(count + 1, maxLights);
    // Makes room at `at`. When the list is full, the last light falls out.
    std::move_backward(
        nearest.begin() + ptrdiff_t(at), nearest.begin() + ptrdiff_t(count) - 1,
        nearest.begin() + ptrdiff_t(count));
    nearest[at] = light;
  }
  for (size_t i = 0; i < count; ++i) add(view, i, *nearest[i]);
  // The shader normalizes the way to each light, which is undefined for a zero vector.
  for (size_t i = count; i < maxLights; ++i)
    view.lightPlace[i] = {0, 1, 0, 0};  // a direction, though a dark one
}

}  // namespace gpu
}  // namespace engine

ENGINE_ENUM(engine::Light::Kind, (Directional, Point))
ENGINE_CLASS(engine::Light, (engine::Drawn), (kind, color, intensity, range))
ENGINE_CLASS(engine::Ambient, (engine::Component), (sky, equator, ground))
