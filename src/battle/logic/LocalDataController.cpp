/*
 * Hands JSON to the battle scripts by direct call and reports their reply through `OnDataRecived`
 * before the caller's callback runs. A blank reply is logged and not reported, yet the callback
 * still runs.
 */
#include "battle/logic/LocalDataController.h"

#include "framework/LuaScriptManager.h"

namespace Kiv::Controllers {

void LocalDataController::StartUp(Action<> onComplete) {
  RoomInit();
  onComplete();
}

void LocalDataController::RoomInit() { OnLuaPush(LuaScriptManager::Instance()->SendJsonData(initMsgs)); }

void LocalDataController::SendData(const std::string& jsonString, Action<> onComplete) {
  OnLuaPush(LuaScriptManager::Instance()->SendJsonData(jsonString));
  onComplete();
}

void LocalDataController::OnLuaPush(const std::string& msg) {
  if (trimmed(msg).empty()) return logError("本地lua计算层返回空数据");
  OnDataRecived(msg);
}

void LocalDataController::Close() {
  battleId = roomId = 0;
  initMsgs.clear();
  notifier->RemoveAll();
}

}  // namespace Kiv::Controllers
