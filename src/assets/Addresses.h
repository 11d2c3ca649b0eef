#pragma once
#include "config/Battles.h"
#include "framework/Prelude.h"
#include "net/records/Buildings.h"
#include "net/records/Heroes.h"

namespace Kiv::Game {

/// Where content lies: fixed addresses, and those made from a name of the tables. A blank name has none.
struct Addresses {
  static constexpr const char* GameConfig = "Export/Config/gameconfig";
  static constexpr const char* AppConfig = "Export/AppInfo/AppConfig";
  static constexpr const char* GameSetting = "Export/AppInfo/GameSetting";
  static constexpr const char* CommonItemBox = "UI/Common/CommonItemBox";
  static constexpr const char* SkillCamera = "Model/Camera/anim_camera";
  static constexpr const char* AvatarShowCaseClan = "Hero/Character/avatar_showcase_clan";
  static constexpr const char* ClanHuntingPublicPanelLayout = "UI/Clan/ClanHuntingPublicPanel";
  static constexpr const char* ClanHuntingPrivatePanelLayout = "UI/Clan/ClanHuntingPrivatePanel";

  static std::string GetMusicAddress(const std::string& name);
  static std::string GetSkillEffectAddress(const std::string& name);
  static std::string GetMonsterAddress(const std::string& name);
  /// What "Some/Folder/rise.controller" names lies at "Model/Camera/rise".
  static std::string GetCameraMoveAddress(std::string name);
  /// Of a behaviour tree: "/Boss/Dragon" lies at "Export/Ai/boss_dragon.bson".
  static std::string GetAiAddres(std::string name);
  static std::string GetIconAddress(const std::string& icon) { return "Icon/" + icon; }
  /// Adds the model that a building has at its level.
  static void AddBuildingAddress(const Ref<DAOBuild>& building, Set<std::string>& addresses);

  // Only scripts know these; without one they throw.
  static std::string GetLanguageAddress();

  // For scripts
  static std::string GetBehavicTreeAddress(const Value& config);
  static std::string GetSkillTimelineAddress(int job, int gender, int skillId);
  static std::string GetSkillTimelineAddress(const std::string& monster, int skillId);
};

/// Collects what a character is made of. The client adds nothing of its own here; scripts may.
struct GameCharacterAddress {
  // For scripts
  static void Collect(const Ref<DAOHero>& hero, Set<std::string>& addresses, bool skipCached) {}
  static void Collect(const Ref<DAONPC>& npc, Set<std::string>& addresses, bool skipCached) {}
  static void Collect(const Ref<ConfigMonsterShape>& monster, Set<std::string>& addresses, bool skipCached) {}
};

struct MonsterAssetAddress {
  /// Adds the model of a monster, unless it is loaded already.
  static void GetPreloadAddress(
      const Ref<ConfigMonsterShape>& monster, Set<std::string>& addresses, bool ignoreCache);
};

}  // namespace Kiv::Game
