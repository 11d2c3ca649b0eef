#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include "engine/core/containers.h"

namespace engine {

class TaskRun;
struct TaskPromise;

/// Something that a task can wait for; it lives in the task's own frame. When the frame comes to the
/// waiting tasks, `over` decides whether this one goes on.
class TaskWait {
 public:
  virtual ~TaskWait() = default;
  virtual bool over() = 0;
  virtual bool atFrameEnd() const { return false; }

  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> waiting) {
    suspend(waiting.promise());
  }

 protected:
  void suspend(TaskPromise& waiting);
};

struct TaskPromise {
  TaskRun* run = nullptr;
  std::coroutine_handle<> outer;  // the task that awaits this one
  std::exception_ptr error;

  std::suspend_always initial_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  struct Final {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> ended) noexcept {
      ended.promise().leave();
    }
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }

  void enter(std::coroutine_handle<> self, TaskPromise& awaiting, std::coroutine_handle<> awaitingHandle);
  void leave() noexcept;
};

namespace detail {

template <class T>
struct TaskResult : TaskPromise {
  std::optional<T> value;
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T take() { return std::move(*value); }
};
template <>
struct TaskResult<void> : TaskPromise {
  void return_void() {}
  void take() {}
};

}  // namespace detail

/// A function that can wait: for the next frame, a time, an operation, another task. Give it to `start`,
/// or await it in another task. It takes its parameters by value.
template <class T = void>
class [[nodiscard("a task does nothing until it is awaited or given to start()")]] Task {
 public:
  using Result = T;
  struct promise_type : detail::TaskResult<T> {
    Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
  };

  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) handle_.destroy();
  }

  /// False once it has been given to somebody.
  explicit operator bool() const { return bool(handle_); }

  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> awaiting) {
    handle_.promise().enter(handle_, awaiting.promise(), awaiting);
  }
  T await_resume() {
    auto& promise = handle_.promise();
    if (promise.error) std::rethrow_exception(promise.error);
    return promise.take();
  }

 private:
  friend class TaskRun;
  explicit Task(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  std::coroutine_handle<promise_type> handle_;
};

template <class T>
inline constexpr bool isTask = false;
template <class T>
inline constexpr bool isTask<Task<T>> = true;

/// The task ends with this owner, which is held weakly.
struct EndWith {
  Weak<Object> owner;
  template <class T>
  EndWith(T* owner) : owner(Ref<T>(owner)) {}
  template <class T>
  EndWith(const Ref<T>& owner) : owner(owner) {}
};
/// The owner's memory stays until the task ends; the task itself checks whether the owner is still in use.
struct Keep {
  Ref<Object> owner;
  template <class T>
  Keep(T* owner) : owner(Ref<T>(owner).object()) {}
  template <class T>
  Keep(const Ref<T>& owner) : owner(owner.object()) {}
};

/// A started task, to be stopped or awaited. Dropping the handle changes nothing.
class TaskHandle {
 public:
  TaskHandle() = default;
  explicit TaskHandle(Ref<TaskRun> run) : run_(std::move(run)) {}

  bool done() const;
  /// Ends the task at its wait; its locals are destroyed. A task that awaits this one goes on.
  void stop();

  class Wait : public TaskWait {
   public:
    explicit Wait(Ref<TaskRun> run);
    bool await_ready() const;
    bool over() override;
    void await_resume() const;  // throws what the task ended with

   private:
    Ref<TaskRun> run_;
  };
  Wait operator co_await() const;

 private:
  Ref<TaskRun> run_;
};

namespace detail {

/// `closure` keeps a lambda that is itself the task.
TaskHandle startTask(
    Task<> task, std::shared_ptr<void> closure, const Weak<Object>* endWith, Ref<Object> keep);

template <class T>
Task<> dropResult(Task<T> task) {
  co_await task;
}
inline Task<> dropResult(Task<> task) { return task; }

}  // namespace detail

