#pragma once
#include "net/GameServer.h"
#include "net/NetworkModel.h"
#include "net/records/Mails.h"

namespace Kiv::Models {

/// What the login scene knows: the chosen server, whether its content is newer, and the announcements.
class SlashModel : public NetworkModel {
 public:
  bool assetUpdate = false;                  ///< the server's content is newer than ours
  List<Ref<DAOAnnouncement>> announcements;  ///< the most important first

  Ref<App::GameServer> server() const;
  void server(Ref<App::GameServer> chosen);

  /// Takes the server out of the web config. Ends with APP_SERVER_SELECTED or APP_CONFIG_LOAD_FAILED.
  void LoadConfig();
  void RequestAnnouncement();

 private:
  void HandleAnnouncementCallback(const JsonValue& data);
};

}  // namespace Kiv::Models
