#pragma once
#include "core/Rewards.h"
#include "features/inventory/GetWayItem.h"

namespace Kiv::UI {

/// Lists all ways to something that is missing: a CombineNeedItemData, the data.
class GetWayPanel : public Shows<Ref<CombineNeedItemData>, UI::View::UIGetWayPanel> {
 public:
  Action<> OnBack, OnGotoGemShop, OnGotoCoinShop, OnGotoEnergyShop;
  Action<const Ref<ObtainInfo>&> OnBuy;
  Action<const Ref<ConfigSubCombine>&, int> OnQuickCombine;  ///< the recipe and its group
  Action<> OnGoCombine, OnGoResolve;
  Action<const Ref<StageInfo>&> OnQuest;
  Action<int, int> OnDungeon;  ///< difficulty and dungeon

  void OnInitialize() override;
  void RefreshView() override;
  /// The same ways after a change of what the player has.
  void UpdateOptions();

 private:
  struct Way {
    GetWayType type{};
    Value data;
  };

  void showHeader();
  List<Way> waysToItem();
  List<Way> waysToCurrency() const;
  List<Way> waysToLevels() const;
  /// For what is still missing; none when it is not for sale.
  Ref<ObtainInfo> offer() const;
  void addStages(List<Way>& ways, int reward, int most) const;
  void showWays(const List<Way>& ways);
  void wire(GetWayItem& row);
  void UpdateBase();

  void OnCoinClick() { OnGotoCoinShop(); }
  void OnGemClick() { OnGotoGemShop(); }
  void OnEnergyClick() { OnGotoEnergyShop(); }
  void OnQuickCombineClick(const Ref<ConfigSubCombine>& recipe) { OnQuickCombine(recipe, combineId_); }

  Ref<CombineNeedItemData> lack_;
  int wanted_ = 0;     // how much of it the player must own in the end
  int combineId_ = 0;  // the group of the shown recipe
  Ref<CommonSimpleBox> equipCell_;
  Cells<GetWayItem> items_;
};

}  // namespace Kiv::UI
