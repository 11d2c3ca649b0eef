/*
 * Lists the members and bases by which messages become JSON records, and turns one message of a
 * batch into the struct for its type. `ReadMessage` makes the choice and returns the result as
 * `L2cBaseMsg`, so a receiver has to cast to reach the fields of a particular kind. Most kinds are
 * a plain read; a created actor may get its subject filled in, and a snapshot is checked for size.
 * An unsuitable type yields none, but an oversized snapshot throws, so a caller must be ready for
 * both.
 */
#include "battle/logic/Messages.h"

#include "engine/core/class_tables.h"
#include "engine/data/records.h"

// clang-format off
ENGINE_ENUM(Kiv::Battle3::SyncMsgType,
            (L2C_SyncCast, L2C_SyncBuff, L2C_SyncAttr, L2C_SyncSkill, L2C_SyncHit, L2C_SyncCreate, L2C_SyncFinish,
             L2C_Exception, L2C_Snapshot, L2C_RequireInput, L2C_Common, L2C_GameRating, L2C_BattleLog, L2C_BattleInfo))
ENGINE_ENUM(Kiv::Battle3::BattleErrorMsgSource, (Lua, RoomServer, Client))
ENGINE_ENUM(Kiv::Battle3::BattleInputType, (None, Cast, Skip, GiveUp, Error, LoadingDone))

ENGINE_CLASS(Kiv::Battle3::ActorPosition, (), (slot, camp))
ENGINE_CLASS(Kiv::Battle3::SkillMsgEntry, (), (id, cd, slot, level))
ENGINE_CLASS(Kiv::Battle3::BuffMsgEntry, (), (id, cfgId, lifeTime))
ENGINE_CLASS(Kiv::Battle3::ActorMsgEntry, (),
             (actorId, configId, ai, camp, slot, actorType, inputType, buffs, skills, curAttrs, fixAttrs))

ENGINE_CLASS(Kiv::Battle3::BattleInfoEntry,     (), (camp, waveIndex, roundIndex))
ENGINE_CLASS(Kiv::Battle3::BattleLogSkillEntry, (), (id, skillId, castCount))
ENGINE_CLASS(Kiv::Battle3::BattleLogActorEntry, (),
             (id, type, configId, spownRound, spownWave, isDead, dieRound, dieWave, camp, currentHp, maxHp,
              revialCount, hpPersent, hasRound, skills))

ENGINE_CLASS(Kiv::Battle3::L2cBaseMsg,   (),                           (state, type))
ENGINE_CLASS(Kiv::Battle3::L2cTargetMsg, (Kiv::Battle3::L2cBaseMsg),   (actor))
ENGINE_CLASS(Kiv::Battle3::L2cCastMsg,   (Kiv::Battle3::L2cTargetMsg), (caster, skill))

ENGINE_CLASS(Kiv::Battle3::SyncMsgCast,       (Kiv::Battle3::L2cCastMsg),   (times, targets))
ENGINE_CLASS(Kiv::Battle3::SyncMsgBuff,       (Kiv::Battle3::L2cCastMsg),   (buffId, buffCfgId, lifeTime, act))
ENGINE_CLASS(Kiv::Battle3::SyncMsgAttribute,  (Kiv::Battle3::L2cCastMsg),   (curAttrs, fixAttrs))
ENGINE_CLASS(Kiv::Battle3::SyncMsgSkill,      (Kiv::Battle3::L2cTargetMsg), (cd, skill, targets))
ENGINE_CLASS(Kiv::Battle3::SyncMsgHit,        (Kiv::Battle3::L2cCastMsg),   (act, val))
ENGINE_CLASS(Kiv::Battle3::SyncMsgCreate,     (Kiv::Battle3::L2cCastMsg),   (actorInfo))
ENGINE_CLASS(Kiv::Battle3::SyncMsgFinish,     (Kiv::Battle3::L2cBaseMsg),   (winer))
ENGINE_CLASS(Kiv::Battle3::SyncMsgException,  (Kiv::Battle3::L2cBaseMsg),   (camp, code, msg, source))
ENGINE_CLASS(Kiv::Battle3::SnapshotSkill,     (),                           (skill, targets))
ENGINE_CLASS(Kiv::Battle3::SyncMsgSnapshot,   (Kiv::Battle3::L2cBaseMsg),   (intputActor, inputSkills, actors))
ENGINE_CLASS(Kiv::Battle3::SyncMsgInput,      (Kiv::Battle3::L2cBaseMsg),   (caster))
ENGINE_CLASS(Kiv::Battle3::SyncMsgCommon,     (Kiv::Battle3::L2cBaseMsg),   ())
ENGINE_CLASS(Kiv::Battle3::SyncMsgGameRating, (Kiv::Battle3::L2cBaseMsg),   (gameRating))
ENGINE_CLASS(Kiv::Battle3::SyncMsgBattleInfo, (Kiv::Battle3::L2cBaseMsg),   (info))
ENGINE_CLASS(Kiv::Battle3::SyncMsgBattleLog,  (Kiv::Battle3::L2cBaseMsg),
             (totalRound, wave, battleResult, gameRating, duration, actors))

