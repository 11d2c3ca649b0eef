#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/data.h"

namespace Kiv::Config {

GameConfigMgr::~GameConfigMgr() { LoadedTables::use(nullptr); }

void GameConfigMgr::Load(const std::string& text) {
  Prepare(read<Ref<GameConfigNew>>(text, ReadMode::Strict));
}

void GameConfigMgr::Prepare(Ref<GameConfigNew> document) {
  LoadedTables::use(make<LoadedTables>(document));
  config_ = std::move(document);
}

}  // namespace Kiv::Config
