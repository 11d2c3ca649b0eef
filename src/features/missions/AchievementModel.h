#pragma once
#include <array>
#include "core/AccountModel.h"
#include "features/missions/Goals.h"

namespace Kiv::Models {

/// The player's achievements. Each has levels that are claimed one after another; what they score climbs a
/// ladder of further rewards.
class AchievementModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  using Records = List<Ref<DAOAchievement>>;
  using Rows = List<Ref<ConfigAchievement>>;
  static constexpr int ACHIEVEMENT_SCORE_ID = 0;  ///< the record that holds the score
  static constexpr int MAX_ACHIEVEMENT_TYPE = 6;
  static constexpr int MAX_CLAIMABLE_TYPE = 4;

  const Records& achievementRecords() const;
  const Rows& allAchievement() const;
  const List<Ref<ConfigAchievementScore>>& achievementScores() const;

  Ref<DAOAchievement> GetAchievement(int id) const;
  Ref<ConfigAchievement> GetAchievementConfig(int id) const;
  Rows GetAchievementByType(int type) const;

  int GetScore() const;
  int claimedScoreLevel() const;  ///< -1 before the first

  int redDotCount() const;
  int GetRedDotOfType(int type) const;  ///< types count from 1

  bool CanClamAchievement(const Ref<DAOAchievement>& record, const Ref<ConfigAchievement>& row) const;
  /// Whether the next level is reached. Brings the count up to date too.
  bool CheckAchievementComplete(DAOAchievement& record);

  /// Levels count from 0.
  void RequestAchievementClaim(int id, int level, Action<const JsonValue&> callback);
  void RequestAchievementScoreClaim(Action<const JsonValue&> callback);

  void SetUpAchievement();
  void RefreshTypeRedDot();
  void MissionConditionUpdated(NotifyArg& arg);

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_ACHIEVEMENT; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;
  void LoginResetComplete() override { SetUpAchievement(); }

  // Nothing to do: the records live in the account, and the next login brings its own.
  void Logout() {}

  // For scripts
  void OnGameConditionUpdated(NotifyArg&) {}
  void Reconnected(const Ref<DAOGameAccount>&) {}
  void ReconnectedComplete() {}

 protected:
  void OnRegistered() override;

 private:
  void take(const Ref<DAOAchievement>& sent);
  void sendCount(const DAOAchievement& record);
  void claim(int id, int level, Action<const JsonValue&> callback);

  Ref<DAOGameAccount> gameAccount;
  std::array<int, MAX_ACHIEVEMENT_TYPE> redDotTypeCount{};
};

}  // namespace Kiv::Models
