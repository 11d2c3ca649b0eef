// What is seen first, and while the game loads: three friends before the home island. Wide and tall screens
// show the middle of the same square, so its corners hold only sky and grass.
#include <random>

#include "building.h"
#include "hero.h"
#include "monster.h"
#include "picture.h"
#include "world.h"

namespace art {
namespace {

constexpr float side = 1200, middle = side / 2, horizon = 665, lawnTop = 425;
constexpr vec2 sun{170, 850};

Surface moved(Surface surface, vec3 by, float scale) {
  for (SurfacePoint& point : surface.points) point.position = point.position * scale + by;
  return surface;
}

Surface whole(const Model& model) {
  Surface all;
  for (const Part& part : model.parts) all.add(part.surface);
  return all;
}

class FirstPicture {
 public:
  std::string png() {
    sky();
    sea();
    island();
    lawn();
    friends();
    return picture_.png();
  }

 private:
  void sky() {
    picture_.box({0, horizon}, {side, side}, 0, solid(0x5aaee6), solid(0xe9f7f2));
    for (float halo = 130; halo > 60; halo -= 5)
      picture_.disc(sun, halo, solid(0xfff2c0, 0.05f), solid(0xfff2c0, 0.05f));
    picture_.disc(sun, 50, solid(0xfff8dc), solid(0xffe9a0));
    for (vec3 at : {vec3(110, 690, 0.8f), vec3(1060, 730, 1.2f), vec3(350, 1010, 1.3f), vec3(820, 1090, 1)})
      cloud(vec2(at), at.z);
  }
  void cloud(vec2 at, float size) {
    for (vec3 puff : {vec3(-46, 0, 26), vec3(-14, 16, 36), vec3(24, 8, 30), vec3(54, -2, 20)})
      picture_.disc(at + vec2(puff) * size, puff.z * size, solid(0xffffff), solid(0xdcf0f6));
  }

  void sea() {
    picture_.box({0, 300}, {side, horizon}, 0, solid(0x8fd8e8), solid(0x2f8cc0));
    std::minstd_rand chance(5);
    for (int wave = 0; wave < 110; ++wave) {
      vec2 at(float(chance() % int(side)), 330 + float(chance() % int(horizon - 340)));
      float near = 1.2f - (at.y - 330) / 340;
      picture_.line(at, at + vec2(36 * near, 0), 3.5f * near, solid(0xffffff, 0.45f));
    }
  }

  void island() {
    Surface all = whole(art::island());
    all.keep([&](const uint32_t* corners) {
      return std::all_of(corners, corners + 3, [&](uint32_t corner) {
        return glm::length(all.points[corner].position) < 20;
      });
    });
    auto put = [&](const Model& model, vec2 at, float scale) {
      all.add(moved(whole(model), {at.x, 0, at.y}, scale));
    };
    put(building("castle", 5), {0, 1}, 2.1f);
    put(building("workshop", 2), {-8, 4}, 1.7f);
    put(building("guild", 2), {-9.5f, -3}, 1.7f);
    put(building("hall", 2), {9, -3}, 1.7f);
    put(building("tavern", 2), {8, 4}, 1.7f);
    for (int i = 0; i < 44; ++i) {
      float angle = 6.2831853f * float(i) / 44, out = 13.2f + 0.5f * float(i * 7 % 4);
      put(grove(i % groveStyles), vec2(std::cos(angle), std::sin(angle) * 0.93f) * out, 1.3f);
    }
    picture_.clay(all, seen(0, 20), {middle - 430, 412}, {middle + 430, 742}, 0);
  }

  /// Where the friends stand, close to the eye.
  void lawn() {
    picture_.disc({middle, lawnTop - 1600}, 1600, solid(0xb4e07a), solid(0x4f9a48));
    picture_.disc({middle, lawnTop - 1608}, 1600, solid(0xa2d66a), solid(0x4f9a48));
    picture_.box({0, 0}, {side, 320}, 0, solid(0x3f8a44, 0), solid(0x3f9a50, 0.5f));
    std::minstd_rand chance(3);
    const uint32_t petals[] = {0xfff6e4, 0xf7a8b8, 0xffd860, 0xb8a0e8};
    for (int i = 0; i < 80; ++i) {
      vec2 at(float(chance() % int(side)), 70 + float(chance() % int(lawnTop - 200)));
      flower(at, 9 - at.y / 60, petals[i % 4]);
    }
    for (vec3 at : {vec3(60, 330, 250), vec3(1140, 330, 250)})
      picture_.clay(
          whole(tree(0)), seen(at.x, 8), vec2(at) - vec2(at.z / 2, 0), vec2(at) + vec2(at.z / 2, at.z), 2);
  }
  void flower(vec2 at, float size, uint32_t petals) {
    for (int leaf = 0; leaf < 5; ++leaf) {
      float turn = 1.2566f * float(leaf);
      vec2 out = at + vec2(std::cos(turn), std::sin(turn) * 0.7f) * size * 0.7f;
      picture_.disc(out, size * 0.5f, solid(petals), solid(petals));
    }
    picture_.disc(at, size * 0.4f, solid(0xf2a93c), solid(0xf2a93c));
  }

  void friends() {
    const std::vector<Person> people = companions();
    stand(cheering(monster("pip", pipLook()), 0.36f), {middle - 215, 388}, 232, 20);
    stand(cheering(personOf(people[3]), 0.42f), {middle + 150, 396}, 262, -10);
    stand(cheering(personOf(people[0]), 0.5f), {middle + 256, 382}, 268, -22);
  }
  static Surface cheering(const Model& model, float time) {
    auto isCheer = [](const Clip& clip) { return clip.name == "cheer"; };
    return posed(model, std::find_if(model.clips.begin(), model.clips.end(), isCheer)->sample(time));
  }
  void stand(const Surface& who, vec2 foot, float size, float turn) {
    for (float soft : {0.34f, 0.3f, 0.26f})
      picture_.line(
          foot - vec2(size * soft, -8), foot + vec2(size * soft, 8), size * 0.11f, solid(0x2f5a2c, 0.14f));
    picture_.clay(who, seen(turn, 6), foot - vec2(size / 2, 0), foot + vec2(size / 2, size), 2);
  }

  Picture picture_{int(side), int(side)};
};

}  // namespace

void addFirstPicture(Content& content) {
  content.add("Background/login", "sprite", ".png", [] { return FirstPicture().png(); });
  content.alias("Background/loading", "Background/login");
}

}  // namespace art
