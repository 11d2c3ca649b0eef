// The arena: its ring, the emblems of its tiers, and the small signs of its lists.
#include <numbers>

#include "model.h"
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

const vec3 sand = hex(0xd6b37e), stone = hex(0xcdb9a0), wood = hex(0x9a6a44);
const quat slanted = turned(-14, 24, 0);  // as icons are seen
const vec3 colors[] = {hex(0xe05c5c), hex(0x55a9e0), hex(0xf7cb57), hex(0x6fbf73), hex(0x9a6fc0)};

/// Sand in front of half a circle of stands; cameras look into it from the open side.
class Ring : public Pile {
 public:
  Ring() : Pile(0.14f, 0.8f) {
    ground();
    for (int i = -bays; i <= bays; ++i) bay(i);
  }

 private:
  static constexpr int bays = 7;
  static constexpr float bayDegrees = 14, radius = 8.2f;

  static vec3 around(float degrees, float out, float up) {
    float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::sin(angle) * out, up, std::cos(angle) * out};
  }

  void ground() {
    Clay& all = piece();
    all.disc({0, -0.6f, 0}, 15, 0.6f, 0.08f).painted(sand);
    for (auto [size, tint] : {std::pair{5.6f, 0.9f}, {5.1f, 1.1f}, {1.2f, 0.94f}})
      all.ball({0, 0, 0}, {size, 1, size}).painted(vec3(tint)).staining().melting(0.1f);
  }

  /// A piece of wall with a banner, and rows of people behind it.
  void bay(int place) {
    float degrees = float(place) * bayDegrees;
    quat facing = turned(0, degrees, 0);
    size_t count = size_t(place + bays);
    block(around(degrees, radius, 0.6f), {1.02f, 0.6f, 0.25f}, stone).turnedBy(facing);
    block(around(degrees, radius - 0.3f, 0.7f), {0.34f, 0.42f, 0.1f}, colors[count % 2]).turnedBy(facing);
    vec3 post = around(degrees + bayDegrees / 2, radius - 0.1f, 0);
    limb(post, post + vec3(0, 1.4f, 0), 0.24f, 0.2f, wood);
    for (int row = 0; row < 3; ++row) {
      float out = radius + 1 + 1.1f * float(row), top = 1.1f + 0.65f * float(row);
      block(around(degrees, out, top / 2), {out * 0.13f, top / 2, 0.6f}, stone * 0.88f).turnedBy(facing);
      for (float seat : {-3.5f, 3.5f}) onlooker(around(degrees + seat, out, top), count += 2);
      ++count;
    }
  }

  void onlooker(vec3 at, size_t kind) {
    const vec3 skins[] = {hex(0xffd2ac), hex(0xf0b98c), hex(0xc98a5e)};
    ball(at + vec3(0, 0.22f, 0), {0.3f, 0.32f, 0.26f}, colors[kind % std::size(colors)]);
    ball(at + vec3(0, 0.66f, 0), vec3(0.23f), skins[kind % std::size(skins)]);
  }
};

/// A shield of the tier's metal with as many stars as its number.
std::string emblem(int tier) {
  const uint32_t metals[] = {0xc9834a, 0xc3d0dc, 0xf7cb57};
  Picture picture(192, 192);
  auto shield = [&](float size, vec4 color, float fromX = -1) {
    std::vector<vec2> corners;
    for (vec2 at : {vec2(0, 1), vec2(0.9f, 0.76f), vec2(0.86f, -0.1f), vec2(0.56f, -0.64f), vec2(0, -1),
                    vec2(-0.56f, -0.64f), vec2(-0.86f, -0.1f), vec2(-0.9f, 0.76f)})
      if (at.x >= fromX) corners.push_back(vec2(96, 104) + at * size);
    picture.polygon(corners, color);
  };
  vec3 metal = hex(metals[tier - 1]);
  shield(86, solid(0x4a3226));
  shield(81, vec4(glm::mix(metal, vec3(1), 0.4f), 1));
  shield(68, vec4(metal, 1));
  shield(68, vec4(metal * 0.82f, 1), 0);
  picture.clay(thing("swords", hex(0xf4f6f8)), slanted, {54, 72}, {138, 156}, 2.5f);
  for (int star = 0; star < tier; ++star) {
    vec2 at(96 + (float(star) - float(tier - 1) / 2) * 54, 34);
    picture.clay(thing("star", hex(0xffe27a)), slanted, at - 30.f, at + 30.f, 2.5f);
  }
  return picture.png();
}

std::string outcome(const char* sign, uint32_t paint, uint32_t ground) {
  Picture picture(96, 96);
  picture.disc(vec2(48), 46, solid(ground), solid(ground, 0.7f));
  picture.clay(thing(sign, hex(paint)), slanted, vec2(18), vec2(78));
  return picture.png();
}

std::string plate(int width, int height, vec4 color, vec4 border) {
  Picture picture(width, height);
  picture.box(vec2(1), vec2(width - 1, height - 1), 12, color, color, 3, border);
  return picture.png();
}

std::string ring() {
  Picture picture(128, 128);
  picture.disc(vec2(64), 62, vec4(0), vec4(0), 6, solid(0xf7cb57));
  return picture.png();
}

void addPictures(Content& content) {
  auto add = [&](const std::string& name, Content::Make make) {
    content.add("UI/Picture/" + name, "sprite", ".png", std::move(make));
  };
  const vec4 gold = solid(0xe8b45c), dark = solid(0x18202e), blue = solid(0x4d5f84);
  for (int tier = 1; tier <= 3; ++tier) add("tier_" + std::to_string(tier), [=] { return emblem(tier); });
  add("guards_held", [] { return outcome("shield", 0xb9c7d3, 0x4f9a5c); });
  add("guards_fell", [] { return outcome("skull", 0xfff6e4, 0xb8463e); });
  add("chosen_head", ring);
  add("place_empty", [=] { return plate(48, 48, dark, solid(0x303c57)); });
  add("place_taken", [=] { return plate(48, 48, blue, blue); });
  add("place_chosen", [=] { return plate(48, 48, gold, gold); });
  add("row", [=] { return plate(800, 96, dark, dark); });
  add("row_own", [=] { return plate(800, 96, blue, gold); });
}

/// The emblem of a new tier leaps up, or drops in.
void addTierChange(Content& content) {
  auto clip = [&](const std::string& name, const std::string& keys) {
    content.add(
        "Clip/" + name, "clip", ".json",
        R"({"tracks": [{"path": "IconTier", "member": "scale", "way": "Smooth", "keys": )" + keys + "}]}");
  };
  clip("TierUp", "[[0, 0.2, 0.2, 1], [0.35, 1.25, 1.25, 1], [0.6, 1, 1, 1]]");
  clip("TierDown", "[[0, 1.4, 1.4, 1], [0.45, 0.85, 0.85, 1], [0.7, 1, 1, 1]]");
  content.add(
      "Animator/ArenaTierChange", "animator", ".json",
      R"({"layers": [{"states": [{"name": "TierUp", "clip": "Clip/TierUp"},
                                         {"name": "TierDown", "clip": "Clip/TierDown"}]}]})",
      {"Clip/TierUp", "Clip/TierDown"});
}

}  // namespace

void addArena(Content& content) {
  content.add("Art/Arena", "model", ".glb", [] {
    return gltfOf({.name = "arena", .bones = {}, .parts = {groundOf("arena", Ring().pieces())}, .clips = {}});
  });
  content.share("Art/Arena_mesh", "mesh", "Art/Arena");
  addPictures(content);
  addTierChange(content);
}

}  // namespace art
