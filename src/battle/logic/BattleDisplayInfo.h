#pragma once
#include "battle/logic/Messages.h"
#include "config/Battles.h"
#include "config/Clans.h"
#include "config/Stages.h"
#include "core/GameEnums.h"
#include "net/records/Heroes.h"

namespace Kiv::Battle3 {

/// What a battle is about, for all that show it.
struct BattleDisplayInfo : Object {
  BattleType battleType{};
  std::string sceneName;  // layout of the field
  std::string bgm;
  std::string rivalName;  // of the other player, in matches
  List<Ref<DAOHero>> heroInfo;
  List<Ref<DAONPC>> npcInfo;
  List<Ref<SyncMsgBase>> battleInitMsgs;  // the set-up, as the logic got it
  Ref<ConfigQuestTimeLineCutscene> cfgCutscene;

  /// The first message of a kind in the set-up, or none.
  template <class T>
  Ref<T> FindInitMsg() const {
    for (const Ref<SyncMsgBase>& msg : battleInitMsgs)
      if (auto found = msg.to<T>()) return found;
    return {};
  }
};

/// A cut-scene for a camp and a wave, for scripts. Stages have theirs in a table.
struct BattleCutscene : Object {
  int camp = 0, wave = 0;
  BattleStateId at{};
  std::string cutscene;
};

struct BattlePveDisplayInfo : BattleDisplayInfo {
  Ref<ConfigShowWaveInfo> cfgWaveInfo;
};

struct BattleStageDisplayInfo : BattlePveDisplayInfo {
  Ref<ConfigStage> cfgStageInfo;  // none for a hidden stage
};

struct BattleHiddenLevelDisplayInfo : BattleStageDisplayInfo {
  Ref<ConfigQuestHidden> cfgHiddenLevel;
};

struct BattleDungeonDisplayInfo : BattlePveDisplayInfo {
  Ref<ConfigDungeon> cfgDungeon;
};

struct BattleClimbTowerDisplayInfo : BattlePveDisplayInfo {
  Ref<ConfigPagoda> cfgClimbTower;
};

struct BattleClanHuntingDisplayInfo : BattlePveDisplayInfo {
  Ref<ConfigClanHunting> cfgClanHunting;
};

struct BattlePrivateClanHuntingDisplayInfo : BattlePveDisplayInfo {
  Ref<ConfigClanPrivateHunting> cfgPrivateClanHunting;
};

}  // namespace Kiv::Battle3
