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
  int landed = 0;                                  // how many of those have been applied

  int frameCount() const { return std::max(syncActorGroup.size(), 1); }
};

/// Arranges the messages of a battle state in the way in which they are shown: casts with their consequences,
/// what else happens to each actor, and what concerns the battle as a whole.
class DirectorModel : public MVCModel {
 public:
  /// A hit with none of these shows nothing, so there is nothing to divide.
  static constexpr int VALID_HITACTION_MASK =
      HitAction::ShowHp | HitAction::Cirt | HitAction::Miss | HitAction::Hit | HitAction::Death;

  BattleStateId stateId = BattleStateId::None;
  List<Ref<L2cBaseMsg>> stateMsgs;
  List<Ref<CastInfoEntry>> castInfo;
  List<Ref<ActorSyncEntry>> syncInfo;
  List<Ref<L2cBaseMsg>> ctrlMsgs;

  /// Takes over the state that the data provider is in.
  void OnStateChanged();

  /// None when the state has no such cast.
  Ref<CastInfoEntry> FindCast(int caster, int skill) const;
  /// Divides hits and losses of health among the attacks of a cast.
  void SplitAttack(CastInfoEntry& entry);
  /// What an attack of a cast does; nothing when there is no such cast or attack.
  List<Ref<ActorSyncEntry>> GetAttackIndexMessage(int caster, int skill, int attackIndex) const;
  /// Whom an event of a cast's timeline means, the same in each attack; none when there is no such cast.
  Opt<List<int>> GetActors(int caster, int skill, int atkIndex, EffectActor filter) const;

 protected:
  void OnRegistered() override;

 private:
  void ClearLastStage();

  void HandelSnapShotMessage(const SyncMsgSnapshot& snapshot);
  void AddActorSkillMsg(const Ref<AvatarInfo>& avatar, const ActorMsgEntry& entry);
  void AddActorBuffMsg(const Ref<AvatarInfo>& avatar, const ActorMsgEntry& entry);

  void PreSplitAttackMessage();
  void SplitGroup();
  bool TryAddMsg2CastGroup(const Ref<L2cBaseMsg>& msg);
  bool TryAddMsgToSyncGroup(const Ref<L2cBaseMsg>& msg);
  bool TryAddMsgToCtrlGroup(const Ref<L2cBaseMsg>& msg);

  void MergeGroupMessage();
  static void MergeSyncActorMsg(ActorSyncEntry& entry);
  static void MergeAttributeMessage(ActorSyncEntry& entry);
  static void MergeBuffMessage(ActorSyncEntry& entry);
  static void MergeHitMessage(ActorSyncEntry& entry);

  static void CreateAttackGroupMsgFrame(CastInfoEntry& entry);
  void splitActor(const CastInfoEntry& cast, int index);

  Ref<BattleModel> battleModel;
};

}  // namespace Kiv::Battle3
