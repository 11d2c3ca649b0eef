// The events of battles. A `New` answers none for a battle that lacks what its type promises.
#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "features/tracking/shared/TrackEvent.h"

namespace NSThirdSDK {

using Battle3::BattleDataProvider;

struct BattleSkillInfo : Object {
  int skillId = 0, castCount = 0;
};

/// One of the player's fighters.
struct BattleAvatarInfo : Object {
  int type = 0, job = 0, level = 0;
  List<Ref<BattleSkillInfo>> skills;
};

/// What the events of a battle's start and finish share.
class TrackEventBattleBase : public TrackEventBase {
 public:
  static constexpr int TYPE_PVE = 0, TYPE_PVP = 1, TYPE_DUNGEON = 2, TYPE_WORLD_BOSS = 3,
                       TYPE_PVP_REVENGE = 4, TYPE_PVP_SPAR = 5, TYPE_HIDDEN = 6, TYPE_CLIMB_TOWER = 7;
  int64_t battleId = 0;
  int type = 0;
  int enterCount = 0, winCount = 0;  ///< of this stage, or in the arena
  int heroCount = 0;
  List<Ref<BattleAvatarInfo>> avatars;

 protected:
  using TrackEventBase::TrackEventBase;

  /// A new event with all of the above, or none.
  template <class Event>
  static Ref<Event> started(const BattleDataProvider& provider);
  template <class Event>
  static Ref<Event> finished(const BattleDataProvider& provider);

  /// False when the battle does not tell who takes part.
  bool SetBattleStartAvatars(const BattleDataProvider& provider);
  bool SetBattleFinishAvatars(const BattleDataProvider& provider);

 private:
  bool setBattle(const BattleDataProvider& provider);
  bool setStage(int trackedType, const List<Ref<DAOStageFlag>>& flags, Opt<int> configId);
  Ref<BattleAvatarInfo> addAvatar(
      const BattleDataProvider& provider, int camp, Battle3::ActorType actorType, const std::string& id);
};

struct TrackEventBattleStart : TrackEventBattleBase {
  int island = 0, stage = 0, level = 0;

  TrackEventBattleStart() : TrackEventBattleBase("battle_start") {}
  static Ref<TrackEventBattleStart> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleStartDungeon : TrackEventBattleBase {
  int stage = 0, level = 0;

  TrackEventBattleStartDungeon() : TrackEventBattleBase("battle_start_dungeon") {}
  static Ref<TrackEventBattleStartDungeon> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleStartHidden : TrackEventBattleBase {
  int configId = 0;

  TrackEventBattleStartHidden() : TrackEventBattleBase("battle_start_hidden") {}
  static Ref<TrackEventBattleStartHidden> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleStartPVP : TrackEventBattleBase {
  int score = 0;

  TrackEventBattleStartPVP() : TrackEventBattleBase("battle_start_pvp") {}
  static Ref<TrackEventBattleStartPVP> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleStartPagoda : TrackEventBattleBase {
  int level = 0;

  TrackEventBattleStartPagoda() : TrackEventBattleBase("battle_start_pagoda") {}
  static Ref<TrackEventBattleStartPagoda> New(const Ref<BattleDataProvider>& provider);
};

// Their `result` is 0 for a win, 1 for a defeat and 2 for a retreat.

struct TrackEventBattleFinish : TrackEventBattleBase {
  int island = 0, stage = 0, level = 0, result = 0, stars = 0, wave = 0;
  int64_t duration = 0;
  int isAi = 0, round = 0, isFirstTime = 0;

  TrackEventBattleFinish() : TrackEventBattleBase("battle_finish") {}
  static Ref<TrackEventBattleFinish> New(const Ref<BattleDataProvider>& provider);
  void ToSendAppsFlyerData() override;
};

struct TrackEventBattleFinishDungeon : TrackEventBattleBase {
  int stage = 0, level = 0, result = 0, wave = 0;
  int64_t duration = 0;
  int isAi = 0, round = 0;

  TrackEventBattleFinishDungeon() : TrackEventBattleBase("battle_finish_dungen") {}
  static Ref<TrackEventBattleFinishDungeon> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleFinishHidden : TrackEventBattleBase {
  int configId = 0, result = 0, stars = 0, wave = 0;
  int64_t duration = 0;
  int isAi = 0, round = 0;

  TrackEventBattleFinishHidden() : TrackEventBattleBase("battle_finish_hidden") {}
  static Ref<TrackEventBattleFinishHidden> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleFinishPagoda : TrackEventBattleBase {
  int level = 0, result = 0, wave = 0;
  int64_t duration = 0;
  int isAi = 0, round = 0;

  TrackEventBattleFinishPagoda() : TrackEventBattleBase("battle_finish_pagoda") {}
  static Ref<TrackEventBattleFinishPagoda> New(const Ref<BattleDataProvider>& provider);
};

struct TrackEventBattleFinishPVP : TrackEventBattleBase {
  int enemyType = 0, score = 0;
  int result = 0;  ///< unlike the others: 2 a win, 1 a defeat, 0 a retreat, -1 unknown

  TrackEventBattleFinishPVP() : TrackEventBattleBase("battle_finish_pvp") {}
  static Ref<TrackEventBattleFinishPVP> New(const Ref<BattleDataProvider>& provider);
};

// Only scripts make these two.

struct TrackEventBattleCast : TrackEventBase {
  int caster = 0, casterType = 0, skill = 0, round = 0;
  int64_t delay = 0;
  int island = 0, stage = 0, level = 0;

  TrackEventBattleCast() : TrackEventBase("battle_cast", Unfilled{}) {}
};

struct TrackEventBattleClick : TrackEventBase {
  int type = 0, result = 0, island = 0, stage = 0, level = 0;
  std::string button;

  TrackEventBattleClick() : TrackEventBase("battle_button_click", Unfilled{}) {}
  /// Takes a BattleClickNotify.
  void SetupWithNotifyArg(const Ref<NotifyArg>& arg) override;
};

/// What TRACEK_EVENT_BATTLE_CLICK carries: a button on the way to or from a battle.
struct BattleClickNotify : Object {
  BattleType battleType = BattleType::PVE;
  int chapter = 0, stage = 0, level = 0;
  std::string button;
  BattleResultType result = BattleResultType::NONE;
};

}  // namespace NSThirdSDK
