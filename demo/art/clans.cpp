// Emblems, titles and buildings of clans.
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

constexpr uint32_t cream = 0xfdf3dc, gold = 0xf4c95d;

// Only onDisc reads ground, so titles and chests, which go straight to lay, pass 0 for it.
struct Sign {
  const char* thing;
  uint32_t color, ground;
};

/// Tables name their pictures below "Icon/"; clan screens ask for them in a folder of their own.
void add(Content& content, const std::string& name, int size, std::function<void(Picture&)> draw) {
  // Size and draw are captured by copy, so the callback holds no reference into this call.
  content.add("Icon/" + name, "sprite", ".png", [size, draw] {
    Picture picture(size, size);
    draw(picture);
    return picture.png();
  });
  content.alias("Clan/Sprite/" + name, "Icon/" + name);
}

// Edge is the margin in pixels on each side, so a larger value makes a smaller thing.
void lay(Picture& picture, const Sign& sign, float edge) {
  picture.clay(thing(sign.thing, hex(sign.color)), turned(-14, 24, 0), vec2(edge),
               vec2(float(picture.width()) - edge));
}

// Everything scales with the picture: at 128 pixels half is 64 and the margin 26.88, which leaves
// the thing a square of about 74.
void onDisc(Picture& picture, const Sign& sign) {
  float half = float(picture.width()) / 2;
  // A channel above 0.8 would pass 1 when multiplied by 1.25, hence the cap.
  picture.disc(vec2(half), half * 0.92f, vec4(glm::min(hex(sign.ground) * 1.25f, vec3(1)), 1),
               vec4(hex(sign.ground) * 0.75f, 1));
  lay(picture, sign, half * 0.42f);
}

void addEmblems(Content& content) {
  const Sign emblems[] = {
      {"wing", cream, 0x4a5d9c}, {"leaf", 0x8fd46a, 0x3f6b4a},  {"star", gold, 0x35507a},
      {"paw", cream, 0x8a5a3c},  {"flame", 0xf0793a, 0x5a3340}, {"cup", gold, 0x8c3a45}};
  int number = 0;
  // Numbers follow the place in the table, clan_1 to clan_6, so a new emblem belongs at the end if
  // the old names are to keep their pictures.
  for (const Sign& sign : emblems)
    add(content, "clan_" + std::to_string(++number), 128, [sign](Picture& picture) {
      onDisc(picture, sign);
    });

  number = 0;
  for (uint32_t color : {0x86c26au, 0xa87bd0u, gold})
    add(content, "clan_frame_" + std::to_string(++number), 128, [color](Picture& picture) {
      picture.disc({64, 64}, 62, vec4(0), vec4(0), 8, solid(color));
      picture.disc({64, 64}, 55, vec4(0), vec4(0), 2, solid(cream));
    });
}

/// Medals, stars and cups, and a gem for the highest.
void addTitles(Content& content) {
  const Sign titles[] = {
      {"medal", 0xa06a40, 0}, {"medal", 0x6fbf73, 0}, {"medal", 0x55a9e0, 0},
      {"star", 0xc98f52, 0},  {"star", 0xb9c7d3, 0},  {"star", gold, 0},
      {"cup", 0xb9c7d3, 0},   {"cup", gold, 0},       {"gem", 0xe05c5c, 0}};
  // Raised before use, so the names run from Title_1 to Title_9 in the order of the table.
  int rank = 0;
  for (const Sign& sign : titles)
    add(content, "Title_" + std::to_string(++rank), 96, [sign](Picture& picture) { lay(picture, sign, 3); });
}

void addBuildingSigns(Content& content) {
  const std::pair<const char*, Sign> buildings[] = {
      {"clan_hall", {"house", 0xe05c5c, 0x5b7fb0}},
      {"clan_hunting", {"paw", 0xe9c9a0, 0x4f8a5c}},
      {"clan_storehouse", {"chest", 0xa06a40, 0xc99a52}},
      {"clan_temple", {"crystal", 0xa8e4f5, 0x7a5fa8}}};
  // Before C++20 a lambda cannot capture a structured binding by name, so sign is copied into a
  // capture of its own.
  for (auto [name, sign] : buildings)
    add(content, name, 256, [sign = sign](Picture& picture) { onDisc(picture, sign); });

  // The first entry spells out std::pair to give the list its type; the others convert to it.
  for (auto [name, icon] :
       {std::pair{"Member", "function_201"},
        {"Coin", "2"},
        {"Wood", "9"},
        {"Stone", "10"},
        {"Iron", "11"},
        {"ClanBuild4", "clan_hunting"},
        {"ClanBuild5", "clan_storehouse"}})
    content.alias(std::string("Common/Sprite/icon_common_") + name, std::string("Icon/") + icon);
}

/// Of the hunt's ranking, the best last.
void addChests(Content& content) {
  // Raised after use: the chests become 41002 to 41005, the gold one last.
  int number = 41002;
  for (uint32_t color : {0xa06a40u, 0x55a9e0u, 0x9a6fc0u, gold})
    add(content, std::to_string(number++), 96, [color](Picture& picture) {
      lay(picture, {"chest", color, 0}, 3);
    });
}

}  // namespace

void addClans(Content& content) {
  addEmblems(content);
  addTitles(content);
  addBuildingSigns(content);
  addChests(content);
}

}  // namespace art
