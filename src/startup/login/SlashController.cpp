/*
 * Leads from the splash screen into the game by notifications and coroutines that hand over to
 * each other. Startup waits for the language, shows the panel and has the model load the config; a
 * selected server leads to ConnectToServer, and a connection leads either to the content update or
 * to the login. After an update the controller connects again, now with assetUpdate cleared, so
 * that the login follows. Then tables and components are prepared, the device storage is saved,
 * and the player goes to a battle, to hero creation or home. Failed stages meet in askToRetry,
 * whose action enters the stage again.
 */
#include "startup/login/SlashController.h"

#include "battle/requests/BattleRequestModel.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/AppConfig.h"
#include "core/DeviceStorage.h"
#include "core/StartupLanguageInit.h"
#include "features/guide/shared/FirstBattles.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/GameSetting.h"
#include "framework/LuaScriptManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "startup/launch/Content.h"
#include "startup/launch/WebConfig.h"
#include "startup/login/SlashDialogController.h"
#include "startup/scenes/Scenes.h"

namespace Kiv::Controllers {

using NSThirdSDK::TrackEventConstants;
using NSThirdSDK::TrackEventLoading;

void SlashController::OnRegister() {
  model = mvc->Find<SlashModel>();
  AddStartup(*mvc.lock(), this);
  notifier->AddNotify(GameNotifyIds::APP_SERVER_SELECTED, {this, &SlashController::ConnectToServer})
      .AddNotify(GameNotifyIds::APP_CONFIG_LOAD_FAILED, {this, &SlashController::OnConfigFailed})
      .AddNotify(GameNotifyIds::NETWORK_CONNECTED, {this, &SlashController::OnConnected})
      .AddNotify(GameNotifyIds::UPDATE_RES_START, {this, &SlashController::OnUpdateStart})
      .AddNotify(GameNotifyIds::UPDATE_RES_COMPLETE, {this, &SlashController::OnUpdateComplete})
      .AddNotify(GameNotifyIds::S2C_ACCOUNT_LOGIN, {this, &SlashController::OnLoginDone});
}

Task<> SlashController::Startup() {
  auto config = AppConfig::Instance();
  auto language = make<Startup::StartupLanguageInit>(config->Languages, config->defaultLanguage);
  // Dialogs and panels look their texts up with ToLang, so nothing is shown before the language is
  // done.
  co_await until([language] { return language->isDone; });

  auto request = viewManager->ShowView<SlashPanel>();
  co_await request->Done();
  slashPanel = request->view;
  // Comes last, because from here on notifications drive the flow and OnUpdateComplete refreshes
  // the panel kept above.
  model->LoadConfig();
}

void SlashController::askToRetry(const std::string& question, Action<> retry, const std::string& label) {
  // cancel stays empty, so the dialog hides its second button and trying again is the only answer.
  auto message = make<SlashDialogMsg>();
  message->desc = question;
  message->ok = label;
  message->onOK = std::move(retry);
  notifier->SendNotify(GameNotifyIds::SHOW_SLASH_DIALOG, message);
}

// The server

void SlashController::OnConfigFailed() {
  // The web config is fetched anew, since reading the same data a second time would end in the
  // same failure.
  askToRetry("TEXT_RETRY", {this, [this] { StartTask(fetchConfig()); }}, "TEXT_YES");
}

Task<> SlashController::fetchConfig() {
  auto config = App::WebConfig::Instance();
  co_await config->LoadWebConfig();  // a failure asks again
  // Without ServerData LoadConfig would only send APP_CONFIG_LOAD_FAILED once more.
  if (config->ServerData) model->LoadConfig();
}

void SlashController::ConnectToServer() {
  GameSettingInstance::Reset();
  // The server has to be set by now; LoadConfig does so before it sends APP_SERVER_SELECTED.
  auto server = model->server()->props->gameServer;
  KivGameHttp::Instance()->Connect(server->host, server->port, server->SSL);
}

void SlashController::OnConnected() {
  // Newer content comes before the login. The update ends with another ConnectToServer, and the
  // next connection finds assetUpdate false and goes on to LOGIN.
  if (model->assetUpdate) return notifier->SendNotify(GameNotifyIds::UPDATE_RES_START);
  model->RequestAnnouncement();
  notifier->SendNotify(GameNotifyIds::LOGIN);
}

// Newer content

void SlashController::OnUpdateStart() {
  // A retry after a failed update enters here too, so each attempt is tracked and gets a panel of
  // its own.
  notifier->SendNotify(
      GameNotifyIds::TRACK_EVENT, TrackEventLoading::New(TrackEventConstants::UPDATE_RES_START));
  StartTask(updateContent());
}

Task<> SlashController::updateContent() {
  auto request = viewManager->ShowView<UpdatePanel>();
  co_await request->Done();
  auto panel = request->view;
  panel->tips(ToLang("TEXT_DOWNLOADING"));

  auto update = make<GameLaunch::ContentUpdate>();
  update->OnProgress = {panel, [panel = panel.raw()](float share) { panel->progress(share); }};
  // Turns true only after the last step. A step that answers false and one that throws are treated
  // alike below.
  bool complete = false;
  try {
    if (co_await update->Run() && co_await GameLaunch::CopyScripts()) {
      // Lua restarts only once the scripts are copied, and && keeps them from being copied after a
      // failed download.
      co_await LuaScriptManager::Instance()->Restart();
      co_await Startup::LanguageLoader::Instance()->Use(LanguageMgr::Instance()->currenLang());
      complete = true;
    }
  } catch (const std::exception& failure) {
    logFailure(className(*this), "the update", failure);
  }
  // The panel goes in both cases; a retry shows a new one.
  viewManager->CloseView(panel);
  if (!complete) {
    askToRetry(GameLaunch::UpdateFailureText(), {this, &SlashController::OnUpdateStart});
    co_return;
  }
  // Cleared before the notification, because OnUpdateComplete connects again and OnConnected would
  // otherwise start the same update over.
  model->assetUpdate = false;
  notifier->SendNotify(GameNotifyIds::UPDATE_RES_COMPLETE);
}

void SlashController::OnUpdateComplete() {
  notifier->SendNotify(
      GameNotifyIds::TRACK_EVENT, TrackEventLoading::New(TrackEventConstants::UPDATE_RES_FINISH));
  if (slashPanel) slashPanel->SetVersions();
  ConnectToServer();
}

// Into the game

void SlashController::OnLoginDone() {
  logInfo("Debug : Login Done");
  StartTask(prepareGame());
}

Task<> SlashController::prepareGame() {
  bool ready = false;
  try {
    co_await GameConfigMgr::Instance()->Deserialize();
    logInfo("Debug : 初始化表格完成");
    // The order counts: tables first, then the components, then the end of the frame that makes
    // them live, and only then LoginRest.
    Scenes::RegisterLoggedIn(*mvc.lock());
    co_await frameEnd();  // here they become live
    mvc->Find<AccountModel>()->LoginRest();
    ready = true;
  } catch (const std::exception& failure) {
    logFailure(className(*this), "the way into the game", failure);
  }
  // Decided outside the try, so that an exception while leaving is not taken for a failed
  // preparation. A retry repeats everything from the tables on.
  if (ready)
    LeaveWhenStored();
  else
    askToRetry("TEXT_DOWNLOAD_FAIL", {this, &SlashController::OnLoginDone});
}

/// Whoever plays although his device forgets him should know it.
void SlashController::LeaveWhenStored() {
  if (DeviceStorage::Instance()->Save()) return LeaveSlash();
  auto message = make<SlashDialogMsg>();
  message->desc =
      "This device cannot save who you are: the storage is full or read-only. Make room before you leave the "
      "game, or you will begin anew.";
  message->ok = "TEXT_TRYAGAIN";
  message->cancel = "Play anyway";
  // Each tap on this button saves again, and asks again if that fails; the other one leaves
  // without having saved.
  message->onOK = {this, &SlashController::LeaveWhenStored};
  message->onCancel = {this, &SlashController::LeaveSlash};
  notifier->SendNotify(GameNotifyIds::SHOW_SLASH_DIALOG, message);
}

/// A battle that was interrupted goes on, if it can.
void SlashController::LeaveSlash() {
  logInfo("Debug : 准备离开登陆场景");
  auto battles = mvc->Find<Battle3::BattleRequestModel>();
  if (battles->ReadBattleRequestResult())
    battles->RequestRecoveryBattle({}, {this, &SlashController::enterGame});
  else
    enterGame();
}

void SlashController::enterGame() {
  // An account without a hero has to create one before it can go anywhere else.
  if (mvc->Find<AccountModel>()->GameAccount->heros.empty())
    ChangeScene<SceneCreate>();
  else
    GoToFirstBattleOrHome(*this);
}

}  // namespace Kiv::Controllers
