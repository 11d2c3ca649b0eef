// Small stages on which screens show a character.
#include <boost/json.hpp>

#include "model.h"
#include "world.h"

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

Model podium() {
  Pile pile(0.05f);
  pile.disc({0, -0.06f, 0}, 0.62f, 0.06f, hex(0xd2b98a));
  pile.ring({0, -0.03f, 0}, 0.62f, 0.045f, hex(0xc98f52));
  pile.disc({0, -0.16f, 0}, 0.74f, 0.06f, hex(0xb98a5c));
  return {.name = "podium", .bones = {}, .parts = {partOf("podium", pile.pieces())}, .clips = {}};
}

object light(array place, array color, float strength) {
  return {
      {"name", "Light"},
      {"position", std::move(place)},
      {"components",
       array{object{
           {"is", "engine.Light"},
           {"kind", 1},
           {"range", 9},
           {"color", std::move(color)},
           {"intensity", strength}}}}};
}

/// People stand in "Showcase" and look towards "Camera".
std::string stage(const std::string& name, float distance) {
  object camera{
      {"is", "engine.Camera"}, {"enabled", false}, {"order", -10}, {"background", array{0, 0, 0, 0}},
      {"fieldOfView", 26},     {"near", 0.2f},     {"far", 20}};
  object ground{
      {"name", "Podium"},
      {"components", array{object{{"is", "engine.MeshRenderer"}, {"mesh", "Art/Podium_mesh"}}}}};
  return boost::json::serialize(object{
      {"name", name},
      {"children",
       array{object{{"name", "Showcase"}},
             object{{"name", "Camera"},
                    {"position", array{0, 1.45f, distance}},
                    {"rotation", array{8, 180, 0}},
                    {"components", array{camera}}},
             ground, light({-2.4f, 3.2f, 3}, {1, 0.95f, 0.85f, 1}, 0.5f),
             light({2.6f, 1.6f, -1.5f}, {0.7f, 0.8f, 1, 1}, 0.3f)}}});
}

}  // namespace

void addStages(Content& content) {
  content.add("Art/Podium", "model", ".glb", [] { return gltfOf(podium()); });
  content.share("Art/Podium_mesh", "mesh", "Art/Podium");
  for (std::string name : {"armory", "clan", "create", "createItem"}) {
    std::string full = "avatar_showcase_" + name;
    content.add("Hero/Character/" + full, "template", ".json", stage(full, name == "clan" ? 6.0f : 5.1f),
                {"Art/Podium_mesh"});
  }
}

}  // namespace art
