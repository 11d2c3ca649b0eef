// Pictures of the shop and of the wishing draws.
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

using Draw = std::function<void(Picture&)>;
constexpr float fullTurn = 6.28319f;
constexpr uint32_t gold = 0xf7cb57, cream = 0xfdf3dc, pink = 0xf08fb0;

void sprite(Content& content, const std::string& address, int width, int height, Draw draw) {
  content.add(address, "sprite", ".png", [=] {
    Picture picture(width, height);
    draw(picture);
    return picture.png();
  });
}

void clayThing(Content& content, const std::string& address, int size, const char* name, uint32_t color) {
  sprite(content, address, size, size, [=](Picture& picture) {
    picture.clay(thing(name, hex(color)), turned(-14, 24, 0), vec2(3), vec2(float(size) - 3));
  });
}

vec2 around(vec2 middle, float share, float radius) {
  return middle + vec2(std::sin(share * fullTurn), std::cos(share * fullTurn)) * radius;
}

void star(Picture& picture, vec2 middle, int points, float outer, float inner, vec4 color) {
  std::vector<vec2> corners;
  for (int i = 0; i < 2 * points; ++i)
    corners.push_back(around(middle, float(i) / float(2 * points), i % 2 ? inner : outer));
  picture.polygon(corners, color);
}

/// A sky of two colours with stars in it; the same stars for the same colours. It is large enough that they
/// stay round on an upright screen.
void sky(Content& content, const std::string& name, uint32_t high, uint32_t low, int stars) {
  sprite(content, "Background/" + name, 1068, 600, [=](Picture& picture) {
    picture.box({-2, -2}, {1070, 602}, 0, solid(high), solid(low));
    uint32_t dice = high;
    auto roll = [&](int sides) {
      dice = dice * 1664525 + 1013904223;
      return float((dice >> 8) % uint32_t(sides));
    };
    for (int i = 0; i < stars; ++i) {
      vec2 place = 2.f * vec2(roll(534), roll(300));
      vec4 light = solid(cream, 0.2f + roll(50) / 100);
      if (i % 9 == 0)
        star(picture, place, 4, 6 + 2 * roll(3), 1.8f, light);
      else
        picture.disc(place, 1.2f + roll(6) / 5, light, light);
    }
  });
}

void addBackgrounds(Content& content) {
  content.alias("Background/bg_attendance", "UI/Box/Screen");
  sky(content, "superValue", 0x4a2848, 0x94513e, 40);
  sky(content, "shop_drawpackage", 0x3b2f6e, 0x9a5596, 90);
  sky(content, "vipBg", 0x2a2550, 0x80603c, 60);
  sky(content, "wishing_1", 0x171c40, 0x4f4390, 170);
  sky(content, "wishing_2", 0x122544, 0x3c5a94, 170);
  sky(content, "wishing_3", 0x0a0c22, 0x2b2460, 220);
  sky(content, "exchange_Bg", 0x1f1a3e, 0x6c4478, 120);
  content.alias("background/BG_Astrology", "Background/wishing_1");
}

Surface crown() {
  Pile pile(0.02f);
  pile.disc({0, 0, 0}, 0.5f, 0.15f, hex(gold));
  pile.ring({0, -0.14f, 0}, 0.5f, 0.07f, hex(cream));
  pile.ball({0, 0.15f, 0}, {0.4f, 0.3f, 0.4f}, hex(0xc9484f));
  for (int i = 0; i < 6; ++i) {
    vec2 out = around(vec2(0), float(i) / 6, 1);
    pile.limb({out.x * 0.42f, 0.1f, out.y * 0.42f}, {out.x * 0.56f, 0.52f, out.y * 0.56f}, 0.13f, 0.035f,
              hex(gold));
    pile.ball({out.x * 0.57f, 0.57f, out.y * 0.57f}, vec3(0.07f), hex(cream));
    pile.ball({out.x * 0.5f, 0.04f, out.y * 0.5f}, vec3(0.075f), hex(i % 2 ? 0x55a9e0 : pink));
  }
  Surface all;
  for (const Clay& piece : pile.pieces()) all.add(surfaceOf(piece));
  return all;
}

