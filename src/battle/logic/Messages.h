#pragma once
#include "config/Enums.h"
#include "engine/data/json.h"
#include "framework/Prelude.h"
#include "net/records/Teams.h"

// What the client and the battle logic tell each other. The logic is a script or a room server; both speak
// the same JSON, whose names are those of the members here, misspellings included.

namespace Kiv::Battle3 {

/// Each actor gets a model and each of his buffs an icon, so no room may ask for any number of them.
constexpr int MOST_ACTORS = 100, MOST_BUFFS = 100;

enum class SyncMsgType : int {
  L2C_SyncCast = 1,
  L2C_SyncBuff = 2,
  L2C_SyncAttr = 3,
  L2C_SyncSkill = 4,
  L2C_SyncHit = 5,
  L2C_SyncCreate = 6,
  L2C_SyncFinish = 7,
  L2C_Exception = 9,
  L2C_Snapshot = 10,
  L2C_RequireInput = 11,
  L2C_Common = 12,
  L2C_GameRating = 13,
  L2C_BattleLog = 14,
  L2C_BattleInfo = 15,
  C2L_ProformanceFinish = 102,
  C2L_InputFinish = 103,
  C2L_InputSurrender = 104,
  C2L_InputSkip = 105,
  R2L_WaveInfo = 201,
  R2L_Ratting = 202,
  R2L_BattleLog = 203,
  R2L_XmBuff = 206,
  R2L_DebugBattle = 207,
  R2L_BattleStageType = 208,
};

/// What a message belongs to. BattleStart and BattleOver are those of one wave, GameStart and GameOver those
/// of the whole battle.
enum class BattleStateId : int {
  None = 0,
  Error = 1,
  GameOver = 2,
  GameStart = 3,
  BattleStart = 4,
  BattleOver = 5,
  BattleNext = 6,
  RoundNext = 8,
  RoundStart = 10,
  RoundInput = 13,
  RoundCast = 15,
  RoundOver = 16,
};

enum class BattleErrorMsgSource : int { Lua = 0, RoomServer = 1, Client = 2 };

/// Who chooses the moves of an actor.
enum class ActorInputType : int { None = 0, Player = 1, BehaviourTree = 2 };

/// Bits.
struct BuffAction {
  static constexpr int Add = 1, Execute = 2, Remove = 4;
};
struct HitAction {
  static constexpr int ShowHp = 1, Cirt = 2, Miss = 4, Hit = 8, Death = 16, Rivival = 32, Remove = 64;
};

/// Attributes by their keys in messages.
struct ActorAttributeKey {
  static constexpr const char *
      HP = "11",
     *ATK = "12", *Defence = "13", *Accuracy = "14", *Speed = "15", *Evasion = "16", *Crit = "17",
     *CritMult = "18", *DamageReduce = "19", *ActionBar = "20", *CureWeakness = "21",
     *NormalizedActionBar = "100", *Resurrection = "200", *Invisible = "201", *Taunt = "202", *Silent = "203",
     *Frozen = "204", *Petrifaction = "205", *Vertigo = "206", *Metamorphosis = "207", *Confusion = "208",
     *Shield = "209", *Summoner = "210";
};
struct ActorInfoKey {
  static constexpr const char* Round = "Round";
};
using AttributeMap = Map<std::string, float>;

/// A place on the battle field: slots 1 to 6 of camp 1 or 2.
struct ActorPosition : Object {
  int slot = 0, camp = 0;

  ActorPosition() = default;
  ActorPosition(int camp, int slot) : slot(slot), camp(camp) {}
  static Ref<ActorPosition> Invalid() { return make<ActorPosition>(); }

  bool IsValid() const { return slot != 0 || camp != 0; }
  void Reset() { slot = camp = 0; }
  bool Equals(const ActorPosition& other) const { return slot == other.slot && camp == other.camp; }
};

struct SkillMsgEntry : Object {
  int id = 0, cd = 0, slot = 0, level = 0;

