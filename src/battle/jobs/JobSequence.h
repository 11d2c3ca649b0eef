#pragma once
#include "framework/Prelude.h"

namespace Kiv::Battle3::JobManagement {

/// Something that takes steps: it is entered once, updated until it is complete, and left. It can be entered
/// again after that.
class IJob {
 public:
  virtual ~IJob() = default;
  bool IsComplete = false;
  bool IsValid = true;  ///< one that is not is passed over

  virtual void Enter() = 0;
  virtual void Update() = 0;
  virtual void Leave() = 0;
  virtual void Dispose() = 0;
};

/// Jobs one after another, with one call in each update. A job that fails is over.
class JobSequence : public Object, public IJob {
 public:
  List<Ref<IJob>> jobs;

  void Add(const Ref<IJob>& job) { jobs.add(job); }
  void Reset();

  void Enter() override { Reset(); }
  void Update() override;
  /// Leaves all jobs, entered or not.
  void Leave() override;
  void Dispose() override;

 private:
  void step(IJob& job);

  int currentIndex = 0;
  int lastIndex = -1;  // of the job that was entered last
};

}  // namespace Kiv::Battle3::JobManagement

namespace Kiv::Battle3 {
using JobManagement::IJob;
using JobManagement::JobSequence;
}  // namespace Kiv::Battle3
