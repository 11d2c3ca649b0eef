#pragma once
#include "features/equipment/shared/SetViews.h"
#include "features/heroes/shared/SkillCells.h"

namespace Kiv::UI {

/// The tab of the hero panel with the hero's skills and sets.
class HeroAttributePanel : public Shows<Ref<DAOHero>, UI::View::UIHeroAttributePanel> {
 public:
  Action<int> OnSkillSelect;
  Action<> OpenSkillPanel;

  Ref<DAOHero> Hero() const { return shown(); }
  void OnInitialize() override;
  void RefreshView() override;
  /// Reports the cell's skill, 0 for none. No tap is bound to it.
  void OnSkillClick(CommSkillItem& cell);
  void ShowBtnOpenSkill(bool visible) { BtnOpenSkill->node().setActive(visible); }
  /// Whether the hero wears a part of any set.
  static bool CheckHasSet(const List<Ref<DAOEquipment>>& equips);

 private:
  List<Ref<CommSkillItem>> skills;
  Ref<HeroEquipmentSetView> setView;
};

}  // namespace Kiv::UI
