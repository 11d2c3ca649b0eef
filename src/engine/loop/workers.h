#pragma once
#include <any>
#include <functional>
#include <stop_token>
#include "engine/loop/operation.h"

namespace engine {

/// Queues `run` for the main thread, from any thread. What it captures is plain data: it is destroyed on
/// the main thread, but it was made on another.
void toMain(std::function<void()> run);

/// Tells how far a job is, from 0 to 1.
using ReportProgress = std::function<void(float)>;

namespace detail {
template <class Job>
auto runJob(Job& job, std::stop_token token, const ReportProgress& report) {
  if constexpr (std::is_invocable_v<Job&, std::stop_token>)
    return job(token);
  else if constexpr (std::is_invocable_v<Job&, const ReportProgress&>)
    return job(report);
  else
    return job();
}

/// `job` runs on a worker; `end` is called on the main thread with its result or the text of its failure.
void work(std::function<std::any(std::stop_token)> job, std::function<void(std::any, std::string)> end);
}  // namespace detail

/// Runs a job on a worker thread. It touches no Object; its result, a copyable plain value, comes back as
/// the operation's. The job may take a token that tells when the client quits, or a ReportProgress.
template <class Job>
auto background(Job job) {
  using Returned = decltype(detail::runJob(job, std::stop_token(), ReportProgress()));
  using Result = std::conditional_t<std::is_void_v<Returned>, Done, Returned>;
  // The job lets go of it before its end is called: the operation stays with the main thread.
  auto maker = std::make_shared<Maker<Result>>();
  ReportProgress report = [maker](float share) { toMain([maker, share] { maker->progress(share); }); };
  detail::work(
      [job = std::move(job), report = std::move(report)](std::stop_token token) mutable -> std::any {
        if constexpr (std::is_void_v<Returned>) {
          detail::runJob(job, token, report);
          return Done{};
        } else {
          return std::any(detail::runJob(job, token, report));
        }
      },
      [maker](std::any result, std::string error) {
        if (auto* value = std::any_cast<Result>(&result))
          maker->finish(std::move(*value));
        else
          maker->fail(std::move(error));
      });
  return maker->operation();
}

/// For tests: waits until no job runs and delivers what came of them.
void waitForWorkers();

}  // namespace engine
