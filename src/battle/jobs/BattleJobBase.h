#pragma once
#include "battle/jobs/JobSequence.h"
#include "battle/playback/BattleModel.h"
#include "framework/Framework.h"

namespace Kiv::Battle3 {

/// One step of a battle state. It lives as long as the battle, and is entered each time its state comes
/// round.
class BattleJobBase : public Object, public IJob {
 public:
  Ref<MVCNotifier> notifier = make<MVCNotifier>();

  Ref<MVCContext> mvc() const { return Framework::Instance()->mvc; }
  Ref<BattleModel> battleModel() { return found(battleModel_); }

  void Enter() override {}
  void Update() override {}
  void Leave() override { IsComplete = false; }
  void Dispose() override { notifier->RemoveAll(); }

 protected:
  /// A component of the battle, which is looked for only once.
  template <class T>
  Ref<T> found(Ref<T>& kept) const {
    if (!kept) kept = mvc()->Find<T>();
    return kept;
  }

 private:
  Ref<BattleModel> battleModel_;
};

}  // namespace Kiv::Battle3
