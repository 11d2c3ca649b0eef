// Monsters and buildings, with their pictures.
#include <boost/json.hpp>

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
      {"pip", "pip", pipLook()},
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
    model(content, std::string("Monster/Prefab/") + one.model, [one] {
      return monster(one.model, one.look);
    });
    content.alias(std::string("Face/") + one.icon, std::string("Icon/") + one.icon);
    content.add(std::string("Icon/") + one.icon, "sprite", ".png", [one] {
      return pictureOf(monster(one.model, one.look), seen(16, 4), 128);
    });
  }
}

namespace {

constexpr float homeScale = 7;  // the home scene is that much larger than the models

constexpr const char* boatMesh = "Art/home/boat_mesh";

/// The ship at the pier belongs to the harbour: whoever taps it means to sail.
boost::json::object moored() {
  using boost::json::array, boost::json::object;
  object box{{"is", "engine.BoxCollider"}, {"center", array{0, 0.8, 0}}, {"size", array{1.9, 1.7, 0.8}}};
  object mesh{{"is", "engine.MeshRenderer"}, {"mesh", boatMesh}};
  return {
      {"name", "Ship"},
      {"position", array{-26.5, -1.8, -15.3}},
      {"rotation", array{0, 320, 0}},
      {"scale", array{15, 15, 15}},
      {"components", array{box, mesh}}};
}

/// A building as the home scene places it: turned to its camera, with a box that fingers hit.
boost::json::object placed(const std::string& name, const std::string& mesh, float radius, float height) {
  using boost::json::array, boost::json::object;
  radius *= homeScale, height *= homeScale;
  object box{
      {"is", "engine.BoxCollider"},
      {"center", array{0, height / 2, 0}},
      {"size", array{radius * 2, height, radius * 2}}};
  object model{
      {"name", "Model"},
      {"rotation", array{0, -32, 0}},
      {"scale", array{homeScale, homeScale, homeScale}},
      {"components", array{object{{"is", "engine.MeshRenderer"}, {"mesh", mesh}}}}};
  return {{"name", name}, {"components", array{box}}, {"children", array{model}}};
}

void addPlaced(Content& content, const std::string& name, std::function<Model()> make, float radius,
               float height, bool hasShip = false) {
  std::string art = "Art/home/" + name, mesh = art + "_mesh";
  model(content, art, std::move(make));
  content.share(mesh, "mesh", art);
  boost::json::object building = placed(name, mesh, radius, height);
  std::vector<std::string> needs{mesh};
  if (hasShip) {
    building["children"].as_array().push_back(moored());
    needs.push_back(boatMesh);
  }
  content.add("SceneData/home/" + name, "template", ".json", boost::json::serialize(building), needs);
}

/// What stands still for good.
void addScenery(Content& content, const std::string& name, std::function<Model()> make) {
  using boost::json::array, boost::json::object;
  std::string art = "Art/home/" + name, mesh = art + "_mesh";
  model(content, art, std::move(make));
  content.share(mesh, "mesh", art);
  object still{
      {"name", name},
      {"static", true},
      {"components", array{object{{"is", "engine.MeshRenderer"}, {"mesh", mesh}}}}};
  content.add("SceneData/home/" + name, "template", ".json", boost::json::serialize(still), {mesh});
}

}  // namespace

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
    bool isCastle = name == "castle";
    for (int level = 1; level <= levels; ++level) {
      addPlaced(
          content, name + "_" + std::to_string(level), [name = name, level] { return building(name, level); },
          isCastle ? 2 : 1.55f, isCastle ? 3 + 0.4f * float(level) : 2.3f, name == "harbour");
      content.add("Icon/" + std::to_string(number * 100 + level), "sprite", ".png", [name = name, level] {
        return pictureOf(building(name, level), seen(25, 22), 128);
      });
    }
    content.alias("SceneData/home/" + name + "_site", "SceneData/home/site");
  }
  addPlaced(content, "site", buildingSite, 1.6f, 2);
  addPlaced(content, "Ruins_03_p", ruins, 1.5f, 1);
  for (const char* name : {"Ruins_02_p", "ruins"})
    content.alias(std::string("SceneData/home/") + name, "SceneData/home/Ruins_03_p");
  model(content, "SceneData/home/tree_1", [] { return tree(0); });
  model(content, "SceneData/home/tree_2", [] { return tree(1); });
  for (int style = 0; style < groveStyles; ++style)
    addScenery(content, "grove_" + std::to_string(style + 1), [style] { return grove(style); });
  addScenery(content, "rock", rock);
  addScenery(content, "island", island);
  addScenery(content, "flock", flock);
  addScenery(content, "boat", [] {
    Part body{.name = "body", .surface = boat(), .second = {}};
    return Model{.name = "boat", .bones = {}, .parts = {body}, .clips = {}};
  });
}

}  // namespace art
