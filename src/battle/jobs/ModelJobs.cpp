/*
 * Notes the server's time at the start of the battle, and reports the errors among the messages of
 * the current state, each in the log and as a popup. Both jobs are complete within their Enter.
 */
#include "battle/jobs/ModelJobs.h"

#include "battle/playback/DirectorController.h"
#include "core/GameContext.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

void ModelGameStart::Enter() {
  IsComplete = true;
  battleModel()->battleStartTime = GameContext::Instance()->ServerTimeMills();
}

void ErrorHandleJob::Enter() {
  IsComplete = true;
  mvc()->Find<DirectorController>()->CloseLoadingUI();  // the very first run may be an error
  for (const Ref<L2cBaseMsg>& msg : battleModel()->dataProvider->currentStateCalcSyncMsgs)
    if (auto error = msg.to<SyncMsgException>()) show(*error);
}

void ErrorHandleJob::show(const SyncMsgException& error) {
  std::string source = nameOf(error.source);
  // The keys of the texts are in lower case: source Lua with code 12 looks up error_lua_12.
  for (char& letter : source) letter = char(tolower(letter));
  logError(format("[Battle Error] Source:{0} | Code:{1}\nMessage:{2}", source, error.code, error.msg));
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, ToLang(format("error_{0}_{1}", source, error.code)));
}

}  // namespace Kiv::Battle3
