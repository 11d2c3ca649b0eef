#pragma once
#include "battle/actors/AvatarManager.h"
#include "battle/logic/BattleDataProvider.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// The running battle: who is on the field, how far it has come, and the move that is being chosen. It lives
/// as long as the battle scene, whose parameter is the battle's data provider.
class BattleModel : public MVCModel {
 public:
  Ref<BattleDataProvider> dataProvider;
  Ref<AvatarManager> avatarMgr = make<AvatarManager>();

  BattleResultType battleResult = BattleResultType::NONE;
  int64_t battleStartTime = 0;  ///< server time
  List<int> starIds;            ///< of the conditions; only scripts fill it
  List<int> starStatus;         ///< for each star not 0 once it is reached
  int enemyWaveIndex = 0, enemyWaveCount = 0, enemyRoundIndex = 0;
  int hostWaveIndex = 0, hostWaveCount = 0, hostRoundIndex = 0;

  // The move that is being chosen
  BattleInputType inputOption{};
  Ref<AvatarInfo> caster;  ///< whose turn it is; none: nobody's
  Ref<AvatarSkill> castSkill;
  Ref<ActorPosition> targetSlot;
  bool isAutoInput = false;                     ///< the player's actors play automatically too
  int64_t inputTimeDuration = 0;                ///< milliseconds that automatic play took for the last move
  Map<int, Ref<ActorPosition>> lastCastTarget;  ///< by caster

  /// None while another scene is the current one.
  Ref<BattleScene> battleScene() const { return mvc->scene().to<BattleScene>(); }
  int currentStars() const;
  int totalRoundCount() const { return hostRoundIndex + enemyRoundIndex; }
  static bool isDebugInput();

  const List<Ref<AvatarInfo>>& allAvatars() const { return avatarMgr->allAvatars(); }
  List<Ref<AvatarInfo>> hostAvatars() const { return avatarMgr->hostAvatars(); }
  List<Ref<AvatarInfo>> rivalAvatars() const { return avatarMgr->rivalAvatars(); }
  Ref<AvatarInfo> FindAvatarInfo(int actorId) const { return avatarMgr->GetAvatar(actorId); }
  Ref<AvatarInfo> FindAvatarInfo(const ActorPosition& place) const { return avatarMgr->GetAvatar(place); }
  Ref<AvatarView> FindAvatarView(int actorId) const;
  bool IsActorInHostTeam(const AvatarInfo& info) const { return info.slot->camp == dataProvider->hostCampId; }
  bool IsActorInRivalTeam(const AvatarInfo& info) const {
    return info.slot->camp == dataProvider->rivalCampId;
  }

  bool ShouldSkipInput() const;
  /// Whether the player himself chooses this move.
  bool IsPlayersInput() const;
  /// Who has given up is not asked any more. He says so again in every turn that still comes, since the logic
  /// may not have heard it.
  bool HasGivenUp() const { return battleResult == BattleResultType::RUN; }
  bool IsChoiceWanted() const { return !ShouldSkipInput() && !HasGivenUp(); }
  void InputClear(bool error = false);
  void InputSkip() { decline(BattleInputType::Skip); }
  void InputGiveUp();
  /// As the logic is told.
  PerformanceResult Move() const;

  // What the logic tells
  void CreateAvatars(const List<Ref<L2cBaseMsg>>& msgs);
  Ref<AvatarInfo> CreateAvatar(const ActorMsgEntry& msg);
  void SyncGameRateing(const SyncMsgGameRating& msg) { starStatus = msg.gameRating; }
  void SyncRequireInput(const SyncMsgInput& msg) { caster = FindAvatarInfo(msg.caster); }
  void SyncBattleResult(const SyncMsgFinish& msg);
  void SyncBattleInfo(const SyncMsgBattleInfo& msg);
  /// Runs before the director rebuilds the field. The model itself has nothing to do.
  void RecoverBattleField(const SyncMsgSnapshot& /*msg*/) {}

 protected:
  void OnRegistered() override;

 private:
  void InitTeamWaveCount();
  void OnAvatarCreateComplete(const Ref<AvatarInfo>& info);
  void OnAvatarRemove(NotifyArg& arg) { avatarMgr->DeleteAvatar(arg.As<int>()); }
  void decline(BattleInputType how);

  List<int> createingAvatars;  // ids of those whose models are still to be built
};

}  // namespace Kiv::Battle3
