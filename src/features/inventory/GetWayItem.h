#pragma once
#include "config/Crafting.h"
#include "core/BattleRecords.h"
#include "features/inventory/InventoryBindings.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

enum class GetWayType {
  Buy,
  Combine,
  CombineLock,
  Dungeon,
  DungeonLock,
  Quest,
  QuestLock,
  Resolve,
  ResolveLock
};

/// One way to something that is missing.
struct GetWayOption : Object {
  GetWayType type{};
  Value way;       ///< by type: an ObtainInfo, ConfigSubCombine, ConfigDungeon, StageInfo or ConfigItem
  int wanted = 0;  ///< the missing item, which drops show first

  GetWayOption() = default;
  GetWayOption(GetWayType type, Value way, int wanted) : type(type), way(std::move(way)), wanted(wanted) {}
};

/// Shows a way, its data: what it gives, what it costs, and the button that leads there.
class GetWayItem : public UI::View::UIGetWayItem {
 public:
  static constexpr const char* LayoutPath = "UI/Common/GetWayItem";

  Action<const Ref<ObtainInfo>&> OnBuy;
  Action<const Ref<ConfigSubCombine>&> OnQuickCombine;
  Action<> OnGoCombine, OnGoResolve;
  Action<const Ref<StageInfo>&> OnQuest;
  Action<int, int> OnDungeon;  ///< difficulty and dungeon
  Ref<Object> CellLayout;      ///< of its item cells

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void UpdateBuy(const ObtainInfo& offer);
  void UpdateCombine(const ConfigSubCombine& recipe);
  void UpdateResolve(const Ref<ConfigItem>& item);
  void UpdateQuest(const StageInfo& stage);
  void UpdateDungeon(const ConfigDungeon& dungeon, bool isOpen);

  void stageClicked();
  bool workshopOpen();
  void lock(const std::string& reason);
  void showCost(int itemId, Currency currency, int need);
  /// What a fight costs, or why it cannot begin.
  void showEntry(bool isOpen, int energy);
  /// Makes this many cells and the frame around them.
  void placeCells(int count);
  void showCell(const Ref<ConfigItem>& item);
  void showDrops(const Ref<ConfigDrop>& drop);

  Ref<GetWayOption> option_;
  List<Ref<CommonSimpleBox>> boxes_;
  int energy_ = 0;  // that the shown fight needs
};

}  // namespace Kiv::UI
