#pragma once
#include "core/AccountModel.h"
#include "features/missions/Goals.h"

namespace Kiv::Models {

/// The missions of a player's first days. Every day opens some more, and after the last day all are gone.
/// Each has levels that are claimed one after another.
class SevenDayMissionModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  static constexpr int64_t DAY = 86'400'000;  ///< in milliseconds

  int DURATION_DAY = 0;
  int64_t EndTime = 0;  ///< milliseconds since 1970; known once the day was asked for

  const List<Ref<DAO7DayMission>>& Missions() const;
  const List<Ref<ConfigSevenDayMission>>& Configs() const;

  /// The day since the registration, from 1. When it is another than last time, the new day's missions open.
  int CheckOpeningDay();
  bool IsOpening() { return CheckOpeningDay() <= DURATION_DAY; }

  int RedDotCount() { return IsOpening() ? GetRedDotCount() : 0; }
  int GetRedDotCount() const;

  /// Brings the count up to date, and whether the current level is reached.
  void CheckMissionUpdated(const Ref<DAO7DayMission>& mission);
  void RequestClaimMission(const Ref<DAO7DayMission>& mission, Action<const JsonValue&> callback);

  void OnGameConditionUpdate(NotifyArg& arg);
  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_SEVEN_DAY_MISSION; }
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>&) override;
  void LoginResetComplete() override { CheckAllMissonStatus(); }

  // For scripts
  int RedDoutCountOfDay(int day) const;

 protected:
  void OnRegistered() override;

 private:
  void measureFirstDay(int64_t registered);
  void openMissions();
  void CheckAllMissonStatus();
  void sendCount(const DAO7DayMission& mission);
  void tellRedDots();

  Ref<AccountModel> account;
  int currentOpeningDay = 0;
  int64_t firstDayDuration = 0;  // until its midnight; 0 while it is unknown
};

}  // namespace Kiv::Models
