#pragma once
#include "framework/mvc/MVCComponents.h"
#include "startup/login/LoginBindings.h"
#include "startup/login/SlashModel.h"

namespace Kiv::UI {

/// Shows a maintenance notice, or all news. Its data is one announcement or a list.
class AnnouncementPanel : public UI::View::UIAnnouncementPanel {
 public:
  Action<> onJumpFB, onClose;

  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the announcements above the login panel: maintenance always, news as often as they say, all of them
/// when the player asks.
class AnnouncementController : public MVCController {
 public:
  /// Whether the announcement wants to be shown by itself at this time.
  static bool ShowsByItself(const DAOAnnouncement& announcement, DateTime now);

 protected:
  void OnRegister() override;

 private:
  void ShowIfDue();
  void ShowAnnouncementView();
  void OnPanelShown(AnnouncementPanel& panel);
  void OpenSocialPage();

  Ref<SlashModel> model;
};

}  // namespace Kiv::Controllers
