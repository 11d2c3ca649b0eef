#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// The newbie guide, dialogues and speech in battle.

namespace Kiv::Config {

/// A moment that can start a guide.
struct ConfigNewbieGuideTriggerTimeItem : Object {
  NewbieGuideTriggerTimeType triggerTimeType{};
  int triggerTimeParam1 = 0, triggerTimeParam2 = 0, triggerTimeParam3 = 0, triggerTimeParam4 = 0;
  int triggerTimeParam5 = 0, triggerTimeParam6 = 0;
  int step = 0;  // where it starts, from 1
};

struct ConfigNewbieGuideTriggerCondItem : Object {
  NewbieGuideTriggerCondType triggerCondType{};
  int triggerCondParam1 = 0, triggerCondParam2 = 0, triggerCondParam3 = 0, triggerCondParam4 = 0;
};

/// A lesson; it starts when a moment matches and all conditions hold.
struct ConfigNewbieGuideMainLine : Object {
  int id = 0, version = 0, priority = 0, triggerLevelLimit = 0;
  int savePoint = 0;  // the server keeps the progress after this step
  List<Ref<ConfigNewbieGuideTriggerTimeItem>> triggerTimes;
  List<Ref<ConfigNewbieGuideTriggerCondItem>> triggerConds;
  NewbieGuideCompCondType compCondType{};  // what breaks it off
  int compCondParam1 = 0, compCondParam2 = 0;
};

struct ConfigNewbieGuideScriptStep : Object {
  int step = 0, stopGame = 0;
  NewbieGuideScriptType type{};
  int param1 = 0, param2 = 0, param3 = 0, param4 = 0, reward = 0, rewardType = 0;
  std::string button;   // path of the target below the canvas
  std::string showTip;  // language key
  int arrowDir = 0;     // corner of the finger at which the tip stands, 1 to 4
  float offsetX = 0, offsetY = 0;
  int showBlack = 0;  // 2: the mask is clear
};

struct ConfigNewbieGuideScript : Object {
  int id = 0, mainLineId = 0;
  List<Ref<ConfigNewbieGuideScriptStep>> steps;
};

/// Conditions that open and end a group of hints.
struct ConfigNewbieGuideWeakMainLine : Object {
  int id = 0, priority = 0;
  NewbieGuideWeakCompCondType compCondType{};
  int compCondParam1 = 0, compCondParam2 = 0;
  List<Ref<ConfigNewbieGuideTriggerCondItem>> triggerConds;
};

/// A hint on a button or a building.
struct ConfigNewbieGuideWeakPoint : Object {
  int id = 0, mainLineId = 0;
  NewbieGuideWeakType type{};
  NewbieGuideWeakEffectType effectType{};
  std::string buttonPath;
  int param1 = 0, param2 = 0, param3 = 0, param4 = 0, offsetX = 0, offsetY = 0, rotateZ = 0;
  std::string redPath;
  List<Ref<ConfigNewbieGuideTriggerTimeItem>> triggerTimes;
};

struct ConfigDramaNextOption : Object {
  int next = 0;
  std::string option;  // language key
};

/// A line of dialogue and what follows it.
struct ConfigDrama : Object {
  int id = 0;
  DramaType type{};
  int speaker = 0;          // a monster; below 1 the player's first hero; in the picture view the picture
  int speakerPos = 0;       // 1: left
  std::string speakerName;  // shown unchanged
  std::string contentKey;
  List<Ref<ConfigDramaNextOption>> options;

  /// In the language of the player.
  std::string content() const;
};

/// What an actor says on a battle event.
struct ConfigBtTalkList : Object {
  enum class TalkMethod : int { First, Random, RandomButEverSaid, RandomButLastSaid };

  int matchType = 0;  // 1 casts skill matchP1, 2 is attacked, 3 every matchP1 rounds
  int matchP1 = 0;
  int matchP2 = 0;  // chance in percent, of type 3
  TalkMethod method{};
  List<std::string> talk;
};

/// Lines of a talker: a job category, an NPC's prefab or a monster's model.
struct ConfigBtTalk : Object {
  std::string monsterId;
  List<Ref<ConfigBtTalkList>> talkList;
};

}  // namespace Kiv::Config