  SkillMsgEntry() = default;
  SkillMsgEntry(int id, int cd, int slot, int level) : id(id), cd(cd), slot(slot), level(level) {}
};

struct BuffMsgEntry : Object {
  int id = 0;  // of this one, as opposed to the row `cfgId`
  int cfgId = 0, lifeTime = 0;
};

// From the logic

/// All that there is to know of an actor. A list or map that is absent changes nothing.
struct ActorMsgEntry : Object {
  int actorId = 0;
  std::string configId;  // of a hero, NPC or monster
  std::string ai;
  int camp = 0, slot = 0;
  ActorType actorType{};
  ActorInputType inputType{};
  Opt<List<Ref<BuffMsgEntry>>> buffs;
  Opt<List<Ref<SkillMsgEntry>>> skills;
  Opt<AttributeMap> curAttrs, fixAttrs;
};

struct L2cBaseMsg : Object {
  BattleStateId state{};
  SyncMsgType type{};
};

/// About an actor.
struct L2cTargetMsg : L2cBaseMsg {
  int actor = 0;
};

/// Perhaps caused by a cast: then `caster` and `skill` are not 0.
struct L2cCastMsg : L2cTargetMsg {
  int caster = 0, skill = 0;
};

struct SyncMsgCast : L2cCastMsg {
  int times = 0;
  List<Ref<ActorPosition>> targets;  // the main one first
};

struct SyncMsgBuff : L2cCastMsg {
  int buffId = 0, buffCfgId = 0, lifeTime = 0, act = 0;
};

struct SyncMsgAttribute : L2cCastMsg {
  AttributeMap curAttrs, fixAttrs;
};

struct SyncMsgSkill : L2cTargetMsg {
  int cd = 0, skill = 0;
  Opt<List<Ref<ActorPosition>>> targets;  // whom it may reach now
};

struct SyncMsgHit : L2cCastMsg {
  int act = 0;
  float val = 0;  // change of health
};

struct SyncMsgCreate : L2cCastMsg {
  Ref<ActorMsgEntry> actorInfo;
};

struct SyncMsgFinish : L2cBaseMsg {
  int winer = 0;  // a camp
};

struct SyncMsgException : L2cBaseMsg {
  int camp = 0, code = 0;
  std::string msg;
  BattleErrorMsgSource source{};
};

struct SnapshotSkill : Object {
  int skill = 0;
  List<Ref<ActorPosition>> targets;
};

/// The whole field at a turn, from which a battle goes on.
struct SyncMsgSnapshot : L2cBaseMsg {
  int intputActor = 0;
  List<Ref<SnapshotSkill>> inputSkills;  // of him whose turn it is
  List<Ref<ActorMsgEntry>> actors;
};

struct SyncMsgInput : L2cBaseMsg {
  int caster = 0;
};

struct SyncMsgCommon : L2cBaseMsg {};

struct SyncMsgGameRating : L2cBaseMsg {
  List<int> gameRating;  // not 0 where a star is reached
};

struct BattleLogSkillEntry : Object {
  int id = 0, skillId = 0, castCount = 0;
};

struct BattleLogActorEntry : Object {
  int id = 0;
  ActorType type{};
  std::string configId;
  int spownRound = 0, spownWave = 0;
  bool isDead = false;
  int dieRound = 0, dieWave = 0, camp = 0;
  float currentHp = 0, maxHp = 0;
  int revialCount = 0;
  float hpPersent = 0;  // a share: 1 is full
  int hasRound = 0;
  List<Ref<BattleLogSkillEntry>> skills;
};

struct SyncMsgBattleLog : L2cBaseMsg {
  int totalRound = 0, wave = 0, battleResult = 0;
  List<int> gameRating;
  int64_t duration = 0;
  List<Ref<BattleLogActorEntry>> actors;
};

struct BattleInfoEntry : Object {
  int camp = 0, waveIndex = 0, roundIndex = 0;
};

struct SyncMsgBattleInfo : L2cBaseMsg {
  List<Ref<BattleInfoEntry>> info;
};

/// For those that the client makes up in the logic's name.
template <class T>
Ref<T> NewMessage(SyncMsgType type, BattleStateId state) {
  auto msg = make<T>();
  msg->type = type;
  msg->state = state;
  return msg;
}

/// One message of a batch; none when the type is not one of the logic's.
Ref<L2cBaseMsg> ReadMessage(SyncMsgType type, const JsonValue& json);

// The set-up, which the client writes. What an entry leaves out is written as null.

struct SyncMsgBase : Object {
  SyncMsgType type{};

  SyncMsgBase() = default;
  explicit SyncMsgBase(SyncMsgType type) : type(type) {}
};

struct SyncMsgActorEntry : Object {
  int camp = 0, slot = 0, wave = 0;
  ActorType actorType{};
  CharacterGender gender{};
  std::string configId, ai;
  ActorInputType inputType{};
  Opt<Map<std::string, double>> attrs, initAttrs;
  Opt<List<Ref<SkillMsgEntry>>> skills;
  Opt<List<Ref<BuffMsgEntry>>> buffs;
};

/// Who fights, in all waves.
struct R2LMsgWaveInfo : SyncMsgBase {
  R2LMsgWaveInfo() : SyncMsgBase(SyncMsgType::R2L_WaveInfo) {}
  int gameOver = 0;
  List<Ref<SyncMsgActorEntry>> actors;
};

struct R2LMsgGameRating : SyncMsgBase {
  R2LMsgGameRating() : SyncMsgBase(SyncMsgType::R2L_Ratting) {}
  int gameRating = 0;  // the stage's row of star conditions
};

struct R2LMsgRequestBattleLog : SyncMsgBase {
  R2LMsgRequestBattleLog() : SyncMsgBase(SyncMsgType::R2L_BattleLog) {}
};

struct R2LMsgXmBuff : SyncMsgBase {
  R2LMsgXmBuff() : SyncMsgBase(SyncMsgType::R2L_XmBuff) {}
  List<int> xmId;  // MonsterHidden rows
};

struct R2LMsgDebugBattle : SyncMsgBase {
  R2LMsgDebugBattle() : SyncMsgBase(SyncMsgType::R2L_DebugBattle) {}
  bool ignoreInputCheck = true;
};

struct R2LMsgBattleStageType : SyncMsgBase {
  R2LMsgBattleStageType() : SyncMsgBase(SyncMsgType::R2L_BattleStageType) {}
  int battltStageType = 0;
};

// Commands

enum class BattleInputType : int { None = 0, Cast = 1, Skip = 2, GiveUp = 3, Error = 4, LoadingDone = 5 };

/// What was chosen for a turn. The client tells it together with the news that it has shown the last batch.
struct PerformanceResult {
  BattleInputType type{};
  int caster = 0, skill = 0, targetCamp = 0, targetPos = 0;
};

// The same as records, for scripts. The client itself writes its commands as text.

struct SyncMsgInputComplete : Object {
  SyncMsgType type = SyncMsgType::C2L_InputFinish;
  int serial = 0, caster = 0, skill = 0, targetCamp = 0, targetPos = 0;
};

struct SyncMsgPerformanceComplete : Object {
  SyncMsgType type = SyncMsgType::C2L_ProformanceFinish;
  int serial = 0;
};

}  // namespace Kiv::Battle3
