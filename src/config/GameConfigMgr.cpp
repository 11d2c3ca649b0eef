#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/data.h"
#include "engine/script/members.h"
#include "framework/assets/ResourceManager.h"

namespace Kiv::Config {

GameConfigMgr::~GameConfigMgr() { LoadedTables::use(nullptr); }

Task<> GameConfigMgr::Deserialize() {
  const std::string address = "Export/Config/gameconfig";
  Ref<TextAsset> asset = co_await ResourceManager::LoadAsset<TextAsset>(address);
  ResourceManager::ReleaseAsset(address);  // the text is needed only here, whatever comes of it
  if (!asset) throw Failure("there are no game tables at " + address);
  Load(asset->text);
}

void GameConfigMgr::Load(const std::string& text) {
  Prepare(read<Ref<GameConfigNew>>(text, ReadMode::Strict));
}

void GameConfigMgr::Prepare(Ref<GameConfigNew> document) {
  LoadedTables::use(make<LoadedTables>(document));
  protectFromScripts(document);
  config_ = std::move(document);
}

}  // namespace Kiv::Config
