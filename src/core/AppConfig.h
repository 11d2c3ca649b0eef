#pragma once
#include "engine/assets.h"
#include "framework/Languages.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// What this client was built with: versions, addresses, languages and links.
class AppConfig : public Asset {
 public:
  std::string appShortName;
  std::string appVersion;  ///< "1.4.2": servers may ask for a newer one
  std::string apiVersion;
  std::string resVersion;  ///< of the content
  std::string region;

  std::string serverListURL, serverListURLDev;  ///< where the web config is asked for
  Opt<std::string> otsURL, otsURLDev;           ///< where tracking events go; empty: nowhere
  std::string storeURL;        ///< where players get a newer client, if not in the device's own store
  std::string videoHost;       ///< where the films of skills lie; empty: none are shown
  std::string attributionKey;  ///< empty: that service stays off

  SystemLanguage defaultLanguage = SystemLanguage::English;
  List<SystemLanguage> Languages;

  std::string facebookURL, DiscordURL, InstagramURL, RedditURL, TwitterURL, YouTubeURL;
  std::string SupportURL, TermsOfServiceURL;

  std::string urlPrefix;  ///< of links that invite friends
  std::string iosAppStoreId;
  std::string deepLinkPrePath;

  /// None until the launch has loaded it.
  static Ref<AppConfig> Instance();
  static void SetInstance(Ref<AppConfig> loaded);

  /// "App:v1.4.2 Res:v1.4.3"
  std::string VersionLine() const { return "App:v" + appVersion + " Res:v" + resVersion; }
};

}  // namespace Kiv::Game
