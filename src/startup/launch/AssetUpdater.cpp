/*
 * Runs the content update behind a progress bar and reports the outcome to its owner.
 * StartCheckUpdate() resets the display and starts DownloadCo(), which fetches content, then
 * copies and starts the scripts. Both callbacks must be set before that, and a failed attempt may
 * be followed by another call.
 */
#include "startup/launch/AssetUpdater.h"

#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "framework/LuaScriptManager.h"
#include "startup/launch/Content.h"

ENGINE_CLASS(GameLaunch::AssetUpdater, (engine::Component), ())

namespace GameLaunch {

using Kiv::Utils::LuaScriptManager;

void AssetUpdater::onCreate() {
  tipText = node().child("tipText")->component<Text>();
  progressText = node().child("progressText")->component<Text>();
  progressScript = node().child("Progress")->component<ProgressBar>();
}

void AssetUpdater::StartCheckUpdate() {
  currStat = UpdateStatus::UpdateStatus_CheckUpdate;
  node().child("Progress")->setActive(true);
  tipText->setText(ToLang("TEXT_CHECKING_UPDATE"));
  progressText->setText("");
  progressScript->Value(0);
  start(DownloadCo(), EndWith{this});
}

Task<> AssetUpdater::DownloadCo() {
  auto update = make<ContentUpdate>();
  update->OnProgress = {this, &AssetUpdater::showProgress};
  bool complete = false;
  try {
    // The scripts are copied only after the content is in, because CopyScripts() reads them from
    // the catalogue.
    complete = co_await update->Run() && co_await CopyLuaFileToPersistentCo();
  } catch (const std::exception& failure) {
    // An exception leaves complete false and so ends like an ordinary failure.
    logFailure(className(*this), "the update", failure);
  }
  if (complete)
    Finish();
  else
    onDownloadFaileCall(UpdateFailureText());
}

Task<bool> AssetUpdater::CopyLuaFileToPersistentCo() {
  auto scripts = LuaScriptManager::Instance();
  if (!co_await CopyScripts()) co_return false;
  try {
    scripts->StartHotfix();
  } catch (...) {
    LuaScriptManager::storage().remove(LuaScriptManager::hashFileName);  // the next attempt copies them anew
    throw;
  }
  scripts->OnInit();
  co_return true;
}

void AssetUpdater::showProgress(float share) {
  currStat = UpdateStatus::UpdateStatus_Updating;
  tipText->setText(ToLang("TEXT_DOWNLOADING"));
  // The cut to int rounds down: 0.996 shows as 99%, and 100% needs a full share.
  progressText->setText(std::to_string(int(share * 100)) + "%");
  progressScript->Value(share);
}

void AssetUpdater::Finish() {
  currStat = UpdateStatus::UpdateStatus_UpdateFinish;
  tipText->setText(ToLang("TEXT_DOWNLOAD_FINISH"));
  progressText->setText("");
  progressScript->Value(1);
  // Comes last, since the owner moves on to the next stage from here.
  onFinishCall();
}

}  // namespace GameLaunch
