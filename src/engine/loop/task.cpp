/*
 * Runs coroutines as tasks inside the frame. A started task joins a shared list and runs to its
 * first wait; after that, one pass in the middle of the frame and one at its end resume the tasks
 * whose wait is over. Awaiting another task moves `leaf` inward, and the end of that task moves it
 * out again; an empty `leaf` means that the outermost one has ended.
 */
#include "engine/loop/task.h"
#include <typeinfo>
#include "engine/core/log.h"
#include "engine/loop/frame.h"
#include "engine/loop/loop_parts.h"

namespace engine {

/// One started task. The innermost awaited task is the leaf: it is the one that is resumed.
class TaskRun : public Object {
 public:
  std::coroutine_handle<> leaf;
  TaskWait* wait = nullptr;  // lives in the frame of the leaf
  Weak<Object> endWith;
  Ref<Object> keep;
  const std::type_info* ownerType = nullptr;
  std::exception_ptr error;
  bool done = false;
  bool awaited = false;

  void begin(Task<> task, std::shared_ptr<void> closure) {
    closure_ = std::move(closure);
    root_.emplace(std::move(task));
    auto& promise = root_->handle_.promise();
    // Must be set before the first resume: waits and awaited tasks find the run through the
    // promise.
    promise.run = this;
    leaf = root_->handle_;
    step();
  }

  void step() {
    Ref<TaskRun> self = this;
    Ref<Object> owner = endWith.lock();  // its memory outlives its own running task
    // A task without `endWith` has no owner to lose; only one whose owner is gone ends here.
    if (endWith.wasSet() && !owner) return end();
    if (busy_ || (wait && !wait->over())) return;
    wait = nullptr;
    // Entering an awaited task and leaving it both return from `resume` without a wait, so the
    // loop goes straight on with the new leaf. Only a wait, a stop or the end of the root breaks
    // it.
    busy_ = true;
    while (leaf && !wait && !stopped_) leaf.resume();
    busy_ = false;
    if (!leaf || stopped_) end();
  }

  void stop() {
    stopped_ = true;
    // A running coroutine must not be destroyed. A task that stops itself runs on to its next
    // suspension, and `step` then ends it.
    if (!busy_) end();
  }

  void end() {
    if (done) return;
    done = true;
    // Read before the frames go, since the promise lives in one of them. Errors of inner tasks get
    // here by being thrown again in each awaiting one.
    if (root_ && !leaf && root_->handle_.promise().error) error = root_->handle_.promise().error;
    leaf = {};
    wait = nullptr;
    auto root = std::move(root_);  // destroys the locals of all frames, which may look at this run
    root_.reset();
    root.reset();
    // Released after the frames, because a lambda's coroutine reaches its captures through the
    // closure.
    closure_ = nullptr;
    keep = nullptr;
    if (error && !awaited) logError();
  }

 private:
  void logError() {
    guard(ownerType ? className(*ownerType) : std::string(), "task", [this] {
      std::rethrow_exception(error);
    });
  }

  std::shared_ptr<void> closure_;
  std::optional<Task<>> root_;
  bool busy_ = false;
  bool stopped_ = false;
};

namespace {

std::vector<Ref<TaskRun>>& tasks() {
  static std::vector<Ref<TaskRun>> all;
  return all;
}

void endTasksOf(Object& owner) { stopTasks(owner); }

void stepTasks(bool atFrameEnd) {
  auto& all = tasks();
  // Goes by index and a count taken beforehand: a step may start tasks, which are left for a later
  // pass, or empty the list.
  for (size_t i = 0, count = all.size(); i < std::min(count, all.size()); ++i) {
    TaskRun* run = all[i].raw();
    if (!run->done && (run->wait && run->wait->atFrameEnd()) == atFrameEnd) run->step();
  }
}

}  // namespace

void TaskWait::suspend(TaskPromise& waiting) { waiting.run->wait = this; }

void TaskPromise::enter(std::coroutine_handle<> self, TaskPromise& awaiting, std::coroutine_handle<> handle) {
  run = awaiting.run;
  outer = handle;
  run->leaf = self;
}

// For the root `outer` is empty, which tells `step` that the task is over.
void TaskPromise::leave() noexcept { run->leaf = outer; }

bool TaskHandle::done() const { return !run_ || run_->done; }
void TaskHandle::stop() {
  if (!done()) run_->stop();
}
TaskHandle::Wait TaskHandle::operator co_await() const { return Wait(run_); }

TaskHandle::Wait::Wait(Ref<TaskRun> run) : run_(std::move(run)) {
  // From here on a failure is thrown in the awaiting task and no longer logged.
  if (run_) run_->awaited = true;
}
bool TaskHandle::Wait::await_ready() const { return !run_ || run_->done; }
bool TaskHandle::Wait::over() { return run_->done; }
void TaskHandle::Wait::await_resume() const {
  if (run_ && run_->error) std::rethrow_exception(run_->error);
}

TaskHandle detail::startTask(
    Task<> task, std::shared_ptr<void> closure, const Weak<Object>* endWith, Ref<Object> keep) {
  auto run = make<TaskRun>();
  Ref<Object> owner = keep;
  if (endWith) {
    owner = endWith->lock();
    // The task is destroyed without having run, and the empty handle counts as done.
    if (!owner) return {};
    run->endWith = owner;
    ObjectAccess::ownsTasks(*owner);
    ObjectAccess::endTasks = &endTasksOf;
  }
  run->keep = std::move(keep);
  // Noted now, since the owner may be gone when an error is logged.
  if (Object* known = owner.raw()) run->ownerType = &typeid(*known);
  // Listed before it runs, so that `stopTasks` finds it even during its first stretch.
  tasks().push_back(run);
  run->begin(std::move(task), std::move(closure));
  return TaskHandle(run);
}

void stopTasks(const Object& owner) {
  auto& all = tasks();
  for (size_t i = 0; i < all.size(); ++i) {
    Ref<TaskRun> run = all[i];
    if (!run->done && run->endWith.wasSet() && run->endWith.identity() == &owner) run->stop();
  }
}

FrameWait::FrameWait(double seconds, bool real)
    : until_((real ? clock().realTime : clock().time) + seconds), frame_(clock().frame), real_(real) {}

bool FrameWait::over() {
  // The frame check makes a wait of 0 s last: begun in frame 7, it is over in frame 8 at the
  // earliest.
  return clock().frame > frame_ && (real_ ? clock().realTime : clock().time) >= until_;
}

namespace loop {

void stepTasks() { engine::stepTasks(false); }

void endFrameTasks() {
  engine::stepTasks(true);
  std::erase_if(tasks(), [](const Ref<TaskRun>& run) { return run->done; });
}

void endAllTasks() {
  // The list is taken out first, since ending a task runs destructors that may use it.
  auto all = std::move(tasks());
  tasks().clear();
  for (auto& run : all) run->stop();
}

}  // namespace loop
}  // namespace engine
