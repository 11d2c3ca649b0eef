/*
 * Decides what follows each step of the launch and puts failures to the player. A web config
 * message leads to the choice of a server, if that is made by hand, then to CheckAppUpdate(), the
 * content update and finally Launcher::InitGame(). Questions go through ask(), which keeps their
 * kind in currErrorType; OnBtnSureClick() reads it to choose what is tried again.
 */
#include "startup/launch/LauncherManager.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "engine/data.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "startup/launch/WebConfig.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(GameLaunch::LauncherManager, (),
             (updater, serverListNode, tipsNode, tipsText, btnSure, btnCancel))

namespace GameLaunch {

void LauncherManager::onCreate() {
  instance = this;
  tipsNode->setActive(false);
}

void LauncherManager::onStart() {
  launcher = all<Launcher>().first();
  launcher->onAddNotify = {this, &LauncherManager::AddNotify};
  launcher->onInitFail = {this, &LauncherManager::OnInitFail};
  updater->onFinishCall = {this, &LauncherManager::OnDownloadFinish};
  updater->onDownloadFaileCall = {this, &LauncherManager::OnDownloadFaile};
  serverListNode->onEnvSelected = {this, &LauncherManager::ServerSelected};
  OnTap(btnSure, {this, &LauncherManager::OnBtnSureClick});
  OnTap(btnCancel, {this, &LauncherManager::OnBtnCancelClick});
}

void LauncherManager::AddNotify() {
  auto messages = NotifyCenter::Instance();
  messages->Receive(GameNotifyIds::APP_CONFIG_LOAD_FAILED, {this, &LauncherManager::OnGetWebConfigFail});
  messages->Receive(GameNotifyIds::APP_CONFIG_LOAD_SUCCESS, {this, &LauncherManager::OnStartupFinish});
}

/// The login scene uses the same messages.
void LauncherManager::RemoveNotify() {
  auto messages = NotifyCenter::Instance();
  messages->Delete(GameNotifyIds::APP_CONFIG_LOAD_FAILED, {this, &LauncherManager::OnGetWebConfigFail});
  messages->Delete(GameNotifyIds::APP_CONFIG_LOAD_SUCCESS, {this, &LauncherManager::OnStartupFinish});
}

int LauncherManager::CompareVersion(const std::string& a, const std::string& b, bool ignoreBuildNumber) {
  return App::Version(a).CompareTo(App::Version(b), ignoreBuildNumber);
}

void LauncherManager::OnStartupFinish() {
  // Without a choice by hand, the server that WebConfig already holds is used.
  if (!GameSettingInstance::SelectServerManually) return CheckAppUpdate();
  serverListNode->node().setActive(true);
  serverListNode->Init();
  serverListNode->RefreshData();
}

void LauncherManager::ServerSelected(const Ref<App::GameServer>& server) {
  serverListNode->node().setActive(false);
  // Must be set before CheckAppUpdate(), which reads the server's version from it; the content
  // update later takes its address from there too.
  App::WebConfig::Instance()->ServerData = server;
  CheckAppUpdate();
  preferences().set("wex.selected.server", server->props->name);
  preferences().save();
}

void LauncherManager::CheckAppUpdate() {
  auto server = App::WebConfig::Instance()->ServerData;
  // An unreadable version is handled like a failed web config. The result is tested before
  // appUpdate, which may still hold the value of an earlier attempt.
  bool readable = guard(this, "verApp", [&] {
    // With 1.3.0 on the server and 1.2.0 here the comparison is above 0 and the player is sent to
    // the store; an equal or older server version goes on to the content.
    appUpdate = CompareVersion(server->props->verApp, AppConfig::Instance()->appVersion, true) > 0;
  });
  if (!readable)
    OnGetWebConfigFail();
  else if (appUpdate)
    NoticeAppUpdate();
  else
    updater->StartCheckUpdate();
}

void LauncherManager::OnDownloadFinish() {
  // A later retry through InitAppData() registers the messages again by way of onAddNotify.
  RemoveNotify();
  launcher->InitGame();
}

void LauncherManager::OnDownloadFaile(const std::string& text) {
  ask(CurrErrorType::DownloadFail, text.empty() ? "TEXT_DOWNLOAD_FAIL" : text);
}

/// What failed may be the loading of the texts.
static std::string textOr(const std::string& key, const char* plain) {
  std::string text = ToLang(key);
  // Getting the key itself back means that there is no text for it, so "TEXT_CANCEL" becomes
  // "Cancel".
  return text == key ? plain : text;
}

void LauncherManager::ask(CurrErrorType type, const std::string& message, const std::string& yes) {
  // There is one dialog for all questions, so a new one replaces the kind and the texts of the
  // last.
  currErrorType = type;
  tipsText->setText(ToLang(message));
  btnSure->label()->setText(textOr(yes, "Try again"));
  btnCancel->label()->setText(textOr("TEXT_CANCEL", "Cancel"));
  tipsNode->setActive(true);
}

/// Builds for devices without that store name a page of their own.
static std::string storePage() {
  const std::string& own = AppConfig::Instance()->storeURL;
  return own.empty() ? "market://details?id=" + device().packageId() : own;
}

void LauncherManager::OnBtnSureClick() {
  // Without a newer application there is no way on, so that question stays.
  if (currErrorType == CurrErrorType::AppUpdate) {
    device().openAddress(storePage());
    return ask(CurrErrorType::AppUpdate,
               "The store has the newer version. If none has opened, get it where you got this one.");
  }
  // Hidden before the retry, as the retry may fail at once and show the dialog again.
  tipsNode->setActive(false);
  // A failed download repeats only the update and keeps the chosen server. Other failures start
  // over from InitAppData(), and None just closes the dialog.
  if (currErrorType == CurrErrorType::DownloadFail)
    updater->StartCheckUpdate();
  else if (currErrorType != CurrErrorType::None)
    launcher->InitAppData();
}

void LauncherManager::OnBtnCancelClick() { device().quit(); }

}  // namespace GameLaunch
