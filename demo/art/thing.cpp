#include "thing.h"

#include <cmath>
#include <map>
#include <stdexcept>

#include "model.h"

namespace art {
namespace {

const vec3 gold = hex(0xf7cb57), wood = hex(0xa06a40), steel = hex(0xb9c7d3), paper = hex(0xfbedcd),
           stone = hex(0xb5afa8);
const vec3 red = hex(0xe05c5c), dark = hex(0x55453f), white = hex(0xfffaf0), leaf = hex(0x78b357);

using Maker = void (*)(Pile& pile, vec3 paint);

void cutGem(Pile& pile, vec3 paint) {
  for (int i = 0; i < 8; ++i) {
    float around = 0.7854f * float(i);
    vec3 out(std::sin(around), 0, std::cos(around));
    pile.limb(
        out * 0.24f + vec3(0, 0.16f, 0), vec3(0, -0.42f, 0), 0.2f, 0.03f, paint * (i % 2 ? 1.12f : 0.9f));
  }
  pile.disc({0, 0.3f, 0}, 0.32f, 0.06f, paint * 1.25f);
}

void coins(Pile& pile, vec3 paint, int count) {
  for (int i = 0; i < count; ++i) {
    float lean = 0.05f * float(i % 3 - 1);
    pile.disc({lean, 0.14f * float(i), 0}, 0.4f, 0.065f, paint);
    pile.ring({lean, 0.14f * float(i) + 0.03f, 0}, 0.36f, 0.045f, paint * 0.9f);
  }
}

void flame(Pile& pile, vec3 paint) {
  Clay& outer = pile.piece();
  outer.ball({0, -0.15f, 0}, vec3(0.34f)).painted(paint);
  outer.limb({0, 0, 0}, {0.08f, 0.6f, 0}, 0.28f, 0.02f).painted(paint).melting(0.1f);
  outer.limb({-0.2f, 0, 0}, {-0.32f, 0.34f, 0}, 0.13f, 0.02f).painted(paint).melting(0.08f);
  outer.limb({0.2f, 0, 0}, {0.33f, 0.25f, 0}, 0.13f, 0.02f).painted(paint).melting(0.08f);
  pile.ball({0, -0.2f, -0.2f}, {0.2f, 0.2f, 0.18f}, glm::mix(paint, hex(0xfff3b0), 0.75f));
}

void star(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  for (int i = 0; i < 5; ++i) {
    float around = 1.2566f * float(i);
    body.limb({0, 0, 0}, vec3(std::sin(around), std::cos(around), 0) * 0.5f, 0.22f, 0.05f)
        .painted(paint)
        .melting(0.06f);
  }
}

void heart(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  for (float side : {-1.f, 1.f}) {
    body.ball({side * 0.18f, 0.16f, 0}, {0.24f, 0.23f, 0.2f}).painted(paint).melting(0.05f);
    body.limb({side * 0.17f, 0.1f, 0}, {0, -0.36f, 0}, 0.21f, 0.06f).painted(paint).melting(0.05f);
  }
}

void swordShape(Pile& pile, vec3 paint, vec3 hilt) {
  pile.ball({0, 0.25f, 0}, {0.085f, 0.52f, 0.04f}, paint);
  pile.limb({-0.17f, -0.26f, 0}, {0.17f, -0.26f, 0}, 0.045f, 0.045f, hilt);
  pile.limb({0, -0.3f, 0}, {0, -0.52f, 0}, 0.04f, 0.04f, wood);
  pile.ball({0, -0.56f, 0}, vec3(0.06f), hilt);
}

/// Flat above, pointed below, with a cross of bands.
void shieldShape(Pile& pile, vec3 paint) {
  Clay& plate = pile.piece();
  plate.block({0, 0.2f, 0}, {0.4f, 0.24f, 0.09f}, 0.05f).painted(paint);
  plate.limb({0, 0.02f, 0}, {0, -0.5f, 0}, 0.4f, 0.04f).painted(paint).melting(0.03f);
  plate.block({0, 0, 0.5f}, {1, 1, 0.41f}, 0).cutting().melting(0.02f);
  plate.block({0, 0, -0.5f}, {1, 1, 0.41f}, 0).cutting().melting(0.04f);
  pile.block({0, -0.02f, -0.09f}, {0.055f, 0.42f, 0.03f}, gold, 0.02f);
  pile.block({0, 0.14f, -0.09f}, {0.37f, 0.055f, 0.03f}, gold, 0.02f);
  pile.ball({0, 0.14f, -0.13f}, {0.1f, 0.1f, 0.05f}, gold * 1.08f);
}

void arrowShape(Pile& pile, vec3 paint) {
  pile.limb({0, -0.5f, 0}, {0, 0.4f, 0}, 0.035f, 0.035f, wood);
  pile.limb({0, 0.36f, 0}, {0, 0.6f, 0}, 0.12f, 0.01f, steel);
  for (float side : {-1.f, 1.f})
    pile.limb({side * 0.03f, -0.36f, 0}, {side * 0.15f, -0.54f, 0}, 0.05f, 0.03f, paint);
}

void scroll(Pile& pile, vec3 paint) {
  pile.block({0, 0, 0}, {0.36f, 0.3f, 0.03f}, paper, 0.02f);
  for (float side : {-1.f, 1.f})
    pile.limb({-0.42f, side * 0.33f, 0}, {0.42f, side * 0.33f, 0}, 0.075f, 0.075f, paper * 0.92f);
  for (float y : {0.12f, 0.f, -0.12f})
    pile.limb({-0.22f, y, -0.03f}, {0.22f, y, -0.03f}, 0.018f, 0.018f, dark);
  pile.ball({0.2f, -0.2f, -0.05f}, {0.08f, 0.08f, 0.04f}, paint);
}

void card(Pile& pile, vec3 paint) {
  pile.block({0, 0, 0}, {0.3f, 0.42f, 0.03f}, white, 0.03f);
  pile.block({0, 0, -0.025f}, {0.24f, 0.36f, 0.02f}, paint, 0.02f);
  pile.ball({0, 0, -0.05f}, {0.12f, 0.12f, 0.03f}, gold);
}

void ticket(Pile& pile, vec3 paint) {
  Clay& strip = pile.piece();
  strip.block({0, 0, 0}, {0.5f, 0.26f, 0.04f}, 0.03f).painted(paint);
  for (float side : {-1.f, 1.f}) strip.ball({side * 0.52f, 0, 0}, vec3(0.1f)).cutting().melting(0.01f);
  pile.block({0.12f, 0, -0.03f}, {0.24f, 0.16f, 0.03f}, white, 0.02f);
  pile.ball({0.12f, 0, -0.06f}, {0.09f, 0.09f, 0.03f}, paint);
}

void gear(Pile& pile, vec3 paint) {
  for (int i = 0; i < 8; ++i) {
    float around = 0.7854f * float(i);
    pile.block(vec3(std::sin(around), std::cos(around), 0) * 0.38f, {0.09f, 0.11f, 0.09f}, paint, 0.03f)
        .turnedBy(turned(0, 0, -45.f * float(i)));
  }
  pile.ring({0, 0, 0}, 0.27f, 0.11f, paint).turnedBy(turned(90, 0, 0));
}

void hourglass(Pile& pile, vec3 paint) {
  for (float side : {-1.f, 1.f}) {
    pile.disc({0, side * 0.47f, 0}, 0.31f, 0.05f, wood);
    pile.limb({0, side * 0.27f, 0}, {0, side * 0.03f, 0}, 0.2f, 0.05f,
              glm::mix(white, paint, side < 0 ? 0.9f : 0.35f));
    pile.limb({side * 0.27f, -0.42f, 0}, {side * 0.27f, 0.42f, 0}, 0.03f, 0.03f, wood);
  }
}

void book(Pile& pile, vec3 paint) {
  pile.block({0, 0, 0}, {0.33f, 0.42f, 0.12f}, paint, 0.04f);
  pile.block({0.04f, 0, 0}, {0.31f, 0.37f, 0.09f}, paper, 0.02f);
  pile.limb({-0.31f, -0.38f, 0}, {-0.31f, 0.38f, 0}, 0.12f, 0.12f, paint * 0.9f);
  pile.ball({0.02f, 0.06f, -0.12f}, {0.12f, 0.12f, 0.03f}, gold);
}

void chest(Pile& pile, vec3 paint) {
  pile.block({0, -0.14f, 0}, {0.44f, 0.2f, 0.3f}, paint, 0.04f);
  pile.limb({-0.32f, 0.08f, 0}, {0.32f, 0.08f, 0}, 0.27f, 0.27f, paint * 1.05f);
  for (float x : {-0.32f, 0.32f}) pile.block({x, 0, 0}, {0.05f, 0.35f, 0.32f}, gold, 0.04f);
  pile.block({0, 0.02f, -0.3f}, {0.09f, 0.1f, 0.05f}, gold, 0.03f);
}

void key(Pile& pile, vec3 paint) {
  pile.ring({0, 0.33f, 0}, 0.16f, 0.055f, paint).turnedBy(turned(90, 0, 0));
  pile.limb({0, 0.16f, 0}, {0, -0.48f, 0}, 0.05f, 0.05f, paint);
  for (float y : {-0.28f, -0.44f}) pile.limb({0, y, 0}, {0.18f, y, 0}, 0.045f, 0.045f, paint);
}

void map(Pile& pile, vec3 paint) {
  for (int i = 0; i < 3; ++i)
    pile.block({-0.3f + 0.3f * float(i), 0, 0}, {0.16f, 0.36f, 0.025f}, paper * (i % 2 ? 0.93f : 1.f), 0.02f)
        .turnedBy(turned(0, i % 2 ? 18.f : -18.f, 0));
  pile.limb({-0.3f, -0.15f, -0.09f}, {0.02f, 0.02f, -0.07f}, 0.025f, 0.025f, paint);
  pile.limb({0.02f, 0.02f, -0.07f}, {0.28f, 0.14f, -0.09f}, 0.025f, 0.025f, paint);
  pile.ball({0.28f, 0.17f, -0.1f}, vec3(0.06f), red);
}

void flask(Pile& pile, vec3 paint) {
  pile.ball({0, -0.15f, 0}, {0.33f, 0.32f, 0.3f}, paint);
  pile.limb({0, 0.12f, 0}, {0, 0.38f, 0}, 0.11f, 0.1f, glm::mix(paint, white, 0.6f));
  pile.limb({0, 0.42f, 0}, {0, 0.5f, 0}, 0.11f, 0.1f, wood);
}

void bolt(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  body.limb({0.16f, 0.52f, 0}, {-0.12f, 0.04f, 0}, 0.13f, 0.11f).painted(paint);
  body.limb({-0.14f, 0.03f, 0}, {0.16f, 0.07f, 0}, 0.1f, 0.1f).painted(paint);
  body.limb({0.14f, 0.06f, 0}, {-0.16f, -0.55f, 0}, 0.12f, 0.015f).painted(paint);
}

void snow(Pile& pile, vec3 paint) {
  for (int i = 0; i < 3; ++i) {
    float around = 1.0472f * float(i);
    vec3 way(std::sin(around), std::cos(around), 0), aside(way.y, -way.x, 0);
    pile.limb(way * -0.48f, way * 0.48f, 0.05f, 0.05f, paint);
    for (float end : {-1.f, 1.f})
      for (float side : {-1.f, 1.f})
        pile.limb(way * end * 0.28f, way * end * 0.42f + aside * side * 0.13f, 0.04f, 0.035f, paint);
  }
}

/// Feathers below an arm, the outer ones longer.
void wing(Pile& pile, vec3 paint, vec3 at = vec3(0), float size = 1) {
  auto place = [&](float x, float y, float z) { return at + vec3(x, y, z) * size; };
  for (int i = 0; i < 5; ++i) {
    float t = float(i);
    pile.ball(place(-0.3f + 0.15f * t, 0.02f + 0.035f * t, 0.02f * t),
              vec3(0.1f, 0.2f + 0.045f * t, 0.06f) * size, paint * (0.88f + 0.03f * t))
        .turnedBy(turned(0, 0, 8 + 9 * t));
  }
  pile.limb(place(-0.36f, 0.16f, -0.05f), place(0.26f, 0.42f, -0.05f), 0.11f * size, 0.08f * size, paint);
}

void feather(Pile& pile, vec3 paint) {
  Clay& vane = pile.piece();
  vane.ball({0, 0.1f, 0}, {0.17f, 0.44f, 0.05f}).painted(paint).turnedBy(turned(0, 0, -28));
  vane.block({0.24f, -0.02f, 0}, {0.1f, 0.018f, 0.2f}, 0).cutting().melting(0.01f).turnedBy(turned(0, 0, 25));
  pile.limb({-0.26f, -0.5f, -0.04f}, {0.17f, 0.42f, -0.04f}, 0.03f, 0.012f, hex(0xd8b98a));
}

void boot(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  body.limb({-0.12f, 0.4f, 0}, {-0.12f, -0.12f, 0}, 0.19f, 0.17f).painted(paint);
  body.ball({0.08f, -0.26f, 0}, {0.36f, 0.17f, 0.18f}).painted(paint).melting(0.1f);
  pile.ring({-0.12f, 0.42f, 0}, 0.17f, 0.06f, paper);
}

void horn(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  auto at = [](float t) { return vec3(-std::cos(t) * 0.4f, 0.22f - std::sin(t) * 0.44f, 0); };
  auto wide = [](float t) { return 0.035f + 0.012f * t + 0.025f * t * t; };
  for (float t = 0; t < 2.8f; t += 0.29f)
    body.limb(at(t), at(t + 0.29f), wide(t), wide(t + 0.29f)).painted(paint).melting(0.02f);
  vec3 mouth = at(2.9f) + vec3(0, 0.1f, 0);
  body.block(mouth + vec3(0, 0.3f, 0), {0.6f, 0.3f, 0.6f}, 0).cutting();
  pile.ring(mouth, 0.25f, 0.05f, gold).turnedBy(turned(-24, 0, 0));
  pile.disc(mouth, 0.23f, 0.03f, dark).turnedBy(turned(-24, 0, 0));
  pile.ring(at(1.3f), 0.1f, 0.04f, gold).turnedBy(turned(0, 0, 75));
}

void glove(Pile& pile, vec3 paint) {
  Clay& hand = pile.piece();
  hand.block({0, 0.02f, 0}, {0.24f, 0.2f, 0.1f}, 0.09f).painted(paint);
  const float tips[] = {0.36f, 0.46f, 0.46f, 0.38f};
  for (int i = 0; i < 4; ++i) {
    float x = -0.18f + 0.12f * float(i);
    hand.limb({x, 0.12f, 0}, {x * 1.15f, tips[i], 0}, 0.075f, 0.066f).painted(paint).melting(0.015f);
  }
  hand.limb({0.18f, -0.06f, 0}, {0.4f, 0.14f, 0}, 0.08f, 0.07f).painted(paint).melting(0.03f);
  pile.limb({0, -0.28f, 0}, {0, -0.44f, 0}, 0.2f, 0.26f, paint * 0.86f);
  pile.ring({0, -0.22f, 0}, 0.19f, 0.045f, gold);
}

/// A flash behind what strikes.
void burst(Pile& pile, vec3 paint) {
  for (int i = 0; i < 8; ++i) {
    float around = 0.7854f * float(i);
    vec3 way(std::sin(around), std::cos(around), 0);
    pile.limb(
        way * 0.1f + vec3(0, 0, 0.2f), way * (i % 2 ? 0.45f : 0.6f) + vec3(0, 0, 0.2f), 0.2f, 0.015f, paint);
  }
}

void medal(Pile& pile, vec3 paint, vec3 ribbon) {
  pile.disc({0, -0.12f, 0}, 0.3f, 0.07f, paint).turnedBy(turned(90, 0, 0));
  for (float side : {-1.f, 1.f})
    pile.limb({side * 0.07f, 0.12f, 0.04f}, {side * 0.2f, 0.5f, 0.04f}, 0.07f, 0.07f, ribbon);
}

void sack(Pile& pile, vec3 paint) {
  pile.ball({0, -0.12f, 0}, {0.39f, 0.34f, 0.3f}, paint);
  pile.limb({0, 0.18f, 0}, {0, 0.38f, 0}, 0.12f, 0.2f, paint * 0.95f);
  pile.ring({0, 0.21f, 0}, 0.13f, 0.045f, gold);
}

void paw(Pile& pile, vec3 paint) {
  pile.ball({0, -0.14f, 0}, {0.27f, 0.23f, 0.14f}, paint);
  for (int i = 0; i < 4; ++i)
    pile.ball(
        {-0.31f + 0.207f * float(i), i == 0 || i == 3 ? 0.13f : 0.27f, 0}, {0.095f, 0.12f, 0.08f}, paint);
}

void swirl(Pile& pile, vec3 paint) {
  Clay& body = pile.piece();
  auto at = [](float t) {
    return vec3(std::cos(t) * (0.06f + t * 0.055f), std::sin(t) * (0.06f + t * 0.055f), 0);
  };
  for (float t = 0; t < 7.6f; t += 0.4f)
    body.limb(at(t), at(t + 0.4f), 0.05f + t * 0.005f, 0.05f + t * 0.005f).painted(paint);
}

const std::map<std::string, Maker>& makers() {
  static const std::map<std::string, Maker> all = {
      {"gem", cutGem},
      {"coin", [](Pile& pile, vec3 paint) { coins(pile, paint, 4); }},
      {"medal",
       [](Pile& pile, vec3 paint) {
         medal(pile, paint, red);
         pile.ball({0, -0.12f, -0.07f}, {0.14f, 0.14f, 0.05f}, paint * 1.15f);
       }},
      {"tower_medal",
       [](Pile& pile, vec3 paint) {
         medal(pile, gold, paint);
         pile.block({0, -0.17f, -0.08f}, {0.085f, 0.12f, 0.04f}, paint, 0.02f);
         for (float x : {-0.09f, 0.f, 0.09f})
           pile.block({x, -0.01f, -0.08f}, {0.033f, 0.05f, 0.04f}, paint, 0.01f);
       }},
      {"flame", flame},
      {"star", star},
      {"heart", heart},
      {"sword", [](Pile& pile, vec3 paint) { swordShape(pile, paint, gold); }},
      {"swords",
       [](Pile& pile, vec3 paint) {
         for (float side : {-1.f, 1.f}) {
           vec3 way = glm::normalize(vec3(side, 1, 0)), aside(way.y, -way.x, 0);
           pile.ball(way * 0.2f + vec3(0, 0, side * 0.05f), {0.07f, 0.46f, 0.04f}, paint)
               .turnedBy(turned(0, 0, -side * 45));
           pile.limb(way * -0.26f - aside * 0.14f, way * -0.26f + aside * 0.14f, 0.04f, 0.04f, gold);
           pile.limb(way * -0.3f, way * -0.5f, 0.045f, 0.045f, wood);
         }
       }},
      {"shield", shieldShape},
      {"arrow", arrowShape},
      {"scroll", scroll},
      {"card", card},
      {"ticket", ticket},
      {"gear", gear},
      {"hourglass", hourglass},
      {"book", book},
      {"chest", chest},
      {"key", key},
      {"map", map},
      {"flask", flask},
      {"bolt", bolt},
      {"snow", snow},
      {"wing", [](Pile& pile, vec3 paint) { wing(pile, paint); }},
      {"feather", feather},
      {"paw", paw},
      {"swirl", swirl},
      {"drop",
       [](Pile& pile, vec3 paint) {
         Clay& body = pile.piece();
         body.ball({0, -0.14f, 0}, vec3(0.31f)).painted(paint);
         body.limb({0, 0, 0}, {0, 0.52f, 0}, 0.26f, 0.015f).painted(paint).melting(0.06f);
       }},
      {"leaf",
       [](Pile& pile, vec3 paint) {
         pile.ball({0.04f, 0.08f, 0}, {0.24f, 0.44f, 0.08f}, paint).turnedBy(turned(0, 0, -32));
         pile.limb({-0.34f, -0.48f, -0.06f}, {0.2f, 0.32f, -0.06f}, 0.035f, 0.02f, paint * 0.75f);
       }},
      {"clover",
       [](Pile& pile, vec3 paint) {
         for (int i = 0; i < 4; ++i)
           pile.ball(vec3(i % 2 ? 0.2f : -0.2f, i / 2 ? 0.24f : -0.12f, 0), {0.21f, 0.19f, 0.1f}, paint);
         pile.limb({0, 0, 0.05f}, {0.12f, -0.55f, 0.05f}, 0.04f, 0.03f, paint * 0.8f);
       }},
      {"stone",
       [](Pile& pile, vec3 paint) {
         pile.ball({-0.14f, -0.08f, 0}, {0.3f, 0.24f, 0.25f}, paint);
         pile.ball({0.22f, -0.13f, -0.08f}, {0.23f, 0.19f, 0.2f}, paint * 0.92f);
         pile.ball({0.06f, 0.2f, 0.02f}, {0.24f, 0.18f, 0.2f}, paint * 1.07f);
       }},
      {"ingot",
       [](Pile& pile, vec3 paint) {
         pile.block({-0.2f, -0.14f, 0}, {0.2f, 0.12f, 0.42f}, paint, 0.06f);
         pile.block({0.23f, -0.14f, 0}, {0.2f, 0.12f, 0.42f}, paint * 0.94f, 0.06f);
         pile.block({0.02f, 0.12f, 0}, {0.2f, 0.12f, 0.42f}, paint * 1.08f, 0.06f);
       }},
      {"log",
       [](Pile& pile, vec3 paint) {
         for (int i = 0; i < 3; ++i) {
           vec3 at(i == 2 ? 0.f : i ? 0.19f : -0.19f, i == 2 ? 0.2f : -0.12f, -0.42f);
           pile.limb(at, at + vec3(0, 0, 0.8f), 0.18f, 0.18f, paint);
           pile.disc(at - vec3(0, 0, 0.17f), 0.15f, 0.03f, hex(0xe8cf9a)).turnedBy(turned(90, 0, 0));
         }
       }},
      {"crystal",
       [](Pile& pile, vec3 paint) {
         for (int i = -1; i <= 1; ++i) {
           vec3 foot(0.16f * float(i), -0.42f, 0), top(0.3f * float(i), i ? 0.1f : 0.42f, 0);
           pile.limb(foot, glm::mix(foot, top, 0.7f), 0.1f, 0.14f, paint * (1 + 0.1f * float(i)));
           pile.limb(glm::mix(foot, top, 0.7f), top, 0.14f, 0.015f, paint * (1.1f + 0.1f * float(i)));
         }
       }},
      {"orb",
       [](Pile& pile, vec3 paint) {
         pile.ball({0, 0, 0}, vec3(0.32f), paint);
         pile.ring({0, 0, 0}, 0.46f, 0.04f, gold).turnedBy(turned(24, 0, 22));
       }},
      {"wand",
       [](Pile& pile, vec3 paint) {
         pile.limb({-0.02f, -0.58f, 0}, {0, 0.24f, 0}, 0.04f, 0.05f, wood);
         pile.ring({0, 0.4f, 0}, 0.17f, 0.04f, gold).turnedBy(turned(90, 0, 0));
         pile.ball({0, 0.4f, 0}, vec3(0.12f), paint);
       }},
      {"bow",
       [](Pile& pile, vec3 paint) {
         Clay& arc = pile.piece();
         auto at = [](int i) { return vec3(0.3f - 0.036f * float(i * i), 0.14f * float(i), 0); };
         for (int i = -4; i < 4; ++i) arc.limb(at(i), at(i + 1), 0.05f, 0.05f).painted(paint);
         pile.limb(at(-4), at(4), 0.014f, 0.014f, paper);
         pile.limb({-0.42f, 0, -0.05f}, {0.36f, 0, -0.05f}, 0.025f, 0.025f, wood);
         pile.limb({0.34f, 0, -0.05f}, {0.52f, 0, -0.05f}, 0.07f, 0.01f, steel);
       }},
      {"fist",
       [](Pile& pile, vec3 paint) {
         pile.block({0, 0, 0}, {0.27f, 0.24f, 0.2f}, paint, 0.12f);
         for (int i = 0; i < 4; ++i)
           pile.ball({-0.22f + 0.147f * float(i), 0.1f, -0.2f}, {0.085f, 0.15f, 0.11f}, paint * 1.04f);
         pile.limb({-0.28f, -0.12f, -0.16f}, {0.05f, -0.16f, -0.27f}, 0.09f, 0.08f, paint * 1.04f);
       }},
      {"boot", boot},
      {"winged_boot",
       [](Pile& pile, vec3 paint) {
         boot(pile, paint);
         wing(pile, white, {-0.3f, 0.14f, -0.24f}, 0.55f);
       }},
      {"eye",
       [](Pile& pile, vec3 paint) {
         pile.ball({0, 0, 0}, {0.46f, 0.29f, 0.2f}, white);
         pile.ball({0, 0, -0.14f}, {0.19f, 0.21f, 0.1f}, paint);
         pile.ball({0, 0, -0.22f}, {0.09f, 0.1f, 0.05f}, dark);
       }},
      {"horn", horn},
      {"glove", glove},
      {"whetstone",
       [](Pile& pile, vec3 paint) {
         pile.block({0, -0.16f, 0}, {0.5f, 0.1f, 0.24f}, wood, 0.04f);
         pile.block({0, 0.06f, 0}, {0.42f, 0.14f, 0.18f}, paint, 0.03f);
       }},
      {"cut_stone",  // half way from the drop to the gem
       [](Pile& pile, vec3 paint) {
         quat flatAbove = turned(90, 0, 0) * turned(0, 22.5f, 0);
         auto facets = [&](float z, float radius, vec3 color) {
           Clay& piece = pile.piece();
           piece.cell = 0.4f;  // so large that a disc has eight corners
           piece.disc({0, 0, z}, radius, 0.1f, 0.05f).painted(color).turnedBy(flatAbove);
         };
         facets(0, 0.44f, paint * 0.9f);
         facets(-0.05f, 0.35f, paint * 1.1f);
         facets(-0.1f, 0.23f, glm::mix(paint, white, 0.45f));
       }},
      {"broken_blade",
       [](Pile& pile, vec3 paint) {
         Clay& blade = pile.piece();
         blade.block({0, -0.02f, 0}, {0.16f, 0.3f, 0.045f}, 0.03f).painted(paint);
         blade.block({0.06f, 0.32f, 0}, {0.26f, 0.13f, 0.2f}, 0)
             .cutting()
             .melting(0)
             .turnedBy(turned(0, 0, 35));
         Clay& tip = pile.piece();
         tip.ball({0.42f, 0.08f, 0}, {0.15f, 0.36f, 0.045f}).painted(paint).turnedBy(turned(0, 0, -20));
         tip.block({0.36f, -0.12f, 0}, {0.4f, 0.2f, 0.2f}, 0).cutting().melting(0).turnedBy(turned(0, 0, 30));
         pile.limb({-0.25f, -0.3f, 0}, {0.25f, -0.3f, 0}, 0.06f, 0.055f, gold);
         pile.limb({0, -0.34f, 0}, {0, -0.56f, 0}, 0.055f, 0.05f, wood);
       }},
      {"comet",
       [](Pile& pile, vec3 paint) {
         Clay& tail = pile.piece();
         tail.ball({-0.14f, -0.14f, 0}, vec3(0.32f)).painted(paint);
         tail.limb({-0.02f, -0.02f, 0}, {0.5f, 0.5f, 0}, 0.27f, 0.02f).painted(paint).melting(0.06f);
         tail.limb({-0.16f, 0.08f, 0}, {0.14f, 0.5f, 0}, 0.14f, 0.02f).painted(paint).melting(0.05f);
         tail.limb({0.08f, -0.16f, 0}, {0.5f, 0.14f, 0}, 0.14f, 0.02f).painted(paint).melting(0.05f);
         pile.ball({-0.18f, -0.18f, -0.2f}, vec3(0.2f, 0.2f, 0.16f), glm::mix(paint, hex(0xfff3b0), 0.75f));
       }},
      {"blast",
       [](Pile& pile, vec3 paint) {
         burst(pile, hex(0xf0793a));
         pile.ball({0, 0, 0}, vec3(0.3f), paint * 0.62f);
       }},
      {"ram",
       [](Pile& pile, vec3 paint) {
         pile.ball({0, -0.08f, 0}, {0.23f, 0.36f, 0.24f}, paint);
         for (float side : {-1.f, 1.f}) {
           pile.ring({side * 0.3f, 0.08f, 0}, 0.17f, 0.09f, paper * 0.9f).turnedBy(turned(90, 0, 0));
           pile.ball({side * 0.1f, 0.02f, -0.22f}, vec3(0.045f), dark);
         }
       }},
      {"tackle",
       [](Pile& pile, vec3 paint) {
         burst(pile, gold);
         pile.ball({0, -0.03f, 0}, vec3(0.26f), paint);
         for (float side : {-1.f, 1.f}) {
           pile.limb({side * 0.16f, 0.16f, 0}, {side * 0.24f, 0.36f, 0}, 0.07f, 0.015f, paint);
           pile.limb({side * 0.16f, 0.08f, -0.22f}, {side * 0.05f, 0.02f, -0.25f}, 0.025f, 0.025f, dark);
         }
       }},
      {"skull",
       [](Pile& pile, vec3 paint) {
         pile.ball({0, 0.08f, 0}, {0.34f, 0.32f, 0.3f}, paint);
         pile.block({0, -0.25f, -0.04f}, {0.19f, 0.13f, 0.17f}, paint, 0.06f);
         for (float side : {-1.f, 1.f}) pile.ball({side * 0.13f, 0.04f, -0.24f}, {0.085f, 0.1f, 0.08f}, dark);
       }},
      {"bone",
       [](Pile& pile, vec3 paint) {
         pile.limb({-0.3f, -0.3f, 0}, {0.3f, 0.3f, 0}, 0.08f, 0.08f, paint);
         for (float end : {-1.f, 1.f}) {
           pile.ball({end * 0.4f, end * 0.28f, 0}, vec3(0.12f), paint);
           pile.ball({end * 0.28f, end * 0.4f, 0}, vec3(0.12f), paint);
         }
       }},
      {"trap",
       [](Pile& pile, vec3 paint) {
         pile.ring({0, 0, 0}, 0.38f, 0.055f, paint).turnedBy(turned(62, 0, 0));
         for (int i = 0; i < 8; ++i) {
           float around = 0.7854f * float(i);
           vec3 at(std::sin(around) * 0.38f, std::cos(around) * 0.18f, 0);
           pile.limb(at, at + vec3(0, 0.2f, 0), 0.05f, 0.008f, paint);
         }
       }},
      {"letter",
       [](Pile& pile, vec3 paint) {
         pile.block({0, 0, 0}, {0.45f, 0.3f, 0.04f}, paper, 0.03f);
         for (float side : {-1.f, 1.f})
           pile.limb({side * 0.4f, 0.25f, -0.04f}, {0, -0.04f, -0.04f}, 0.02f, 0.02f, hex(0xc9a878));
         pile.ball({0, -0.05f, -0.06f}, {0.1f, 0.1f, 0.04f}, paint);
       }},
      {"hammer",
       [](Pile& pile, vec3 paint) {
         pile.limb({-0.3f, -0.45f, 0}, {0.12f, 0.18f, 0}, 0.055f, 0.055f, wood);
         pile.block({0.17f, 0.25f, 0}, {0.3f, 0.15f, 0.15f}, paint, 0.05f).turnedBy(turned(0, 0, -34));
       }},
      {"anvil",
       [](Pile& pile, vec3 paint) {
         pile.block({0, 0.14f, 0}, {0.4f, 0.13f, 0.18f}, paint, 0.05f);
         pile.limb({-0.34f, 0.16f, 0}, {-0.6f, 0.2f, 0}, 0.11f, 0.02f, paint);
         pile.limb({0, 0.05f, 0}, {0, -0.2f, 0}, 0.15f, 0.2f, paint * 0.9f);
         pile.block({0, -0.32f, 0}, {0.3f, 0.08f, 0.2f}, paint, 0.04f);
       }},
      {"bag", sack},
      {"open_sack",
       [](Pile& pile, vec3 paint) {
         pile.limb({0, -0.2f, 0}, {0, 0.04f, 0}, 0.38f, 0.32f, hex(0xd8b98a));
         pile.ring({0, 0.16f, 0}, 0.3f, 0.07f, hex(0xc9a070));
         for (int i = 0; i < 7; ++i) {
           float around = 1.0472f * float(i), out = i == 6 ? 0 : 0.19f;
           vec3 at(std::sin(around) * out, i == 6 ? 0.36f : 0.26f, std::cos(around) * out);
           pile.ball(at, vec3(0.12f), paint * (i % 2 ? 1.08f : 0.94f));
         }
       }},
      {"cup",
       [](Pile& pile, vec3 paint) {
         pile.limb({0, 0.05f, 0}, {0, 0.28f, 0}, 0.2f, 0.29f, paint);
         pile.limb({0, -0.12f, 0}, {0, -0.3f, 0}, 0.055f, 0.055f, paint);
         pile.disc({0, -0.38f, 0}, 0.22f, 0.06f, paint * 0.9f);
         for (float side : {-1.f, 1.f})
           pile.ring({side * 0.31f, 0.2f, 0}, 0.13f, 0.035f, paint).turnedBy(turned(90, 0, 0));
       }},
      {"people",
       [](Pile& pile, vec3 paint) {
         for (float side : {-1.f, 1.f}) {
           pile.ball({side * 0.22f, 0.16f, 0}, vec3(0.19f), hex(0xffd2ac));
           pile.limb({side * 0.22f, -0.12f, 0}, {side * 0.22f, -0.3f, 0}, 0.18f, 0.22f,
                     side < 0 ? paint : paint * 0.85f);
         }
       }},
      {"house",
       [](Pile& pile, vec3 paint) {
         pile.block({0, -0.15f, 0}, {0.32f, 0.26f, 0.28f}, hex(0xf6e7cd), 0.03f);
         for (float side : {-1.f, 1.f})
           pile.block({side * 0.2f, 0.27f, 0}, {0.31f, 0.06f, 0.36f}, paint, 0.05f)
               .turnedBy(turned(0, 0, -side * 42));
         pile.block({0, -0.24f, -0.29f}, {0.1f, 0.17f, 0.03f}, wood, 0.02f);
       }},
      {"tower",
       [](Pile& pile, vec3 paint) {
         pile.limb({0, -0.3f, 0}, {0, 0.06f, 0}, 0.2f, 0.18f, hex(0xf6e7cd));
         pile.ring({0, 0.12f, 0}, 0.2f, 0.06f, wood);
         pile.limb({0, 0.2f, 0}, {0, 0.72f, 0}, 0.26f, 0.03f, paint);
         pile.block({0, -0.36f, -0.2f}, {0.08f, 0.13f, 0.03f}, wood, 0.02f);
         pile.block({0, -0.08f, -0.18f}, {0.05f, 0.07f, 0.03f}, hex(0x6d4428), 0.02f);
       }},
      {"cave",
       [](Pile& pile, vec3 paint) {
         Clay& rocks = pile.piece();
         rocks.ball({0, 0, 0}, {0.34f, 0.36f, 0.28f}).painted(hex(0xa9a2b4));
         for (float side : {-1.f, 1.f})
           rocks.ball({side * 0.3f, -0.16f, 0}, {0.2f, 0.2f, 0.24f}).painted(hex(0xa9a2b4)).melting(0.06f);
         pile.ball({0, -0.14f, -0.24f}, {0.17f, 0.22f, 0.1f}, hex(0x2c2440));
         for (float side : {-1.f, 1.f})
           pile.limb({side * 0.33f, -0.36f, -0.22f}, {side * 0.38f, -0.12f, -0.24f}, 0.07f, 0.02f, paint);
       }},
      {"island",
       [](Pile& pile, vec3 paint) {
         pile.ball({0, -0.16f, 0}, {0.48f, 0.17f, 0.35f}, hex(0xeed9a0));
         pile.ball({0, -0.06f, 0}, {0.38f, 0.16f, 0.28f}, paint);
         pile.limb({0.02f, 0, 0}, {0.1f, 0.34f, 0}, 0.045f, 0.035f, wood);
         for (float side : {-1.f, 0.f, 1.f})
           pile.ball({0.1f + side * 0.15f, 0.4f - std::abs(side) * 0.05f, 0}, {0.17f, 0.07f, 0.12f}, leaf);
       }},
      {"plus",
       [](Pile& pile, vec3 paint) {
         pile.block({0, 0, 0}, {0.42f, 0.14f, 0.12f}, paint, 0.06f);
         pile.block({0, 0, 0}, {0.14f, 0.42f, 0.12f}, paint, 0.06f);
       }},
      {"up",
       [](Pile& pile, vec3 paint) {
         pile.block({0, -0.2f, 0}, {0.13f, 0.27f, 0.1f}, paint, 0.05f);
         Clay& tip = pile.piece();
         for (float side : {-1.f, 1.f})
           tip.limb({side * 0.3f, 0.08f, 0}, {0, 0.38f, 0}, 0.11f, 0.11f).painted(paint);
         tip.limb({-0.2f, 0.1f, 0}, {0.2f, 0.1f, 0}, 0.1f, 0.1f).painted(paint).melting(0.08f);
       }},
      {"target",
       [](Pile& pile, vec3 paint) {
         for (int i = 0; i < 3; ++i)
           pile.disc({0, 0, -0.03f * float(i)}, 0.44f - 0.15f * float(i), 0.04f, i % 2 ? white : paint)
               .turnedBy(turned(90, 0, 0));
       }},
  };
  return all;
}

}  // namespace

Surface thing(const std::string& name, vec3 paint) {
  auto maker = makers().find(name);
  if (maker == makers().end()) throw std::runtime_error("no thing is called " + name);
  Pile pile(0.055f);
  maker->second(pile, paint);
  return partOf(name, pile.pieces()).surface;
}

}  // namespace art
