#pragma once
#include <any>
#include <functional>
#include <stop_token>
#include "engine/loop/operation.h"

namespace engine {

/// Queues `run` for the main thread, from any thread. What it captures is plain data: it is destroyed on
/// the main thread, but it was made on another.
void toMain(std::function<void()> run);

namespace detail {
/// `job` runs on a worker; `end` is called on the main thread with its result or the text of its failure.
void work(std::function<std::any(std::stop_token)> job, std::function<void(std::any, std::string)> end);
}  // namespace detail

/// Runs a job on a worker thread. It touches no Object and gets a token that tells when the client quits;
/// its result, a copyable plain value, comes back as the operation's.
template <class Job>
auto background(Job job) {
  constexpr bool takesToken = std::is_invocable_v<Job&, std::stop_token>;
  auto call = [job = std::move(job)](std::stop_token token) mutable {
    if constexpr (takesToken)
      return job(token);
    else
      return job();
  };
  using Returned = std::invoke_result_t<decltype(call)&, std::stop_token>;
  using Result = std::conditional_t<std::is_void_v<Returned>, Done, Returned>;
  Maker<Result> maker;
  detail::work(
      [call = std::move(call)](std::stop_token token) mutable -> std::any {
        if constexpr (std::is_void_v<Returned>) {
          call(token);
          return Done{};
        } else {
          return std::any(call(token));
        }
      },
      [maker](std::any result, std::string error) {
        if (auto* value = std::any_cast<Result>(&result))
          maker.finish(std::move(*value));
        else
          maker.fail(std::move(error));
      });
  return maker.operation();
}

/// For tests: waits until no job runs and delivers what came of them.
void waitForWorkers();

}  // namespace engine
