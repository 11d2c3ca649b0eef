#pragma once
#include "features/heroes/HeroBindings.h"
#include "net/records/Heroes.h"
#include "ui/cells/InventoryItem.h"

namespace Kiv::UI {

/// Lists the player's equipment slot by slot: what a hero, the data, can wear, or without one everything.
class HeroEquipPanel : public Shows<Ref<DAOHero>, UI::View::UIHeroEquipPanel> {
 public:
  DressType SelectDressType = DressType::fashion;
  int SelectTabIndex = -1;  ///< 0 lists everything, then one for each slot
  bool bShowEquipped = false;
  Action<const Ref<DAOEquipment>&, EquipSlotEnum> OnShowInfo;
  Action<> OnCloseInfo;
  std::function<std::string()> OnCheckSlotClick;  ///< answers the piece in the tapped slot

  void OnInitialize() override;
  void RefreshView() override { ChangeToggleActive(); }
  /// Lists anew and selects the piece in the tapped slot.
  void ChangeToggleActive();
  void SelectItemAndScroll(const std::string& equipmentId);
  /// After a change of the player's pieces elsewhere. The list stays where it is; a chosen piece that is gone
  /// is let go.
  void Renew();
  /// After a change of the pieces or of what improving them costs.
  void UpdateScrollerData();
  void CancelSlotSelect() { ItemScroller->CancelActiveItem(); }

 private:
  Ref<DAOHero> hero() const { return shown(); }
  void OnToggleActive(const Ref<UIToggle>& toggle, int index);
  List<Ref<DAOEquipment>> piecesFor(int tab) const;
  void UpdateEquipScrollview(const List<Ref<DAOEquipment>>& items);
  int CompareEquipment(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) const;
  void OnItemActive(IUIScrollItem& cell, bool isActive);
  void SetItemAsOld();
  void ActiveEquip(const std::string& id);
  Task<> scrollTo(std::string id);

  Ref<ToggleMgr> equipToggle_;
  std::tuple<std::string, DressType, int> listed_;  // whose pieces, and which
  Ref<Text> hint_;                                  // below a short list, where the layout has one
  std::string hintText_;
  Ref<InventoryItem> selecteItem_;
  Ref<DAOEquipment> selecteItemData_;
};

}  // namespace Kiv::UI
