#pragma once
#include "config/Crafting.h"
#include "core/BattleRecords.h"
#include "features/dungeons/shared/DungeonData.h"
#include "features/inventory/InventoryBindings.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// The kinds of ways, with the data of their rows.
enum class GetWayType {
  Buy,      // ObtainInfo
  Combine,  // ConfigSubCombine
  CombineLock,
  Dungeon,      // DungeonData
  DungeonLock,  // DungeonData
  Quest,        // StageInfo
  QuestLock,
  Resolve,  // ConfigItem
  ResolveLock
};

/// One way to something that is missing: what it gives, what it costs, and the button that leads there.
class GetWayItem : public UI::View::UIGetWayItem {
 public:
  static constexpr const char* LayoutPath = "UI/Common/GetWayItem";

  Weak<MVCViewBase> MainPanel;  ///< has loaded the layout of the cells
  Action<const Ref<ObtainInfo>&> OnBuy;
  Action<const Ref<ConfigSubCombine>&> OnQuickCombine;
  Action<> OnGoCombine, OnGoResolve;
  Action<const Ref<StageInfo>&> OnQuest;
  Action<int, int> OnDungeon;  ///< difficulty and dungeon

  void OnInitialize() override;
  /// Shows its data as a way of this kind. Of all drops, the missing item stands first.
  void SetType(GetWayType kind, int itemId);
  /// The same way after a change of what the player has.
  void SimpleRefresh();
  void UpdateDungeonLock();

 private:
  void UpdateBuy(const ObtainInfo& offer);
  void UpdateCombine(const ConfigSubCombine& recipe);
  void UpdateResolve(const Ref<ConfigItem>& item);
  void UpdateQuest(const StageInfo& stage);
  void UpdateDungeon(const DungeonData& dungeon, bool isOpen);
  void OnStageClick();

  void passTouchesOn();
  void showName(const std::string& name);
  /// Without the workshop the row tells how to get it.
  bool requireWorkshop();
  /// What a fight costs, or why it cannot begin.
  void showEntry(bool isOpen, int energy);
  void showCost(int itemId, Currency currency, int64_t need);
  CommonSimpleBox& showOneCell();
  void showDrops(const Ref<ConfigDrop>& drop);
  void placeCells(int count, Vec2 frame);

  GetWayType type_{};
  int configId_ = 0;  // the missing item
  int energy_ = 0;    // that the shown fight needs
  Cells<CommonSimpleBox> boxes_;
};

}  // namespace Kiv::UI
