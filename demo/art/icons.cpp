// Icons of items, equipment, skills, attributes and screens.
#include "hero.h"
#include "picture.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

struct Sign {
  const char* name;
  const char* thing;
  uint32_t color;
};

constexpr uint32_t red = 0xe05c5c, green = 0x6fbf73, blue = 0x55a9e0, yellow = 0xf7cb57, purple = 0x9a6fc0,
                   orange = 0xf0793a, steel = 0xb9c7d3, brown = 0xa06a40, white = 0xfff6e4, pink = 0xf08fb0,
                   teal = 0x4fb3a8, gray = 0x8d97a3, ice = 0xa8e4f5;

// What lies in a bag: seen alone, the cell behind it shows its quality.
constexpr Sign items[] = {
    {"1", "gem", pink},
    {"2", "coin", yellow},
    {"3", "medal", yellow},
    {"4", "medal", blue},
    {"5", "heart", pink},
    {"6", "skull", white},
    {"8", "bolt", green},
    {"9", "log", brown},
    {"10", "stone", 0xb5afa8},
    {"11", "ingot", steel},
    {"12", "swords", steel},
    {"14", "star", yellow},
    {"15", "tower_medal", purple},
    {"16", "heart", red},
    {"11111", "coin", teal},
    {"11112", "ticket", pink},
    {"11113", "card", blue},
    {"11114", "card", purple},
    {"11115", "crystal", ice},
    {"11001", "clover", green},
    {"11101", "whetstone", 0x9fb0bd},
    {"11102", "whetstone", 0xe3c766},
    {"11103", "gear", 0xb58a5a},
    {"11104", "gear", steel},
    {"11105", "crystal", white},
    {"11201", "key", steel},
    {"11202", "trap", yellow},
    {"11203", "letter", red},
    {"11301", "drop", red},
    {"11302", "cut_stone", red},
    {"11303", "gem", red},
    {"11311", "drop", green},
    {"11312", "cut_stone", green},
    {"11313", "gem", green},
    {"11321", "drop", blue},
    {"11322", "cut_stone", blue},
    {"11323", "gem", blue},
    {"11331", "drop", yellow},
    {"11332", "cut_stone", yellow},
    {"11333", "gem", yellow},
    {"11401", "hourglass", white},
    {"11402", "hourglass", blue},
    {"11403", "hourglass", purple},
    {"11501", "scroll", green},
    {"11502", "scroll", blue},
    {"11503", "scroll", purple},
    {"11511", "book", brown},
    {"11601", "chest", brown},
    {"11602", "chest", blue},
    {"11603", "chest", purple},
    {"11701", "ticket", purple},
    {"11801", "key", 0xb5764a},
    {"11811", "map", red},
    {"11812", "map", blue},
    {"11813", "map", green},
    {"11901", "broken_blade", steel},
    {"gems_1", "gem", pink},
    {"gems_2", "bag", pink},
    {"gems_3", "chest", pink},
    {"gems_4", "open_sack", pink},
    {"month_card", "card", yellow},
};

