#include "features/heroes/for_scripts/HeroModelNullPanel.h"

#include "assets/CommonEffectMgr.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void HeroModelNullPanel::OnInitialize() {
  Ref<MVCViewBase> owner = MainPanel ? MainPanel.lock() : Ref<MVCViewBase>(this);
  slots = MakeSlots(*this, owner->GetDependency(HeroEquipSlot::LayoutPath));
  OnTap(Face, {this, [this] { OnSelectHeroPanel(); }});
}

Ref<HeroEquipSlot> HeroModelNullPanel::slotOfData() const {
  auto equipment = shown();
  int position = equipment && equipment->Config() ? equipment->Config()->GetEquipPosition() : -1;
  return slots.hasIndex(position) ? slots[position] : nullptr;
}

void HeroModelNullPanel::UpdateHeroEquipSlot() {
  if (auto slot = slotOfData()) slot->Equipment(shown());
}

void HeroModelNullPanel::PlayUpgradeEffect() {
  if (auto slot = slotOfData()) CommonEffectMgr::Instance()->Play("Effect/ui_upgrade_08", slot->root());
}

}  // namespace Kiv::UI
