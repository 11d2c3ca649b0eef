#include "framework/mvc/MVCContext.h"

#include <algorithm>

namespace LumoSDK::Mvc {

using namespace engine;

namespace {

const std::type_info& typeOf(const IMVCComponent& component) { return typeid(component); }

std::string shortName(const std::type_info& type) {
  std::string name = className(type);
  return name.substr(name.rfind('.') + 1);
}

}  // namespace

MVCContext::MVCContext() { stage(Stage::FrameEnd).add({this, &MVCContext::applyChanges}); }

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
  logError(shortName(type) + "重复注册不被允许");
  return true;
}

MVCContext& MVCContext::add(Component component) {
  component->SetMvc(*this);
  pending_.push_back(std::move(component));
  return *this;
}

void MVCContext::applyChanges() {
  if (pending_.empty()) return;
  std::erase_if(live_, [](const Component& component) { return !component; });  // views whose node has gone
  // All of them are live before the first is told, so that they find each other. What they register in turn
  // waits for the end of the next frame.
  auto batch = std::exchange(pending_, {});
  live_.insert(live_.end(), batch.begin(), batch.end());
  for (const Component& component : batch) {
    bool removedMeanwhile = std::find(live_.begin(), live_.end(), component) == live_.end();
    if (component && !removedMeanwhile)
      guard(component.object(), "注册函数异常。注册失败。", [&] { component->Register(); });
  }
}

MVCContext& MVCContext::UnRegister(const std::type_info& type) {
  auto found = std::find_if(live_.begin(), live_.end(), [&](const Component& component) {
    return component && typeOf(*component) == type;
  });
  return found == live_.end() ? *this : Remove(Component(*found));
}

void MVCContext::UnRegisterAll(const std::function<bool(IMVCComponent&)>& match) {
  for (const Component& component : FindAll(match)) Remove(component);
}

MVCContext& MVCContext::Remove(const Component& component) {
  Component held = component;
  auto isIt = [&](const Component& other) { return other.object() == held.object(); };
  if (std::erase_if(live_, isIt) > 0)
    guard(held.object(), "Remove", [&] { held.raw()->Remove(); });
  else
    std::erase_if(pending_, isIt);
  return *this;
}

Ref<Object> MVCContext::Find(const std::type_info& type) const {
  for (const Component& component : live_)
    if (component && typeOf(*component) == type) return component.object();
  return {};
}

List<MVCContext::Component> MVCContext::FindAll(const std::function<bool(IMVCComponent&)>& match) const {
  List<Component> found;
  for (const Component& component : live_)
    if (component && match(*component)) found.add(component);
  return found;
}

const ClassInfo* MVCContext::SceneType() const {
  auto current = scene();
  return current ? &current->SceneType() : nullptr;
}

TaskHandle MVCContext::Next(Action<> call) {
  return start(
      [call]() -> Task<> {
        co_await nextFrame();
        call();
      },
      Keep{this});
}

TaskHandle MVCContext::Delay(Action<> call, float delay) {
  return start(
      [call, delay]() -> Task<> {
        co_await seconds(delay);
        call();
      },
      Keep{this});
}

TaskHandle MVCContext::DelayFrameEnd(Action<> call, int count) {
  return start(
      [call, count]() -> Task<> {
        for (int i = 0; i < count; ++i) co_await frameEnd();
        call();
      },
      Keep{this});
}

}  // namespace LumoSDK::Mvc
