// Pictures of the mailbox, the friends and the activities.
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

constexpr uint32_t cream = 0xfdf3dc, brown = 0x6b4a35, gold = 0xf4c95d;
constexpr uint32_t chestColors[] = {0xa06a40, 0xb9c7d3, 0xf7cb57, 0x9a6fc0};

using Draw = std::function<void(Picture&)>;

void picture(Content& content, const std::string& address, int width, int height, Draw draw) {
  content.add(address, "sprite", ".png", [=] {
    Picture picture(width, height);
    draw(picture);
    return picture.png();
  });
}

void put(Picture& picture, const char* name, uint32_t color, vec2 low, vec2 high) {
  picture.clay(thing(name, hex(color)), turned(-14, 24, 0), low, high);
}

void envelope(Picture& picture, bool isOpen) {
  vec4 paper = solid(isOpen ? 0xcfc6b0 : cream), edge = solid(brown);
  if (isOpen) picture.polygon({{9, 46}, {71, 46}, {40, 72}}, solid(0xa89f8a));
  picture.box({8, 12}, {72, isOpen ? 48 : 58}, 5, paper, paper, 2, edge);
  float top = isOpen ? 45 : 55;
  picture.line({11, top}, {40, top - 22}, 2, edge);
  picture.line({69, top}, {40, top - 22}, 2, edge);
  if (!isOpen) picture.disc({40, 34}, 7, solid(0xf0695c), solid(0xd04a40));
}

/// Unread and read, the same with gifts, and emptied.
void addMails(Content& content) {
  for (int flag = 0; flag < 5; ++flag)
    picture(content, "UI/Picture/mail_" + std::to_string(flag), 80, 80, [flag](Picture& picture) {
      envelope(picture, flag != 0 && flag != 2);
      if (flag == 2 || flag == 3) put(picture, "chest", 0xe05c5c, {42, 1}, {79, 38});
      if (flag != 4) return;
      picture.line({48, 18}, {57, 8}, 7, solid(0x5fae57));
      picture.line({57, 8}, {74, 30}, 7, solid(0x5fae57));
    });
}

void openChest(Picture& picture, uint32_t color) {
  vec4 light(hex(color), 1), dark(hex(color) * 0.6f, 1), edge = solid(0x3a2c26);
  picture.box({36, 92}, {156, 164}, 24, dark, dark, 4, edge);
  picture.box({48, 84}, {144, 150}, 14, solid(0x2a2030), solid(0x2a2030));
  picture.box({28, 24}, {164, 100}, 10, light, dark, 4, edge);
  for (float x : {46.f, 132.f}) picture.box({x, 26}, {x + 14, 98}, 2, solid(gold), solid(0xd99a35));
  picture.box({84, 70}, {108, 98}, 5, solid(gold), solid(0xd99a35), 2, edge);
}

void addChests(Content& content) {
  for (size_t i = 0; i < std::size(chestColors); ++i) {
    uint32_t color = chestColors[i];
    std::string address = "UI/Picture/mystery_chest_" + std::to_string(i + 1);
    picture(content, address, 192, 192, [color](Picture& picture) {
      put(picture, "chest", color, vec2(8), vec2(184));
    });
    picture(content, address + "_open", 192, 192, [color](Picture& picture) { openChest(picture, color); });
  }
}

/// A day that has gone by without its gift.
void addMissedDay(Content& content) {
  Picture face(48, 48);
  face.box(vec2(0), vec2(48), 12, solid(0x2b3348), solid(0x262d41), 3, solid(0x48506a));
  content.addBox("UI/Picture/plate_missed", face.png(), 16);
}

void addTitles(Content& content) {
  struct Title {
    const char *name, *middle, *beside;
    uint32_t color, besideColor;
  };
  for (Title title :
       {Title{"AD_daily_attendance", "scroll", "coin", 0xe05c5c, gold},
        {"AD_chest", "chest", "key", 0x9a6fc0, gold},
        {"AD_wishing", "star", "crystal", gold, 0xa8e4f5}})
    picture(content, std::string("Background/") + title.name, 150, 72, [title](Picture& picture) {
      put(picture, title.beside, title.besideColor, {2, 4}, {46, 48});
      put(picture, title.beside, title.besideColor, {104, 4}, {148, 48});
      put(picture, title.middle, title.color, {41, 2}, {109, 70});
    });
}

/// Four faces in two rows, as "emoji.txt" lists them: glad, sad, amazed, calm.
void addEmoji(Content& content) {
  picture(content, "UI/Picture/emoji", 128, 128, [](Picture& picture) {
    const vec4 ink = solid(brown);
    const float bends[] = {-7, 7, 0, 0};
    for (int i = 0; i < 4; ++i) {
      vec2 at(32 + 64 * (i % 2), 32 + 64 * (i / 2)), mouth = at + vec2(0, i == 1 ? -15 : -9);
      picture.disc(at, 30, solid(0xffe070), solid(0xf2b53c), 2, ink);
      for (float side : {-1.f, 1.f}) {
        picture.disc(at + vec2(10 * side, 8), 4, ink, ink);
        if (i != 2) picture.line(mouth + vec2(13 * side, 0), mouth + vec2(0, bends[i]), 4, ink);
      }
      if (i == 2) picture.disc(mouth - vec2(0, 3), 8, ink, ink);
    }
  });
}

}  // namespace

void addSocial(Content& content) {
  addMails(content);
  addChests(content);
  addMissedDay(content);
  addTitles(content);
  addEmoji(content);
  // Requests of friends tell men from women by these numbers.
  content.alias("PlayerIcon/1", "Icon/avatar_1");
  content.alias("PlayerIcon/2", "Icon/avatar_2");
  content.alias("PlayerIcon/3", "Icon/avatar_3");
  content.alias("PlayerIcon/8", "Icon/avatar_4");
  content.alias("PlayerIcon/frames1", "Icon/frame_1");
}

}  // namespace art
