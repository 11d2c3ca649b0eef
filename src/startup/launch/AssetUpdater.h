#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "ui/widgets/ProgressBar.h"

namespace GameLaunch {

using Kiv::Cmps::ProgressBar;

/// Brings newer content and starts the scripts, and shows how far that is.
class AssetUpdater : public Component {
 public:
  enum class UpdateStatus {
    UpdateStatus_CheckUpdate,
    UpdateStatus_Updating,
    UpdateStatus_UpdateFinish,
    UpdateStatus_UpdateCatalog
  };

  UpdateStatus currStat = UpdateStatus::UpdateStatus_CheckUpdate;
  Action<> onFinishCall;
  Action<const std::string&> onDownloadFaileCall;  ///< the key of a text that says why

  void StartCheckUpdate();

 protected:
  void onCreate() override;

 private:
  Task<> DownloadCo();
  Task<bool> CopyLuaFileToPersistentCo();
  void Finish();
  void showProgress(float share);

  Ref<Text> tipText, progressText;
  Ref<ProgressBar> progressScript;
};

}  // namespace GameLaunch
