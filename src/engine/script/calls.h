#pragma once
#include "engine/script/convert.h"

// What the rows at the end of woven sources are made of: all that scripts reach of a class or namespace.
namespace engine {

struct Parameter {
  const TypeCard* card;
  bool out;  // the method may write to it
};

/// A method with one number of arguments.
struct Callable {
  using Call = Value (*)(const Value& self, Arguments& arguments);
  enum Kind : uint8_t { Static, Constant, Changing };

  const char* name = nullptr;
  Kind kind = Static;
  size_t count = 0;
  const Parameter* parameters = nullptr;
  Call call = nullptr;      // null when the compiler finds no such call
  Call original = nullptr;  // not what a subclass made of it
};

struct FieldType {
  const TypeCard* card = nullptr;
  bool constant = false;
};
template <class T>
inline constexpr FieldType fieldType{&cardOf<std::remove_cv_t<T>>, std::is_const_v<T>};

struct Field {
  const char* name = nullptr;
  FieldType type;
  size_t offset = 0;
  const void* address = nullptr;  // of a static one
};

struct Enumerator {
  const char* name = nullptr;
  int64_t value = 0;
};

struct ClassKind {
  const std::type_info* type;
  size_t size;
  Object* (*create)() = nullptr;                  // of a plain record, in a box
  void* (*fromObject)(Object* object) = nullptr;  // null for plain records
};

/// What one file says of one class, enumeration or namespace. Each list ends with a row without a name.
struct alignas(64) ClassRows {
  const char* cls;
  const ClassKind* kind;
  const Callable* methods;
  const Field* fields;
  const Enumerator* enumerators = nullptr;
};

namespace detail {

template <class T>
[[clang::optnone, gnu::noinline]] Object* createOne() {
  if constexpr (std::derived_from<T, Object>)
    return new T;
  else
    return new Box<T>(std::in_place);
}

template <class T>
void* castObject(Object* object) {
  return dynamic_cast<T*>(object);
}

template <class T>
consteval ClassKind makeKind() {
  ClassKind kind{&typeid(T), sizeof(T)};
  if constexpr (std::is_polymorphic_v<T>) kind.fromObject = &castObject<T>;
  if constexpr (std::is_default_constructible_v<T> && !std::is_empty_v<T> &&
                (std::derived_from<T, Object> || !std::is_polymorphic_v<T>))
    kind.create = &createOne<T>;
  return kind;
}

void* selfAs(const Value& self, const std::type_info& type);
/// What the last method that answered a reference has referred to.
inline const void* referred = nullptr;
/// A result that is a reference into `self` or something that lasts longer.
Value referredResult(const Value& self, const Argument& result);
/// Takes over a result that scripts cannot hold as a plain value.
Value ownedResult(void* result, void (*end)(void*), const TypeCard& card);
Value boxedResult(Ref<Object> box, const TypeCard& card);

template <class P>
inline constexpr Parameter parameter{
    &cardOf<std::remove_cvref_t<P>>,
    std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>};
template <class... Args>
inline constexpr Parameter parameters[] = {parameter<Args>..., {}};

template <class T>
Task<> remember(Task<T> task, Ref<StartedTask> started);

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
Value resultValue(const Value& self, Result result) {
  using T = std::remove_cvref_t<Result>;
  if constexpr (std::is_reference_v<Result>)
    return referredResult(self, arg<Result>(result));
  else if constexpr (isTask<T>)
    return startCalled(std::move(result), self);
  else if constexpr (SeveralResults<T>)
    return std::apply(
        [&](auto... members) { return make<Results>(Values{toValue(result.*members)...}); }, T::results);
  else if constexpr (cardOf<T>.form >= TypeCard::Action || cardOf<T>.form == TypeCard::Pointer ||
                     (cardOf<T>.form == TypeCard::List && cardOf<T>.element->plain()))
    return toValue<T>(result);
  else if constexpr (cardOf<T>.form == TypeCard::Shared)
    return make<T>(std::move(result));
  else if constexpr (cardOf<T>.form == TypeCard::Other && Boxable<T>)
    return boxedResult(make<Box<T>>(std::move(result)), cardOf<T>);
  else
    return ownedResult(
        new T(std::move(result)), [](void* item) { delete static_cast<T*>(item); }, cardOf<T>);
}

template <class T>
Task<> remember(Task<T> task, Ref<StartedTask> started) {
  try {
    if constexpr (std::is_void_v<T>)
      co_await task;
    else
      started->result = resultValue<T>({}, co_await task);
  } catch (...) {
    started->error = std::current_exception();
  }
}

extern template Value startCalled(Task<> task, const Value& self);

/// What stands behind a method pointer. `I` counts the parameters; tools/weave writes it.
template <auto M, size_t... I>
struct Method {
  template <class C, class Result, class... Args>
  [[clang::optnone, gnu::noinline]] static Value call(const Value& self, Arguments& arguments) {
    C& me = *static_cast<C*>(selfAs(self, typeid(C)));
    if constexpr (std::is_void_v<Result>) {
      (me.*M)(arguments.get<Args>(I)...);
      return {};
    } else {
      return resultValue<Result>(self, (me.*M)(arguments.get<Args>(I)...));
    }
  }
  template <class Result, class... Args>
  [[clang::optnone, gnu::noinline]] static Value callStatic(const Value& self, Arguments& arguments) {
    if constexpr (std::is_void_v<Result>) {
      M(arguments.get<Args>(I)...);
      return {};
    } else {
      return resultValue<Result>(self, M(arguments.get<Args>(I)...));
    }
  }

  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...)) {
    constexpr auto run = &call<C, Result, Args...>;
    return {name, Callable::Changing, sizeof...(I), parameters<Args...>, run, run};
  }
  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...) const) {
    constexpr auto run = &call<C, Result, Args...>;
    return {name, Callable::Constant, sizeof...(I), parameters<Args...>, run, run};
  }
  template <class Result, class... Args>
  static constexpr Callable row(const char* name, Result (*)(Args...)) {
    constexpr auto run = &callStatic<Result, Args...>;
    return {name, Callable::Static, sizeof...(I), parameters<Args...>, run, run};
  }
};

