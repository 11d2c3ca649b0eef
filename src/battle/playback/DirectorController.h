#pragma once
#include "battle/playback/DirectorModel.h"
#include "battle/timelines/TimelineConfigCache.h"
#include "battle/timelines/TimelineManager.h"

namespace Kiv::Battle3 {

/// Puts each battle state on the field: new actors appear, changes are applied, casts are played with their
/// hits. What takes time goes on after that, and the battle waits for it.
class DirectorController : public MVCController {
 public:
  static constexpr const char* MONO_GAME_OBJECT_NAME = "RoundDirector";
  static constexpr int ENVIRONMENT_ACTOR_ID = 9999;  ///< the field itself, which casts too

  Ref<TimelineManager> timelineMgr;
  Ref<TimelineConfigCache> timelineCache = make<TimelineConfigCache>();

  /// The node on which the timelines and movements of a battle run.
  static Ref<Node> GetSceneObject();

  /// Begins to show the state that the data provider is in.
  void SyncBattleStage();
  /// The battle's cut-scene if this is its moment, else none. Only the first who asks gets it.
  Ref<ConfigQuestTimeLineCutscene> TakeCutscene(BattleStateId state);
  /// Unless it was done before.
  void CloseLoadingUI();

  bool IsAllAvatarIdle() const { return isReady() && timelineMgr->IsAllActorIdle(); }
  bool IsAllAvatarAttackFinish() const;

  void ProcessCastMessages();
  void PlaySkillCastTimeline(const Ref<CastInfoEntry>& castInfo);
  void PlayPrecastTimeline(AvatarInfo& avatar, TimelineEventGroupType groupType);
  /// `buffId` is that of a row, `action` has the bits of BuffAction.
  void PlayBuffTimeline(AvatarInfo& info, int buffId, int action);

  // For scripts
  bool IsAvatarIdle(int avatarId) const { return isReady() && timelineMgr->IsActorIdle(avatarId); }

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  bool isReady() const { return isLoaded && isCutsceneFinished; }
  void OnAvatarRemoved(NotifyArg& arg);
  void hideLoading();

  Task<> Porformance();
  void ProcessCtrlMsgs();
  void applyCtrlMsg(const Ref<L2cBaseMsg>& msg);
  void RecoverBattleField(const SyncMsgSnapshot& snapshot);
  void PlayCutScene();
  void OnCutsceneLoaded();
  void OnCutsceneOver() { isCutsceneFinished = true; }
  void ArrangeAvatarShowUp();

  void ProcessNoneCastMessages();
  void SyncAvatar(const ActorSyncEntry& entry);
  void applyAvatarMsg(AvatarInfo& avatar, const Ref<L2cBaseMsg>& msg);
  void applyHit(AvatarInfo& avatar, const Ref<SyncMsgHit>& hit);

  void OnSkillCastScheduleSetup(Schedule& sch, int skillId);
  void OnApplyAttackIndex(int caster, int skill, int attackIndex);
  void OnSkillCastFinish(CastInfoEntry& cast, AvatarInfo& caster);
  /// Applies those of the first attacks of a cast that have not been applied yet; without a number, of all.
  void land(CastInfoEntry& cast, int attacks = INT32_MAX);

  void OnPrecastScheduleSetup(Schedule& sch) { sch.battleState = directorModel->stateId; }
  void OnPrecastTimlineFinish(AvatarInfo& avatar, TimelineEventGroupType groupType);
  void GoIdle(AvatarInfo& actor);

  Ref<BattleModel> battleModel;
  Ref<DirectorModel> directorModel;
  bool isLoaded = false;  // this state's actors are there
  bool isCutsceneFinished = true;
  bool isLoadingClosed = false;
  bool isCutsceneTaken_ = false;
};

}  // namespace Kiv::Battle3