// Signs on a plate of their own.
constexpr Sign skills[] = {
    {"skill_1001", "sword", steel},   {"skill_1002", "swords", green},  {"skill_1003", "flame", orange},
    {"skill_1004", "shield", blue},   {"skill_1006", "arrow", green},   {"skill_1008", "star", yellow},
    {"skill_1020", "sword", red},     {"skill_1021", "drop", purple},   {"skill_1022", "ram", brown},
    {"skill_1023", "swirl", ice},     {"skill_2011", "hammer", steel},  {"skill_2012", "horn", orange},
    {"skill_2021", "fist", red},      {"skill_2022", "swords", red},    {"skill_2031", "horn", blue},
    {"skill_2032", "shield", brown},  {"skill_2041", "sword", purple},  {"skill_2042", "eye", gray},
    {"skill_2051", "swords", yellow}, {"skill_2052", "bag", yellow},    {"skill_2061", "star", steel},
    {"skill_2062", "sword", green},   {"skill_2071", "comet", orange},  {"skill_2072", "flame", red},
    {"skill_2073", "flame", red},     {"skill_2081", "crystal", ice},   {"skill_2082", "bolt", yellow},
    {"skill_2091", "heart", purple},  {"skill_2092", "skull", white},   {"skill_2101", "boot", orange},
    {"skill_2102", "shield", steel},  {"skill_2111", "shield", yellow}, {"skill_2112", "heart", yellow},
    {"skill_2121", "wing", red},      {"skill_2122", "flame", purple},  {"skill_2161", "target", red},
    {"skill_2162", "eye", green},     {"skill_2171", "arrow", yellow},  {"skill_2172", "bow", brown},
    {"skill_2181", "trap", brown},    {"skill_2182", "trap", steel},    {"skill_2221", "plus", green},
    {"skill_2222", "star", white},    {"skill_2231", "hammer", yellow}, {"skill_2232", "drop", ice},
    {"skill_2241", "wing", white},    {"skill_2242", "heart", green},   {"skill_2591", "arrow", steel},
    {"skill_2592", "shield", red},    {"skill_2611", "drop", 0x4b4560}, {"skill_2612", "flask", 0x4b4560},
    {"skill_2641", "blast", gray},    {"skill_2642", "horn", yellow},   {"skill_2671", "swirl", teal},
    {"skill_2672", "leaf", green},    {"skill_3001", "tackle", purple}, {"skill_3002", "paw", red},
    {"skill_3003", "drop", green},    {"skill_3004", "heart", pink},    {"skill_3005", "boot", brown},
    {"skill_3006", "horn", red},      {"skill_3101", "flame", orange},  {"skill_3102", "drop", blue},
    {"skill_3103", "leaf", green},    {"skill_4001", "sword", yellow},  {"skill_4002", "swords", yellow},
    {"skill_4003", "wand", yellow},   {"skill_4004", "shield", yellow}, {"skill_4005", "bow", yellow},
    {"skill_4006", "orb", yellow},    {"skill_2019", "sword", orange},  {"skill_2049", "swords", purple},
    {"skill_2079", "star", orange},   {"skill_2109", "shield", purple}, {"skill_2169", "arrow", orange},
    {"skill_2229", "swirl", yellow},  {"buff_501", "up", red},          {"buff_502", "shield", blue},
    {"buff_503", "fist", gray},       {"buff_504", "horn", red},        {"buff_505", "eye", gray},
    {"buff_506", "hourglass", blue},  {"buff_507", "drop", green},      {"buff_508", "flame", orange},
    {"buff_509", "snow", ice},        {"buff_510", "star", yellow},
};

constexpr Sign screens[] = {
    {"function_1", "shield", steel},   {"function_2", "anvil", gray},
    {"function_3", "star", purple},    {"function_4", "swords", steel},
    {"function_5", "bag", brown},      {"function_6", "island", green},
    {"function_7", "letter", red},     {"function_8", "people", blue},
    {"function_9", "scroll", red},     {"function_10", "coin", yellow},
    {"function_11", "cup", yellow},    {"function_12", "gear", steel},
    {"function_13", "chest", red},     {"function_20", "orb", purple},
    {"function_21", "card", purple},   {"function_22", "heart", purple},
    {"function_23", "eye", purple},    {"function_24", "up", green},
    {"function_25", "hammer", steel},  {"function_26", "gear", yellow},
    {"function_27", "sword", steel},   {"function_28", "book", red},
    {"function_29", "fist", orange},   {"function_30", "bag", green},
    {"function_31", "house", purple},  {"function_32", "cup", steel},
    {"function_33", "gem", green},     {"function_34", "scroll", green},
    {"function_35", "scroll", blue},   {"function_36", "anvil", blue},
    {"function_37", "gem", purple},    {"function_38", "flask", green},
    {"function_39", "hourglass", red}, {"function_40", "hourglass", blue},
    {"function_100", "house", yellow}, {"function_101", "tower", red},
    {"function_102", "cave", purple},  {"function_200", "map", red},
    {"function_201", "people", red},   {"function_202", "target", blue},
    {"function_210", "people", green}, {"improve_enhance", "hammer", yellow},
    {"improve_skill", "book", blue},   {"hero_level", "up", yellow},
    {"hero_slot", "people", orange},
};

