#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "ui/widgets/ProgressBar.h"

namespace GameLaunch {

using Kiv::Cmps::ProgressBar;

/// Brings newer content and starts the scripts, and shows how far that is.
class AssetUpdater : public Component {
 public:
  enum class UpdateStatus { CheckUpdate, Updating, UpdateFinish, UpdateCatalog };

  UpdateStatus currStat = UpdateStatus::CheckUpdate;
  Action<> onFinishCall;
  Action<> onDownloadFaileCall;

  void StartCheckUpdate();

 protected:
  void onCreate() override;

 private:
  Task<> DownloadCo();
  Task<bool> startScripts();
  void Finish();
  void showProgress(float share);

  Ref<Text> tipText_, progressText_;
  Ref<ProgressBar> progress_;
};

}  // namespace GameLaunch