/// Runs the task up to its first wait, inside this call; the frame goes on with it.
template <class T>
TaskHandle start(Task<T> task, EndWith end) {
  return detail::startTask(detail::dropResult(std::move(task)), nullptr, &end.owner, nullptr);
}
template <class T>
TaskHandle start(Task<T> task, Keep keep) {
  return detail::startTask(detail::dropResult(std::move(task)), nullptr, nullptr, keep.owner);
}
/// A closure that is a task is given uncalled, and kept as long as the task runs:
/// start([this]() -> Task<> { ... }, EndWith{this}).
template <class F, class Owner>
  requires(isTask<std::invoke_result_t<F&>> && (std::same_as<Owner, Keep> || std::same_as<Owner, EndWith>))
TaskHandle start(F closure, Owner owner) {
  auto kept = std::make_shared<F>(std::move(closure));
  if constexpr (std::same_as<Owner, Keep>)
    return detail::startTask(detail::dropResult((*kept)()), kept, nullptr, owner.owner);
  else
    return detail::startTask(detail::dropResult((*kept)()), kept, &owner.owner, nullptr);
}

/// Ends the tasks that were started to end with this owner.
void stopTasks(const Object& owner);

/// Waits. Each is written `co_await nextFrame()` and so on.
class FrameWait : public TaskWait {
 public:
  FrameWait(double seconds, bool real);
  bool over() override;
  void await_resume() const {}

 private:
  double until_;
  int64_t frame_;
  bool real_;
};
/// Scaled time; 0 waits one frame.
[[nodiscard]] inline FrameWait seconds(double seconds) { return FrameWait(seconds, false); }
[[nodiscard]] inline FrameWait realSeconds(double seconds) { return FrameWait(seconds, true); }
[[nodiscard]] inline FrameWait nextFrame() { return FrameWait(0, true); }

class FrameEndWait : public TaskWait {
 public:
  bool over() override { return true; }
  bool atFrameEnd() const override { return true; }
  void await_resume() const {}
};
[[nodiscard]] inline FrameEndWait frameEnd() { return {}; }

template <class Condition>
class UntilWait : public TaskWait {
 public:
  explicit UntilWait(Condition condition) : condition_(std::move(condition)) {}
  bool await_ready() { return condition_(); }
  /// A condition that throws ends the wait: the failure is the waiting task's, not the frame's.
  bool over() override {
    try {
      return condition_();
    } catch (...) {
      error_ = std::current_exception();
      return true;
    }
  }
  void await_resume() const {
    if (error_) std::rethrow_exception(error_);
  }

 private:
  Condition condition_;
  std::exception_ptr error_;
};
template <class Condition>
[[nodiscard]] UntilWait<Condition> until(Condition condition) {
  return UntilWait<Condition>(std::move(condition));
}

namespace detail {

template <class T>
inline constexpr bool dangles = std::is_reference_v<T>;
/// The first "parameter" may be the object of a method or a closure, which comes as a reference.
template <class T>
inline constexpr bool firstDangles =
    std::is_rvalue_reference_v<T> ||
    (std::is_reference_v<T> &&
     (!std::is_class_v<std::remove_reference_t<T>> || std::is_same_v<std::remove_cvref_t<T>, std::string> ||
      isList<std::remove_cvref_t<T>> || isRef<std::remove_cvref_t<T>>));

template <class... Args>
struct TaskParameters {
  static constexpr bool safe = true;
};
template <class First, class... Rest>
struct TaskParameters<First, Rest...> {
  static constexpr bool safe = !firstDangles<First> && (!dangles<Rest> && ...);
};

}  // namespace detail
}  // namespace engine

template <class T, class... Args>
struct std::coroutine_traits<engine::Task<T>, Args...> {
  static_assert(engine::detail::TaskParameters<Args...>::safe,
                "a task takes its parameters by value: a reference dangles after the first wait");
  using promise_type = typename engine::Task<T>::promise_type;
};
