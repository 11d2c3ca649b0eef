/*
 * Opens and closes scenes, which are templates whose children become nodes. loadScene returns an
 * Operation at once, while a task waits for the template and settles it through the shared Maker.
 * World keeps the address and number of each open scene, the newest last.
 */
#include "engine/assets/catalogue.h"
#include "engine/loop/task.h"
#include "engine/scene/template.h"
#include "engine/scene/world_state.h"

namespace engine {
namespace {

Task<> open(std::string address, SceneMode mode, Maker<> maker) {
  auto loading = catalogue().load<Template>(address);
  auto scene = co_await loading;
  if (!scene) {
    maker.fail(loading.error());
    co_return;
  }
  World& world = World::instance();
  // Comes after the check for failure, so a scene that cannot be loaded leaves the open ones
  // standing.
  if (mode == SceneMode::Replace) {
    world.destroyAllBut(true);
    world.open.clear();
  }
  // The number is raised before building, because new roots take theirs from currentScene.
  world.open.add({address, ++world.currentScene});
  for (const NodePlan& root : scene->plan.children) buildNode(root);
  maker.finish();
}

}  // namespace

Operation<> loadScene(std::string address, SceneMode mode) {
  Maker<> maker;
  start(open(std::move(address), mode, maker), EndWith{&catalogue()});
  return maker.operation();
}

Operation<> unloadScene(std::string address) {
  World& world = World::instance();
  int at = world.open.indexWhere([&](const auto& scene) { return scene.first == address; });
  if (at < 0) return Operation<>::failed("the scene " + address + " is not open");
  // Uses the number in the entry, so the entry is removed afterwards.
  world.destroyScene(world.open[at].second);
  world.open.removeAt(at);
  return Operation<>::finished({});
}

std::string openScene() {
  const auto& open = World::instance().open;
  return open.empty() ? std::string() : open.last().first;
}

}  // namespace engine
