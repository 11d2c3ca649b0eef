#pragma once
#include "battle/playback/DirectorModel.h"
#include "battle/playback/Timelines.h"

namespace Kiv::Battle3 {

/// Puts each battle state on the field: new actors appear, changes are applied, casts are played with their
/// hits. What takes time goes on after that, and the battle waits for it.
class DirectorController : public MVCController {
 public:
  static constexpr int ENVIRONMENT_ACTOR_ID = 9999;  ///< the field itself, which casts too

  /// Begins to show the state that the data provider is in.
  void SyncBattleStage();
  /// The battle's cut-scene, if this is its moment. It is played once.
  void PlayCutScene(BattleStateId state);

  bool IsCutsceneFinished() const { return isCutsceneFinished_; }
  bool IsAvatarIdle(int actorId) const;
  bool IsAllAvatarIdle() const;
  bool IsAllAvatarAttackFinish() const;

  void CloseLoadingUI();

 protected:
  void OnRegister() override;

 private:
  Ref<IAvatarTimelines> timelines() const { return mvc->Find<IAvatarTimelines>(); }
  bool isReady() const { return isLoaded_ && isCutsceneFinished_; }

  void Porformance();
  void ProcessCtrlMsg(const Ref<L2cBaseMsg>& msg);
  void RecoverBattleField(const SyncMsgSnapshot& snapshot);
  void ArrangeAvatarShowUp();

  void SyncAvatar(const ActorSyncEntry& entry);
  void SyncAvatarMsg(AvatarInfo& avatar, const Ref<L2cBaseMsg>& msg);
  void applyHit(AvatarInfo& avatar, const Ref<SyncMsgHit>& hit);
  void removeAvatar(AvatarInfo& avatar);

  void PlaySkillCastTimeline(CastInfoEntry& cast);
  bool showCast(CastInfoEntry& cast);
  void OnSkillCastScheduleSetup(Schedule& schedule, int skill);
  void OnApplyAttackIndex(int caster, int skill, int attackIndex);

  void PlayPrecastTimeline(AvatarInfo& avatar, TimelineEventGroupType type);
  void OnPrecastTimlineFinish(AvatarInfo& avatar, TimelineEventGroupType type);
  void PlayBuffTimeline(AvatarInfo& avatar, int buffConfigId, int act);
  void GoIdle(AvatarInfo& avatar);

  Ref<BattleModel> battleModel_;
  Ref<DirectorModel> directorModel_;
  bool isLoaded_ = false;  // this state's actors are there
  bool isCutsceneFinished_ = true, hadCutscene_ = false;
  bool isLoadingClosed_ = false;
};

}  // namespace Kiv::Battle3
