#pragma once
#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "features/missions/Goals.h"

namespace Kiv::Models {

/// The chests for one score of the day: one for everybody, one for VIP members. Either may be missing.
struct DailyScoreChest {
  Ref<ConfigDaiyMissionScore> ordinary, vip;
  int score() const { return ordinary ? ordinary->score : vip ? vip->score : 0; }
};

/// The player's missions: main, special, branch and daily ones. The server gives them and rewards them; this
/// model decides when they are complete.
class MissionModel : public NetworkModel, public ISyncModel, public ILoginReset, public IMissionModel {
 public:
  using Missions = List<Ref<DAOMissionInfo>>;
  static constexpr const char* DAILY_STATUS_DAY = "daily.mission.status.day";

  const Missions& allMissions() const;
  Missions mainMissions() const;  ///< those that are not claimed

  /// Unclaimed special and branch missions.
  Missions GetMajorMissions() const;
  /// Claimed ones included.
  Missions GetDailyMissions() const;
  /// The first unclaimed one of the story, else the last one.
  Ref<DAOMissionInfo> GetOngoingMainMission() const;

  // Complete missions that wait for the player. Those that the tables don't know are left out.
  bool hasNewMajorMission() const;
  bool hasNewDailyMission() const;
  int redDotCount() const;

  // By the id of the table row; main and daily missions may share one.
  bool IsMainDone(int configId) const override;
  bool IsMissionDone(int configId) const;  ///< any but a daily one
  bool IsMainMissionObtained(int configId) const;
  bool IsMissionGoingOn(int configId) const;

  /// Whether a mission that goes on wants a higher level of this kind of building.
  bool WantsHigher(int building) const;

  /// From the lowest score to the highest.
  const List<DailyScoreChest>& DailyScoreConfig();
  /// What the server says of a chest today; none until it offers it.
  Ref<MissionScoreReward> FindScoreReward(int chestId) const;
  /// What fills the bar: all that the day's missions give, or the highest ordinary chest.
  int GetMaxDailyScore() const;

  /// Negative when a stands first.
  static int SortDaoMission(const DAOMissionInfo& a, const DAOMissionInfo& b);

  void RequestClaim(const Ref<DAOMissionInfo>& info, Action<const JsonValue&> responseAction,
                    Action<RequestEnd> onFinish = {});
  void RequestClaimDaiyScoreChest(
      const Ref<ConfigDaiyMissionScore>& config, Action<const JsonValue&> responseAction);

  /// Looks again at the missions that a part of the game may have advanced.
  void MissionUpdate(TaskModulesType module);
  void MissionConditionUpdated(NotifyArg& arg) { MissionUpdate(arg.As<TaskModulesType>()); }

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_MISSION; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override { gameAccount = loginPack; }
  void LoginResetComplete() override;

  // For scripts
  bool hasNewMission() const { return redDotCount() > 0; }

 protected:
  void OnRegistered() override;

 private:
  Ref<DAOMissionInfo> apply(ChunkOp op, const Ref<DAOMissionInfo>& sent);
  bool IsMissionComplete(DAOMissionInfo& mission);
  void sendCount(const DAOMissionInfo& mission);
  void TrackMissionEvent(const Ref<DAOMissionInfo>& mission);

  Ref<DAOGameAccount> gameAccount;
  Opt<List<DailyScoreChest>> _dailyScoreConfig;
};

}  // namespace Kiv::Models
