#include "battle/logic/LocalDataController.h"

#include "framework/LuaScriptManager.h"

namespace Kiv::Controllers {

void LocalDataController::StartUp(Action<> onComplete) { SendData(initMsgs, std::move(onComplete)); }

void LocalDataController::SendData(const std::string& json, Action<> onComplete) {
  OnLuaPush(LuaScriptManager::Instance()->SendJsonData(json));
  onComplete();
}

void LocalDataController::OnLuaPush(const std::string& answer) {
  if (trimmed(answer).empty()) return logError("本地lua计算层返回空数据");
  OnDataRecived(answer);
}

}  // namespace Kiv::Controllers
