#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "startup/launch/AssetUpdater.h"
#include "startup/launch/Launcher.h"
#include "startup/launch/ServerListNode.h"

namespace GameLaunch {

/// Decides after each stage of the launch how it goes on, and asks the player when one has failed.
class LauncherManager : public Component {
 public:
  enum class CurrErrorType { None, InitFail, WebConfigFail, DownloadFail, AppUpdate };

  static inline Weak<LauncherManager> instance;

  // Set by the launch scene.
  Ref<AssetUpdater> updater;
  Ref<ServerListNode> serverListNode;
  Ref<Node> tipsNode;  ///< the dialog
  Ref<Text> tipsText;
  Ref<Button> btnSure, btnCancel;

  CurrErrorType currErrorType = CurrErrorType::None;
  bool appUpdate = false;  ///< the server wants a newer application

  /// 1 when a is newer than b, -1 when it is older.
  static int CompareVersion(const std::string& a, const std::string& b, bool ignoreBuildNumber);

 protected:
  void onCreate() override;
  void onStart() override;

 private:
  void AddNotify();
  void RemoveNotify();
  void OnStartupFinish();
  void ServerSelected(const Ref<App::GameServer>& server);
  void CheckAppUpdate();
  void OnDownloadFinish();

  void OnInitFail(const std::string& text) { ask(CurrErrorType::InitFail, text); }
  void OnGetWebConfigFail() { ask(CurrErrorType::WebConfigFail, "TEXT_CHECKING_CONFIG_FAIL"); }
  void OnDownloadFaile(const std::string& text);
  void NoticeAppUpdate() { ask(CurrErrorType::AppUpdate, "TEXT_APP_UPDATE", "TEXT_YES"); }
  void ask(CurrErrorType type, const std::string& message, const std::string& yes = "TEXT_TRYAGAIN");
  void OnBtnSureClick();
  void OnBtnCancelClick();

  Ref<Launcher> launcher;
};

}  // namespace GameLaunch
