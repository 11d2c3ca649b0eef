#include "engine/scene/component.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/scene/world_state.h"

namespace engine {

Node& Component::node() const {
  if (!node_) fail("this component has no node any more", className(*this));
  return *node_;
}

bool Component::doomed() const { return doomed_ || (node_ && node_->doomed()); }

void Component::setEnabled(bool enabled) {
  enabled_ = enabled;
  updateRunning();
}

void Component::updateRunning() {
  bool running = enabled_ && created_ && node_ && node_->activeInTree();
  if (running == running_) return;
  running_ = running;
  Ref<Component> self = this;
  if (running) {
    guard(this, "onEnable", [this] { onEnable(); });
    if (!started_) World::instance().awaitStart(*this);
  } else {
    guard(this, "onDisable", [this] { onDisable(); });
  }
}

void sendAnimationEvent(Node& node, const std::string& name, const Value& value) {
  auto components = node.components();
  for (const Ref<Component>& component : components)
    guard(component.raw(), "onAnimationEvent", [&] { World::animationEvent(*component, name, value); });
}

}  // namespace engine

ENGINE_CLASS(engine::Component, (engine::Object), ())
ENGINE_CLASS(engine::Node, (engine::Object), (name, tag, layer))
