// What a new player sees first: the pictures of the story, the guide's hand, and the choices of a new hero.
#include <cmath>

#include "building.h"
#include "hero.h"
#include "monster.h"
#include "scenery.h"
#include "world.h"

namespace art {
namespace {

// Strokes in ink are laid first and the paler colour over them, so what sticks out of the first
// layer becomes the outline.
constexpr uint32_t ink = 0x4a3226, glove = 0xfffaf0;

using Draw = std::function<void(Picture&)>;

// The picture is drawn inside the function given to content, which holds its own copies of the
// size and of draw. Nothing is painted while the addresses are being registered.
void addPicture(Content& content, const std::string& address, int width, int height, Draw draw) {
  content.add(address, "sprite", ".png", [=] {
    Picture picture(width, height);
    draw(picture);
    return picture.png();
  });
}

// Leaves isFriend at false, so these are built with the look of enemies; pip() takes its look from
// pipLook() instead.
Surface furball(uint32_t skin, uint32_t belly, bool crowned = false) {
  return whole(
      monster("", {.skin = hex(skin), .belly = hex(belly), .horn = hex(0xf3c65f), .crowned = crowned}));
}
Surface pip() { return whole(monster("", pipLook())); }
Surface plum() { return furball(0x8f6bb5, 0xf2d9c4); }
Surface moss() { return furball(0x7fa653, 0xeee6bd); }

// The guide

/// Points upwards. Its outline is the same hand, a little thicker.
void hand(Picture& picture) {
  // All strokes of one colour are finished before the next begins, so no ink line runs between the
  // fingers. Six more in width means three more on either side of a stroke, which is the rim that
  // stays visible.
  for (auto [color, more] : {std::pair{ink, 6.f}, {glove, 0.f}}) {
    vec4 paint = solid(color);
    picture.line({32, 96}, {34, 44}, 17 + more, paint);
    picture.line({49, 62}, {49, 40}, 16 + more, paint);
    picture.line({62, 58}, {62, 38}, 15 + more, paint);
    picture.line({74, 53}, {72, 34}, 14 + more, paint);
    picture.line({13, 52}, {32, 28}, 16 + more, paint);
    picture.line({42, 30}, {60, 30}, 34 + more, paint);
  }
  // The creases between the fingers start lower the further right they are: at x = 42 from 62, at
  // 56 from 58.5, at 68 from 55.5. All of them end at 48.
  for (float x : {42.f, 56.f, 68.f}) picture.line({x, 62 - (x - 42) / 4}, {x, 48}, 2, solid(ink, 0.6f));
  picture.box({28, 2}, {74, 17}, 6, solid(0xffd872), solid(0xf2a93c), 3, solid(ink));
}

void arrow(Picture& picture) {
  // The tip has the smallest y, and y grows upwards in a Picture, so the arrow points down. The
  // second polygon is the same shape drawn inwards and must come last, or the ink would hide it.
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

// The story. Its captions cover the lowest fifth of what a screen shows.

/// Pip, on his way over the sea.
std::string voyage() {
  Surface all = boat();
  // Pip becomes part of the boat's surface, at half his size, so a single call places and scales
  // both and they can't drift apart.
  all.add(whole(monster("", pipLook()), {-0.42f, 0.2f, -0.2f}, 0.5f));
  Scenery picture;
  picture.sky(evening, {930, 900}, 740);
  picture.sea(740, 0);
  picture.island(570);
  picture.stand(all, {510, 330}, 350, 200);
  return picture.png();
}

// The places are centres in model space, so the same function serves apples on a tree and apples
// in a heap.
Surface apples(std::initializer_list<vec3> places) {
  Pile pile(0.03f);
  for (vec3 at : places) pile.ball(at, vec3(0.1f), hex(0xe8483a));
  return partOf("apples", pile.pieces()).surface;
}

Surface appleTree() {
  Surface all = whole(tree(0));
  // These places are fitted to the crown of tree(0). If that tree changes its shape, they have to
  // move with it, or the apples hang in the air or vanish in the leaves.
  all.add(apples(
      {{-0.5f, 1.5f, 0.5f},
       {0.1f, 1.9f, 0.55f},
       {0.55f, 1.5f, 0.5f},
       {0, 1.3f, 0.7f},
       {-0.3f, 1.85f, 0.4f}}));
  return all;
}

std::string meadow() {
  const std::vector<Person> people = companions();
  Scenery picture;
  picture.sky(day, {170, 920}, 740);
  picture.sea(740);
  picture.island(490);
  picture.lawn(520);
  picture.clay(appleTree(), {350, 440}, vec2(350), 0);
  picture.clay(appleTree(), {860, 440}, vec2(350), 30);
  // Index 2 is dooki, the third entry of companions(), so changing the order of that list changes
  // who stands in the meadow.
  picture.stand(whole(personOf(people[2])), {480, 430}, 200, 15);
  picture.stand(plum(), {730, 425}, 140, -20);
  picture.clay(apples({{0, 0, 0}, {0.24f, 0, 0.1f}, {0.11f, 0.16f, 0}}), {620, 430}, vec2(44), 0);
  return picture.png();
}

std::string kingOfTheHill() {
  Scenery picture;
  picture.sky(evening, {190, 870}, 520);
  for (vec2 top : {vec2(120, 700), vec2(1080, 720)}) picture.hill(top, 420, 0x7cbf62);
  picture.lawn(540);
  // The crowned one comes first and the two smaller ones after him, with the heap last, going from
  // the back to the front.
  picture.stand(furball(0x4f8f62, 0xe9dcb0, true), {600, 500}, 350, 8);
  picture.stand(plum(), {430, 425}, 170, -25);
  picture.stand(moss(), {770, 425}, 170, 25);
  // Rows of five, four and one. Neighbours are 0.2 apart and the second row is shifted by 0.1, so
  // each of its apples sits above a gap.
  Surface heap = apples(
      {{-0.4f, 0, 0},
       {-0.2f, 0, 0.1f},
       {0, 0, 0.1f},
       {0.2f, 0, 0.1f},
       {0.4f, 0, 0},
       {-0.3f, 0.16f, 0},
       {-0.1f, 0.16f, 0},
       {0.1f, 0.16f, 0},
       {0.3f, 0.16f, 0},
       {0, 0.32f, 0}});
  picture.clay(heap, {600, 440}, {170, 90}, 0);
  return picture.png();
}

Surface gateway() {
  const vec3 stone = hex(0xd9cdb8), wood = hex(0x8f5f3c), roof = hex(0xd9734e);
  Pile pile(0.06f, 0.5f);
  // Both halves come from one description, mirrored by side. The foot already carries 1.5, so the
  // wall's centre ends up at 1.5 + 2.4 = 3.9 to the left and to the right, while the beam across
  // the middle is added once, after the loop.
  for (float side : {-1.f, 1.f}) {
    vec3 foot(side * 1.5f, 0, 0);
    pile.limb(foot, foot + vec3(0, 2.2f, 0), 0.5f, 0.46f, stone);
    pile.limb(foot + vec3(0, 2.5f, 0), foot + vec3(0, 3.6f, 0), 0.66f, 0.04f, roof);
    pile.block(foot + vec3(side * 2.4f, 0.5f, 0), {2.1f, 0.8f, 0.2f}, stone * 0.94f);
  }
  pile.block({0, 2.1f, 0}, {1.4f, 0.16f, 0.16f}, wood);
  return partOf("gate", pile.pieces()).surface;
}

std::string gate() {
  Scenery picture;
  picture.sky(day, {960, 880}, 500);
  for (vec2 top : {vec2(200, 690), vec2(1000, 710)}) picture.hill(top, 460, 0x8fce6c);
  picture.lawn(520);
  picture.path({600, 500}, 190);
  // The number serves twice, as the place across the picture and as the last argument, so the two
  // trees don't get the same value there.
  for (float side : {90.f, 1110.f}) picture.clay(appleTree(), {side, 500}, vec2(330), side);
  picture.clay(gateway(), {600, 440}, {1400, 430}, 0);
  picture.stand(plum(), {600, 425}, 220, 0);
  return picture.png();
}

void addStory(Content& content) {
  // The addresses follow the order of the list: voyage is DramaImg/100 and gate is DramaImg/103. A
  // picture put in between renumbers those after it.
  int number = 100;
  for (auto draw : {voyage, meadow, kingOfTheHill, gate})
    content.add("DramaImg/" + std::to_string(number++), "sprite", ".png", draw);
}

// A new hero

void addChoice(Content& content, const std::string& name, std::function<std::vector<Part>()> parts) {
  // Faces and eyes are seen from closer, or all look the same.
  bool isHair = name.find("hair") != name.npos, isEye = name.starts_with("eye");
  // The head is fitted into this rectangle, and what reaches beyond the 128 pixels of the picture
  // is cut off. Hair gets 120 and stays whole, faces get 138, and eyes get 200, which is the
  // closest view.
  vec2 low = isHair  ? vec2(4)
             : isEye ? vec2(-20, -32)
                     : vec2(-2, -13),
       high = isHair  ? vec2(124)
              : isEye ? vec2(180, 168)
                      : vec2(136, 125);
  addPicture(content, "Face/option_" + name, 128, 128, [=](Picture& picture) {
    Surface head;
    for (const Part& part : parts()) head.add(recolored(part, heroColors()).surface);
    // Only the hair choices get the bust below the head. It counts towards the fit, so the head
    // itself comes out smaller there.
    if (isHair) head.add(recolored(heroBust(), heroColors()).surface);
    picture.clay(head, seen(14, 3), low, high);
    // Has to follow clay, since crop only fades what is already drawn. The square is 116 wide and
    // its corners are rounded by 58, half of that, which makes it a circle.
    if (!isHair) picture.crop(vec2(6), vec2(122), 58);
  });
}

void addChoices(Content& content) {
  for (int style = 0; style < faces; ++style) {
    // Styles count from 0 in the code and from 1 in the addresses, so face_1 shows heroFace(0).
    std::string number = std::to_string(style + 1);
    addChoice(content, "face_" + number, [=] {
      return std::vector{heroFace(style), heroEyes(0), heroHair(0, false)};
    });
    // Only the eyes vary here; face and hair stay at style 0, so that the choices can be compared.
    // The hair choices below do the same with face and eyes.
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
