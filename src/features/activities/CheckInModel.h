#pragma once
#include "core/AccountModel.h"
#include "features/activities/shared/ActivityRecords.h"
#include "features/missions/SevenDayMissionModel.h"

namespace Kiv::Models {

/// The check-ins of week and month, and the activities as the server tells of them. It lives in the home
/// scene and fetches them anew at every visit.
class CheckInModel : public NetworkModel, public ISyncModel {
 public:
  // Preferences that say which tabs were looked at, and when.
  static constexpr const char* ACTIVITY_RED_COUNT_TIME = "ACTIVITY_RED_COUNT_TIME";
  static constexpr const char* ACTIVITY_BUTTON_RED_POINT = "ACTIVITY_BUTTON_RED_POINT_";

  /// The list of all messages spells it "REQUEST_CLAIM_COMMLUMO_REWARDS"; both are heard.
  static constexpr NotifyId REQUEST_CLAIM_COMMUNITY_REWARDS{"REQUEST_CLAIM_COMMUNITY_REWARDS"};

  int weekDay = 0;            ///< days checked in so far; it goes on counting after the seventh
  int newWeekCheckInDay = 0;  ///< today's: the next one, or `weekDay` when it is done
  bool hasDoneWeekCheckIn = false;

  Opt<List<Ref<ConfigActivity>>> configActivities;
  Opt<List<Ref<DAOActivity>>> dAOActivitys, completeActivity;
  bool isListAwaited = true;  ///< until the newest request for the activities has ended, however

  // Check-ins
  int month() const { return monthRecord().month; }
  int monthDay() const { return monthRecord().day; }
  int lateCheckInCount() const { return monthRecord().lateCheckInCount; }
  bool HasFreeMonthCheckIn() const;
  bool IsDoneMonthCheckIn(int day) const { return monthDay() >= day; }
  /// Both look whether a new day, or month, has begun.
  void UpdateWeekCheckIn();
  void UpdateMonthCheckIn();
  void WeekCheckin();
  void MonthCheckIn(int day);

  // Activities
  bool HasActivities() const { return configActivities && !configActivities->empty(); }
  Ref<ConfigActivity> FindActivity(const std::string& id) const;
  Ref<ConfigActivity> FindActivityOfTag(const std::string& tag) const;
  Ref<DAOActivity> FindDAOActivity(const std::string& id) const;
  Ref<DAOActivity> FindDAOActivityOfTag(const std::string& tag) const;
  Ref<DAOActivity> FindCompleteDAOActivity(const std::string& id) const;
  void UpdateDAOActivity(const Ref<DAOActivity>& record);

  // Red dots
  int redDotCount() const { return CheckCanReceive(); }
  /// How many activities have something to collect.
  int CheckCanReceive() const;
  bool CanReceive(const ConfigActivity& activity) const;
  void SevenDayMissonRedDot() { tellRedDots(); }

  // Requests that messages ask for
  void RequestActivityList();
  void RequestCompleteActivityList();
  void RequestUnlockChest(NotifyArg& arg);
  void RequestRewordChest(NotifyArg& arg);
  void RequestWishItergral(NotifyArg& arg) { claimByIndex(arg); }
  void RequestCommunity(NotifyArg& arg) { claimByIndex(arg); }
  void RecevieRedemptionCode(NotifyArg& arg);
  void UpdateRedemptionCode();

  void SyncctivityList(const JsonValue& data);
  void SyncCompleteActivityList(const JsonValue& data);
  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;

  // For scripts
  bool IsActivityUnlock(int kind) const;
  /// How many were not looked at today.
  int ActivityRedDotCount() const;

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  DAOWeekCheckIn& cycleRecord() const;
  DAOMonthCheckIn& monthRecord() const;
  void OnWeekCheckedIn(const JsonValue& data);
  void OnActieityListError(ProtocolValue& reply);
  void claimByIndex(const NotifyArg& arg);
  KivForm signedForm(const KivForm& fields = {}) const;
  Action<const JsonValue&> passOn(NotifyId id);
  void tellRedDots();

  Ref<AccountModel> account;
  Ref<SevenDayMissionModel> sevenDayMissionModel;
  int listRequests_ = 0;
};

}  // namespace Kiv::Models
