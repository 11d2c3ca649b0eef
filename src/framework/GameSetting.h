#pragma once
#include "engine/core.h"

namespace Kiv::Game {

/// Developer switches, read from an asset.
class GameSetting : public engine::Object {
 public:
  /// Where its authors keep it. The client loads it by its address.
  static constexpr const char* ASSET_PATH = "Assets/Export/GameSetting.asset";

  bool debugBattle = false;
  bool skipNewbieGuide = false;
  bool skipNewbieGuideWeak = false;
  bool printNetworkLog = false;
  bool skipProtocalEncrypt = false;
  bool skipProtocalDecrypt = false;

  static engine::Ref<GameSetting> Instance();
  static void SetInstance(engine::Ref<GameSetting> loaded);
};

/// The older form of the application's config, which content may still hold.
struct Setting : engine::Object {
  std::string apiVersion, appVersion, resVersion, region, serverListURL;
  int defaultLanguage = 0;  ///< a SystemLanguage, as are those of the list
  engine::List<int> Languages;
};

/// The switches that everybody asks, all off until `Reset`. Setting one also changes the loaded asset, so it
/// survives the next `Reset`.
class GameSettingInstance {
 public:
#ifdef DEVELOPER_BUILD
  static inline bool DevEnvironment = false;  ///< the client turns it on; tests see what players see
#else
  static constexpr bool DevEnvironment = false;
#endif
  static constexpr bool IsInEditorMode = false;
#ifdef SELECT_SERVER
  static inline bool SelectServerManually = false;  ///< "--developer" asks for it
#else
  static constexpr bool SelectServerManually = false;
#endif
  static constexpr bool UsingAssetBundle = true;

  static void Reset();

  static bool DebugBattle() { return switches().debugBattle; }
  static bool SkipNewbieGuide() { return switches().skipNewbieGuide; }
  static bool SkipNewbieGuideWeak() { return switches().skipNewbieGuideWeak; }
  static bool PrintNetworkLog() { return switches().printNetworkLog; }

  static void DebugBattle(bool on) { set(&GameSetting::debugBattle, on); }
  static void SkipNewbieGuide(bool on) { set(&GameSetting::skipNewbieGuide, on); }
  static void SkipNewbieGuideWeak(bool on) { set(&GameSetting::skipNewbieGuideWeak, on); }
  static void PrintNetworkLog(bool on) { set(&GameSetting::printNetworkLog, on); }

  // For scripts
  static const char* AppResPrefix() { return DevEnvironment ? "debug" : "release"; }
  static bool SkipProtocalEncrypt() { return switches().skipProtocalEncrypt; }
  static bool SkipProtocalDecrypt() { return switches().skipProtocalDecrypt; }
  static void SkipProtocalEncrypt(bool on) { set(&GameSetting::skipProtocalEncrypt, on); }
  static void SkipProtocalDecrypt(bool on) { set(&GameSetting::skipProtocalDecrypt, on); }

 private:
  static GameSetting& switches();
  static void set(bool GameSetting::*which, bool on);
};

}  // namespace Kiv::Game
