// Messages as scripts write them: an id is its text, and what stands behind it is the message's parameters.
#include "engine/script/variable.h"
#include "framework/messages/NotifyHelper.h"

namespace LumoSDK::Mvc {
namespace {

using namespace engine;

NotifyId idFrom(const Value& text) { return NotifyId::of(text.as<std::string>()); }

[[maybe_unused]] const bool added = addConversion<NotifyId, idFrom>([](const void* id) {
  return Value(static_cast<const NotifyId*>(id)->text());
});

/// How a method sends an argument. `self` is the notifier, or none.
using Way = void (*)(const Value& self, NotifyId id, Ref<NotifyArg> arg, bool atOnce);

MVCNotifier& notifier(const Value& self) {
  return *static_cast<MVCNotifier*>(detail::selfAs(self, typeid(MVCNotifier)));
}
void sendNotify(const Value& self, NotifyId id, Ref<NotifyArg> arg, bool atOnce) {
  notifier(self).SendNotify(id, std::move(arg), atOnce);
}
void sendImmediately(const Value& self, NotifyId id, Ref<NotifyArg> arg, bool) {
  notifier(self).SendNotifyImmediately(id, std::move(arg));
}
void sendByHelper(const Value&, NotifyId id, Ref<NotifyArg> arg, bool atOnce) {
  Kiv::Notify::NotifyHelper::Send(id, std::move(arg), atOnce);
}

/// Stands for templates that post. A function in front of the parameters is the way back.
template <size_t count, Way way>
Value send(const Value& self, Arguments& arguments) {
  Values params;
  for (size_t i = 1; i < count; ++i) params.push_back(arguments.get<Value>(i));
  NotifyCallback callback;
  if (!params.empty() && params.front().to<Ref<Function>>()) {
    callback = arguments.get<NotifyCallback>(1);
    params.erase(params.begin());
  }
  bool atOnce = false;
  if (params.size() == 2 && params[0].to<Ref<NotifyArg>>() && params[1].is<bool>()) {
    atOnce = params[1].as<bool>();  // SendNotify(id, arg, immediate)
    params.pop_back();
  }
  Ref<NotifyArg> arg;
  if (params.size() == 1 && params.front().to<Ref<NotifyArg>>())
    arg = MVCNotifier::argument(callback, params.front().to<Ref<NotifyArg>>());
  else if (params.empty())
    arg = MVCNotifier::argument(callback);
  else
    arg = MVCNotifier::argument(callback, params.size() == 1 ? params.front() : Value(params));
  way(self, arguments.get<const NotifyId&>(0), arg, atOnce);
  return {};
}

template <size_t count, Way way>
constexpr Callable sender(const char* name, Callable::Kind kind) {
  return {
      name,
      kind,
      count,
      detail::parameters<NotifyId, Value, Value, Value, Value, Value, Value, Value>,
      &send<count, way>,
      &send<count, way>};
}

using Counts = std::make_index_sequence<8>;

template <size_t... I>
constexpr auto notifierMethods(std::index_sequence<I...>) {
  return std::array{
      sender<I + 1, &sendNotify>("SendNotify", Callable::Changing)...,
      sender<I + 1, &sendImmediately>("SendNotifyImmediately", Callable::Changing)..., Callable{}};
}

template <size_t... I>
constexpr auto helperMethods(std::index_sequence<I...>) {
  return std::array{sender<I + 1, &sendByHelper>("Send", Callable::Static)..., Callable{}};
}

struct Rows {
  static constexpr auto notifier = notifierMethods(Counts());
  static constexpr auto helper = helperMethods(Counts());
  [[gnu::section("engine_calls"), gnu::used, gnu::retain]] static inline constinit ClassRows rows[] = {
      {"LumoSDK.Mvc.MVCNotifier", nullptr, notifier.data(), nullptr},
      {"Kiv.Notify.NotifyHelper", nullptr, helper.data(), nullptr}};
};

}  // namespace
}  // namespace LumoSDK::Mvc