// The numbers of heroes, in the order in which tables count them.
constexpr Sign attributes[] = {
    {"attr_1", "heart", red},   {"attr_2", "sword", steel},       {"attr_3", "shield", blue},
    {"attr_4", "target", red},  {"attr_5", "winged_boot", green}, {"attr_6", "feather", white},
    {"attr_7", "star", yellow}, {"attr_8", "bolt", yellow},       {"attr_9", "drop", purple},
    {"attr_10", "flame", red},  {"attr_11", "flask", green},      {"attr_12", "plus", green},
    {"level_up", "up", green}};

std::string signOf(const Sign& sign, bool plate) {
  Picture picture(96, 96);
  vec3 paint = hex(sign.color);
  if (plate) {
    vec3 ground = glm::mix(hex(0x42556b), paint, 0.22f);
    picture.box(
        vec2(2), vec2(94), 20, vec4(ground * 1.2f, 1), vec4(ground * 0.78f, 1), 3.5f, solid(0xf4e3bd));
  }
  float edge = plate ? 11 : 3;
  picture.clay(thing(sign.thing, paint), turned(-14, 24, 0), vec2(edge), vec2(96 - edge));
  return picture.png();
}

// ---- Equipment looks as it is worn.

std::string gearIcon(Part part, quat turn, const Palette& colors) {
  Picture picture(96, 96);
  picture.clay(recolored(std::move(part), colors).surface, turn, vec2(3), vec2(93));
  return picture.png();
}

// Some headgear is only a band: a wooden head shows how it is worn.
Part onStand(Part headgear) {
  Clay head(0.04f);
  head.ball(headAt, {0.28f, 0.27f, 0.265f}).painted(tone(Hair));
  head.limb({0, 0.86f, 0}, {0, 1, 0}, 0.08f, 0.07f).painted(tone(Hair));
  headgear.surface.add(partOf("stand", {head}, &heroColors()).surface);
  return headgear;
}

std::string gloveIcon(Style style, const Palette& colors) {
  Tone tone = style == Style::Plate ? Metal : style == Style::Leather ? Leather : Cloth;
  Picture picture(96, 96);
  picture.clay(thing("glove", colors[tone]), turned(-14, 24, 0), vec2(3), vec2(93));
  return picture.png();
}

