#pragma once
#include "features/tower/TowerBindings.h"
#include "net/records/ClimbingTower.h"

namespace Kiv::UI {

class PagodaRankingItem : public UI::View::UIPagodaRankingItem {
 public:
  Ref<DAOPagodaRankDetail> rankData;
  Action<const std::string&> OnCheck;

  void OnInitialize() override;
  /// Shown by the next refresh.
  void SetData(Value row) override { rankData = row.to<Ref<DAOPagodaRankDetail>>(); }
  void RefreshView() override;
};

/// Who has climbed highest, and below them the player himself.
class PagodaRankingPanel : public Shows<List<Ref<DAOPagodaRankDetail>>, UI::View::UIPagodaRankingPanel> {
 public:
  List<Ref<DAOPagodaRankDetail>> rankDatas;
  Action<const std::string&> OnCheck;  ///< asks for a player's card

  void OnInitialize() override;

 private:
  void InitScrollview();
  void SortGlobalRankingItemData();
  void OnPagodaRankingItemActive(IUIScrollItem& item);
  void InitMyseifData();
};

}  // namespace Kiv::UI
