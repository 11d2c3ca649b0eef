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
      vec3 at(std::sin(around) * out * 1.15f, 0, std::cos(around) * out * 0.8f);
      if (at.z > -2) flower(at, i);  // none right before the eyes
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

/// A hollow in the rock, lit by crystals.
class Cave : public Pile {
 public:
  Cave() : Pile(0.2f, 0.8f) {
    const vec3 rock = hex(0x6d6684);
    Clay& floor = piece();
    floor.disc({0, -0.6f, 0}, 20, 0.6f, 0.08f).painted(rock);
    floor.ball({0, 0, 0}, {5.6f, 1, 5}).painted(vec3(1.45f, 1.35f, 1.15f)).staining().melting(0.5f);
    for (int i = 0; i < 13; ++i) {
      float around = 0.29f * float(i - 6);
      vec3 way(std::sin(around), 0, std::cos(around));
      ball(way * vec3(14, 0, 12), {3, 4.5f + float(i % 3), 2.4f}, rock * (0.74f + 0.07f * float(i % 3)));
      vec3 foot = way * vec3(8.6f, 0, 6.6f) * (1 + 0.1f * float(i % 3));
      if (i % 2)
        crystal(foot, i % 4 == 1 ? hex(0x7fe0f0) : hex(0xd79cf5));
      else
        limb(foot, foot + vec3(0, 1.3f + 0.4f * float(i % 3), 0), 0.55f, 0.14f, rock * 1.1f);
    }
  }

 private:
  void crystal(vec3 foot, vec3 color) {
    for (float lean : {-0.45f, 0.f, 0.5f})
      limb(foot, foot + vec3(lean, 1.2f - std::abs(lean), 0), 0.26f, 0.14f, color * (1 + 0.2f * lean));
  }
};

/// What closes the cave where a tall screen looks above the rocks. In the dark nobody counts its corners.
class CaveWall : public Pile {
 public:
  CaveWall() : Pile(1.2f, 0.8f) {
    for (int i = -5; i <= 5; ++i) {
      float around = 0.35f * float(i);
      ball({24 * std::sin(around), 0, 20 * std::cos(around)}, {8, 26, 4}, hex(0x55506e));
    }
  }
};

/// A round floor high up, between pillars.
class TowerFloor : public Pile {
 public:
  TowerFloor() : Pile(0.16f, 0.8f) {
    disc({0, -0.6f, 0}, 10, 0.6f, stone * 0.72f);
    disc({0, -0.07f, 0}, 5.4f, 0.08f, hex(0xa89f92));
    ring({0, -0.08f, 0}, 5.5f, 0.16f, hex(0x7d8fc4));
    for (int i = 0; i < 17; ++i) {
      float around = 0.21f * float(i - 8);
      vec3 foot = vec3(std::sin(around), 0, std::cos(around)) * 8.8f;
      if (i % 2)
        block(foot + vec3(0, 0.4f, 0), {0.6f, 0.45f, 0.3f}, stone * 0.92f, 0.1f)
            .turnedBy(turned(0, glm::degrees(around), 0));
      else
        pillar(foot);
    }
  }

 private:
  void pillar(vec3 foot) {
    disc(foot + vec3(0, 0.15f, 0), 0.6f, 0.18f, stone * 0.95f);
    limb(foot, foot + vec3(0, 2.2f, 0), 0.38f, 0.33f, hex(0xe9e2d2));
    ball(foot + vec3(0, 2.7f, 0), vec3(0.3f), hex(0xffc850));
  }
};

template <class Field>
void addField(Content& content, const std::string& name) {
  content.add("Art/" + name, "model", ".glb", [name] {
    return gltfOf({.name = name, .bones = {}, .parts = {groundOf(name, Field().pieces())}, .clips = {}});
  });
  content.share("Art/" + name + "_mesh", "mesh", "Art/" + name);
}

}  // namespace

void addFields(Content& content) {
  addField<Meadow>(content, "Meadow");
  addField<Cave>(content, "Cave");
  addField<CaveWall>(content, "CaveWall");
  addField<TowerFloor>(content, "Tower");
}

}  // namespace art
