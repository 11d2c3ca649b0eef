#pragma once
#include "ui/cells/CellBindings.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/ShowTipsData.h"

namespace Kiv::UI {

/// A small cell for materials and choices. Its owner decides what a tap means.
class CommonSimpleBox : public UI::View::UICommonSimpleBox {
 public:
  static constexpr const char* LayoutPath = "UI/Common/CommonSimpleBox";

  Action<CommonSimpleBox&> OnSelect;
  Action<CommonSimpleBox&> OnArrowSelect;  ///< of the small button at its side
  int configId = 0;                        ///< of what it shows
  int count = 0;                           ///< what the player has, or the amount
  bool ShowInfoTips = false;               ///< a tap shows a tip when nobody selects

  void OnInitialize() override;
  void RefreshFirstCell(const Ref<ConfigEquipment>& row);
  void RefreshFirstCell(Currency currency);
  void RefreshFirstCell(const Ref<ConfigItem>& row);
  void RefreshFirstCell(const Ref<ConfigDropItem>& drop);
  void RefreshFirstCell(const Ref<ConfigBundleItem>& entry);
  void RefreshFirstCell(const Ref<CombineNeedItemData>& lack);

  void SetAmount(int amount);
  void SetAmount(int have, int need);  ///< "need/have"
  void SetGray(bool gray) { Gray->setActive(gray); }
  void SetSelect(bool active) { Active->node().setActive(active); }
  void ShowBtnSub(bool show) { BtnSub->node().setActive(show); }

  void OnClick();
  void ArrowSelect() { OnArrowSelect(*this); }
  void ShowTips(Value param, ShowTipType type);

 private:
  void show(const ItemFace& face);
};

/// A cell that tells how much of something the player has and needs, with a way to more of it.
class CommonJudgeNumItem : public UI::View::UICommonJudgeNumItem {
 public:
  static constexpr const char* LayoutPath = "UI/Common/CommonJudgeNumItem";

  Action<ShowTipsData&> OnClick;
  Action<const Ref<CombineNeedItemData>&> OnGetWay;  ///< not set: the list of ways to obtain it opens
  Ref<CombineNeedItemData> lack = make<CombineNeedItemData>();
  bool bShowBtnFind = true;

  void OnInitialize() override;
  void RefreshView() override;
  void UpdateView(const Ref<ConfigEquipment>& row) { show(ItemFace::Of(row)); }
  void UpdateView(const Ref<ConfigItem>& row) { show(ItemFace::Of(row)); }
  void SetAmount(int have, int need, bool showNum = true);
  void _OnClick();
  void OnFindClick();

 private:
  void show(const ItemFace& face);
};

}  // namespace Kiv::UI
