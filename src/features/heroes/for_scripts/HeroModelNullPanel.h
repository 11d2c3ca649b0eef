#pragma once
#include "features/heroes/shared/HeroEquipSlot.h"

namespace Kiv::UI {

/// The slots of a hero without his model. It shows a piece in its place. Scripts open it.
class HeroModelNullPanel : public Shows<Ref<DAOEquipment>, UI::View::UIHeroModelNullPanel> {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroModelNullPanel";

  Weak<MVCViewBase> MainPanel;  ///< has loaded the layout of the slots; none: this view has
  Action<> OnSelectHeroPanel;

  void OnInitialize() override;
  void RefreshView() override { UpdateHeroEquipSlot(); }
  void PlayUpgradeEffect();

 private:
  void UpdateHeroEquipSlot();
  Ref<HeroEquipSlot> slotOfData() const;

  List<Ref<HeroEquipSlot>> slots;
};

}  // namespace Kiv::UI
