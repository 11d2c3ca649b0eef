#pragma once
#include "features/dungeons/DungeonItem.h"

namespace Kiv::UI {

/// The kinds of dungeons; those that are open today come first.
class DungeonPanel : public UI::View::UIDungeonPanel {
 public:
  Action<> OnAddEnergy, GotoHome;
  Action<const Ref<ConfigDungeon>&> OnShowInfo;

  void OnInitialize() override;
  void Refresh() override;
  void RefreshRes();

  /// The open ones first; in each group those that change first.
  static List<Ref<ConfigDungeon>> ByCalendar(List<Ref<ConfigDungeon>> kinds, Weekday today);

 private:
  static int GetOpenTime(Weekday today, const Ref<ConfigDungeon>& row);
  static int GetCloseTime(Weekday today, const Ref<ConfigDungeon>& row);
  void OnShowInfoOnclik(const Ref<ConfigDungeon>& config) { OnShowInfo(config); }

  Ref<AccountModel> accountModel;
  Weekday currentWeek{};
};

/// One kind of dungeon with its levels. It is given any of them.
class DungeonShowInfoPanel : public Shows<Ref<ConfigDungeon>, UI::View::UIDungeonShowInfoPanel> {
 public:
  Action<const Ref<ConfigDungeon>&> OnGo, OnFormation;
  Action<> OnAddEnergy;
  Action<MVCViewBase&> OnCloseView;

  List<Ref<DungeonLevelInfoItem>> items;
  Ref<DungeonLevelInfoItem> currentSelectItem;

  void OnInitialize() override;
  void Refresh() override;
  void OnUpdate() override;
  void RefreshRes();

 private:
  void createLevels();
  void scrollTo(int level);
  void OnSelectClick(const Ref<ConfigDungeon>& row);
  void showEntries(const ConfigDungeon& row);
  void showCalendar();
  static int GetOpenTime(Weekday today, const Ref<ConfigDungeon>& row);
  static int GetCloseTime(Weekday today, const Ref<ConfigDungeon>& row);
  void OnGoWar();
  void OnGoFormation();
  bool mayEnter() const;

  Ref<AccountModel> accountModel;
  Ref<ConfigDungeon> config;
  bool isOpen = false;
  int NextOpenDay = 0, NextCloseDay = 0;
  DateTime change_;
};

}  // namespace Kiv::UI
