#pragma once
#include "net/GameServer.h"
#include "net/NetworkModel.h"
#include "net/records/Mails.h"

namespace Kiv::Models {

/// What the login scene knows: the chosen server, whether its content is newer, and the announcements.
class SlashModel : public NetworkModel {
 public:
  bool assetUpdate = false;                  ///< the server's content is newer than ours
  List<Ref<App::GameServer>> serverList;     ///< only where servers are chosen by hand
  List<Ref<DAOAnnouncement>> announcements;  ///< the most important first

  Ref<App::GameServer> server() const;
  void server(Ref<App::GameServer> chosen);

  /// Takes the server out of the web config. Ends with APP_SERVER_SELECTED or APP_CONFIG_LOAD_FAILED.
  void LoadConfig();
  /// 1 when a is newer than b, -1 when it is older.
  static int CompareVersion(const std::string& a, const std::string& b, bool ignoreBuildNumber);
  void RequestAnnouncement();

 private:
  void HandleAnnouncementCallback(const JsonValue& data);
  /// Below 0 when a is the more important one.
  static int SrotAnnouncement(const Ref<DAOAnnouncement>& a, const Ref<DAOAnnouncement>& b);
};

}  // namespace Kiv::Models
