#pragma once
#include "net/records/Items.h"

namespace Kiv::UI {

class HeroEquipSlot;

/// The crafting screen, which shows its pieces on the hero panel's model.
class IEquipPanel {
 public:
  virtual ~IEquipPanel() = default;
  virtual void HeroChange(const Ref<DAOEquipment>& weapon) = 0;
  virtual void OnEquipSlotSelected(HeroEquipSlot& slot) = 0;
  virtual void OnCloseView() = 0;
};

}  // namespace Kiv::UI
