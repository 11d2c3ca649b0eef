/*
 * Declares the ranking panel and its rows; the panel owns the sorted list and hands each row an
 * action that leads back to its own.
 */
#pragma once
#include "features/arena/ArenaBindings.h"
#include "net/records/Arena.h"

namespace Kiv::UI {

/// The best players, below the player's own standing.
class GlobalRankingPanel : public Shows<List<Ref<GlobalRankingItemData>>, UI::View::UIGlobalRankingPanel> {
 public:
  static constexpr int LAST_SHOWN_RANK = 100;  ///< of the player's own

  // Sorted in place by rank before the scroller is filled from it.
  List<Ref<GlobalRankingItemData>> globalRankingItemDatas;
  Action<const std::string&> OnCheck;  ///< gets the uuid

  void OnInitialize() override;

 private:
  void InitScrollview();
  void SortGlobalRankingItemData();
  void OnGlobalRankingItemActive(IUIScrollItem& cell);
  void InitMyseifData();
};

class GlobalRankingItem : public UI::View::UIGlobalRankingItem {
 public:
  Ref<GlobalRankingItemData> globalRankingItemData;
  // Set by the panel whenever the scroller initialises the row.
  Action<const std::string&> OnCheck;

  void OnInitialize() override;
  // Only stores the entry; RefreshView draws it, and draws nothing for null.
  void SetData(Value value) override { globalRankingItemData = value.to<Ref<GlobalRankingItemData>>(); }
  void RefreshView() override;
};

}  // namespace Kiv::UI
