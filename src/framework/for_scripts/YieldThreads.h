#pragma once
#include <atomic>
#include <thread>

#include "framework/Prelude.h"

namespace LumoSDK::Kits {

/// Work on a thread of its own, for which a task can wait once: `co_await work->Done()`.
class CustomYieldThread : public Object {
 public:
  void Start();
  /// Waits for the work, which cannot be cut short. A subclass with members calls it in its destructor.
  void Stop();
  bool keepWaiting();
  auto Done() {
    return until([self = Ref(this)] { return !self->keepWaiting(); });
  }

 protected:
  /// The work. It touches no other Object, and sets `isEnd` last.
  virtual void ThreadStart() { isEnd = true; }

  std::atomic<bool> isEnd = false;

 private:
  std::jthread thread_;
};

/// Copies one folder of `FileTools` into another. Nothing is copied unless both are there; what fails is
/// logged, and the wait ends all the same.
class DirCopyYieldThread : public CustomYieldThread {
 public:
  std::string sourceDir, destDir;

  DirCopyYieldThread() = default;
  DirCopyYieldThread(std::string sourceDir, std::string destDir)
      : sourceDir(std::move(sourceDir)), destDir(std::move(destDir)) {}
  ~DirCopyYieldThread() override { Stop(); }

 protected:
  void ThreadStart() override;
};

}  // namespace LumoSDK::Kits