void addThings(Content& content) {
  clayThing(content, "Icon/100000", 192, "chest", 0xe05c5c);
  clayThing(content, "Background/gift_daily", 160, "bag", 0x6fbf73);
  clayThing(content, "Background/gift_week", 160, "chest", 0x55a9e0);
  clayThing(content, "Background/gift_month", 160, "chest", 0x9a6fc0);
  clayThing(content, "Background/gift_once", 160, "star", gold);
  clayThing(content, "Background/gift_feast", 160, "cup", gold);
  clayThing(content, "UI/Picture/tickets", 256, "ticket", pink);
  clayThing(content, "UI/Picture/coins", 256, "coin", gold);
  clayThing(content, "Icon/11702", 96, "ticket", gold);
  sprite(content, "UI/Picture/crown", 256, 256, [](Picture& picture) {
    picture.clay(crown(), seen(0, 14), vec2(4), vec2(252));
  });
  sprite(content, "Icon/money", 64, 64, [](Picture& picture) {
    picture.box({3, 15}, {61, 49}, 6, solid(0x9ad486), solid(0x63b35a), 3, solid(0x3f7a46));
    picture.disc({32, 32}, 10, solid(cream), solid(cream), 2, solid(0x3f7a46));
  });
  content.alias("Background/gift_vip", "UI/Picture/crown");
  content.alias("Background/gift_clothes", "Icon/7013");
  content.alias("PlayerIcon/6", "Icon/11601");
  content.alias("Icon/61002", "Icon/gems_1");
  content.alias("Icon/61007", "Icon/gems_2");
  content.alias("Icon/61005", "Icon/gems_3");
  content.alias("audio/bgm07", "Audio/happy");
}

void addShopWidgets(Content& content) {
  sprite(content, "UI/Picture/seal", 128, 128, [](Picture& picture) {
    star(picture, vec2(64), 14, 63, 53, solid(0xe25c52));
    picture.disc(vec2(64), 48, vec4(0), vec4(0), 2, solid(cream, 0.7f));
  });
  sprite(content, "UI/Picture/rays", 512, 512, [](Picture& picture) {
    for (float reach = 40; reach < 256; reach += 6)
      for (int i = 0; i < 12; ++i)
        picture.polygon(
            {vec2(256), around(vec2(256), float(i) / 12, reach),
             around(vec2(256), (float(i) + 0.45f) / 12, reach)},
            solid(0xffffff, 0.035f));
  });
  const uint32_t tints[] = {0x4d5f84, 0x4f8a66, 0x4479ad, 0x7a5aa8, 0xb07f3c, 0xa85058};
  for (int i = 0; i < 6; ++i) {
    Picture picture(64, 64);
    vec3 tint = hex(tints[i]);
    picture.box({1, 1}, {63, 63}, 14, vec4(tint * 0.9f, 1), vec4(glm::mix(tint, hex(0x1c2433), 0.6f), 1), 2,
                vec4(tint * 1.25f, 1));
    content.addBox("UI/Picture/offer_" + std::to_string(i), picture.png(), 16);
  }
}

void addWishingWidgets(Content& content) {
  sprite(content, "UI/Picture/circle", 384, 384, [](Picture& picture) {
    const vec2 middle(192);
    const vec4 white = solid(0xffffff);
    for (float radius : {188.f, 160.f, 60.f}) picture.disc(middle, radius, vec4(0), vec4(0), 2.5f, white);
    for (int i = 0; i < 8; ++i)
      picture.line(around(middle, float(i) / 8, 158), around(middle, float(i + 3) / 8, 158), 2, white);
    for (int i = 0; i < 24; ++i)
      star(picture, around(middle, float(i) / 24, 173), 4, i % 2 ? 5 : 10, 2.5f, white);
  });
  sprite(content, "UI/Picture/spark", 192, 192, [](Picture& picture) {
    star(picture, vec2(96), 8, 48, 14, solid(0xffffff, 0.7f));
    star(picture, vec2(96), 4, 94, 15, solid(0xffffff));
  });
  sprite(content, "UI/Picture/card_back", 170, 230, [](Picture& picture) {
    picture.box({1, 1}, {169, 229}, 14, solid(0x5a4aa0), solid(0x2b2460), 4, solid(gold));
    picture.box({13, 13}, {157, 217}, 8, vec4(0), vec4(0), 1.5f, solid(gold, 0.6f));
    picture.disc({85, 115}, 48, vec4(0), vec4(0), 2, solid(gold));
    star(picture, {85, 115}, 4, 66, 14, solid(gold));
  });
}

}  // namespace

void addShops(Content& content) {
  addBackgrounds(content);
  addThings(content);
  addShopWidgets(content);
  addWishingWidgets(content);
}

}  // namespace art