/// Calls a method through a closure that the weaver wrote, with its first parameters only.
template <class Caller, size_t... I>
struct Through {
  template <class Me, class... Args>
  [[clang::optnone, gnu::noinline]] static Value call(const Value& self, Arguments& arguments) {
    using Result = std::invoke_result_t<Caller, Me&, Args...>;
    Me* me;
    std::nullptr_t nobody = nullptr;
    if constexpr (std::is_null_pointer_v<Me>)
      me = &nobody;
    else
      me = static_cast<Me*>(selfAs(self, typeid(Me)));
    if constexpr (std::is_void_v<Result>) {
      Caller()(*me, arguments.get<Args>(I)...);
      return {};
    } else {
      return resultValue<Result>(self, Caller()(*me, arguments.get<Args>(I)...));
    }
  }

  template <class Me, class... Args>
  static constexpr Callable made(const char* name, Callable::Kind kind) {
    Callable row{name, kind, sizeof...(I), parameters<Args...>};
    if constexpr (std::is_invocable_v<Caller, Me&, __type_pack_element<I, Args...>...>)
      row.call = row.original = &call<Me, __type_pack_element<I, Args...>...>;
    return row;
  }
  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...)) {
    return made<C, Args...>(name, Callable::Changing);
  }
  template <class C, class Result, class... Args>
  static constexpr Callable row(const char* name, Result (C::*)(Args...) const) {
    return made<const C, Args...>(name, Callable::Constant);
  }
  template <class Result, class... Args>
  static constexpr Callable row(const char* name, Result (*)(Args...)) {
    return made<std::nullptr_t, Args...>(name, Callable::Static);
  }
};

}  // namespace detail

template <class T>
inline constexpr ClassKind classKind = detail::makeKind<T>();

/// A method that scripts can call.
template <auto M, size_t... I>
constexpr Callable callable(const char* name) {
  return detail::Method<M, I...>::row(name, M);
}
/// The same without its last arguments.
template <auto M, size_t... I, class Caller>
constexpr Callable withDefaults(const char* name, Caller) {
  return detail::Through<Caller, I...>::row(name, M);
}
/// Adds how a virtual method is called in its own class.
template <auto M, size_t... I, class Caller>
constexpr Callable withOriginal(Callable row, Caller) {
  row.original = detail::Through<Caller, I...>::row(row.name, M).call;
  return row;
}

/// Of a method that is called without a row.
template <class Call>
Value resultOf(Call call) {
  if constexpr (std::is_void_v<std::invoke_result_t<Call>>)
    return call(), Value();
  else
    return detail::resultValue<std::invoke_result_t<Call>>({}, call());
}

}  // namespace engine
