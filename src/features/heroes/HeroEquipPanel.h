#pragma once
#include "features/equipment/EquipmentBindings.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "ui/cells/InventoryItem.h"

namespace Kiv::UI {

/// Lists the player's equipment slot by slot: what a hero, the data, can wear, or without one everything.
class HeroEquipPanel : public UI::View::UIHeroEquipPanel, public IHeroEquipPanel {
 public:
  void OnInitialize() override;
  void RefreshView() override { ChangeToggleActive(); }
  void ChangeToggleActive() override;
  void SelectItemAndScroll(const std::string& equipmentId) override;
  /// After a change of the pieces or of what improving them costs.
  void UpdateScrollerData() override;
  void CancelSlotSelect() override { ItemScroller->CancelActiveItem(); }

 private:
  Ref<DAOHero> hero() const { return Data().to<Ref<DAOHero>>(); }
  void showSlot(int tab);
  List<Ref<DAOEquipment>> piecesFor(int tab) const;
  int CompareEquipment(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) const;
  void OnItemActive(IUIScrollItem& cell, bool isActive);
  void SetItemAsOld();
  void ActiveEquip(const std::string& id);
  Task<> scrollTo(std::string id);

  Ref<ToggleMgr> equipToggle_;
  Ref<InventoryItem> selecteItem_;
  Ref<DAOEquipment> selecteItemData_;
};

}  // namespace Kiv::UI
