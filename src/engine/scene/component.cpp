/*
 * Gives components their default hooks and decides when they count as running. A default hook asks
 * replace whether a script has patched its point; if not, the hooks of the three frame passes note
 * in idle_ that there is nothing to call. Changes of the enabled flag or of the node's activity
 * end in updateRunning, which calls onEnable or onDisable only when the outcome differs from
 * before.
 */
#include "engine/scene/component.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/scene/world_state.h"
#include "engine/script/calls.h"
#include "engine/script/patch.h"

// The engine is not woven. The empty hooks get their patch points by hand, so that a script can give a
// component of the game a hook that it lacks.
#pragma clang section data = "engine_points"
[[gnu::used]] static constinit engine::PatchPoint hookPoints[] = {
    {"engine.Component", "onCreate"},  {"engine.Component", "onEnable"},
    {"engine.Component", "onStart"},   {"engine.Component", "onFixedStep"},
    {"engine.Component", "onFrame"},   {"engine.Component", "onLateFrame"},
    {"engine.Component", "onDisable"}, {"engine.Component", "onDestroy"},
    {"engine.Component", "onPause"},   {"engine.Component", "onResume"},
    {"engine.Component", "onQuit"},    {"engine.Component", "onAnimationEvent"}};
#pragma clang section data = ""

namespace engine {
namespace {

// The values index hookPoints, so both lists must keep the same order: OnStart is 2 and finds the
// third entry.
enum Hook {
  OnCreate,
  OnEnable,
  OnStart,
  OnFixedStep,
  OnFrame,
  OnLateFrame,
  OnDisable,
  OnDestroy,
  OnPause,
  OnResume,
  OnQuit,
  OnAnimationEvent
};

// Answers true only if a patch really took the call. The first test avoids building a call for the
// usual unpatched hook.
bool replace(Hook hook, Component* self, std::initializer_list<Argument> arguments = {}) {
  if (!hookPoints[hook].patch) return false;
  Replaced call(hookPoints[hook], self, arguments);
  if (call) call.answer<void>();
  return bool(call);
}

Value doNothing(const Value&, Arguments&) { return {}; }

template <class... Args>
constexpr Callable emptyHook(const char* name) {
  // The parameter count comes from the template arguments: 2 for onAnimationEvent, 0 for the other
  // hooks.
  return {name, Callable::Changing, sizeof...(Args), detail::parameters<Args...>, nullptr, &doNothing};
}

}  // namespace

/// The originals of the hooks. Nobody else may call them.
struct Component::HookRows {
  // The table is passed on without a length, so the empty row has to stay last.
  static constexpr Callable methods[] = {
      emptyHook("onCreate"),
      emptyHook("onEnable"),
      emptyHook("onStart"),
      emptyHook("onFixedStep"),
      emptyHook("onFrame"),
      emptyHook("onLateFrame"),
      emptyHook("onDisable"),
      emptyHook("onDestroy"),
      emptyHook("onPause"),
      emptyHook("onResume"),
      emptyHook("onQuit"),
      emptyHook<std::string, Value>("onAnimationEvent"),
      {}};
  // No code here refers to the rows by name; used and retain keep compiler and linker from
  // dropping them.
  [[gnu::section("engine_calls"), gnu::used, gnu::retain]] static inline constinit ClassRows rows{
      "engine.Component", nullptr, methods, nullptr};
};

void Component::onCreate() { replace(OnCreate, this); }
void Component::onEnable() { replace(OnEnable, this); }
void Component::onStart() { replace(OnStart, this); }
void Component::onFixedStep() {
  // An override that does not call this one never sets the bit. The passes are separate bits, so
  // idle in FixedStep and Frame gives 1 | 2 = 3.
  if (!replace(OnFixedStep, this)) idle_ |= FixedStep;
}
void Component::onFrame() {
  if (!replace(OnFrame, this)) idle_ |= Frame;
}
void Component::onLateFrame() {
  if (!replace(OnLateFrame, this)) idle_ |= LateFrame;
}
void Component::onDisable() { replace(OnDisable, this); }
void Component::onDestroy() { replace(OnDestroy, this); }
void Component::onPause() { replace(OnPause, this); }
void Component::onResume() { replace(OnResume, this); }
void Component::onQuit() { replace(OnQuit, this); }
void Component::onAnimationEvent(const std::string& name, const Value& value) {
  replace(OnAnimationEvent, this, {arg<const std::string&>(name), arg<const Value&>(value)});
}

bool Component::isReplaced(uint8_t pass) {
  return hookPoints[pass == FixedStep ? OnFixedStep : pass == Frame ? OnFrame : OnLateFrame].patch;
}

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
  // Stored before the hook runs, so that a nested call from inside onEnable sees the new state and
  // does not enable twice.
  running_ = running;
  // Keeps the component alive if its own hook drops the last other reference.
  Ref<Component> self = this;
  if (running) {
    guard(this, "onEnable", [this] { onEnable(); });
    // A component that has already started is not queued again when it is enabled later, so
    // onStart is not repeated.
    if (!started_) World::instance().awaitStart(*this);
  } else {
    guard(this, "onDisable", [this] { onDisable(); });
  }
}

void sendAnimationEvent(Node& node, const std::string& name, const Value& value) {
  // This is a copy, so a hook may add components without disturbing the loop; the added ones do
  // not get this event.
  auto components = node.components();
  for (const Ref<Component>& component : components)
    guard(component.raw(), "onAnimationEvent", [&] { World::animationEvent(*component, name, value); });
}

}  // namespace engine

ENGINE_CLASS(engine::Component, (engine::Object), ())
ENGINE_CLASS(engine::Node, (engine::Object), (name, tag, layer))
