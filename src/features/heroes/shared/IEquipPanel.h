#pragma once
#include "framework/messages/NotifyArgs.h"
#include "framework/mvc/IMVCViewManager.h"
#include "net/records/Heroes.h"

// What the hero screens know of the equipment screens that open beside them. These are found by the names of
// their classes; where there is none yet, the hero screens do without.

namespace Kiv::UI {

class HeroEquipSlot;

/// The player's equipment in the hero panel: "Kiv.UI.HeroEquipPanel". Its data is the hero.
class IHeroEquipPanel {
 public:
  virtual ~IHeroEquipPanel() = default;
  static constexpr const char* ClassName = "Kiv.UI.HeroEquipPanel";

  DressType SelectDressType = DressType::fashion;
  int SelectTabIndex = -1;  ///< 0 lists everything, then one for each slot
  bool bShowEquipped = false;
  Action<const Ref<DAOEquipment>&> OnShowInfo;
  Action<> OnCloseInfo;
  std::function<std::string()> OnCheckSlotClick;  ///< answers the piece in the tapped slot

  virtual void ChangeToggleActive() = 0;  ///< lists anew and selects that piece
  virtual void SelectItemAndScroll(const std::string& equipmentId) = 0;
  virtual void UpdateScrollerData() = 0;
  virtual void CancelSlotSelect() = 0;
};

/// The card of a piece, beside what the hero wears in its place: "Kiv.UI.HeroEquipInfoPanel".
class IHeroEquipInfoPanel {
 public:
  virtual ~IHeroEquipInfoPanel() = default;
  static constexpr const char* ClassName = "Kiv.UI.HeroEquipInfoPanel";

  Ref<DAOHero> Hero;
  bool Compare = false;
  Ref<DAOEquipment> CompareEquip, Equip;
  Action<const Ref<DAOEquipment>&> OnEquip, OnReplace, OnUnload;
  Action<const Ref<DAOEquipment>&, EquipPanelTabType> OnEquipUpgrade;
  Action<const Ref<DAOEquipment>&, bool> OnEquipLock;
};

/// The crafting screen, which shows its pieces on the hero panel's model.
class IEquipPanel {
 public:
  virtual ~IEquipPanel() = default;
  virtual void HeroChange(const Ref<DAOEquipment>& weapon) = 0;
  virtual void OnEquipSlotSelected(HeroEquipSlot& slot) = 0;
  virtual void OnCloseView() = 0;
};

/// The bonuses of the sets that a hero wears, page by page: "Kiv.UI.HeroEquipmentSetView".
class IHeroEquipmentSetView {
 public:
  virtual ~IHeroEquipmentSetView() = default;
  static constexpr const char* ClassName = "Kiv.UI.HeroEquipmentSetView";

  Ref<Object> ItemLayout;
  List<Ref<DAOEquipment>> HeroEquips;
  virtual void ShowPrevSet() = 0;
  virtual void ShowNextSet() = 0;
};

}  // namespace Kiv::UI
