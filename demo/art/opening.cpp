// What a new player sees first: the pictures of the story, the guide's hand, and the choices of a new hero.
#include <cmath>

#include "hero.h"
#include "monster.h"
#include "picture.h"
#include "world.h"

namespace art {
namespace {

constexpr uint32_t ink = 0x4a3226, glove = 0xfffaf0;

using Draw = std::function<void(Picture&)>;

void addPicture(Content& content, const std::string& address, int width, int height, Draw draw) {
  content.add(address, "sprite", ".png", [=] {
    Picture picture(width, height);
    draw(picture);
    return picture.png();
  });
}

Surface whole(const Model& model) {
  Surface all;
  for (const Part& part : model.parts) all.add(part.surface);
  return all;
}

Surface furball(uint32_t skin, uint32_t belly, bool crowned = false) {
  return whole(
      monster("", {.skin = hex(skin), .belly = hex(belly), .horn = hex(0xf3c65f), .crowned = crowned}));
}
Surface pip() { return whole(monster("", pipLook())); }
Surface plum() { return furball(0x8f6bb5, 0xf2d9c4); }

// The guide

/// Points upwards. Its outline is the same hand, a little thicker.
void hand(Picture& picture) {
  for (auto [color, more] : {std::pair{ink, 6.f}, {glove, 0.f}}) {
    vec4 paint = solid(color);
    picture.line({32, 96}, {34, 44}, 17 + more, paint);
    picture.line({49, 62}, {49, 40}, 16 + more, paint);
    picture.line({62, 58}, {62, 38}, 15 + more, paint);
    picture.line({74, 53}, {72, 34}, 14 + more, paint);
    picture.line({13, 52}, {32, 28}, 16 + more, paint);
    picture.line({42, 30}, {60, 30}, 34 + more, paint);
  }
  for (float x : {42.f, 56.f, 68.f}) picture.line({x, 62 - (x - 42) / 4}, {x, 48}, 2, solid(ink, 0.6f));
  picture.box({28, 2}, {74, 17}, 6, solid(0xffd872), solid(0xf2a93c), 3, solid(ink));
}

void arrow(Picture& picture) {
  picture.polygon({{28, 1}, {1, 36}, {15, 36}, {15, 63}, {41, 63}, {41, 36}, {55, 36}}, solid(ink));
  picture.polygon({{28, 7}, {8, 33}, {18, 33}, {18, 60}, {38, 60}, {38, 33}, {48, 33}}, solid(0xffc93c));
}

void addSigns(Content& content) {
  addPicture(content, "UI/Picture/hand", 88, 110, hand);
  addPicture(content, "UI/Picture/hint_arrow", 56, 64, arrow);
  addPicture(content, "UI/Picture/mentor", 96, 96, [](Picture& picture) {
    picture.clay(pip(), seen(14, 3), vec2(2), vec2(94));
  });
}

// The story. Its captions cover the lowest fifth, and tall screens show only the middle.

constexpr float wide = 800, high = 450;

void sky(Picture& picture, uint32_t top, uint32_t low, uint32_t sun, vec2 sunAt) {
  picture.box({0, 0}, {wide, high}, 0, solid(top), solid(low));
  for (int i = 0; i < 8; ++i) picture.disc(sunAt, 110 - 9 * float(i), solid(sun, 0.08f), solid(sun, 0.08f));
  picture.disc(sunAt, 34, solid(sun), solid(sun));
  for (vec2 cloud : {vec2(110, 370), vec2(330, 405), vec2(690, 350)})
    for (float x : {-30.f, 0.f, 34.f})
      picture.line(cloud + vec2(x - 22, x ? 0 : 12), cloud + vec2(x + 22, x ? 0 : 12), 26, solid(0xfffaf4));
}

void sea(Picture& picture, float level) {
  picture.box({0, 0}, {wide, level}, 0, solid(0x7cc7dc), solid(0x3f86b0));
  for (int i = 0; i < 26; ++i) {
    vec2 at(float(i * 137 % 800), float(i * 61 % int(level - 16)) + 6);
    picture.line(at, at + vec2(34, 0), 3, solid(0xffffff, 0.35f));
  }
}

void hill(Picture& picture, vec2 top, float radius, uint32_t color) {
  picture.disc(top - vec2(0, radius), radius, solid(color), vec4(hex(color) * 0.7f, 1));
}

void tree(Picture& picture, vec2 foot, float size) {
  picture.line(foot, foot + vec2(0, size), size * 0.2f, solid(0x8a5f3c));
  picture.disc(foot + vec2(0, size * 1.2f), size * 0.62f, solid(0x7fc06a), solid(0x4f8f4c));
  for (vec2 apple : {vec2(-0.3f, 1.1f), vec2(0.1f, 1.45f), vec2(0.3f, 1.05f)})
    picture.disc(foot + apple * size, size * 0.08f, solid(0xf0695c), solid(0xd0483c));
}

void tower(Picture& picture, vec2 foot, vec2 size) {
  picture.box(
      foot - vec2(size.x / 2, 0), foot + vec2(size.x / 2, size.y), 3, solid(0xf1e4cc), solid(0xc9b79a));
  vec2 eaves = foot + vec2(0, size.y);
  picture.polygon(
      {eaves - vec2(size.x * 0.65f, 0), eaves + vec2(size.x * 0.65f, 0), eaves + vec2(0, size.x)},
      solid(0xd0604a));
  picture.line(eaves - vec2(0, size.x * 0.4f), eaves - vec2(0, size.x * 0.6f), size.x * 0.22f, solid(ink));
}

void stand(Picture& picture, const Surface& who, vec2 foot, float size, float turn) {
  picture.line(
      foot - vec2(size * 0.25f, -6), foot + vec2(size * 0.25f, 6), size * 0.12f, solid(0x203020, 0.25f));
  picture.clay(who, seen(turn, 4), foot - vec2(size / 2, 0), foot + vec2(size / 2, size));
}

void island(Picture& picture, vec2 shore) {
  hill(picture, shore + vec2(-90, 44), 130, 0x8cc98a);
  hill(picture, shore + vec2(95, 40), 130, 0x8cc98a);
  tower(picture, shore + vec2(-30, 56), {30, 52});
  tower(picture, shore + vec2(32, 56), {30, 52});
  tower(picture, shore + vec2(0, 60), {40, 76});
  hill(picture, shore + vec2(0, 68), 170, 0x7fbf70);
  for (float x : {-130.f, -100.f, 108.f, 140.f}) tree(picture, shore + vec2(x, 22), 24);
  sea(picture, shore.y);
}

void voyage(Picture& picture) {
  sky(picture, 0x6a7fc0, 0xf9d2a8, 0xffe6a8, {620, 270});
  island(picture, {500, 205});
  picture.line({330, 140}, {330, 290}, 5, solid(0x8a5f3c));
  picture.polygon({{334, 286}, {334, 168}, {416, 174}}, solid(0xfdf3dc));
  picture.polygon({{326, 268}, {270, 170}, {326, 168}}, solid(0xf2a93c));
  picture.clay(pip(), seen(-35, 4), {366, 132}, {426, 192});
  picture.polygon({{248, 150}, {280, 112}, {410, 112}, {450, 154}}, solid(0x9a6a42));
  picture.line({250, 150}, {448, 153}, 7, solid(0xc79a63));
}

void meadow(Picture& picture) {
  sky(picture, 0x9ed3ee, 0xe9f6ee, 0xfff2b8, {640, 360});
  island(picture, {400, 190});
}

void kingOfTheHill(Picture& picture) {
  sky(picture, 0x55608f, 0xe0a48c, 0xffd8a0, {170, 300});
  hill(picture, {120, 170}, 330, 0x6b8f6a);
  hill(picture, {720, 180}, 330, 0x6b8f6a);
  hill(picture, {400, 210}, 380, 0x6fa860);
  stand(picture, furball(0x4f8f62, 0xe9dcb0, true), {400, 186}, 220, 8);
  stand(picture, plum(), {230, 130}, 104, -25);
  stand(picture, furball(0x7fa653, 0xeee6bd), {570, 126}, 104, 25);
}

void gate(Picture& picture) {
  sky(picture, 0x9ed3ee, 0xe9f6ee, 0xfff2b8, {690, 370});
  hill(picture, {640, 240}, 420, 0xa9d6b5);
  for (float x : {70.f, 160.f, 660.f, 745.f}) tree(picture, {x, 200}, 64);
  for (float left : {0.f, 500.f})
    picture.box({left, 140}, {left + 300, 235}, 0, solid(0xe2d3b8), solid(0xbba98c));
  picture.box({0, 0}, {wide, 160}, 0, solid(0x8cc98a), solid(0x5f9f58));
  picture.polygon({{330, 160}, {230, 0}, {570, 0}, {470, 160}}, solid(0xe0c898));
  picture.line({300, 318}, {500, 318}, 30, solid(0xd6c5a6));
  for (float x : {290.f, 510.f}) tower(picture, {x, 150}, {66, 190});
  stand(picture, plum(), {400, 134}, 168, 0);
}

void addStory(Content& content) {
  int number = 100;
  for (Draw draw : {voyage, meadow, kingOfTheHill, gate})
    addPicture(content, "DramaImg/" + std::to_string(number++), int(wide), int(high), draw);
}

// A new hero

void addChoice(Content& content, const std::string& name, std::function<std::vector<Part>()> parts) {
  // Faces and eyes are seen from closer, or all look the same.
  bool isHair = name.find("hair") != name.npos, isEye = name.starts_with("eye");
  vec2 low = isHair  ? vec2(4)
             : isEye ? vec2(-20, -32)
                     : vec2(-2, -13),
       high = isHair  ? vec2(124)
              : isEye ? vec2(180, 168)
                      : vec2(136, 125);
  addPicture(content, "Face/option_" + name, 128, 128, [=](Picture& picture) {
    Surface head;
    for (const Part& part : parts()) head.add(recolored(part, heroColors()).surface);
    if (isHair) head.add(recolored(heroBust(), heroColors()).surface);
    picture.clay(head, seen(14, 3), low, high);
    if (!isHair) picture.crop(vec2(6), vec2(122), 58);
  });
}

void addChoices(Content& content) {
  for (int style = 0; style < faces; ++style) {
    std::string number = std::to_string(style + 1);
    addChoice(content, "face_" + number, [=] {
      return std::vector{heroFace(style), heroEyes(0), heroHair(0, false)};
    });
    addChoice(content, "eye_" + number, [=] {
      return std::vector{heroFace(0), heroEyes(style), heroHair(0, false)};
    });
  }
  for (bool woman : {false, true})
    for (int style = 0; style < hairs; ++style)
      addChoice(content, (woman ? "f_hair_" : "m_hair_") + std::to_string(style + 1), [=] {
        return std::vector{heroFace(0), heroEyes(0), heroHair(style, woman)};
      });
  addPicture(content, "UI/Picture/swatch", 116, 64, [](Picture& picture) {
    picture.box({8, 8}, {108, 56}, 10, solid(0xffffff), solid(0xe4e4e4));
  });

  // The creation scene asks for these ahead of time.
  for (const char* name :
       {"ui/create", "background/create-hero-bg", "background/creat-bg", "background/bg-creat-2",
        "background/creat-bg-first", "Background/creat-bg-first"})
    content.alias(name, "Background/meadow");
  content.alias("background/bg-heroList", "Background/evening");
  for (const char* name :
       {"Effect/UI/ui-battle-012", "Effect/UI/ui_create_sex01", "Effect/UI/ui_create_sex02",
        "effect/ui-battle-012", "Effect/Skill/ui-battle-012"})
    content.alias(name, "Effect/level_up");
}

}  // namespace

void addOpening(Content& content) {
  addSigns(content);
  addStory(content);
  addChoices(content);
}

}  // namespace art
