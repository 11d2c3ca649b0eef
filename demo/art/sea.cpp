// What is seen on the open sea, around the map and the home island.
#include "building.h"
#include "picture.h"
#include "world.h"

namespace art {

Surface boat() {
  Pile pile(0.03f);
  const vec3 wood = hex(0xb0764a), cloth = hex(0xfff3dc);
  Clay& hull = pile.piece();
  hull.limb({-0.62f, 0.1f, 0}, {0.66f, 0.16f, 0}, 0.3f, 0.2f).painted(wood);
  hull.block({0, 0.62f, 0}, {2, 0.46f, 1}, 0).cutting().melting(0.02f);
  pile.limb({-0.8f, 0.17f, -0.16f}, {0.82f, 0.2f, -0.1f}, 0.045f, 0.045f, hex(0xf4d9a4));
  pile.limb({0, 0.1f, 0}, {0, 1.72f, 0}, 0.05f, 0.035f, wood * 0.8f);
  auto sail = [&](vec3 foot, vec2 size, float side) {
    Clay& sheet = pile.piece();
    sheet.ball(foot, {size.x, size.y, 0.12f}).painted(cloth);
    sheet.block(foot - vec3(side * 2, 0, 0), {2, 4, 1}, 0).cutting();
    sheet.block(foot - vec3(0, 2, 0), {4, 2, 1}, 0).cutting();
    return &sheet;
  };
  sail({0.08f, 0.36f, 0}, {0.78f, 1.24f}, 1)
      ->ball({0.3f, 0.78f, 0}, {1, 0.13f, 1})
      .painted(hex(0xe0604f) / cloth)
      .staining()
      .melting(0.03f);
  sail({-0.08f, 0.4f, 0}, {0.56f, 0.9f}, -1);
  pile.block({0.14f, 1.72f, 0}, {0.14f, 0.07f, 0.02f}, hex(0xe0604f), 0.02f);
  return partOf("boat", pile.pieces()).surface;
}

namespace {

constexpr uint32_t foam = 0xf4fbff;

std::string sailing() {
  Picture picture(144, 144);
  for (float half : {66.f, 54.f})
    picture.box({72 - half, 22 - half / 6}, {72 + half, 22}, half / 12, solid(foam, 0.3f), solid(foam, 0.3f));
  picture.clay(boat(), seen(-160, 6), {14, 14}, {130, 142}, 1);
  return picture.png();
}

/// A curve that is thickest in its middle.
void stroke(Picture& picture, vec2 from, vec2 over, vec2 to, float width, vec4 color) {
  std::vector<vec2> above, outline;
  for (int i = 0; i <= 12; ++i) {
    float along = float(i) / 12, back = 1 - along;
    vec2 at = from * back * back + over * 2.f * back * along + to * along * along;
    float half = width * 2 * back * along;
    above.push_back(at + vec2(0, half));
    outline.push_back(at - vec2(0, half));
  }
  outline.insert(outline.end(), above.rbegin(), above.rend());
  picture.polygon(outline, color);
}

std::string gulls() {
  Picture picture(160, 96);
  auto gull = [&](vec2 at, float size) {
    for (float side : {-1.f, 1.f}) {
      vec2 tip = at + vec2(side * 30, 8) * size, bend = at + vec2(side * 15, 22) * size;
      stroke(picture, at - vec2(0, 2), bend - vec2(0, 3), tip - vec2(0, 3), 5 * size, solid(0x4f7fa6, 0.5f));
      stroke(picture, at, bend, tip, 6 * size, solid(foam));
      picture.disc(tip, 1.6f * size, solid(0x55647a), solid(0x55647a));
    }
    picture.disc(at, 2.8f * size, solid(foam), solid(foam));
  };
  gull({38, 56}, 1);
  gull({104, 30}, 0.8f);
  gull({126, 70}, 0.6f);
  return picture.png();
}

std::string waves() {
  Picture picture(256, 64);
  auto crests = [&](vec2 from, int count, float length) {
    for (int i = 0; i < count; ++i) {
      vec2 at = from + vec2(float(i) * length, 0);
      stroke(picture, at, at + vec2(length / 2, 16), at + vec2(length, 0), 3.4f, solid(foam, 0.5f));
    }
  };
  crests({8, 38}, 4, 42);
  crests({106, 14}, 3, 46);
  return picture.png();
}

}  // namespace

void addSea(Content& content) {
  content.add("UI/Picture/sea_boat", "sprite", ".png", sailing);
  content.add("UI/Picture/sea_gulls", "sprite", ".png", gulls);
  content.add("UI/Picture/sea_waves", "sprite", ".png", waves);
}

}  // namespace art
