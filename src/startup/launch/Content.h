#pragma once
#include "core/AppConfig.h"
#include "engine/assets.h"
#include "framework/Prelude.h"

namespace GameLaunch {

/// What a start may add to the content's own settings.
struct LaunchOptions {
  std::string server;  ///< where to ask for the web config, instead of the address in the application config
  std::string keys;    ///< text of a file with the keys for enciphered requests
  bool asksWhoPlays = false;  ///< shows the login panel to a known player too
  std::string tracking;       ///< where tracking events go, instead of the address in the application config
  LogLevel lowestLogged = LogLevel::Info;

  static LaunchOptions& Current();
};

/// The packaged content with what was downloaded since, and a server for more of it. Only signed content is
/// taken: without the key that came with the client there is none.
ContentSources ContentOf(const std::string& server);

/// Loads the application config and puts it into use; none when it is missing or damaged.
Task<Ref<AppConfig>> LoadAppConfig();

/// Asks the content server for newer content and brings all of it. What was there before stays in use until
/// then, and for as long as the content server fails, if the game server takes it.
class ContentUpdate : public Object {
 public:
  Action<float> OnProgress;  ///< from 0 to 1, while there is something to download

  /// False when the player needs content that could not be had.
  Task<bool> Run();

 private:
  Task<bool> fetchNewer();
};

/// Brings the scripts to where they run from, if they are others than last time. False when some are missing.
Task<bool> CopyScripts();

/// The key of the text that tells the player why an update failed: the line, or a device that stores nothing.
const char* UpdateFailureText();

}  // namespace GameLaunch
