#include "startup/launch/Content.h"

#include "assets/Addresses.h"
#include "engine/data.h"
#include "engine/data/own_files.h"
#include "framework/LuaScriptManager.h"
#include "startup/launch/WebConfig.h"

namespace GameLaunch {
namespace {

using Scripts = Kiv::Utils::LuaScriptManager;

constexpr const char* contentKey = "content_key.xml";

Folder downloads() { return Folder(saved().root() + "/content"); }

/// A file in the place of a folder of ours goes. A link stays: the player may keep the folder elsewhere.
void makeRoomFor(const Folder& folder) {
  std::string name = folder.root().substr(saved().root().size() + 1);
  if (saved().hasFile(name)) saved().remove(name);
}

/// Whether every script of the catalogue lies in the storage as it was delivered.
bool areScriptsWhole() {
  return catalogue().withLabel(Scripts::label).all([](const std::string& address) {
    return bool(Scripts::ReadScript(*catalogue().entry(address)));
  });
}

/// Whether a game server lets players in with the content that is here.
bool isAccepted(const App::GameServer& server) {
  return server.props->resVersion().CompareTo(App::Version(AppConfig::Instance()->resVersion), false) <= 0;
}

/// On a storage that is nearly full, small ones still find room.
bool takesFiles(const Folder& folder) {
  constexpr const char* probe = "probe";
  constexpr size_t largeFile = 8 << 20;
  if (!folder.write(probe, std::string(largeFile, ' '))) return false;
  folder.remove(probe);
  return true;
}

}  // namespace

LaunchOptions& LaunchOptions::Current() {
  static LaunchOptions options;
  return options;
}

ContentSources ContentOf(const std::string& server) {
  ContentSources sources{.packaged = {packaged()}, .cache = downloads()};
  sources.genuine = [](const std::string&, const std::string&) { return false; };
  if (auto key = packaged().read(contentKey)) {
    sources.remote = server;
    sources.genuine = [key = RsaKey(*key)](const std::string& index, const std::string& signature) {
      return key.verify(index, signature);
    };
  }
  return sources;
}

Task<Ref<AppConfig>> LoadAppConfig() {
  auto asset = co_await catalogue().load<AppConfig>(Addresses::AppConfig);
  if (!asset) co_return nullptr;
  auto config = make<AppConfig>(*asset);  // a copy, so that newer content brings a newer one
  if (const std::string& server = LaunchOptions::Current().server; !server.empty())
    config->serverListURL = config->serverListURLDev = server;
  if (const std::string& tracking = LaunchOptions::Current().tracking; !tracking.empty())
    config->otsURL = config->otsURLDev = tracking;
  AppConfig::SetInstance(config);
  co_return config;
}

// Newer content

Task<bool> ContentUpdate::Run() {
  makeRoomFor(downloads());
  auto server = App::WebConfig::Instance()->ServerData;
  auto opening = catalogue().initialise(ContentOf(server ? server->props->contentUrl : ""));
  if (!opening.succeeded()) {
    logError("the catalogue could not be opened: " + opening.error());
    co_return false;
  }
  bool isNewest = co_await fetchNewer();
  co_await LoadAppConfig();
  co_return isNewest || isAccepted(*server);
}

Task<bool> ContentUpdate::fetchNewer() {
  auto checking = catalogue().checkUpdate();
  auto newer = co_await checking;
  if (!newer) logError("获取catalog失败! " + checking.error());
  if (!newer || newer->empty()) co_return bool(newer);

  auto updating = catalogue().update();
  while (!updating.done()) {
    OnProgress(updating.progress());
    co_await nextFrame();
  }
  if (!updating.succeeded()) logError("更新catalog失败! " + updating.error());
  co_return updating.succeeded();
}

// Scripts

Task<bool> CopyScripts() {
  std::string hashAddress = std::string(Scripts::address) + Scripts::hashFileName;
  Folder folder = Scripts::storage();
  makeRoomFor(folder);
  auto known = readUpTo(folder, Scripts::hashFileName);
  if (!known) logInfo("Lua hash文件不存在, 第一次进入游戏");
  auto hash = co_await catalogue().load<TextAsset>(hashAddress);
  if (!hash) logError("Hash加载异常!");
  if (hash && known && *known == hash->text && areScriptsWhole()) co_return true;

  auto texts = make<Box<Map<std::string, std::string>>>(Map<std::string, std::string>());
  auto loading = catalogue().loadAll<TextAsset>(
      Scripts::label,
      {texts, [all = texts.raw()](const std::string& address, Ref<TextAsset> script) {
         all->value.set(Scripts::FileOf(address), script->text);
       }});
  if (!co_await loading) co_return false;

  // The hash goes first and comes back last: half a set never counts as a whole one.
  makeRoom(folder, Scripts::hashFileName);
  folder.remove(Scripts::hashFileName);
  texts->value.remove(Scripts::hashFileName);
  for (const auto& [file, text] : texts->value)
    if (!replaceFile(folder, file, text)) co_return false;
  co_return !hash || replaceFile(folder, Scripts::hashFileName, hash->text);
}

const char* UpdateFailureText() {
  bool stores = takesFiles(downloads()) && takesFiles(Scripts::storage());
  return stores ? "TEXT_DOWNLOAD_FAIL"
                : "The game cannot save its files: the storage is full or read-only. Try again?";
}

}  // namespace GameLaunch