void addEquipment(Content& content) {
  for (const Gear& job : gear())
    for (int grade : {1, 2})
      for (int piece = 1; piece <= 5; ++piece) {
        auto make = [job, grade, piece] {
          const Palette& colors = grade == 1 ? job.worn : job.fine;
          quat front = seen(25, 10);
          switch (piece) {
            case 1: {
              bool broad = job.weapon == Weapon::Shield || job.weapon == Weapon::Bow;
              return gearIcon(
                  weapon(job.weapon, grade - 1),
                  broad ? turned(0, -70, 0) : turned(0, 0, -45) * turned(-90, 0, 0), colors);
            }
            case 2:
              return gearIcon(onStand(headgear(job.weapon)), front, colors);
            case 3:
              return gearIcon(suit(job.style, false), seen(12, 6), colors);
            case 4:
              return gloveIcon(job.style, colors);
            default:
              return gearIcon(boots(job.style), front, colors);
          }
        };
        content.add("Icon/" + std::to_string(job.job * 1000 + grade * 10 + piece), "sprite", ".png", make);
      }
  for (const Outfit& outfit : outfits()) {
    content.add("Icon/" + std::to_string(outfit.number + 2), "sprite", ".png", [=] {
      return gearIcon(helmet(outfit.style), seen(25, 10), outfit.colors);
    });
    content.add("Icon/" + std::to_string(outfit.number + 3), "sprite", ".png", [=] {
      return gearIcon(suit(outfit.style, false), seen(12, 6), outfit.colors);
    });
  }
  // The talent trees and the pictures of the weapon lines.
  const char* lines[] = {"sword", "swords", "wand", "shield", "fist", "bow", "hammer", "orb"};
  for (int line = 1; line <= 8; ++line) {
    std::string number = std::to_string(line);
    content.add("Icon/tree_" + number, "sprite", ".png", [=] {
      return signOf({"", lines[line - 1], steel}, true);
    });
    content.alias("Common/Sprite/heroWeaponImg_" + number, "Icon/tree_" + number);
  }
  content.alias("Icon/991", "Icon/hero_level");
  content.alias("Icon/-1", "Icon/unknown");
  content.add("Icon/9001", "sprite", ".png", [] {
    return gearIcon(weapon(Weapon::Lance, 1), turned(0, 0, -45) * turned(-90, 0, 0), companions()[0].colors);
  });
  content.alias("Icon/9002", "Icon/3021");
  content.add("Icon/9003", "sprite", ".png", [] {
    return gearIcon(weapon(Weapon::Gun, 1), turned(0, -70, 0), companions()[2].colors);
  });
  content.alias("Icon/9004", "Icon/8021");
}

// ---- Faces of players and companions.

std::string portrait(const Person& person) {
  Surface head;
  std::vector<Part> parts = {
      heroFace(person.face), heroEyes(person.face), heroHair(person.hair, person.woman), heroBust()};
  for (Part& part : parts) head.add(recolored(std::move(part), person.colors).surface);
  Picture picture(128, 128);
  picture.clay(head, seen(14, 3), vec2(4), vec2(124));
  return picture.png();
}

void addPortraits(Content& content) {
  auto add = [&](const std::string& name, const Person& person) {
    content.add("Icon/" + name, "sprite", ".png", [person] { return portrait(person); });
  };
  add("avatar_1", {});
  add("avatar_2",
      {.woman = true, .face = 1, .hair = 3, .colors = changed({{Hair, 0xe0ae55}, {Shirt, 0x8a62b0}})});
  add("avatar_3",
      {.face = 2, .hair = 1, .colors = changed({{Hair, 0x4a3630}, {Skin, 0xc98a5e}, {Shirt, 0xe2a83e}})});
  add("avatar_4",
      {.woman = true,
       .face = 3,
       .hair = 2,
       .colors = changed({{Hair, 0xc9553a}, {Skin, 0xf0b98c}, {Shirt, 0x5f9c54}})});
  for (const char* name : {"avatar_1", "avatar_2", "avatar_3", "avatar_4", "frame_1", "frame_2", "frame_3"})
    content.alias(std::string("PlayerIcon/") + name, std::string("Icon/") + name);
  int npc = 0;
  for (const Person& person : companions()) {
    std::string number = std::to_string(++npc);
    add("npc_" + number, person);
    content.alias("Common/Sprite/npc_card" + number, "Icon/npc_" + number);
  }
  content.alias("Common/Sprite/npc_card0", "Icon/unknown");  // one who is not known yet
}

}  // namespace

void addIcons(Content& content) {
  auto add = [&](const Sign& sign, bool plate) {
    content.add(std::string("Icon/") + sign.name, "sprite", ".png", [sign, plate] {
      return signOf(sign, plate);
    });
  };
  for (const Sign& sign : items) add(sign, false);
  for (const Sign& sign : skills) add(sign, true);
  for (const Sign& sign : screens) add(sign, false);
  for (const Sign& sign : attributes)
    content.add(std::string("UI/Picture/") + sign.name, "sprite", ".png", [sign] {
      return signOf(sign, false);
    });
  addEquipment(content);
  addPortraits(content);
}

}  // namespace art
