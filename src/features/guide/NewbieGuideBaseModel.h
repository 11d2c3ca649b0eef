#pragma once
#include "config/Guide.h"
#include "core/AccountModel.h"

namespace Kiv::Models {

class BuildingModel;
class QuestModel;

/// What both guides ask before they begin something: does a row of the tables name the moment that was just
/// announced, and do its conditions hold? In rows, 0 mostly stands for any.
class NewbieGuideBaseModel : public NetworkModel {
 public:
  using Time = ConfigNewbieGuideTriggerTimeItem;
  using Condition = ConfigNewbieGuideTriggerCondItem;
  static constexpr int64_t DAY = 86'400'000;

  int currentNewbieGuideId = 0;  ///< the lesson that is running
  int prevNewbieGuideId = -1;    ///< the one that was finished last

  NewbieGuideBaseModel();
  ~NewbieGuideBaseModel() override;

  bool CheckNewbieGuideComplete(int id) const;

  /// For a row of the announced type.
  bool CheckTriggerTime(const Time& time, const List<int>& param) const;
  bool CheckEnterBattleTime(const Time& time, const List<int>& param) const;
  bool CheckPreNewbieGuideCompleteTime(const Time& time, const List<int>& param) const;
  bool CheckAccountLevelUp(const Time& time, const List<int>& param) const;
  bool CheckHeroLevelUp(const Time& time, const List<int>& param) const;
  bool CheckInPanel(const Time& time, const List<int>& param) const;
  bool CheckHeroCanAttack(const Time& time, const List<int>& param) const;
  bool CheckHeroCount(const Time& time, const List<int>& param) const;
  bool CheckBuildingComplete(const Time& time, const List<int>& param) const;

  bool CheckTriggerCondition(const Condition& condition) const;
  bool CheckDoingTask(const Condition& condition) const;
  bool CheckBuildingActived(const Condition& condition) const;
  bool CheckBuildingUnlock(const Condition& condition) const;
  bool CheckNewbieGuideComplete(const Condition& condition) const;
  bool CheckAccountLevelUpCond(const Condition& condition) const;
  bool CheckHaveItem(const Condition& condition) const;
  bool CheckHaveEquipment(const Condition& condition) const;
  bool CheckCompleteNormalStage(const Condition& condition) const;
  bool CheckFunctionUnlock(const Condition& condition) const;
  bool CheckBuildingLevel(const Condition& condition) const;
  bool CheckBuildingDoing(const Condition& condition) const;
  bool CheckHeroCount(const Condition& condition) const;
  bool CheckHeroLevel(const Condition& condition) const;
  bool CheckUNCompleteNormalStage(const Condition& condition) const;
  bool CheckAccountLevelUp(const Condition& condition) const;  ///< the days since the registration

  // For scripts
  bool CheckNewbieGuideDoing(int id) const { return id == currentNewbieGuideId; }
  bool CheckCompleteNewbieGuideStageCond() const { return true; }

 protected:
  /// What a message says: a kind and its numbers.
  struct Announcement {
    int type = 0;
    List<int> param;
  };
  /// Of a list that begins with the kind, or of the kind alone. None for a list that is empty or too long.
  static Opt<Announcement> decode(const NotifyArg& arg, int longest);

  /// Lists of ids as the device keeps them: "101,106". What is no number is left out.
  static List<int> readIds(std::string_view text);
  static std::string writeIds(const List<int>& ids);

  /// A server that began anew may give a newcomer an id that the device knows: what it has kept is another's.
  static bool IsFirstLogin(const DAOGameAccount& player) {
    return player.flags && player.flags->loginCount <= 1;
  }

  void findModels();
  bool anyMatches(const List<Ref<Time>>& times, int type, const List<int>& param) const;
  bool allHold(const List<Ref<Condition>>& conditions) const;

  Ref<QuestModel> questModel;
  Ref<BuildingModel> buildModel;
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
