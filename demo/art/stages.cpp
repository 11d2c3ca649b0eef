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

/// Looks back at the origin, and films only once it is given a picture to draw into.
object lens(const std::string& name, array place, float tilt, bool enabled = false) {
  object camera{
      {"is", "engine.Camera"}, {"enabled", enabled}, {"order", -10}, {"background", array{0, 0, 0, 0}},
      {"fieldOfView", 26},     {"near", 0.2f},       {"far", 20}};
  return {
      {"name", name},
      {"position", std::move(place)},
      {"rotation", array{tilt, 180, 0}},
      {"components", array{camera}}};
}

object ground(array place = {0, 0, 0}) {
  return {{"name", "Podium"},
          {"position", std::move(place)},
          {"components", array{object{{"is", "engine.MeshRenderer"}, {"mesh", "Art/Podium_mesh"}}}}};
}

object warmLight(float x = 0) { return light({x - 2.4f, 3.2f, 3}, {1, 0.95f, 0.85f, 1}, 0.5f); }
object coldLight() { return light({2.6f, 1.6f, -1.5f}, {0.7f, 0.8f, 1, 1}, 0.3f); }

/// People stand in "Showcase" and look towards "Camera".
std::string stage(const std::string& name, float distance) {
  return boost::json::serialize(object{
      {"name", name},
      {"children", array{object{{"name", "Showcase"}}, lens("Camera", {0, 1.45f, distance}, 8), ground(),
                         warmLight(), coldLight()}}});
}

/// Five such places, out of each other's sight.
std::string rowOfStages() {
  array parts;
  for (int i = 0; i < 5; ++i) {
    float x = 30 * float(i);
    parts.push_back(object{{"name", "Showcase" + std::to_string(i)}, {"position", array{x, 0, 0}}});
    parts.push_back(lens("Camera" + std::to_string(i), {x, 1.45f, 5.6f}, 7));
    parts.push_back(ground({x, 0, 0}));
    parts.push_back(warmLight(x));
  }
  return boost::json::serialize(
      object{{"name", "avatar_showcase_createItem"}, {"position", array{0, 1000, 0}}, {"children", parts}});
}

/// Fills the screen: a new hero before a meadow.
std::string creationStage() {
  object picture{
      {"name", "Picture"},
      {"position", array{0, 0, 8.8f}},
      {"scale", array{2.1f, 2.1f, 1}},
      {"components", array{object{{"is", "engine.SpriteRenderer"}, {"sprite", "Background/meadow"}}}}};
  object place{
      {"name", "ActorCase"},
      {"position", array{0, -0.9f, 0}},
      {"rotation", array{0, 180, 0}},
      {"children", array{ground(), warmLight(), coldLight()}}};
  constexpr uint32_t allButWidgets = ~(1u << 5);
  object camera{
      {"name", "Camera"},
      {"tag", "Main"},
      {"components",
       array{
           object{{"is", "engine.Camera"}, {"fieldOfView", 26}, {"far", 20}, {"cullingMask", allButWidgets}},
           object{{"is", "Kiv.UI.KeepsWidth"}, {"aspect", 0.8f}, {"fieldOfView", 26}, {"lift", 0.2f}}}},
      {"children",
       array{object{{"name", "Background"}, {"position", array{0, 0, 5.8f}}, {"children", array{place}}}}}};
  return boost::json::serialize(object{{"name", "CreateShowCase"}, {"children", array{camera, picture}}});
}

/// Hangs on whoever speaks in a dialogue.
std::string portrait(float height, float distance) {
  return boost::json::serialize(object{
      {"name", "Portrait"},
      {"children", array{lens("Camera", {0, height, distance}, 6, true), warmLight(), coldLight()}}});
}

}  // namespace

void addStages(Content& content) {
  content.add("Art/Podium", "model", ".glb", [] { return gltfOf(podium()); });
  content.share("Art/Podium_mesh", "mesh", "Art/Podium");
  for (std::string name : {"armory", "clan", "create"}) {
    std::string full = "avatar_showcase_" + name;
    content.add("Hero/Character/" + full, "template", ".json", stage(full, name == "clan" ? 6.0f : 5.1f),
                {"Art/Podium_mesh"});
  }
  content.add(
      "Hero/Character/avatar_showcase_createItem", "template", ".json", rowOfStages(), {"Art/Podium_mesh"});
  content.add("Hero/Character/CreateShowCase", "template", ".json", creationStage(),
              {"Art/Podium_mesh", "Background/meadow"});
  content.add("Hero/Character/camera_hero", "template", ".json", portrait(1.3f, 4.3f));
  for (const char* furball :
       {"5000", "5001", "5002", "5003", "5004", "5010", "15011", "25012", "35013", "45014", "55015", "65016"})
    content.add(std::string("Hero/Character/camera_") + furball, "template", ".json", portrait(0.95f, 4.2f));
}

}  // namespace art
