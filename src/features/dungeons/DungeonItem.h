#pragma once
#include "core/AccountModel.h"
#include "features/dungeons/DungeonBindings.h"
#include "features/stages/shared/StageCells.h"

namespace Kiv::UI {

/// Shows the days on which a dungeon is open: the children "Open0" to "Open6" of the strip.
void ShowOpenDays(const Node& strip, const ConfigDungeon& dungeon);
/// Writes the time until a date of the server. False when less than a second is left.
bool ShowTimeUntil(Text& label, DateTime end);

/// A kind of dungeon in the list, with the time until it opens or closes. It shows the first level.
class DungeonItem : public Shows<Ref<ConfigDungeon>, UI::View::UIDungeonItem> {
 public:
  Action<const Ref<ConfigDungeon>&> OnShowInfo;
  Ref<ConfigDungeon> config;
  bool isOpen = false;
  int NextOpenDay = 0, NextCloseDay = 0;  ///< in days from today

  void OnInitialize() override;
  void OnUpdate() override { Timer(); }
  void RefreshWindow();

  /// The midnight that begins the day so many days from now.
  static DateTime GetNextRefreshTime(int day);
  static std::string unitformat(int i) { return i >= 0 ? format("{0:D2}", i) : std::to_string(i); }

 private:
  void DungeonIsOpen();
  void ShowOpenWeek() { ShowOpenDays(*Open, *config); }
  void Timer();
  void OnShowInfoOnclick();

  DateTime change_;
};

/// A level of a dungeon, the data, with its monsters and rewards: gray until the one before is won.
class DungeonLevelInfoItem : public Shows<Ref<ConfigDungeon>, UI::View::UIDungeonLevelInfoItem> {
 public:
  Action<const Ref<ConfigDungeon>&> OnSelect;
  Ref<ConfigDungeon> config;
  bool isOPen = false;

  void OnInitialize() override;
  void RefreshWindow();
  void SetSelect(bool isSelect) { SelectBox->setActive(isSelect); }

 private:
  List<std::string> GetMonsterIds() const { return MonsterIds(config->showMonster); }
  void CreateMonsterHead();
  void CreateCommonItemBox();
  void SetLevelOpen();
  void SetGray(bool isGray);
  void OnSelectOnclick();

  Ref<AccountModel> accountModel;
  Cells<MonsterHeadItem> monsterHeadItems;
  RewardCells commonItemBoxes;
};

}  // namespace Kiv::UI
