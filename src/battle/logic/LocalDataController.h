#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Asks the battle scripts. They answer within the call, so a battle has its next messages when a command has
/// been sent.
class LocalDataController : public MVCController, public Battle3::IBattleDataTransporter {
 public:
  int64_t battleId = 0, roomId = 0;  ///< for scripts that care to look
  std::string initMsgs;              ///< the set-up of the battle

  void StartUp(Action<> onComplete) override;
  void Close() override;
  void SendData(const std::string& jsonString, Action<> onComplete = {}) override;

 private:
  void RoomInit();
  void OnLuaPush(const std::string& msg);
};

}  // namespace Kiv::Controllers
