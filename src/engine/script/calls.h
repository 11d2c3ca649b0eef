#pragma once
#include "engine/script/convert.h"
#include "engine/script/methods.h"

// What the lists of callable methods at the end of woven sources are made of.
namespace engine {
namespace detail {

void* selfAs(const Value& self, std::string_view cppName);

template <class... Args>
inline constexpr const TypeCard* parameterCards[] = {&cardOf<std::remove_cvref_t<Args>>..., nullptr};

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

extern template Value startCalled(Task<> task, const Value& self);

template <class Result>
Value resultValue(const Value& self, Result result) {
  using T = std::remove_cvref_t<Result>;
  if constexpr (isTask<T>)
    return startCalled(std::move(result), self);
  else if constexpr (!std::is_reference_v<Result> && Boxable<T> && cardOf<T>.form == TypeCard::Other &&
                     !cardOf<T>.pack)
    return Value(result);  // a copy, since the result itself ends here
  else
    return toValue(result);
}

/// What stands behind a method pointer. `I` counts the parameters; tools/weave writes it.
template <auto M, size_t... I>
struct Method {
  template <class C, class Result, class... Args>
  [[clang::optnone, gnu::noinline]] static Value call(const Value& self, const Values& values) {
    Arguments arguments(values);
    C& me = *static_cast<C*>(selfAs(self, typeName<C>()));
    if constexpr (std::is_void_v<Result>)
      return (me.*M)(arguments.get<Args>(I)...), Value();
    else
      return resultValue<Result>(self, (me.*M)(arguments.get<Args>(I)...));
  }
  template <class Result, class... Args>
  [[clang::optnone, gnu::noinline]] static Value callStatic(const Value& self, const Values& values) {
    Arguments arguments(values);
    if constexpr (std::is_void_v<Result>)
      return M(arguments.get<Args>(I)...), Value();
    else
      return resultValue<Result>(self, M(arguments.get<Args>(I)...));
  }

  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...)) {
    return {name, false, sizeof...(I), nullptr, &call<C, Result, Args...>, &call<C, Result, Args...>};
  }
  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...) const) {
    return {name, false, sizeof...(I), nullptr, &call<C, Result, Args...>, &call<C, Result, Args...>};
  }
  template <class Result, class... Args>
  static constexpr Callable row(const char* name, Result (*)(Args...)) {
    return {name, true, sizeof...(I), nullptr, &callStatic<Result, Args...>, &callStatic<Result, Args...>};
  }
};

/// Calls a virtual method of the class itself, whatever a subclass made of it.
template <class Original, size_t... I>
struct OriginalMethod {
  template <class C, class Result, class... Args>
  [[clang::optnone, gnu::noinline]] static Value call(const Value& self, const Values& values) {
    Arguments arguments(values);
    C& me = *static_cast<C*>(selfAs(self, typeName<C>()));
    if constexpr (std::is_void_v<Result>)
      return Original()(me, arguments.get<Args>(I)...), Value();
    else
      return resultValue<Result>(self, Original()(me, arguments.get<Args>(I)...));
  }
  template <class C, class Result, class... Args>
  static constexpr auto of(Result (C::*)(Args...)) {
    return &call<C, Result, Args...>;
  }
  template <class C, class Result, class... Args>
  static constexpr auto of(Result (C::*)(Args...) const) {
    return &call<C, Result, Args...>;
  }
};

template <class C, class Result, class... Args>
constexpr const TypeCard* const* cardsOf(Result (C::*)(Args...)) {
  return parameterCards<Args...>;
}
template <class C, class Result, class... Args>
constexpr const TypeCard* const* cardsOf(Result (C::*)(Args...) const) {
  return parameterCards<Args...>;
}
template <class Result, class... Args>
constexpr const TypeCard* const* cardsOf(Result (*)(Args...)) {
  return parameterCards<Args...>;
}

}  // namespace detail

/// A method that scripts can call.
template <auto M, size_t... I>
constexpr Callable callable(const char* name) {
  return detail::Method<M, I...>::row(name, M);
}
/// One of several methods with this name.
template <auto M, size_t... I>
constexpr Callable overload(const char* name) {
  Callable row = callable<M, I...>(name);
  row.parameters = detail::cardsOf(M);
  return row;
}
/// Adds how a virtual method is called in its own class.
template <auto M, size_t... I, class Original>
constexpr Callable withOriginal(Callable row, Original) {
  row.original = detail::OriginalMethod<Original, I...>::of(M);
  return row;
}

}  // namespace engine
