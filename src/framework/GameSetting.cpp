/*
 * Keeps the switches twice: the loaded object, which is null until `SetInstance`, and a working
 * copy that the getters of `GameSettingInstance` read. `Reset` copies the first over the second,
 * so an object has to be loaded before it runs.
 */
#include "framework/GameSetting.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::GameSetting, (engine::Object),
             (debugBattle, skipNewbieGuide, skipNewbieGuideWeak, printNetworkLog, skipProtocalEncrypt,
              skipProtocalDecrypt))
ENGINE_CLASS(Kiv::Game::Setting, (engine::Object),
             (apiVersion, appVersion, resVersion, region, serverListURL, defaultLanguage, Languages))

namespace Kiv::Game {

namespace {

/// Without it nobody would choose the moves, and the battle logic would take any.
#ifdef DEVELOPER_BUILD
constexpr bool hasBattleDebugger = true;
#else
constexpr bool hasBattleDebugger = false;
#endif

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

void GameSettingInstance::Reset() {
  switches() = *GameSetting::Instance();
  // A loaded true & false gives false here, while the loaded object keeps its own value.
  switches().debugBattle &= hasBattleDebugger;
}

void GameSettingInstance::set(bool GameSetting::*which, bool on) {
  // Members are compared by pointer, so only this one switch is refused, for on and off alike.
  if (which == &GameSetting::debugBattle && !hasBattleDebugger) return;
  switches().*which = on;
  if (auto loaded = GameSetting::Instance()) (*loaded).*which = on;
}

}  // namespace Kiv::Game
