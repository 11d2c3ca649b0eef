#include "scenery.h"

#include <random>

#include "building.h"

namespace art {

namespace {
constexpr float tilt = 6, rim = 2;
}

Surface whole(const Model& model, vec3 by, float scale) {
  Surface all;
  for (const Part& part : model.parts) all.add(part.surface);
  for (SurfacePoint& point : all.points) point.position = point.position * scale + by;
  return all;
}

void Scenery::sky(Air air, vec2 sun, float horizon) {
  picture_.box({0, horizon}, {side, air.top}, 0, solid(air.high), solid(air.low));
  picture_.box({0, air.top}, {side, side}, 0, solid(air.high), solid(air.high));
  for (float halo = 130; halo > 60; halo -= 5)
    picture_.disc(sun, halo, solid(0xfff2c0, 0.05f), solid(0xfff2c0, 0.05f));
  picture_.disc(sun, 50, solid(0xfff8dc), solid(0xffe9a0));
  for (vec3 at : {vec3(110, 25, 0.8f), vec3(1060, 65, 1.2f), vec3(350, 345, 1.3f), vec3(820, 425, 1)})
    cloud(vec2(at.x, at.y + horizon), at.z);
}

void Scenery::cloud(vec2 at, float size) {
  for (vec3 puff : {vec3(-46, 0, 26), vec3(-14, 16, 36), vec3(24, 8, 30), vec3(54, -2, 20)})
    picture_.disc(at + vec2(puff) * size, puff.z * size, solid(0xffffff), solid(0xdcf0f6));
}

void Scenery::sea(float horizon, float shore) {
  picture_.box({0, shore}, {side, horizon}, 0, solid(0x8fd8e8), solid(0x2f8cc0));
  std::minstd_rand chance(5);
  for (int wave = 0; wave < 110; ++wave) {
    vec2 at(float(chance() % int(side)), shore + 30 + float(chance() % int(horizon - shore - 40)));
    float near = 1.2f - (at.y - shore - 30) / 340;
    picture_.line(at, at + vec2(36 * near, 0), 3.5f * near, solid(0xffffff, 0.45f));
  }
}

void Scenery::island(float shore) {
  Surface all = whole(art::island());
  all.keep([&](const uint32_t* corners) {
    return std::all_of(corners, corners + 3, [&](uint32_t corner) {
      return glm::length(all.points[corner].position) < 20;
    });
  });
  auto put = [&](const Model& model, vec2 at, float scale) { all.add(whole(model, {at.x, 0, at.y}, scale)); };
  put(building("castle", 5), {0, 1}, 2.1f);
  put(building("workshop", 2), {-8, 4}, 1.7f);
  put(building("guild", 2), {-9.5f, -3}, 1.7f);
  put(building("hall", 2), {9, -3}, 1.7f);
  put(building("tavern", 2), {8, 4}, 1.7f);
  for (int i = 0; i < 44; ++i) {
    float angle = 6.2831853f * float(i) / 44, out = 13.2f + 0.5f * float(i * 7 % 4);
    put(grove(i % groveStyles), vec2(std::cos(angle), std::sin(angle) * 0.93f) * out, 1.3f);
  }
  picture_.clay(all, seen(0, 20), {middle - 430, shore}, {middle + 430, shore + 330}, 0);
}

void Scenery::hill(vec2 top, float radius, uint32_t color) {
  picture_.disc(top - vec2(0, radius), radius, solid(color), vec4(hex(color) * 0.7f, 1));
}

void Scenery::lawn(float top) {
  picture_.disc({middle, top - 1600}, 1600, solid(0xb4e07a), solid(0x4f9a48));
  picture_.disc({middle, top - 1608}, 1600, solid(0xa2d66a), solid(0x4f9a48));
  picture_.box({0, 0}, {side, top - 105}, 0, solid(0x3f8a44, 0), solid(0x3f9a50, 0.5f));
  std::minstd_rand chance(3);
  const uint32_t petals[] = {0xfff6e4, 0xf7a8b8, 0xffd860, 0xb8a0e8};
  for (int i = 0; i < 80; ++i) {
    vec2 at(float(chance() % int(side)), 70 + float(chance() % int(top - 200)));
    flower(at, 9 - at.y / 60, petals[i % 4]);
  }
}

void Scenery::flower(vec2 at, float size, uint32_t petals) {
  for (int leaf = 0; leaf < 5; ++leaf) {
    float turn = 1.2566f * float(leaf);
    vec2 out = at + vec2(std::cos(turn), std::sin(turn) * 0.7f) * size * 0.7f;
    picture_.disc(out, size * 0.5f, solid(petals), solid(petals));
  }
  picture_.disc(at, size * 0.4f, solid(0xf2a93c), solid(0xf2a93c));
}

void Scenery::path(vec2 from, float width) {
  for (auto [color, more] : {std::pair{0x9fae62, 12.f}, {0xe4cf98, 0.f}}) {
    float near = 2.6f * width + more, far = width / 2 + more;
    picture_.polygon(
        {{from.x - near, -9}, {from.x - far, from.y}, {from.x + far, from.y}, {from.x + near, -9}},
        solid(uint32_t(color)));
  }
}

void Scenery::clay(const Surface& surface, vec2 foot, vec2 size, float turn) {
  picture_.clay(surface, seen(turn, tilt), foot - vec2(size.x / 2, 0), foot + vec2(size.x / 2, size.y), rim);
}

void Scenery::stand(const Surface& who, vec2 foot, float size, float turn) {
  std::vector<vec3> places =
      laidOut(who, seen(turn, tilt), foot - vec2(size / 2, 0), foot + vec2(size / 2, size), rim);
  const float shin = 0.3f * size;
  float ground = 1e9f, left = 1e9f, right = -1e9f;
  for (uint32_t corner : who.triangles) ground = std::min(ground, places[corner].y);
  for (uint32_t corner : who.triangles) {
    if (places[corner].y > ground + shin) continue;
    left = std::min(left, places[corner].x);
    right = std::max(right, places[corner].x);
  }
  vec2 reach = vec2(0.5f, 0.12f) * (right - left) + vec2(0.07f, 0.03f) * size;
  picture_.shadow({(left + right) / 2, ground + 2}, reach, solid(0x2f5a2c, 0.6f));
  clay(who, foot, vec2(size), turn);
}

}  // namespace art
