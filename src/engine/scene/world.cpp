/*
 * Drives the life of nodes and components: stages of the frame loop run the passes over the
 * components, start those that wait and destroy what was marked. A component goes through
 * onCreate, onStart, the frame hooks and onDestroy, with flags that keep the one-time hooks from
 * running twice. Destruction is normally put off: destroy marks and queues, and the Destroy stage
 * empties the queue. Hooks may add or destroy objects at almost any point, so loops walk over
 * copies of lists and hold references to what they work on.
 */
#include "engine/scene/world.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"
#include "engine/loop/task.h"
#include "engine/loop/timer.h"
#include "engine/scene/world_state.h"

namespace engine {

World& World::instance() {
  static World* world = new World;  // lives on: static objects may still destroy nodes
  return *world;
}

World::World() {
  stage(Stage::FixedStep).add([] {
    instance().runPass(
        Component::FixedStep, [](Component& c) { c.onFixedStep(); }, "onFixedStep");
  });
  stage(Stage::Frame).add([] {
    instance().runPass(
        Component::Frame, [](Component& c) { c.onFrame(); }, "onFrame");
  });
  stage(Stage::Late).add([] {
    instance().runPass(
        Component::LateFrame, [](Component& c) { c.onLateFrame(); }, "onLateFrame");
  });
  // Gives components added since the last pass their onStart before the layout work of the same
  // frame.
  stage(Stage::Layout).hook([] { instance().startWaiting(); }, HookPlace::First);
  stage(Stage::Destroy).add([] { instance().destroyMarked(); });
}

void World::enlist(Component& component) { components.push_back(&component); }

// Leaves a null while a pass runs, because passes walk by index: erasing entry 2 of 5 would move
// entry 3 into its place and the pass would miss it. Outside a pass the hole is closed at once.
void World::delist(Component& component) {
  auto at = std::find(components.begin(), components.end(), &component);
  if (at == components.end()) return;
  *at = nullptr;
  holes_ = true;
  if (passes_ == 0) endPass();
}

// Passes can nest when a hook begins another. With two running, the inner end lowers the count to
// 1 and returns; the outer one reaches 0 and erases. A call from delist finds 0 and goes straight
// to erasing.
void World::endPass() {
  if (passes_ > 0) --passes_;
  if (passes_ > 0 || !holes_) return;
  std::erase(components, nullptr);
  holes_ = false;
}

void World::startWaiting() {
  // An onStart may add components to this list, so the size is read again in each round. Entries
  // that are not running are dropped with the rest and need another awaitStart.
  for (size_t i = 0; i < toStart_.size(); ++i) {
    Ref<Component> component = toStart_[i].lock();
    if (!component || component->started_ || !component->running_) continue;
    // Set before the hook, so that a second entry or a nested call does not start it again.
    component->started_ = true;
    guard(component.raw(), "onStart", [&] { component->onStart(); });
  }
  toStart_.clear();
}

/// What fails in every frame is told once.
static bool isNews(const Component& failed) {
  static std::map<const Component*, int64_t> lastFailed;
  int64_t now = clock().frame;
  // Keeps failures of this frame and the last. Failing in frames 10, 11 and 12 is told at 10
  // alone; after a pause, a failure in 14 is told again. Later frame numbers are dropped too, in
  // case the clock was set back.
  std::erase_if(lastFailed, [now](const auto& each) { return each.second < now - 1 || each.second > now; });
  return lastFailed.insert_or_assign(&failed, now).second;
}

void World::runPass(uint8_t pass, void (*hook)(Component&), std::string_view label) {
  startWaiting();
  // A component sits out the passes whose bit is set in idle_. For a replaced pass the mask
  // becomes 0, so these bits no longer hold anyone back.
  uint8_t idle = Component::isReplaced(pass) ? 0 : pass;
  each([&](Component& component) {
    if ((component.idle_ & idle) || !component.running() || !component.started_) return;
    // The hook may destroy its own component, which is still needed for the log.
    Ref<Component> held = &component;
    try {
      hook(component);
    } catch (const std::exception& failure) {
      if (isNews(component)) logFailure(className(component), label, failure);
    }
  });
}

// ---- building

void World::create(Node& node) {
  node.built_ = true;
  auto components = node.components_;
  for (const Ref<Component>& component : components) {
    if (component.raw()->created_) continue;
    component.raw()->created_ = true;
    guard(component.raw(), "onCreate", [&] { component->onCreate(); });
  }
  auto children = node.children_.items();
  for (const Ref<Node>& child : children) create(*child.raw());
}

void World::finishBuilding(Node& root) {
  Ref<Node> held = &root;
  create(root);
  if (root.isGone()) return;
  // The usual case: the tree becomes active only now, after its onCreate hooks.
  if (!root.activeInTree_) return root.updateActive();
  // A hook has moved it, and so made it active before the rest was built.
  auto children = root.children_.items();
  for (const Ref<Node>& child : children) child.raw()->updateActive();
}

// ---- destruction

void World::markTree(Node& node) {
  node.doomed_ = true;
  for (const Ref<Component>& component : node.components_) component.raw()->doomed_ = true;
  node.tell(NodeChange::Active);
  for (const Ref<Node>& child : node.children_.items()) markTree(*child.raw());
}

// An object already doomed is not queued again: after a parent is marked, marking its child does
// nothing, as the child goes with the parent. Objects that are neither node nor component are
// ignored.
void World::markDoomed(const Ref<Object>& object) {
  if (auto node = object.to<Node>()) {
    if (node->doomed_) return;
    markTree(*node);
    if (node->parent_) node->parent_->tell(NodeChange::Children);
  } else if (auto component = object.to<Component>()) {
    if (component->doomed_) return;
    component->doomed_ = true;
  } else {
    return;
  }
  doomed_.push_back(object);
}

void World::destroyMarked() {
  while (!doomed_.empty()) {
    // Taken out first, since onDestroy may mark more; the outer loop handles those in the same
    // call.
    auto marked = std::move(doomed_);
    doomed_.clear();
    for (const Ref<Object>& object : marked) destroyNow(object);
  }
}

// Marks the tree and stops the node's own components before anything goes. Children are then
// destroyed from the last to the first, before the components. The loop advances because each
// child removes itself from its parent and each component from its node.
void World::destroyNode(Node& node) {
  Ref<Node> held = &node;
  markTree(node);
  node.activeInTree_ = false;
  auto components = node.components_;
  for (const Ref<Component>& component : components) component.raw()->updateRunning();
  while (!node.children_.empty() || !node.components_.empty()) {  // hooks may add more
    while (!node.children_.empty()) destroyNode(*Ref<Node>(node.children_.items().back()).raw());
    components = node.components_;
    for (const Ref<Component>& component : components) destroyComponent(*component.raw());
  }
  node.removeFromParent();
  ObjectAccess::markGone(node);
}

void World::destroyComponent(Component& component) {
  if (component.isGone()) return;
  Ref<Component> held = &component;
  component.enabled_ = false;
  component.updateRunning();
  // Without an onCreate there is no onDestroy, and clearing the flag first keeps a hook that
  // destroys its own component from being called twice.
  if (std::exchange(component.created_, false))
    guard(&component, "onDestroy", [&] { component.onDestroy(); });
  if (component.isGone()) return;  // its own hook destroyed it, perhaps with its node
  delist(component);
  ObjectAccess::markGone(component);
  Node& node = *component.node_;
  component.node_ = nullptr;
  if (node.rect == &component) node.rect = nullptr;
  std::erase_if(node.components_, [&](const Ref<Component>& other) { return other.raw() == &component; });
}

void World::destroyScene(int scene) {
  auto all = roots.items();
  for (const Ref<Node>& root : all)
    if (root && root->scene_ == scene) destroyNode(*root);
}

void World::destroyAllBut(bool keepKept) {
  // Roots of scene 0 are the kept ones. The list is copied, as roots changes while nodes go.
  auto all = roots.items();
  for (const Ref<Node>& root : all)
    if (root && !(keepKept && root->scene_ == 0)) destroyNode(*root);
}

void destroy(const Ref<Object>& object, float delay) {
  if (!object) return;
  if (delay <= 0) return World::instance().markDoomed(object);
  // When the time is up the object is marked through destroy again, not destroyed on the spot.
  timer(object.raw(), delay, {object, [o = object.raw()] { destroy(o); }});
}

void destroyNow(const Ref<Object>& object) {
  if (auto node = object.to<Node>())
    World::instance().destroyNode(*node);
  else if (auto component = object.to<Component>())
    World::instance().destroyComponent(*component);
}

void destroyChildren(Node& node) {
  auto children = node.children().items();
  for (const Ref<Node>& child : children) destroy(child);
}

const std::vector<Component*>& allComponents() { return World::instance().components; }

// Unlike the frame passes, these three also reach components that are not running or not yet
// started.
void pauseComponents() {
  World::instance().each([](Component& c) { guard(&c, "onPause", [&] { World::pause(c); }); });
}
void resumeComponents() {
  World::instance().each([](Component& c) { guard(&c, "onResume", [&] { World::resume(c); }); });
}
void quitComponents() {
  World::instance().each([](Component& c) { guard(&c, "onQuit", [&] { World::quit(c); }); });
}

void clearWorld() {
  World& world = World::instance();
  world.destroyMarked();
  world.destroyAllBut(false);
  world.destroyMarked();  // by those that went just now
  world.open.clear();
}

// ---- layers

namespace {

Map<std::string, int>& layers() {
  static Map<std::string, int> names{{"Default", 0}};
  return names;
}

}  // namespace

// Replaces the whole table, "Default" included; that name still gives 0, as any unknown one does.
void setLayerNames(Map<std::string, int> names) { layers() = std::move(names); }
int layerNumber(std::string_view name) { return layers().orElse(name, 0); }

}  // namespace engine
