#include "startup/launch/AssetUpdater.h"

#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "framework/LuaScriptManager.h"
#include "startup/launch/Content.h"

ENGINE_CLASS(GameLaunch::AssetUpdater, (engine::Component), ())

namespace GameLaunch {

using Kiv::Utils::LuaScriptManager;

void AssetUpdater::onCreate() {
  tipText_ = node().child("tipText")->component<Text>();
  progressText_ = node().child("progressText")->component<Text>();
  progress_ = node().child("Progress")->component<ProgressBar>();
}

void AssetUpdater::StartCheckUpdate() {
  currStat = UpdateStatus::CheckUpdate;
  node().child("Progress")->setActive(true);
  tipText_->setText(ToLang("TEXT_CHECKING_UPDATE"));
  progressText_->setText("");
  progress_->Value(0);
  start(DownloadCo(), EndWith{this});
}

Task<> AssetUpdater::DownloadCo() {
  auto update = make<ContentUpdate>();
  update->OnProgress = {this, &AssetUpdater::showProgress};
  bool complete = false;
  try {
    complete = co_await update->Run() && co_await startScripts();
  } catch (const std::exception& failure) {
    logFailure(className(*this), "the update", failure);
  }
  complete ? Finish() : onDownloadFaileCall();
}

Task<bool> AssetUpdater::startScripts() {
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
  currStat = UpdateStatus::Updating;
  tipText_->setText(ToLang("TEXT_DOWNLOADING"));
  progressText_->setText(std::to_string(int(share * 100)) + "%");
  progress_->Value(share);
}

void AssetUpdater::Finish() {
  currStat = UpdateStatus::UpdateFinish;
  tipText_->setText(ToLang("TEXT_DOWNLOAD_FINISH"));
  progressText_->setText("");
  progress_->Value(1);
  onFinishCall();
}

}  // namespace GameLaunch
