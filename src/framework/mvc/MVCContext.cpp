#include "framework/mvc/MVCContext.h"

#include <algorithm>

namespace LumoSDK::Mvc {

using namespace engine;

namespace {

const std::type_info& typeOf(const IMVCComponent& component) { return typeid(component); }

}  // namespace

MVCContext::MVCContext() { stage(Stage::FrameEnd).add({this, &MVCContext::ApplyChanges}); }

MVCContext& MVCContext::Register(const ClassInfo& type) {
  if (refuses(*type.type)) return *this;
  if (!type.create) fail("cannot be registered by its class", type.name);
  return add(create(type).as<IMVCComponent>());
}

MVCContext& MVCContext::Register(Component component) {
  bool isView = component.is<IMVCView>();
  return !isView && refuses(typeOf(*component)) ? *this : add(std::move(component));
}

bool MVCContext::refuses(const std::type_info& type) const {
  if (!Find(type)) return false;
  logError(shortClassName(type) + "重复注册不被允许");
  return true;
}

MVCContext& MVCContext::add(Component component) {
  component->SetMvc(*this);
  addComponents_.push_back(std::move(component));
  return *this;
}

void MVCContext::ApplyChanges() {
  if (addComponents_.empty()) return;
  removeGone();
  // All of them are live before the first is told, so that they find each other. What they register in turn
  // waits for the end of the next frame.
  auto batch = std::exchange(addComponents_, {});
  components_.insert(components_.end(), batch.begin(), batch.end());
  for (const Component& component : batch) {
    bool removedMeanwhile = std::find(components_.begin(), components_.end(), component) == components_.end();
    if (component && !removedMeanwhile)
      guard(component.object(), "注册函数异常。注册失败。", [&] { component->Register(); });
  }
}

/// Views whose node has gone without a word to them.
void MVCContext::removeGone() {
  std::vector<Component> gone;
  std::ranges::copy_if(components_, std::back_inserter(gone), [](const Component& one) { return !one; });
  for (const Component& component : gone) Remove(component);
}

MVCContext& MVCContext::UnRegister(const std::type_info& type) {
  auto found = std::find_if(components_.begin(), components_.end(), [&](const Component& component) {
    return component && typeOf(*component) == type;
  });
  return found == components_.end() ? *this : Remove(Component(*found));
}

void MVCContext::UnRegisterAll(const std::function<bool(IMVCComponent&)>& match) {
  for (const Component& component : FindAll(match)) Remove(component);
}

MVCContext& MVCContext::Remove(const Component& component) {
  Component held = component;
  auto isIt = [&](const Component& other) { return other.object() == held.object(); };
  if (std::erase_if(components_, isIt) > 0)
    guard(held.object(), "Remove", [&] { held.raw()->Remove(); });
  else
    std::erase_if(addComponents_, isIt);
  return *this;
}

Ref<Object> MVCContext::Find(const std::type_info& type) const {
  for (const Component& component : components_)
    if (component && typeOf(*component) == type) return component.object();
  return {};
}

List<MVCContext::Component> MVCContext::FindAll(const std::function<bool(IMVCComponent&)>& match) const {
  List<Component> found;
  for (const Component& component : components_)
    if (component && match(*component)) found.add(component);
  return found;
}

const ClassInfo* MVCContext::SceneType() const {
  auto current = scene();
  return current ? &current->SceneType() : nullptr;
}

}  // namespace LumoSDK::Mvc
