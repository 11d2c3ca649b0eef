#pragma once
#include "core/Rewards.h"
#include "features/inventory/GetWayItem.h"

namespace Kiv::Models {
class AccountModel;
}

namespace Kiv::UI {

/// Lists all ways to something that is missing: a CombineNeedItemData, the data.
class GetWayPanel : public UI::View::UIGetWayPanel {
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
  using Options = List<Ref<GetWayOption>>;

  Options waysToItem(int itemId, int count);
  Options waysToCurrency(Currency currency, int count) const;
  Options waysToLevels() const;
  List<Ref<StageInfo>> stagesWith(int reward) const;
  void showHeader(const Ref<CombineNeedItemData>& lack);
  void UpdateOptions(const Options& options);
  void UpdateBase();

  Ref<CommonSimpleBox> equipCell_;
  List<Ref<GetWayItem>> items_;
  int combineId_ = 0;  // the group of the shown recipe
};

}  // namespace Kiv::UI
