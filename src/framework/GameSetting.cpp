#include "framework/GameSetting.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::GameSetting, (engine::Object),
             (debugBattle, skipNewbieGuide, skipNewbieGuideWeak, printNetworkLog, skipProtocalEncrypt,
              skipProtocalDecrypt))

namespace Kiv::Game {

namespace {

engine::Ref<GameSetting>& loadedSetting() {
  static engine::Ref<GameSetting> loaded;
  return loaded;
}

}  // namespace

engine::Ref<GameSetting> GameSetting::Instance() { return loadedSetting(); }

void GameSetting::SetInstance(engine::Ref<GameSetting> loaded) { loadedSetting() = std::move(loaded); }

GameSetting& GameSettingInstance::switches() {
  static auto current = engine::make<GameSetting>();
  return *current;
}

void GameSettingInstance::Reset() { switches() = *GameSetting::Instance(); }

void GameSettingInstance::set(bool GameSetting::*which, bool on) {
  switches().*which = on;
  if (auto loaded = GameSetting::Instance()) (*loaded).*which = on;
}

}  // namespace Kiv::Game
