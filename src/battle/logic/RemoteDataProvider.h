#pragma once
#include "battle/logic/RemoteDataController.h"

namespace Kiv::Battle3::DataProvider {

/// An arena match. Its set-up comes from the server.
class RemoteDataProvider : public BattleDataProvider {
 public:
  explicit RemoteDataProvider(const Ref<Controllers::RemoteDataController>& remoteDataController)
      : BattleDataProvider(remoteDataController), room_(remoteDataController) {}

  void Prepare(Action<> onComplete) override;
  bool NextState() override;
  void Await() override { room_->Await(); }

 protected:
  void OnNewBatch() override { room_->GoneOn(); }

 private:
  void openWith(const SyncMsgSnapshot& snapshot);

  Ref<Controllers::RemoteDataController> room_;
  bool isOpen_ = false;  // the first wave is on the field
};

}  // namespace Kiv::Battle3::DataProvider
