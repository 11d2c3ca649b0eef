// Where battles are fought.
#include "building.h"
#include "world.h"

namespace art {
namespace {

const vec3 grass = hex(0x9cc765), earth = hex(0xd9b884), stone = hex(0xb9b3ab), wood = hex(0x9a6a44),
           leaf = hex(0x74ad55);

class Meadow : public Pile {
 public:
  Meadow() : Pile(0.14f, 0.8f) {
    ground();
    hills();
    fence();
    for (vec3 at : {vec3(-9, 0, 6.5f), vec3(-6.2f, 0, 8.2f), vec3(-3.1f, 0, 9.4f), vec3(3.6f, 0, 9),
                    vec3(6.6f, 0, 7.6f), vec3(9.2f, 0, 5.8f), vec3(-11, 0, 2.5f), vec3(11.2f, 0, 2.2f)})
      tree(at, 1.25f + 0.12f * float(int(at.x) % 3));
    for (vec3 at : {vec3(-5.9f, 0, 3.7f), vec3(5.8f, 0, 4.1f), vec3(-6.8f, 0, -2.2f), vec3(6.9f, 0, -1.8f)})
      rocks(at);
    for (int i = 0; i < 26; ++i) {
      float around = float(i) * 2.4f, out = 5.1f + 0.17f * float(i);
      flower({std::sin(around) * out * 1.15f, 0, std::cos(around) * out * 0.8f}, i);
    }
  }

 private:
  /// A trodden place in the middle of the grass, all on one flat piece.
  void ground() {
    Clay& all = piece();
    all.disc({0, -0.6f, 0}, 24, 0.6f, 0.08f).painted(grass);
    auto spot = [&](vec3 at, float size, vec3 tint, float soft) {
      all.ball(at, {size, 1, size}).painted(tint).staining().melting(soft);
    };
    for (int i = 0; i < 24; ++i) {
      float around = float(i) * 2.4f, out = 8 + 0.4f * float(i);
      spot({std::sin(around) * out, 0, std::cos(around) * out}, 1 + 0.3f * float(i % 4),
           vec3(i % 2 ? 0.9f : 1.06f), 0.2f);
    }
    spot({0, 0, 0}, 5.2f, earth / grass, 0.12f);
    for (int i = 0; i < 11; ++i) {
      float around = float(i) * 2.4f, out = 1.1f * std::sqrt(float(i));
      spot({std::sin(around) * out * 1.2f, 0, std::cos(around) * out}, 0.45f + 0.15f * float(i % 3),
           vec3(1.035f), 0.3f);
    }
  }
  void hills() {
    for (int i = 0; i < 7; ++i)
      ball({-18 + 6 * float(i), -1.4f, 17 + 1.5f * float(i % 2)}, {5.2f, 3.4f + 0.7f * float(i % 3), 3.4f},
           leaf * (0.92f + 0.06f * float(i % 3)));
  }
  void fence() {
    for (int i = 0; i < 11; ++i) {
      float x = -7.5f + 1.5f * float(i);
      limb({x, 0, 5.9f}, {x, 0.75f, 5.9f}, 0.09f, 0.075f, wood);
      if (i == 10 || i == 5) continue;
      for (float y : {0.32f, 0.6f})
        limb({x, y, 5.9f}, {x + 1.5f, y + 0.03f, 5.9f}, 0.05f, 0.05f, wood * 1.1f);
    }
  }
  void tree(vec3 at, float size) {
    limb(at, at + vec3(0, 1.1f, 0) * size, 0.17f * size, 0.11f * size, wood * 0.9f);
    ball(at + vec3(0, 1.75f, 0) * size, vec3(0.85f, 0.78f, 0.8f) * size, leaf);
    ball(at + vec3(0.5f, 1.4f, -0.2f) * size, vec3(0.5f) * size, leaf * 0.93f);
    ball(at + vec3(-0.48f, 1.45f, -0.15f) * size, vec3(0.52f) * size, leaf * 1.07f);
  }
  void rocks(vec3 at) {
    ball(at + vec3(0, 0.2f, 0), {0.5f, 0.36f, 0.42f}, stone);
    ball(at + vec3(0.5f, 0.1f, -0.2f), {0.28f, 0.2f, 0.26f}, stone * 0.92f);
    ball(at + vec3(-0.1f, 0.48f, 0.05f), {0.26f, 0.08f, 0.22f}, leaf);
  }
  void flower(vec3 at, int kind) {
    const vec3 colors[] = {hex(0xfff6e4), hex(0xf7a8b8), hex(0xffd860), hex(0xb8a0e8)};
    ball(at + vec3(0, 0.07f, 0), vec3(0.09f, 0.07f, 0.09f), colors[kind % 4]);
    ball(at + vec3(0.22f, 0.06f, 0.1f), vec3(0.07f, 0.06f, 0.07f), colors[kind % 4] * 0.96f);
  }
};

}  // namespace

void addFields(Content& content) {
  content.add("Art/Meadow", "model", ".glb", [] {
    return gltfOf(
        {.name = "meadow", .bones = {}, .parts = {partOf("meadow", Meadow().pieces())}, .clips = {}});
  });
  content.share("Art/Meadow_mesh", "mesh", "Art/Meadow");
  for (const char* map : {"cave", "tower"})
    content.alias(std::string("SceneLayout/") + map, "SceneLayout/meadow");
}

}  // namespace art
