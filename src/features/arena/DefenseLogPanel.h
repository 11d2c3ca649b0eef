#pragma once
#include "features/arena/ArenaBindings.h"
#include "features/arena/shared/ArenaPlayer.h"
#include "net/records/Arena.h"

namespace Kiv::UI {

/// Gets the attacker's uuid and the id of the entry.
using RevengeAction = Action<const std::string&, const std::string&>;

/// The attacks on the player's guards. Its data is a list of DefenseLogData, or none.
class DefenseLogPanel : public UI::View::UIDefenseLogPanel {
 public:
  List<Ref<DefenseLogData>> defenseLogDatas;
  RevengeAction OnRevebge;

  void OnInitialize() override;

 private:
  /// The newest first, without defeats about which nothing can be done.
  void SortDefenseLogData();
  void InitScrollview() { ItemScroller->Fill(defenseLogDatas); }
  void OnDefenseLogItemActive(IUIScrollItem& cell);
};

class DefenseLogItem : public UI::View::UIDefenseLogItem {
 public:
  Ref<DefenseLogData> defenseLogData;
  RevengeAction OnRevebge;

  void OnInitialize() override;
  void SetData(Value value) override { defenseLogData = value.to<Ref<DefenseLogData>>(); }
  void RefreshView() override;

 private:
  void InitArenaPlayer();
  void SetTime();
  void OnRevengeBtn() { OnRevebge(defenseLogData->attacker, defenseLogData->id); }

  Cells<ArenaPlayer> arenaPlayers;
};

}  // namespace Kiv::UI
