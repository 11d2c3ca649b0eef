#pragma once
#include "features/guide/NewbieGuideBaseModel.h"

namespace Kiv::Models {

/// The guide that only hints: which dots and arrows (the "points") show when, and which groups of them (the
/// "main lines") the player needs no more. Only this device remembers those.
class NewbieGuideWeakModel : public NewbieGuideBaseModel, public ILoginReset {
 public:
  using Point = ConfigNewbieGuideWeakPoint;
  static constexpr const char* key = "newbieweaktemp_{0}";

  Map<int, Ref<ConfigNewbieGuideWeakMainLine>> newbieGuideWeakMainLine;
  Map<int, List<Ref<Point>>> allWeakPoints, activeWeakPoints;  ///< by group; active: not complete
  List<int> triggerIds;                                        ///< points that show
  List<int> triggerMainIds;                                    ///< groups that showed one since the login
  List<int> completeIds;

  bool NewbieGuideWeakEnable() const;
  std::string GetDebugInfo() const;

  // Showing
  using NewbieGuideBaseModel::CheckTriggerCondition;
  using NewbieGuideBaseModel::CheckTriggerTime;
  /// Shows of each group the first point that waits for this moment, and tells whether there was one.
  bool CheckTriggerTime(int type, const List<int>& param);
  void CheckTriggerTime(NotifyArg& arg);
  void OnPanelLoadComp(NotifyArg& arg);
  /// Takes away the points on what this moment has closed.
  void OnEnterCity2(int type, const List<int>& param);
  List<Ref<Point>> GetConfListByTriggerTimeType(int type, const List<int>& param) const;
  bool IsContainsTriggerTimeType(const Point& point, int type, const List<int>& param) const;
  bool CheckTrigger(int type, const Point& point, bool trigger);
  bool CheckTriggerTimeEx(const Point& point) const { return true; }  ///< a place for scripts
  bool CheckTriggerCondition(const List<Ref<Condition>>& conditions) const { return allHold(conditions); }
  void TriggerNewbieGuideWeak(const Point& point);

  // Completing
  /// A point shows no more; with `triggerComp` the player has followed it.
  void CompOnePoint(int id, bool triggerComp);
  void CheckCompConditiion(NotifyArg& arg);
  /// Completes all groups that waited for this event.
  void CheckCompCondition(int type, const List<int>& param);
  bool CheckCompCondition(int mainLineId, int type, const List<int>& param) const;
  void CompWeakNewbieGuide(int mainId);
  /// Takes away the group's first point that shows; another one stays until the player follows it.
  void CheckWeakScriptBreak(int mainId);
  void RefreshActiveWeakPoint();

  // What the device keeps
  std::string Key() const;
  void SaveNewbie();
  List<int> LoadNewbie() const;
  void RemoveNewbie();

  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

 protected:
  void OnRegistered() override;

 private:
  void breakPoints(const std::function<bool(const Point&)>& ends);
  void breakPoint(int id);
};

}  // namespace Kiv::Models
