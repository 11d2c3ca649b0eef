#pragma once
#include "framework/mvc/IMVCStartup.h"
#include "framework/mvc/MVCComponents.h"
#include "startup/login/SlashModel.h"
#include "startup/login/SlashPanel.h"

namespace Kiv::Controllers {

/// Leads from the splash screen into the game: server, newer content, login, tables, components. Every stage
/// that fails asks the player whether to try it again.
class SlashController : public MVCController, public IMVCStartup {
 public:
  Task<> Startup() override;

 protected:
  void OnRegister() override;

 private:
  void ConnectToServer();
  void OnConnected();
  void OnConfigFailed();
  void OnUpdateStart();
  void OnUpdateComplete();
  void OnLoginDone();

  Task<> fetchConfig();
  Task<> updateContent();
  Task<> prepareGame();
  void enterGame();
  void LeaveWhenStored();
  void LeaveSlash();
  void askToRetry(const std::string& question, Action<> retry, const std::string& label = "TEXT_TRYAGAIN");

  Ref<SlashModel> model;
  Ref<SlashPanel> slashPanel;
};

}  // namespace Kiv::Controllers
