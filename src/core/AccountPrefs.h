#pragma once
#include "framework/Prelude.h"

namespace Kiv::Models {

/// Small settings that outlive the session, apart for each account of this device. What is set is written by
/// `Save`.
struct AccountPrefs {
  static constexpr const char* MUSIC_VOLUME = "MusicVolume";
  static constexpr const char* SOUND_EFFECT_VOLUME = "SoundEffectVolume";
  static constexpr const char* BATTLE_SFX_VOLUME = "BattleVolume";

  /// Of the account that is logged in; while a logout takes the game down, still the one that leaves.
  static std::string accountID();
  static std::string RealKey(const std::string& key) { return accountID() + "#" + key; }

  static int GetInt(const std::string& key, int fallback = 0);
  static std::string GetString(const std::string& key, const std::string& fallback = {});
  static void SetInt(const std::string& key, int value);
  static void SetFloat(const std::string& key, float value);
  static void SetString(const std::string& key, const std::string& value);
  static void DeleteKey(const std::string& key);
  static void Save();

  // Volumes in decibels, the same for all accounts. They are saved at once.
  static float musicVolume() { return volume(MUSIC_VOLUME); }
  static void musicVolume(float value) { volume(MUSIC_VOLUME, value); }
  static float soundEffectVolume() { return volume(SOUND_EFFECT_VOLUME); }
  static void soundEffectVolume(float value) { volume(SOUND_EFFECT_VOLUME, value); }
  static float battleSfxVolume() { return volume(BATTLE_SFX_VOLUME); }
  static void battleSfxVolume(float value) { volume(BATTLE_SFX_VOLUME, value); }

  // For scripts
  static bool HasKey(const std::string& key);
  /// Everything that was ever set, of all accounts.
  static void DeleteAll();
  static float GetFloat(const std::string& key, float fallback = 0);

 private:
  static float volume(const char* key);
  static void volume(const char* key, float value);
};

}  // namespace Kiv::Models
