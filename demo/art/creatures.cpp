// Monsters and buildings, with their pictures.
#include "building.h"
#include "monster.h"
#include "picture.h"
#include "world.h"

namespace art {
namespace {

void model(Content& content, const std::string& address, std::function<Model()> make) {
  content.add(address, "model", ".glb", [make = std::move(make)] { return gltfOf(make()); });
}

std::string pictureOf(const Model& model, quat turn, int size) {
  Surface all;
  for (const Part& part : model.parts) all.add(part.surface);
  Picture picture(size, size);
  picture.clay(all, turn, vec2(2), vec2(float(size) - 2));
  return picture.png();
}

struct Monster {
  const char* model;
  const char* icon;
  MonsterLook look;
};
const std::vector<Monster>& monsters() {
  const vec3 horn = hex(0xf3c65f);
  static const std::vector<Monster> all = {
      {"furball", "furball_plum", {.skin = hex(0x8f6bb5), .belly = hex(0xf2d9c4), .horn = horn}},
      {"furball_moss", "furball_moss", {.skin = hex(0x7fa653), .belly = hex(0xeee6bd), .horn = horn}},
      {"furball_coal",
       "furball_coal",
       {.skin = hex(0x5f5a66), .belly = hex(0xc9b8b0), .horn = hex(0xf0793a)}},
      {"furball_dew", "furball_dew", {.skin = hex(0x6cb6cf), .belly = hex(0xe6f5f4), .horn = hex(0xfff1c9)}},
      {"furball_king",
       "furball_king",
       {.skin = hex(0x4f8f62), .belly = hex(0xe9dcb0), .horn = horn, .crowned = true}},
      {"imp", "imp_bone", {Creature::Imp, hex(0xe9e2d2), hex(0xc9b8a0), hex(0x8a5a9c)}},
      {"ember", "ember_fire", {Creature::Ember, hex(0xf0793a), hex(0xffcf5c), hex(0xffe08a)}},
      {"ripple", "ripple_water", {Creature::Ripple, hex(0x55b4de), hex(0xcdeef6), hex(0x8fd8f2)}},
      {"bramble", "bramble_wood", {Creature::Bramble, hex(0x9a6b45), hex(0x7db357), hex(0xe8637a)}},
  };
  return all;
}

}  // namespace

void addCreatures(Content& content) {
  for (const Monster& one : monsters()) {
    model(content, std::string("Monster/Prefab/") + one.model,
          [one] { return monster(one.model, one.look); });
    content.alias(std::string("Face/") + one.icon, std::string("Icon/") + one.icon);
    content.add(std::string("Icon/") + one.icon, "sprite", ".png",
                [one] { return pictureOf(monster(one.model, one.look), seen(16, 4), 128); });
  }
}

void addBuildings(Content& content) {
  // The number of a building's icon is its kind, then two digits for the level.
  const std::vector<std::pair<std::string, int>> kinds = {
      {"castle", 1},  {"guild", 2},    {"workshop", 3},   {"mine", 4},        {"quarry", 5},
      {"sawmill", 6}, {"goldmine", 7}, {"rotisserie", 8}, {"jewel", 9},       {"altar", 10},
      {"market", 11}, {"harbour", 12}, {"arena", 13},     {"hall", 15},       {"tavern", 16},
      {"store", 17},  {"post", 18},    {"smithy", 19},    {"observatory", 20}};
  for (const auto& [name, number] : kinds) {
    int levels = 0;
    for (const BuildingKind& kind : buildingKinds())
      if (kind.name == name) levels = kind.levels;
    for (int level = 1; level <= levels; ++level) {
      model(content, "SceneData/home/" + name + "_" + std::to_string(level),
            [name = name, level] { return building(name, level); });
      content.add("Icon/" + std::to_string(number * 100 + level), "sprite", ".png",
                  [name = name, level] { return pictureOf(building(name, level), seen(25, 22), 128); });
    }
    content.alias("SceneData/home/" + name + "_site", "SceneData/home/site");
  }
  model(content, "SceneData/home/site", buildingSite);
  model(content, "SceneData/home/Ruins_03_p", ruins);
  model(content, "SceneData/home/tree_1", [] { return tree(0); });
  model(content, "SceneData/home/tree_2", [] { return tree(1); });
  model(content, "SceneData/home/rock", rock);
  model(content, "SceneData/home/island", island);
}

}  // namespace art
