/*
 * Registers the fields of the config asset with the engine's class tables and keeps the one loaded
 * instance for the whole program.
 */
#include "core/AppConfig.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(
    Kiv::Game::AppConfig, (engine::Asset),
    (appShortName, appVersion, apiVersion, resVersion, region, serverListURL, serverListURLDev, otsURL,
     otsURLDev, storeURL, videoHost, attributionKey, defaultLanguage, Languages, facebookURL, DiscordURL,
     InstagramURL, RedditURL, TwitterURL, YouTubeURL, SupportURL, TermsOfServiceURL, urlPrefix, iosAppStoreId,
     deepLinkPrePath))

namespace Kiv::Game {
namespace {

// A static inside a function is made at its first use, so it is ready even for calls during static
// initialisation.
Ref<AppConfig>& loadedConfig() {
  static Ref<AppConfig> loaded;
  return loaded;
}

}  // namespace

Ref<AppConfig> AppConfig::Instance() { return loadedConfig(); }
void AppConfig::SetInstance(Ref<AppConfig> loaded) { loadedConfig() = std::move(loaded); }

}  // namespace Kiv::Game
