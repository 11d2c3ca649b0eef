#include "building.h"

namespace art {
namespace {

const vec3 plaster = hex(0xf6e7cd), beam = hex(0x8f5f3c), stone = hex(0xb9b3ab), darkStone = hex(0x8d8883);
const vec3 terracotta = hex(0xd9734e), teal = hex(0x4b9aa0), plum = hex(0x8a64a8), moss = hex(0x7fa653),
           ochre = hex(0xe2a83e);
const vec3 gold = hex(0xf7cb57), light = hex(0xffe9a8), cream = hex(0xfff6e4), water = hex(0x6cc4de),
           iron = hex(0x7c8794);
const vec3 paving = hex(0xd2b985), earth = hex(0xb98d5f), leaf = hex(0x74ad55), straw = hex(0xe8cf86);

/// Puts a building together from separate pieces.
class Yard : public Pile {
 public:
  explicit Yard(int level) : Pile(0.11f, 0.7f), level_(level) {}

  void ground(float radius, vec3 paint = paving) { disc({0, -0.02f, 0}, radius, 0.1f, paint); }

  void door(vec3 at, float size = 1) {
    block(at + vec3(0, 0.42f, 0) * size, vec3(0.3f, 0.44f, 0.05f) * size, beam, 0.04f);
    block(at + vec3(0, 0.38f, 0.03f) * size, vec3(0.22f, 0.38f, 0.05f) * size, hex(0x6d4428), 0.03f);
    ball(at + vec3(0.13f, 0.38f, 0.09f) * size, vec3(0.03f) * size, gold);
  }
  void window(vec3 at, bool side = false) {
    vec3 half(0.2f, 0.22f, 0.05f), pane(0.14f, 0.16f, 0.06f);
    block(at, side ? vec3(half.z, half.y, half.x) : half, beam, 0.03f);
    block(at, side ? vec3(pane.z, pane.y, pane.x) : pane, light, 0.03f);
  }
  void gable(vec3 at, float width, float depth, float height,
             vec3 paint) {  // two boards that lean on each other
    float slope = std::atan2(height, width), length = std::hypot(width, height) / 2 + 0.1f;
    for (float side : {-1.f, 1.f})
      block(at + vec3(side * width * 0.5f, height * 0.5f, 0), {length, 0.085f, depth}, paint, 0.07f)
          .turnedBy(turned(0, 0, -side * glm::degrees(slope)));
    limb(at + vec3(0, height + 0.06f, -depth), at + vec3(0, height + 0.06f, depth), 0.09f, 0.09f,
         paint * 0.88f);
  }
  void house(vec3 at, vec3 half, vec3 roof, vec3 walls = plaster) {
    block(at + vec3(0, 0.12f, 0), {half.x + 0.07f, 0.14f, half.z + 0.07f}, stone);
    block(at + vec3(0, half.y, 0), half, walls);
    for (float x : {-1.f, 1.f})
      for (float z : {-1.f, 1.f})
        block(at + vec3(x * half.x, half.y, z * half.z), {0.075f, half.y, 0.075f}, beam, 0.03f);

    float width = half.x + 0.12f, rise = half.x * 0.85f, slope = std::atan2(rise, width);
    Clay& front = piece();  // the wall below the roof
    front.cell = 0.16f;
    front.block(at + vec3(0, half.y * 2 + rise / 2, 0), {half.x, rise / 2 + 0.1f, half.z - 0.02f}, 0)
        .painted(walls);
    for (float side : {-1.f, 1.f})
      front
          .block(
              at + vec3(side * std::sin(slope) * 3, half.y * 2 + rise + std::cos(slope) * 3, 0), vec3(3), 0)
          .turnedBy(turned(0, 0, -side * glm::degrees(slope)))
          .cutting()
          .melting(0);
    gable(at + vec3(0, half.y * 2 - 0.02f, 0), width, half.z + 0.16f, rise, roof);
  }
  void tower(vec3 at, float radius, float height, vec3 roof, vec3 walls = plaster) {
    disc(at + vec3(0, height / 2, 0), radius, height / 2, walls);
    ring(at + vec3(0, 0.12f, 0), radius, 0.1f, stone);
    ring(at + vec3(0, height - 0.04f, 0), radius + 0.02f, 0.09f, beam);
    limb(at + vec3(0, height + 0.02f, 0), at + vec3(0, height + radius * 2.1f, 0), radius * 1.28f, 0.035f,
         roof);
    window(at + vec3(0, height * 0.66f, radius - 0.01f));
  }
  void flag(vec3 at, float height, vec3 paint) {
    limb(at, at + vec3(0, height, 0), 0.03f, 0.025f, beam);
    ball(at + vec3(0, height, 0), vec3(0.05f), gold);
    block(at + vec3(0.2f, height - 0.17f, 0), {0.19f, 0.12f, 0.018f}, paint, 0.018f);
  }
  void chimney(vec3 at, float height = 0.5f) {
    block(at + vec3(0, height / 2, 0), {0.13f, height / 2, 0.13f}, stone);
    block(at + vec3(0, height, 0), {0.17f, 0.05f, 0.17f}, darkStone);
  }
  void barrel(vec3 at) {
    ball(at + vec3(0, 0.2f, 0), {0.18f, 0.25f, 0.18f}, beam);
    ring(at + vec3(0, 0.12f, 0), 0.165f, 0.02f, iron);
    ring(at + vec3(0, 0.29f, 0), 0.165f, 0.02f, iron);
  }
  void crate(vec3 at, float size = 0.2f) {
    block(at + vec3(0, size, 0), vec3(size), hex(0xc08a55), 0.03f);
    block(at + vec3(0, size, 0), vec3(size * 1.05f, size * 0.22f, size * 1.05f), beam, 0.02f);
  }
  void logs(vec3 at, int count) {
    for (int i = 0; i < count; ++i) {
      vec3 from = at + vec3(float(i % 3) * 0.24f + (i / 3 % 2 ? 0.12f : 0), 0.12f + float(i / 3) * 0.2f, 0);
      limb(from, from + vec3(0, 0, 0.9f), 0.11f, 0.11f, beam);
      ball(from + vec3(0, 0, 0.97f), {0.085f, 0.085f, 0.05f}, straw);
    }
  }
  void stones(vec3 at, vec3 paint, int count, float size = 0.24f) {
    for (int i = 0; i < count; ++i) {
      float around = float(i) * 2.4f, out = 0.2f * std::sqrt(float(i));
      float big = size * (1 - 0.05f * float(i % 4));
      ball(at + vec3(std::cos(around) * out, big * 0.6f, std::sin(around) * out),
           vec3(big, big * 0.8f, big * 0.9f), paint * (1 - 0.05f * float(i % 3)));
    }
  }
  void crystal(vec3 at, float size, vec3 paint, float lean = 0) {
    vec3 up(std::sin(lean), std::cos(lean), 0);
    limb(at, at + up * size, size * 0.2f, size * 0.26f, paint);
    limb(at + up * size, at + up * size * 1.45f, size * 0.26f, 0.02f, paint * 1.08f);
  }
  void cave(vec3 at, vec3 rock) {
    for (float side : {-1.f, 1.f})
      ball(at + vec3(side * 0.75f, 0.5f, -0.2f), {0.75f, 0.85f, 0.8f}, rock * (side < 0 ? 1.f : 0.95f));
    ball(at + vec3(0, 0.95f, -0.45f), {1.05f, 0.95f, 0.85f}, rock);
    ball(at + vec3(0, 0.42f, 0.22f), {0.46f, 0.55f, 0.3f}, hex(0x4a3a38));
    for (float side : {-1.f, 1.f})
      limb(at + vec3(side * 0.5f, 0, 0.5f), at + vec3(side * 0.44f, 0.95f, 0.48f), 0.09f, 0.08f, beam);
    limb(at + vec3(-0.62f, 0.98f, 0.48f), at + vec3(0.62f, 0.98f, 0.48f), 0.1f, 0.1f, beam);
  }
  void cart(vec3 at, vec3 load) {
    block(at + vec3(0, 0.28f, 0), {0.24f, 0.13f, 0.32f}, beam);
    ball(at + vec3(0, 0.4f, 0), {0.2f, 0.14f, 0.27f}, load);
    for (float x : {-1.f, 1.f})
      for (float z : {-0.19f, 0.19f})
        disc(at + vec3(x * 0.25f, 0.12f, z), 0.11f, 0.03f, iron).turnedBy(turned(0, 0, 90));
  }
  void awning(vec3 at, float width, vec3 paint) {
    int stripes = 6;
    for (int i = 0; i < stripes; ++i) {
      float x = (float(i) + 0.5f) / float(stripes) * 2 - 1;
      block(at + vec3(x * width, 0, 0), {width / float(stripes), 0.05f, 0.42f}, i % 2 ? cream : paint, 0.04f)
          .turnedBy(turned(20, 0, 0));
    }
  }
  void columns(vec3 at, float radius, int count, float height) {
    for (int i = 0; i < count; ++i) {
      float around = (float(i) + 0.5f) / float(count) * 6.2831853f;
      vec3 foot = at + vec3(std::sin(around) * radius, 0, std::cos(around) * radius);
      limb(foot, foot + vec3(0, height, 0), 0.12f, 0.1f, cream);
      block(foot + vec3(0, height, 0), {0.15f, 0.05f, 0.15f}, stone);
    }
  }

