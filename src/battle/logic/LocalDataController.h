#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Asks the battle scripts. They answer within the call, so a battle has its next messages when a command has
/// been sent.
class LocalDataController : public MVCController, public Battle3::IBattleDataTransporter {
 public:
  std::string initMsgs;  ///< the set-up of the battle

  void StartUp(Action<> onComplete) override;
  void Close() override { initMsgs.clear(); }
  void SendData(const std::string& json, Action<> onComplete = {}) override;

 private:
  void OnLuaPush(const std::string& answer);
};

}  // namespace Kiv::Controllers
