/*
 * Runs jobs on a few threads and brings what came of them back to the main thread. `work` keeps
 * the end of a job under its number and queues the job; a thread runs it and adds a result, and
 * `deliver` later finds the end by that number and calls it. `toMain` puts its functions into the
 * same list of results, so both kinds wait for the next delivery.
 */
#include "engine/loop/workers.h"
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <unordered_map>
#include "engine/core/log.h"
#include "engine/loop/loop_parts.h"
#include "engine/loop/priority.h"

namespace engine {
namespace {

using End = std::function<void(std::any, std::string)>;

class Workers {
 public:
  Workers() { std::atexit(loop::endAllWork); }

  void hurry(int change) {
    {
      std::lock_guard guard(lock_);
      hurries_ += change;
    }
    // Wakes all, since a higher limit may let several waiting threads start at once.
    wake_.notify_all();
  }

  void work(std::function<std::any(std::stop_token)> job, End end) {
    uint64_t number = ++lastNumber_;
    ends_[number] = std::move(end);  // may hold objects, so it stays on the main thread
    {
      std::lock_guard guard(lock_);
      jobs_.push_back({number, std::move(job)});
      ++unfinished_;
    }
    // Threads are made on demand. `ends_` counts the jobs whose end was not yet called, so three
    // open jobs never lead to more than three threads.
    if (threads_.size() < most_ && threads_.size() < ends_.size())
      threads_.emplace_back([this](std::stop_token token) { run(token); });
    wake_.notify_one();
  }

  void queue(std::function<void()> run) {
    std::lock_guard guard(lock_);
    results_.push_back({0, std::move(run)});
  }

  void deliver() {
    std::vector<Result> ready;
    {
      std::lock_guard guard(lock_);
      ready.swap(results_);
    }
    // Number 0 sorts first: results that arrive as 3, 0, 2 run as 0, 2, 3. Being stable, the sort
    // keeps the functions from `toMain` in the order they were queued.
    std::ranges::stable_sort(
        ready, {}, &Result::job);  // so that a run does not hang on which thread was quicker
    for (Result& result : ready) guard("", "result", result.run);
  }

  void waitAndDeliver() {
    // An end may start new jobs or queue more results, so this repeats until both are used up.
    for (bool idle = false; !idle;) {
      {
        std::unique_lock guard(lock_);
        idleAgain_.wait(guard, [this] { return unfinished_ == 0; });
      }
      deliver();
      std::lock_guard guard(lock_);
      idle = unfinished_ == 0 && results_.empty();
    }
  }

  void endAll() {
    // Clearing the list joins each thread. All are asked to stop beforehand, so they wind down
    // side by side and not one after another.
    for (auto& thread : threads_) thread.request_stop();
    wake_.notify_all();
    threads_.clear();
    {
      std::lock_guard guard(lock_);
      jobs_.clear();
      results_.clear();
      unfinished_ = 0;
    }
    // Moved out first, so that destructors of captured objects do not meet a map that is being
    // cleared.
    auto ends = std::move(ends_);
    ends_.clear();
  }

 private:
  struct Job {
    uint64_t number;
    std::function<std::any(std::stop_token)> run;
  };

  struct Result {
    uint64_t job;  // 0: of another thread
    std::function<void()> run;
  };

  void run(std::stop_token token) {
    while (true) {
      Job job;
      {
        std::unique_lock guard(lock_);
        // False means that a stop was asked for while no job could start.
        if (!wake_.wait(guard, token, [this] { return !jobs_.empty() && running_ < limit(); })) return;
        job = std::move(jobs_.front());
        jobs_.pop_front();
        ++running_;
      }
      std::any result;
      std::string error;
      try {
        result = job.run(token);
      } catch (const std::exception& failure) {
        error = failure.what();
      }
      // Drops what the job captured while still on this thread, before its end can be delivered.
      job.run = nullptr;
      std::lock_guard guard(lock_);
      auto end = [this, number = job.number, result = std::move(result), error = std::move(error)]() mutable {
        // Taken out before the call, as the end may start work and change the map. After `endAll`
        // there is nothing to find, and the result is dropped.
        auto node = ends_.extract(number);
        if (!node.empty()) node.mapped()(std::move(result), std::move(error));
      };
      results_.push_back({job.number, std::move(end)});
      --running_;
      if (--unfinished_ == 0) idleAgain_.notify_all();
    }
  }

  /// How many jobs may run at once.
  size_t limit() const { return hurries_ > 0 ? most_ : most_ / 2; }

  // Six hardware threads give 6, of which 3 work at once, or all 6 while a HighPriority lives. An
  // unknown number reads as 0 and gives 2, with one at work.
  const size_t most_ = std::clamp(std::thread::hardware_concurrency(), 2u, 8u);
  // Guards the jobs, the results and the three counts. `ends_`, `lastNumber_` and `threads_` are
  // used without it and belong to the main thread.
  std::mutex lock_;
  std::condition_variable_any wake_;
  std::condition_variable idleAgain_;
  std::deque<Job> jobs_;
  std::vector<Result> results_;
  int unfinished_ = 0;
  size_t running_ = 0;
  int hurries_ = 0;
  std::unordered_map<uint64_t, End> ends_;
  uint64_t lastNumber_ = 0;
  std::vector<std::jthread> threads_;
};

Workers& workers() {
  // Never destroyed: the network's thread ends later and may still hand something over.
  static auto& workers = *new Workers;
  return workers;
}

}  // namespace

void toMain(std::function<void()> run) { workers().queue(std::move(run)); }

void detail::work(std::function<std::any(std::stop_token)> job, End end) {
  workers().work(std::move(job), std::move(end));
}

HighPriority::HighPriority() { workers().hurry(1); }
HighPriority::~HighPriority() { workers().hurry(-1); }

void waitForWorkers() { workers().waitAndDeliver(); }

namespace loop {

void deliverResults() { workers().deliver(); }
void endAllWork() { workers().endAll(); }

}  // namespace loop
}  // namespace engine