  int level() const { return level_; }

  Model model(std::string name) {
    return {.name = std::move(name), .bones = {}, .parts = {partOf("body", pieces())}, .clips = {}};
  }

 private:
  int level_;
};

// ---- The kinds

void castle(Yard& yard) {
  int level = yard.level();
  float grown = 1 + 0.07f * float(level - 1);
  yard.ground(2.55f * grown);
  yard.disc({0, 0.14f, 0}, 2.25f * grown, 0.12f, stone);
  yard.house({0, 0.2f, 0}, vec3(1.05f, 1.0f, 0.9f) * grown, terracotta);
  yard.door({0, 0.22f, 0.93f * grown}, 1.3f);
  for (float side : {-1.f, 1.f}) yard.window({side * 0.62f * grown, 1.45f * grown, 0.92f * grown});
  const vec3 corners[] = {{-1.45f, 0, 0.95f}, {1.45f, 0, 0.95f}, {-1.45f, 0, -0.95f}, {1.45f, 0, -0.95f}};
  for (int i = 0; i < std::min(level, 4); ++i)
    yard.tower(
        vec3(corners[i].x * grown, 0.2f, corners[i].z * grown), 0.42f, 1.7f + 0.25f * float(level), teal);
  if (level >= 3) yard.tower({0, 1.9f * grown, -0.25f}, 0.5f, 1.5f + 0.2f * float(level), terracotta);
  if (level >= 5) yard.ball({0, 1.9f * grown + 3.65f, -0.25f}, vec3(0.2f), gold);
  yard.flag({0, 2.7f * grown, 0.9f * grown}, 1.1f, plum);
}

void guild(Yard& yard) {
  yard.ground(2.1f);
  yard.house({0, 0, 0}, {1.25f, 0.9f, 0.95f}, plum);
  yard.door({0, 0.05f, 0.98f}, 1.25f);
  for (float side : {-1.f, 1.f}) {
    yard.window({side * 0.82f, 1.05f, 0.97f});
    yard.block({side * 1.5f, 1.1f, 1.02f}, {0.2f, 0.5f, 0.03f}, plum, 0.03f);
    yard.limb({side * 1.5f, 0, 1}, {side * 1.5f, 1.75f, 1}, 0.05f, 0.05f, beam);
  }
  yard.disc({0, 2.25f, 1.05f}, 0.26f, 0.05f, gold).turnedBy(turned(90, 0, 0));
  if (yard.level() > 1) yard.tower({1.35f, 0, -0.7f}, 0.45f, 2.3f, plum);
}

void workshop(Yard& yard) {
  yard.ground(1.9f);
  yard.house({-0.2f, 0, -0.1f}, {0.95f, 0.75f, 0.85f}, teal);
  yard.door({-0.2f, 0.03f, 0.78f});
  yard.chimney({0.4f, 1.7f, -0.3f}, 0.6f);
  for (int i = 0; i < 8; ++i) {
    float around = float(i) * 0.7854f;
    yard.block({1.02f, 1.0f + std::sin(around) * 0.4f, 0.3f + std::cos(around) * 0.4f}, {0.07f, 0.11f, 0.11f},
               iron, 0.03f)
        .turnedBy(turned(45.f * float(i), 0, 0));
  }
  yard.disc({1.02f, 1, 0.3f}, 0.38f, 0.08f, iron).turnedBy(turned(0, 0, 90));
  yard.disc({1.08f, 1, 0.3f}, 0.14f, 0.08f, gold).turnedBy(turned(0, 0, 90));
  yard.crate({-1.35f, 0.05f, 0.8f});
  if (yard.level() > 1) yard.tower({-1.2f, 0, -0.6f}, 0.36f, 1.9f, teal);
}

void mine(Yard& yard, vec3 rock, vec3 load) {
  yard.ground(2, earth);
  yard.cave({0, 0, -0.3f}, rock);
  yard.cart({0.1f, 0.08f, 1}, load);
  for (float side : {-1.f, 1.f})
    yard.limb({side * 0.2f + 0.1f, 0.1f, 0.2f}, {side * 0.2f + 0.1f, 0.1f, 1.7f}, 0.03f, 0.03f, iron);
  for (int i = 0; i < yard.level(); ++i)
    yard.stones({-1.25f + 0.08f * float(i), 0.05f, 0.9f - 0.35f * float(i)}, load, 2 + i, 0.17f);
  if (yard.level() >= 3) yard.house({1.35f, 0, 0.35f}, {0.38f, 0.4f, 0.4f}, terracotta);
  if (yard.level() >= 5) yard.flag({0, 1.7f, -0.5f}, 0.9f, plum);
}

void quarry(Yard& yard) {
  yard.ground(2, earth);
  for (int i = 0; i < 4; ++i)
    yard.block({-0.7f + 0.45f * float(i), 0.35f + 0.13f * float(i % 3), -0.75f},
               {0.36f, 0.4f + 0.14f * float(i % 3), 0.42f}, i % 2 ? stone : darkStone, 0.09f);
  for (int i = 0; i < yard.level() + 1; ++i)
    yard.block({-0.9f + 0.42f * float(i % 4), 0.22f + 0.3f * float(i / 4), 0.75f}, {0.19f, 0.15f, 0.24f},
               cream * 0.92f, 0.05f);
  yard.limb({1.25f, 0, 0.1f}, {1.25f, 2, 0.1f}, 0.08f, 0.07f, beam);
  yard.limb({1.5f, 1.75f, 0.1f}, {0, 2.1f, 0.1f}, 0.07f, 0.05f, beam);
  yard.limb({0.1f, 2.05f, 0.1f}, {0.1f, 1.25f, 0.1f}, 0.02f, 0.02f, straw);
  yard.block({0.1f, 1.1f, 0.1f}, {0.2f, 0.16f, 0.2f}, cream * 0.92f, 0.04f);
}

void sawmill(Yard& yard) {
  yard.ground(2);
  yard.house({-0.35f, 0, -0.3f}, {0.85f, 0.65f, 0.8f}, moss, hex(0xd9a873));
  yard.door({-0.35f, 0.03f, 0.53f});
  yard.disc({0.95f, 0.6f, 0.1f}, 0.48f, 0.025f, iron * 1.25f).turnedBy(turned(0, 0, 90));
  yard.block({0.95f, 0.3f, 0.1f}, {0.28f, 0.09f, 0.75f}, beam);
  yard.logs({-1.4f, 0.05f, 0.85f}, 2 + yard.level());
  if (yard.level() >= 3) yard.logs({0.6f, 0.05f, 0.95f}, 3);
}

void rotisserie(Yard& yard) {
  yard.ground(1.9f, earth);
  for (float side : {-1.f, 1.f})
    yard.limb({side * 0.65f, 0, 0.6f}, {side * 0.65f, 1, 0.6f}, 0.07f, 0.06f, beam);
  yard.limb({-0.85f, 0.98f, 0.6f}, {0.85f, 0.98f, 0.6f}, 0.035f, 0.035f, iron);
  yard.ball({0, 0.98f, 0.6f}, {0.4f, 0.26f, 0.26f}, hex(0xc9773d));
  for (float side : {-1.f, 1.f})
    yard.limb({side * 0.36f, 0.98f, 0.6f}, {side * 0.52f, 1.05f, 0.6f}, 0.08f, 0.06f, cream);
  yard.stones({0, 0.04f, 0.6f}, darkStone, 6, 0.13f);
  yard.limb({0, 0.15f, 0.6f}, {0, 0.58f, 0.6f}, 0.17f, 0.02f, hex(0xff9a3c) * 1.6f);
  yard.house({0, 0, -0.75f}, {1, 0.6f, 0.5f}, ochre);
  for (int i = 0; i < yard.level(); ++i)
    yard.barrel({-1.3f + 0.02f * float(i), 0.05f, 0.85f - 0.42f * float(i)});
}

void jewel(Yard& yard) {
  yard.ground(1.8f);
  yard.disc({0, 0.2f, 0}, 1.15f, 0.2f, cream);
  yard.tower({0, 0.35f, -0.2f}, 0.72f, 1.35f, plum);
  yard.door({0, 0.38f, 0.53f}, 0.9f);
  yard.crystal({-1.1f, 0, 0.6f}, 0.55f, hex(0xe8637a), -0.2f);
  yard.crystal({1.1f, 0, 0.6f}, 0.62f, hex(0x55c8e8), 0.2f);
  if (yard.level() > 1) yard.crystal({0.9f, 0, -0.9f}, 0.85f, hex(0x7bd389), 0.15f);
}

void altar(Yard& yard) {
  yard.ground(1.9f);
  for (int i = 0; i < 3; ++i)
    yard.disc({0, 0.12f + 0.17f * float(i), 0}, 1.45f - 0.3f * float(i), 0.1f, i % 2 ? cream : stone);
  yard.columns({0, 0.25f, 0}, 1.18f, 6, 1.35f + 0.2f * float(yard.level()));
  yard.ball({0, 1.25f, 0}, vec3(0.34f), water);
  yard.ring({0, 1.25f, 0}, 0.52f, 0.04f, gold).turnedBy(turned(22, 0, 12));
  if (yard.level() > 1) yard.ring({0, 1.95f, 0}, 1.18f, 0.1f, cream);
}

void market(Yard& yard) {
  yard.ground(2, earth);
  for (int i = 0; i <= yard.level(); ++i) {
    float x = -0.95f + 0.95f * float(i) * (yard.level() > 1 ? 1.f : 2.f);
    vec3 cloth = i == 0 ? hex(0x5b4a86) : i == 1 ? hex(0xc25a4c) : teal;
    yard.block({x, 0.38f, 0.15f}, {0.55f, 0.36f, 0.28f}, beam);
    for (float side : {-1.f, 1.f})
      yard.limb({x + side * 0.52f, 0, 0.15f}, {x + side * 0.52f, 1.45f, 0.15f}, 0.045f, 0.045f, beam);
    yard.awning({x, 1.5f, 0.2f}, 0.64f, cloth);
    for (int item = 0; item < 4; ++item)
      yard.ball(
          {x - 0.36f + 0.24f * float(item), 0.82f, 0.15f}, vec3(0.1f), item % 2 ? ochre : hex(0xe8637a));
  }
  yard.crate({-0.2f, 0.05f, 1.1f});
  yard.barrel({0.4f, 0.05f, 1.15f});
}

void harbour(Yard& yard) {
  yard.ground(1.9f, earth);
  yard.disc({0.5f, 0.02f, 0.7f}, 1.25f, 0.1f, water);
  for (int i = 0; i < 5; ++i)
    yard.block({-0.75f + 0.02f * float(i), 0.17f, 0.05f + 0.27f * float(i)}, {0.45f, 0.04f, 0.115f},
               hex(0xc08a55), 0.02f);
  Lump& hull = yard.ball({0.65f, 0.2f, 0.75f}, {0.38f, 0.24f, 0.75f}, beam);
  hull.turnedBy(turned(0, 18, 0));
  yard.limb({0.65f, 0.2f, 0.75f}, {0.65f, 1.75f, 0.75f}, 0.05f, 0.035f, beam);
  yard.ball({0.68f, 1.1f, 0.88f}, {0.42f, 0.48f, 0.12f}, cream);
  yard.house({-0.6f, 0, -0.85f}, {0.7f, 0.6f, 0.5f}, teal);
  if (yard.level() > 1) yard.tower({0.9f, 0, -0.9f}, 0.34f, 2.1f, terracotta, cream);
}

void arena(Yard& yard) {
  yard.ground(2.1f, earth);
  yard.disc({0, 0.12f, 0}, 1.2f, 0.05f, straw);
  for (int i = 0; i < 12; ++i) {
    float around = float(i) * 0.5236f;
    vec3 at(std::sin(around) * 1.6f, 0, std::cos(around) * 1.6f);
    if (i == 0) continue;  // the gate
    float high = 0.62f + 0.14f * float(yard.level());
    yard.block(at + vec3(0, high / 2, 0), {0.44f, high / 2, 0.2f}, i % 2 ? cream : stone, 0.06f)
        .turnedBy(turned(0, glm::degrees(around), 0));
    if (i % 3 == 0) yard.flag(at + vec3(0, high, 0), 0.9f, i % 2 ? terracotta : teal);
  }
}

void hall(Yard& yard) {
  yard.ground(2);
  yard.disc({0, 0.12f, 0}, 1.55f, 0.12f, stone);
  yard.block({0, 0.95f, -0.25f}, {1, 0.8f, 0.7f}, cream);
  for (int i = 0; i < 4; ++i)
    yard.limb(
        {-0.9f + 0.6f * float(i), 0.2f, 0.8f}, {-0.9f + 0.6f * float(i), 1.65f, 0.8f}, 0.12f, 0.1f, cream);
  yard.block({0, 1.78f, 0.15f}, {1.2f, 0.1f, 1}, stone);
  yard.gable({0, 1.86f, 0.15f}, 1.2f, 1, 0.6f, ochre);
  yard.door({0, 0.22f, 0.46f}, 1.15f);
  yard.ball({0, 2.1f, 1.08f}, vec3(0.17f), gold);
  if (yard.level() > 1) yard.flag({0, 2.5f, 0.2f}, 1, terracotta);
}

void tavern(Yard& yard) {
  yard.ground(1.9f);
  yard.house({0, 0, -0.1f}, {1.05f, 0.95f, 0.85f}, ochre);
  yard.door({-0.35f, 0.04f, 0.78f}, 1.1f);
  yard.window({0.5f, 0.75f, 0.77f});
  yard.window({-0.45f, 1.5f, 0.77f});
  yard.window({0.45f, 1.5f, 0.77f});
  yard.chimney({0.55f, 2.25f, -0.4f}, 0.6f);
  yard.limb({1.1f, 1.5f, 0.8f}, {1.6f, 1.5f, 0.8f}, 0.035f, 0.035f, beam);
  yard.ball({1.42f, 1.2f, 0.8f}, {0.17f, 0.19f, 0.1f}, gold);
  yard.barrel({1.3f, 0.05f, 0.7f});
  if (yard.level() > 1) yard.house({1.15f, 0, -0.7f}, {0.5f, 0.6f, 0.45f}, terracotta);
}

void store(Yard& yard) {
  yard.ground(1.9f);
  yard.house({0, 0, -0.2f}, {1.15f, 0.7f, 0.85f}, moss, hex(0xe2b887));
  yard.block({0, 0.55f, 0.68f}, {0.55f, 0.55f, 0.05f}, beam);
  yard.block({0, 0.55f, 0.71f}, {0.46f, 0.48f, 0.05f}, hex(0x6d4428));
  for (int i = 0; i < 2 + yard.level(); ++i)
    yard.crate({-1.2f + 0.46f * float(i % 3), 0.05f + 0.4f * float(i / 3), 1.15f});
  yard.barrel({1.25f, 0.05f, 0.95f});
}

void post(Yard& yard) {
  yard.ground(1.7f);
  yard.tower({0, 0, -0.1f}, 0.72f, 1.55f + 0.3f * float(yard.level()), hex(0xd9534f), cream);
  yard.door({0, 0.04f, 0.62f});
  yard.block({1.05f, 0.6f, 0.6f}, {0.2f, 0.26f, 0.17f}, hex(0xd9534f), 0.07f);
  yard.limb({1.05f, 0, 0.6f}, {1.05f, 0.4f, 0.6f}, 0.06f, 0.06f, beam);
  yard.block({1.05f, 0.68f, 0.78f}, {0.12f, 0.02f, 0.01f}, cream, 0.005f);
  yard.block({-0.98f, 0.33f, 0.7f}, {0.3f, 0.2f, 0.04f}, cream, 0.03f).turnedBy(turned(-20, 16, 0));
}

void smithy(Yard& yard) {
  yard.ground(1.9f, earth);
  yard.house({-0.3f, 0, -0.35f}, {0.95f, 0.75f, 0.7f}, hex(0x6b7785), stone);
  yard.chimney({0.5f, 0.9f, -0.45f}, 1.5f);
  yard.block({0.85f, 0.42f, 0.2f}, {0.38f, 0.4f, 0.36f}, darkStone, 0.08f);
  yard.ball({0.85f, 0.55f, 0.5f}, {0.2f, 0.17f, 0.1f}, hex(0xff9a3c) * 1.6f);
  yard.limb({-0.45f, 0, 0.95f}, {-0.45f, 0.3f, 0.95f}, 0.2f, 0.17f, beam);
  yard.block({-0.45f, 0.5f, 0.95f}, {0.32f, 0.1f, 0.14f}, iron, 0.05f);
  yard.limb({-0.15f, 0.5f, 0.95f}, {0.05f, 0.52f, 0.95f}, 0.09f, 0.02f, iron);
  if (yard.level() > 1) yard.tower({-1.25f, 0, -0.5f}, 0.36f, 2, hex(0x6b7785), stone);
}

void observatory(Yard& yard) {
  yard.ground(1.8f);
  yard.disc({0, 0.75f, 0}, 0.95f, 0.75f, cream);
  yard.ring({0, 1.5f, 0}, 0.95f, 0.1f, gold);
  yard.ball({0, 1.52f, 0}, {0.92f, 0.85f, 0.92f}, hex(0x46589c));
  yard.limb({0, 1.9f, 0.3f}, {0, 2.65f, 1.05f}, 0.2f, 0.25f, ochre);
  yard.limb({0, 2.6f, 1}, {0, 2.7f, 1.1f}, 0.28f, 0.28f, gold);
  yard.door({0, 0.04f, 0.92f});
  if (yard.level() > 1) yard.ring({0, 1.9f, 0}, 1.25f, 0.035f, gold).turnedBy(turned(30, 0, 20));
}

using Builder = void (*)(Yard&);
struct Kind {
  BuildingKind kind;
  Builder build;
};
const std::vector<Kind>& kinds() {
  static const std::vector<Kind> all = {
      {{"castle", 5}, castle},
      {{"guild", 2}, guild},
      {{"workshop", 2}, workshop},
      {{"mine", 5}, [](Yard& yard) { mine(yard, hex(0x9b9189), iron); }},
      {{"goldmine", 5}, [](Yard& yard) { mine(yard, hex(0xb79a72), gold); }},
      {{"quarry", 5}, quarry},
      {{"sawmill", 5}, sawmill},
      {{"rotisserie", 5}, rotisserie},
      {{"jewel", 2}, jewel},
      {{"altar", 2}, altar},
      {{"market", 2}, market},
      {{"harbour", 2}, harbour},
      {{"arena", 2}, arena},
      {{"hall", 2}, hall},
      {{"tavern", 2}, tavern},
      {{"store", 2}, store},
      {{"post", 2}, post},
      {{"smithy", 2}, smithy},
      {{"observatory", 2}, observatory},
  };
  return all;
}

}  // namespace

const std::vector<BuildingKind>& buildingKinds() {
  static const std::vector<BuildingKind> all = [] {
    std::vector<BuildingKind> list;
    for (const Kind& kind : kinds()) list.push_back(kind.kind);
    return list;
  }();
  return all;
}

Model building(const std::string& name, int level) {
  Yard yard(level);
  for (const Kind& kind : kinds())
    if (name == kind.kind.name) kind.build(yard);
  return yard.model(name + "_" + std::to_string(level));
}

// A scaffold around whatever stands there.
Model buildingSite() {
  Yard yard(1);
  const float width = 1.55f, depth = 1.3f;
  for (float x : {-width, 0.f, width})
    for (float z : {-depth, depth})
      if (x != 0 || z < 0) yard.limb({x, 0, z}, {x, 2.5f, z}, 0.075f, 0.065f, beam);
  for (float height : {0.9f, 1.9f}) {
    for (float z : {-depth, depth})
      yard.limb({-width - 0.2f, height, z}, {width + 0.2f, height, z}, 0.055f, 0.055f, beam);
    for (float x : {-width, width})
      yard.limb({x, height, -depth - 0.2f}, {x, height, depth + 0.2f}, 0.055f, 0.055f, beam);
    yard.block({0, height + 0.08f, depth}, {width, 0.04f, 0.2f}, hex(0xc08a55), 0.02f);
  }
  yard.limb({-width, 0.95f, depth + 0.05f}, {0.3f, 1.9f, depth + 0.05f}, 0.045f, 0.045f, straw);
  yard.crate({1.25f, 0.05f, 1.75f});
  yard.stones({-1.1f, 0.05f, 1.7f}, stone, 4, 0.17f);
  return yard.model("site");
}

Model ruins() {
  Yard yard(1);
  yard.ground(1.9f);
  yard.block({-0.6f, 0.45f, -0.5f}, {0.65f, 0.45f, 0.13f}, stone, 0.09f);
  yard.block({0.75f, 0.28f, -0.5f}, {0.35f, 0.28f, 0.13f}, darkStone, 0.09f);
  yard.block({-1.12f, 0.32f, 0.1f}, {0.13f, 0.32f, 0.5f}, darkStone, 0.09f);
  yard.limb({0.8f, 0.12f, 0.5f}, {0.15f, 0.14f, 0.9f}, 0.15f, 0.13f, cream);
  yard.stones({0.1f, 0.03f, 0.1f}, stone, 7, 0.18f);
  yard.ball({-1, 0.75f, -0.45f}, {0.3f, 0.16f, 0.22f}, leaf);
  return yard.model("Ruins_03_p");
}

Model tree(int style) {
  Yard yard(1);
  yard.limb({0, 0, 0}, {0, 0.8f, 0}, 0.15f, 0.1f, beam);
  if (style % 2) {
    for (int i = 0; i < 3; ++i)
      yard.limb({0, 0.75f + 0.5f * float(i), 0}, {0, 1.5f + 0.5f * float(i), 0}, 0.62f - 0.14f * float(i),
                0.05f, leaf * (0.85f + 0.08f * float(i)));
  } else {
    yard.ball({0, 1.45f, 0}, {0.72f, 0.66f, 0.7f}, leaf);
    yard.ball({0.42f, 1.15f, 0.2f}, vec3(0.42f), leaf * 0.93f);
    yard.ball({-0.4f, 1.2f, 0.12f}, vec3(0.45f), leaf * 1.06f);
  }
  return yard.model("tree_" + std::to_string(style + 1));
}

Model rock() {
  Yard yard(1);
  yard.stones({0, -0.05f, 0}, stone, 3, 0.4f);
  return yard.model("rock");
}

}  // namespace art