ENGINE_CLASS(Kiv::Battle3::SyncMsgActorEntry, (),
             (camp, slot, wave, actorType, gender, configId, ai, inputType, attrs, initAttrs, skills, buffs))
ENGINE_CLASS(Kiv::Battle3::SyncMsgBase,           (),                           (type))
ENGINE_CLASS(Kiv::Battle3::R2LMsgWaveInfo,        (Kiv::Battle3::SyncMsgBase), (gameOver, actors))
ENGINE_CLASS(Kiv::Battle3::R2LMsgGameRating,      (Kiv::Battle3::SyncMsgBase), (gameRating))
ENGINE_CLASS(Kiv::Battle3::R2LMsgXmBuff,          (Kiv::Battle3::SyncMsgBase), (xmId))
ENGINE_CLASS(Kiv::Battle3::R2LMsgDebugBattle,     (Kiv::Battle3::SyncMsgBase), (ignoreInputCheck))
ENGINE_CLASS(Kiv::Battle3::R2LMsgBattleStageType, (Kiv::Battle3::SyncMsgBase), (battltStageType))
ENGINE_CLASS(Kiv::Battle3::R2LMsgRequestBattleLog, (Kiv::Battle3::SyncMsgBase), ())

ENGINE_CLASS(Kiv::Battle3::SyncMsgInputComplete,       (), (type, serial, caster, skill, targetCamp, targetPos))
ENGINE_CLASS(Kiv::Battle3::SyncMsgPerformanceComplete, (), (type, serial))
// clang-format on

namespace Kiv::Battle3 {
namespace {

// Reads the concrete `T`, so that its own fields are taken, and only then widens it to the base.
// `T` must derive from `L2cBaseMsg`.
template <class T>
Ref<L2cBaseMsg> as(const JsonValue& json) {
  return read<Ref<T>>(json);
}

/// A new actor is its own subject unless the message names another.
Ref<L2cBaseMsg> readCreate(const JsonValue& json) {
  auto created = read<Ref<SyncMsgCreate>>(json);
  // With `actor` 0 and an `actorInfo` for actor 7, the message comes out about actor 7; had it
  // named actor 3, that would stay. Later code can thus use `actor` as with any other message
  // about an actor.
  if (created->actor == 0) created->actor = created->actorInfo->actorId;
  return created;
}

Ref<L2cBaseMsg> readSnapshot(const JsonValue& json) {
  auto snapshot = read<Ref<SyncMsgSnapshot>>(json);
  // Exactly 100 actors still pass, 101 throw. Throwing keeps this case apart from an unknown type,
  // for which the result is none.
  if (snapshot->actors.size() > MOST_ACTORS)
    throw Failure(format("a snapshot of {0} actors is too large", snapshot->actors.size()));
  return snapshot;
}

}  // namespace

// The `type` argument alone chooses the struct; it is not compared with the `type` inside `json`.
// A new kind of message needs its struct, an entry in the tables above and a case here. Without
// the case it is treated like an unknown type.
Ref<L2cBaseMsg> ReadMessage(SyncMsgType type, const JsonValue& json) {
  switch (type) {
    case SyncMsgType::L2C_SyncCast:
      return as<SyncMsgCast>(json);
    case SyncMsgType::L2C_SyncBuff:
      return as<SyncMsgBuff>(json);
    case SyncMsgType::L2C_SyncAttr:
      return as<SyncMsgAttribute>(json);
    case SyncMsgType::L2C_SyncSkill:
      return as<SyncMsgSkill>(json);
    // `act` is a sum of `HitAction` bits: 24, for instance, is `Hit` (8) with `Death` (16). Test
    // single bits rather than comparing the whole value.
    case SyncMsgType::L2C_SyncHit:
      return as<SyncMsgHit>(json);
    case SyncMsgType::L2C_SyncCreate:
      return readCreate(json);
    case SyncMsgType::L2C_SyncFinish:
      return as<SyncMsgFinish>(json);
    // An error that the logic reports is a message like the others: it is returned here, not
    // thrown.
    case SyncMsgType::L2C_Exception:
      return as<SyncMsgException>(json);
    case SyncMsgType::L2C_Snapshot:
      return readSnapshot(json);
    case SyncMsgType::L2C_RequireInput:
      return as<SyncMsgInput>(json);
    // This kind adds no fields of its own, so its `state` is all that it tells.
    case SyncMsgType::L2C_Common:
      return as<SyncMsgCommon>(json);
    case SyncMsgType::L2C_GameRating:
      return as<SyncMsgGameRating>(json);
    case SyncMsgType::L2C_BattleLog:
      return as<SyncMsgBattleLog>(json);
    case SyncMsgType::L2C_BattleInfo:
      return as<SyncMsgBattleInfo>(json);
    // Known types that the client sends end here too: 103 (`C2L_InputFinish`) and 201
    // (`R2L_WaveInfo`) give none, just as 8 does, which has no enumerator.
    default:
      return {};
  }
}

}  // namespace Kiv::Battle3
