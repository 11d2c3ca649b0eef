#pragma once
#include "core/Rewards.h"
#include "features/inventory/InventoryBindings.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// One thing that is missing, a CombineNeedItemData, and the way to where it can be had.
class ShowLackItem : public Shows<Ref<CombineNeedItemData>, UI::View::UIShowLackItem> {
 public:
  Action<const Ref<CombineNeedItemData>&> OnGo;

  void OnInitialize() override;
  void RefreshView() override;
  void SetAmount(int count) { itemBox_->SetAmount(count); }
  void ShowBtn(bool show) { BtnGo->node().setActive(show); }

 private:
  static std::string GetName(const CombineNeedItemData& lack);

  Ref<Kiv::UI::CommonSimpleBox> itemBox_;
};

/// Tells what the player lacks, a list of CombineNeedItemData. Currencies can be bought here, all together;
/// items and levels have ways of their own.
class ShowLackPopup : public Shows<List<Ref<CombineNeedItemData>>, UI::View::UIShowLackPopup> {
 public:
  enum class UIType { MultiItemAndRes, MultiItem, MultiResource, SimpleItem };

  Action<> OnBack;
  Action<> OnLeft;  ///< however it was closed
  Action<const Ref<CombineNeedItemData>&> OnObtain;
  /// Offers, their tiers, and how often each.
  Action<const List<int>&, const List<int>&, const List<int>&> OnBuy;

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override { OnLeft(); }
  static UIType CheckUIType(const List<Ref<CombineNeedItemData>>& lacks);

 private:
  List<Ref<CombineNeedItemData>> lacks() const { return shown(); }
  void showRows(Cells<ShowLackItem>& cells, const Ref<Node>& place, bool withWay);
  std::string tip(UIType type) const;
  void showPrices();
  void OnBuyClick();

  Cells<ShowLackItem> items_, resources_, single_;
};

}  // namespace Kiv::UI
