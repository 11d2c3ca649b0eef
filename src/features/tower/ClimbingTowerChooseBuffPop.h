#pragma once
#include "features/tower/TowerBindings.h"

namespace Kiv::UI {

/// One of the buffs on offer.
class ChooseBuffItem : public UI::View::UIChooseBuffItem {
 public:
  Action<ChooseBuffItem&> OnSelect;
  int BuffId = 0;

  void OnInitialize() override;
  using IUIScrollItem::SetData;
  void SetData(int id);
  void SetSelect(bool isActive) { Select->setActive(isActive); }

 private:
  void OnSelectOnclick() { OnSelect(*this); }
};

/// The buffs that the tower offers. The player leaves it only by taking one.
class ClimbingTowerChooseBuffPop : public UI::View::UIClimbingTowerChooseBuffPop {
 public:
  Action<int> OnChoose;
  List<Ref<ChooseBuffItem>> chooseBuffItems;
  Ref<ChooseBuffItem> currentChooseBuffItem;

  void OnInitialize() override;
  void Refresh() override;

 private:
  void OnSelect(ChooseBuffItem& cell);
  void OnChooseBuffOnclick() { OnChoose(currentChooseBuffItem->BuffId); }
};

}  // namespace Kiv::UI
