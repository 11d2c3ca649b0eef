/*
 * Gives messages with several values a typed argument, each class adding its own fields to the
 * Params and Callback of the base. The defaults count beyond construction. A reset assigns a fresh
 * object, so a pooled argument returns to exactly the values declared here.
 */
#pragma once
#include "framework/messages/NotifyArg.h"

namespace Kiv::Game::Enum {
// With int fixed as the underlying type, these can be fields by value without their enumerators
// being known here.
enum class HeroJob : int;
enum class StageLevel : int;
enum class BattleType : int;
enum class DeployType : int;
enum class BattleResultType : int;
}  // namespace Kiv::Game::Enum

namespace Kiv::Model::Domain {
class BattleToken;
}

namespace Kiv::Notify {

using LumoSDK::Notification::NotifyArg;

// Counts on from -1, so Enhance is 0, Upgrade 1 and Adjust 2.
enum class EquipPanelTabType { None = -1, Enhance, Upgrade, Adjust };

/// Of SHOW_EQUIP: whose equipment, which piece, and on which tab the panel opens.
class EquipPanelNotifyArg : public NotifyArg {
 public:
  std::string heroId;
  engine::Ref<engine::Object> paramDAOEquipment;
  bool showEquipList = false;
  EquipPanelTabType groupIndex = EquipPanelTabType::Enhance;

  // Each class needs its own override: the one in the base assigns only the NotifyArg part and
  // would leave heroId and the rest from the last use.
  void ResetAndClear() override { *this = {}; }
};

/// Of SHOW_POPUP_OKCANCEL_MSG.
class PopupOkCancelNotifyArg : public NotifyArg {
 public:
  std::string sTips;
  engine::Action<> okCall;
  engine::Action<> cancelCall;

  void ResetAndClear() override { *this = {}; }
};

/// Of S2C_SKILL_TALENT_ENHANCE.
class SkillTalentEnhanceArg : public NotifyArg {
 public:
  std::string heroId;
  Game::Enum::HeroJob selectJob{};
  int skillId = 0;
  int enhanceId = 0;

  void ResetAndClear() override { *this = {}; }
};

class TransitionArg : public NotifyArg {
 public:
  engine::List<std::string> Bundles;
  std::string BundlePackName;
  std::string Scene;
  engine::Value data;

  void ResetAndClear() override { *this = {}; }
};

/// Of requests for battles and of their results.
class BattleNotifyArg : public NotifyArg {
 public:
  Game::Enum::BattleType type{};
  Game::Enum::DeployType deployType{};
  int chapter = 0;
  int stage = 0;
  // Starts at -1, not at the zero that type{} gives, so an unset level differs from one whose
  // value is 0.
  Game::Enum::StageLevel level{-1};
  int dungeonLevel = 0;
  Game::Enum::BattleResultType result{-1};
  int battleTime = 0;
  engine::List<std::string> heroIdList;
  int heroNum = 0;
  int star = 0;
  int64_t id = 0;
  int damageVal = 0;
  engine::List<int> heroDamageVal;
  int round = 0;
  engine::Ref<Model::Domain::BattleToken> Token;
  int treasureMonsterId = 0;
  int treasureWave = 0;
  bool killBoxMonster = false;
  std::string teamIds;

  void ResetAndClear() override { *this = {}; }
};

}  // namespace Kiv::Notify
