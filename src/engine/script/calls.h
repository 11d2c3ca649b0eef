#pragma once
#include "engine/script/convert.h"
#include "engine/script/methods.h"

// What the lists of callable methods at the end of woven sources are made of.
namespace engine {
namespace detail {

void* selfAs(const Value& self, std::string_view cppName);

template <class P>
constexpr ParameterKind parameterKind() {
  using T = std::remove_cvref_t<P>;
  if constexpr (std::same_as<T, bool>)
    return {Wants::Bool, {}};
  else if constexpr (std::is_enum_v<T>)
    return {Wants::Enum, {}};
  else if constexpr (std::is_integral_v<T>)
    return {Wants::Integer, {}};
  else if constexpr (std::is_floating_point_v<T>)
    return {Wants::Floating, {}};
  else if constexpr (std::same_as<T, std::string> || std::same_as<T, std::string_view> ||
                     std::same_as<T, const char*>)
    return {Wants::Text, {}};
  else if constexpr (isList<T>)
    return {Wants::List, {}};
  else if constexpr (isAction<T>)
    return {Wants::Function, {}};
  else if constexpr (isRef<T>)
    return {Wants::Object, typeName<std::remove_cv_t<typename T::Element>>()};
  else
    return {Wants::Anything, {}};
}
template <class... Args>
inline constexpr ParameterKind parameterKinds[] = {parameterKind<Args>()..., {}};

template <class T>
Task<> remember(Task<T> task, Ref<StartedTask> started) {
  try {
    if constexpr (std::is_void_v<T>)
      co_await task;
    else
      started->result = toValue(co_await task);
  } catch (...) {
    started->error = std::current_exception();
  }
}

template <class T>
Value startCalled(Task<T> task, const Value& self) {
  auto started = make<StartedTask>();
  if (Object* owner = self.object())
    started->handle = start(remember(std::move(task), started), EndWith{owner});
  else
    started->handle = start(remember(std::move(task), started), Keep{started});
  return started;
}

template <class Result>
Value resultValue(Result result) {
  using T = std::remove_cvref_t<Result>;
  if constexpr (!std::is_reference_v<Result>)
    return toValue(result);
  else if constexpr (!Known<T>)
    return Lent::lend(&result, typeName<T>());
  else if constexpr (Plain<T> || SharedObject<T> || isAction<T>)
    return toValue(result);
  else
    return Lent::lend(&result, typeName<T>());
}

/// One per signature: all methods with the same parameters share it.
template <class Result, class... Args>
Value callWith(void* target, const Value& self, const Values& arguments, Result (*run)(void*, Args...)) {
  auto at = [&](size_t i) { return i < arguments.size() ? arguments[i] : Value(); };
  return [&]<size_t... I>(std::index_sequence<I...>) -> Value {
    if constexpr (std::is_void_v<Result>) {
      run(target, Given<Args>(at(I)).get()...);
      return {};
    } else if constexpr (isTask<Result>) {
      return startCalled(run(target, Given<Args>(at(I)).get()...), self);
    } else {
      return resultValue<Result>(run(target, Given<Args>(at(I)).get()...));
    }
  }(std::index_sequence_for<Args...>{});
}

/// M is called as usual; Original, when given, names the method of the class itself.
template <auto M, class Original, class C, class Result, class... Args>
struct MethodCall {
  static Result run(void* self, Args... args) {
    return (static_cast<C*>(self)->*M)(static_cast<Args&&>(args)...);
  }
  static Result runOriginal(void* self, Args... args) {
    return Original()(*static_cast<C*>(self), static_cast<Args&&>(args)...);
  }
  static Value call(const Value& self, const Values& arguments) {
    return callWith<Result, Args...>(selfAs(self, typeName<C>()), self, arguments, &run);
  }
  static Value callOriginal(const Value& self, const Values& arguments) {
    return callWith<Result, Args...>(selfAs(self, typeName<C>()), self, arguments, &runOriginal);
  }
  static constexpr Callable row(const char* name) {
    std::span kinds(parameterKinds<Args...>, sizeof...(Args));
    if constexpr (std::same_as<Original, void>)
      return {name, false, kinds, &call, &call};
    else
      return {name, false, kinds, &call, &callOriginal};
  }
};

template <auto F, class Result, class... Args>
struct StaticCall {
  static Result run(void*, Args... args) { return F(static_cast<Args&&>(args)...); }
  static Value call(const Value& self, const Values& arguments) {
    return callWith<Result, Args...>(nullptr, self, arguments, &run);
  }
  static constexpr Callable row(const char* name) {
    return {name, true, std::span(parameterKinds<Args...>, sizeof...(Args)), &call, &call};
  }
};

template <auto M, class Original, class C, class R, class... Args>
constexpr Callable rowOf(const char* name, R (C::*)(Args...)) {
  return MethodCall<M, Original, C, R, Args...>::row(name);
}
template <auto M, class Original, class C, class R, class... Args>
constexpr Callable rowOf(const char* name, R (C::*)(Args...) const) {
  return MethodCall<M, Original, C, R, Args...>::row(name);
}
template <auto F, class Original, class R, class... Args>
constexpr Callable rowOf(const char* name, R (*)(Args...)) {
  return StaticCall<F, R, Args...>::row(name);
}

}  // namespace detail

template <auto M>
constexpr Callable callable(const char* name) {
  return detail::rowOf<M, void>(name, M);
}
/// For virtual methods: `original` calls the method of the class itself.
template <auto M, class Original>
constexpr Callable callable(const char* name, Original) {
  return detail::rowOf<M, Original>(name, M);
}

}  // namespace engine
