#pragma once
#include <cstring>
#include <tuple>
#include "engine/core/object.h"

namespace engine {

/// A closure, shared by the copies of the actions that hold it.
struct Closure {
  int copies = 1;
  void (*destroy)(Closure*) = nullptr;
};

/// What all actions share: the owner, held weakly, and a method or a closure.
class ActionBase {
 public:
  ActionBase() = default;
  ActionBase(const ActionBase& other);
  ActionBase(ActionBase&& other) noexcept;
  ActionBase& operator=(ActionBase other) noexcept;
  ~ActionBase();

  /// False when empty, and when the owner is gone.
  explicit operator bool() const { return run_ && (!owned_ || owner_); }
  Object* owner() const { return owner_.object(); }
  /// Same object and same method; a closure equals only its own copies.
  friend bool operator==(const ActionBase& a, const ActionBase& b);

 protected:
  using Run = void (*)();
  using Method = char[2 * sizeof(void*)];

  ActionBase(Object* owner, void* self, const void* method, size_t size, Run run);
  ActionBase(Object* owner, bool owned, Closure* closure, Run run);

  Weak<Object> owner_;
  void* self_ = nullptr;
  Closure* closure_ = nullptr;
  Method method_ = {};
  Run run_ = nullptr;
  bool owned_ = false;
};

namespace detail {

template <class F>
struct ClosureOf : Closure {
  F run;
  explicit ClosureOf(F&& run) : run(std::move(run)) {
    destroy = [](Closure* closure) { delete static_cast<ClosureOf*>(closure); };
  }
};

/// How many of the first Args a callable takes: all, fewer, or -1.
template <size_t Count, class F, class... Args>
consteval int taken() {
  constexpr bool fits = []<size_t... I>(std::index_sequence<I...>) {
    return std::is_invocable_v<F, std::tuple_element_t<I, std::tuple<Args...>>...>;
  }(std::make_index_sequence<Count>{});
  if constexpr (fits)
    return int(Count);
  else if constexpr (Count > 0)
    return taken<Count - 1, F, Args...>();
  else
    return -1;
}

template <class M>
struct MethodClass;
template <class M, class C>
struct MethodClass<M C::*> {
  using Type = C;
};

template <class Result>
concept IsTaskLike = requires { typename Result::promise_type; };

template <class F, class References, size_t... I>
void callFirst(F&& run, References args, std::index_sequence<I...>) {
  using Result = decltype(run(std::get<I>(std::move(args))...));
  static_assert(
      !IsTaskLike<Result>, "a task does nothing when it is only called: start(task, EndWith{this})");
  run(std::get<I>(std::move(args))...);
}

}  // namespace detail

/// A callback: an object with one of its methods, `{this, &Panel::close}`, or with a closure,
/// `{this, [this] { ... }}`. The object is held weakly: once it is gone, the call does nothing.
/// A closure that captures nothing needs no owner. Callables may take fewer arguments than are given.
template <class... Args>
class Action : public ActionBase {
 public:
  Action() = default;
  Action(std::nullptr_t) {}

  /// Finds the right one of several methods with the same name.
  template <class T, class C>
    requires std::derived_from<T, C>
  Action(T* owner, void (C::*method)(Args...)) : ActionBase(bindMethod(owner, method)) {}
  template <class T, class F>
  Action(T* owner, F run) : ActionBase(bind(owner, std::move(run))) {}
  template <class T, class F>
  Action(const Ref<T>& owner, F run) : Action(owner.raw(), std::move(run)) {}

  template <class F>
    requires(std::is_class_v<F> && !std::derived_from<F, ActionBase> &&
             detail::taken<sizeof...(Args), F&, Args...>() >= 0)
  Action(F run) : ActionBase(nullptr, false, new detail::ClosureOf<F>(std::move(run)), Run(&runClosure<F>)) {
    static_assert(std::is_empty_v<F>, "a closure with captures needs its owner: {this, [this] { ... }}");
  }

  void operator()(Args... args) const {
    if (!*this) return;
    Ref<Object> owner = owner_.lock();
    Action held = *this;  // the call may replace the action that it came from
    held.callHeld(std::forward<Args>(args)...);
  }
  /// For whoever keeps a living action and its owner during the call anyway.
  void callHeld(Args... args) const {
    reinterpret_cast<void (*)(const Action&, Args...)>(run_)(*this, std::forward<Args>(args)...);
  }

 private:
  template <class T, class M>
  static consteval int methodTakes() {
    return detail::taken<sizeof...(Args) + 1, M, T*, Args...>() - 1;
  }
  template <class T, class M>
  static ActionBase bindMethod(T* owner, M method) {
    using C = typename detail::MethodClass<M>::Type;  // so that equal methods compare equal from any subclass
    C* self = owner;
    return Action(
        Parts{}, owner, static_cast<void*>(self), static_cast<const void*>(&method), sizeof method,
        Run(&runMethod<C, M>));
  }
  template <class T, class F>
  static ActionBase bind(T* owner, F run) {
    if constexpr (std::is_member_function_pointer_v<F>) {
      static_assert(methodTakes<T, F>() >= 0, "this method does not take what the action gives");
      return bindMethod(owner, run);
    } else {
      static_assert(
          detail::taken<sizeof...(Args), F&, Args...>() >= 0,
          "this closure does not take what the action gives");
      return Action(
          Parts{}, owner, true, static_cast<Closure*>(new detail::ClosureOf<F>(std::move(run))),
          Run(&runClosure<F>));
    }
  }

  struct Parts {};
  template <class T, class... X>
  Action(Parts, T* owner, X... parts) : ActionBase(Ref<T>(owner).object(), parts...) {}

  template <class T, class M>
  static void runMethod(const Action& action, Args... args) {
    M method;
    std::memcpy(&method, action.method_, sizeof method);
    T* self = static_cast<T*>(action.self_);
    detail::callFirst(
        [&]<class... X>(X&&... x) -> decltype(auto) { return (self->*method)(std::forward<X>(x)...); },
        std::forward_as_tuple(std::forward<Args>(args)...),
        std::make_index_sequence<size_t(methodTakes<T, M>())>{});
  }
  template <class F>
  static void runClosure(const Action& action, Args... args) {
    detail::callFirst(
        static_cast<detail::ClosureOf<F>*>(action.closure_)->run,
        std::forward_as_tuple(std::forward<Args>(args)...),
        std::make_index_sequence<size_t(detail::taken<sizeof...(Args), F&, Args...>())>{});
  }
};

}  // namespace engine
