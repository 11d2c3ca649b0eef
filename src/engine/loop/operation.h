#pragma once
#include <memory>
#include "engine/core/containers.h"
#include "engine/core/signal.h"
#include "engine/loop/task.h"

namespace engine {

/// The result of an operation that only ends.
struct Done {};

/// Without the result: so that progress displays know one type.
class OperationState : public Object {
 public:
  bool done = false;
  float progress = 0;
  std::string error;
  Signal<> ended;

  void end(std::string text);
};

namespace detail {

template <class T>
struct ResultState : OperationState {
  std::optional<T> result;
};

void whenDone(OperationState& state, const Action<>& action);

}  // namespace detail

/// Anything under way. It always ends, with a result or with an error; awaiting a failed one gives none.
template <class T = Done>
class Operation {
 public:
  using Result = std::conditional_t<isRef<T>, T, Opt<T>>;

  explicit Operation(Ref<detail::ResultState<T>> state) : state_(std::move(state)) {}
  static Operation finished(T result) {
    auto state = make<detail::ResultState<T>>();
    state->result = std::move(result);
    state->end({});
    return Operation(state);
  }
  static Operation failed(std::string error) {
    auto state = make<detail::ResultState<T>>();
    state->end(error.empty() ? "failed" : std::move(error));
    return Operation(state);
  }

  bool done() const { return state_->done; }
  bool succeeded() const { return state_->done && state_->result; }
  float progress() const { return state_->progress; }
  const std::string& error() const { return state_->error; }
  /// None until done, and after a failure.
  Result result() const {
    if (!state_->result) return Result();
    return *state_->result;
  }
  /// Runs once, inside this call when the operation is done already.
  void whenDone(const Action<>& action) const { detail::whenDone(*state_, action); }
  Ref<OperationState> state() const { return state_; }

  struct Wait : TaskWait {
    Operation operation;
    explicit Wait(Operation operation) : operation(std::move(operation)) {}
    bool await_ready() const { return operation.done(); }
    bool over() override { return operation.done(); }
    Result await_resume() const { return operation.result(); }
  };
  Wait operator co_await() const { return Wait(*this); }

 private:
  Ref<detail::ResultState<T>> state_;
};

/// The working end of an operation. When its last copy goes unfinished, the operation fails.
template <class T = Done>
class Maker {
 public:
  Maker() : last_(std::make_shared<Last>()) {}

  Operation<T> operation() const { return Operation<T>(last_->state); }
  bool done() const { return last_->state->done; }
  void progress(float share) const { last_->state->progress = share; }
  void finish(T result = {}) const {
    auto state = last_->state;
    if (state->done) return;
    state->result = std::move(result);
    state->end({});
  }
  void fail(std::string error) const {
    auto state = last_->state;
    if (!state->done) state->end(error.empty() ? "failed" : std::move(error));
  }

 private:
  struct Last {
    Ref<detail::ResultState<T>> state = make<detail::ResultState<T>>();
    ~Last() {
      if (!state->done) state->end("dropped unfinished");
    }
  };
  std::shared_ptr<Last> last_;
};

}  // namespace engine
