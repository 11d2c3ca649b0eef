#pragma once
#include "engine/data/json.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"
#include "net/GameServer.h"

namespace Kiv::App {

/// The servers that players can join, asked for at every launch.
class WebConfig : public Singlton<WebConfig> {
 public:
  JsonValue ResJsonData;                 ///< what the last answer held; null unless it could be used
  Ref<GameServer> ServerData;            ///< the chosen one; none until the config has arrived
  List<Ref<GameServer>> ServerListData;  ///< where the player may choose
  std::string ErrorMsg;                  ///< why nobody answered the last time

  /// Ends with APP_CONFIG_LOAD_SUCCESS or APP_CONFIG_LOAD_FAILED.
  Task<> LoadWebConfig();
  /// Throws when the application's version has fewer than three parts.
  std::string GetServerListURL() const;

  /// By platform, then by name, both without regard to case.
  static bool SortServerList(const Ref<GameServer>& a, const Ref<GameServer>& b);

 private:
  void read(const std::string& reply);
};

}  // namespace Kiv::App
