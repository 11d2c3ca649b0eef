#pragma once
#include "assets/TimelineConfig.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// What happens to one actor, in order.
struct ActorSyncEntry : Object {
  int actor = 0;
  List<Ref<L2cBaseMsg>> msgs;

  template <class T>
  Ref<T> FindMsg() const {
    for (const Ref<L2cBaseMsg>& msg : msgs)
      if (auto found = msg.to<T>()) return found;
    return {};
  }
};

/// A cast with all that it causes.
struct CastInfoEntry : Object {
  int caster = 0, skill = 0;
  int attackTimes = 0;
  List<Ref<ActorPosition>> targets;                // the main one first
  List<Ref<ActorSyncEntry>> syncActors;            // everything at once
  List<List<Ref<ActorSyncEntry>>> syncActorGroup;  // the same for each attack; empty until the cast is split
};

/// Arranges the messages of a battle state in the way in which they are shown: casts with their consequences,
/// what else happens to each actor, and what concerns the battle as a whole.
class DirectorModel : public MVCModel {
 public:
  BattleStateId stateId = BattleStateId::None;
  List<Ref<L2cBaseMsg>> stateMsgs;
  List<Ref<CastInfoEntry>> castInfo;
  List<Ref<ActorSyncEntry>> syncInfo;
  List<Ref<L2cBaseMsg>> ctrlMsgs;

  /// Takes over the state that the data provider is in.
  void OnStateChanged();

  /// Divides hits and losses of health among the attacks of a cast.
  void SplitAttack(CastInfoEntry& cast);
  /// What an attack of a cast does; nothing when there is no such cast or attack.
  List<Ref<ActorSyncEntry>> GetAttackIndexMessage(int caster, int skill, int attackIndex) const;
  /// Whom an event of a cast's timeline means; none when there is no such cast.
  Opt<List<int>> GetActors(int caster, int skill, EffectActor filter) const;

 protected:
  void OnRegistered() override;

 private:
  void HandelSnapShotMessage(const SyncMsgSnapshot& snapshot);
  void AddActorSkillMsg(const ActorMsgEntry& entry);
  void AddActorBuffMsg(const ActorMsgEntry& entry);
  void PreSplitAttackMessage();
  void SplitGroup();
  bool TryAddMsg2CastGroup(const Ref<L2cBaseMsg>& msg);
  Ref<CastInfoEntry> findCast(int caster, int skill) const;
  void splitActor(const CastInfoEntry& cast, int index);

  Ref<BattleModel> battleModel_;
};

}  // namespace Kiv::Battle3
