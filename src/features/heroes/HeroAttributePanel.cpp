/*
 * Fills the hero panel's tab with skill cells and the view of the worn equipment sets.
 * `OnInitialize` builds the cells and the set view once, and `RefreshView` then feeds them from
 * the current hero.
 */
#include "features/heroes/HeroAttributePanel.h"

#include "core/FuncPanelType.h"
#include "core/GameConstants.h"
#include "features/heroes/Embed.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void HeroAttributePanel::OnInitialize() {
  for (int i = 0; i < skillSlots; ++i)
    skills.add(InstantiateViewComponent<CommSkillItem>(GetDependency(CommSkillItem::LayoutPath), SkillGroup));
  setView = Embed<HeroEquipmentSetView>(*this, "UI/Hero/HeroEquipmentSetView", Content);
  OnTap(LeftArrow, {setView, &HeroEquipmentSetView::ShowPrevSet});
  OnTap(RightArrow, {setView, &HeroEquipmentSetView::ShowNextSet});
  // The lambda reads `OpenSkillPanel` at the tap, so a handler assigned after this point is still
  // called.
  OnTap(BtnOpenSkill, {this, [this] { OpenSkillPanel(); }});
  // Sent last, when the widgets exist, because a guide step may be waiting for this panel's
  // number.
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HERO_PANEL_ATTRIBUTE);
}

void HeroAttributePanel::RefreshView() {
  auto hero = Hero();
  for (int i = 0; i < skills.size(); ++i) {
    // Positions count from 1: cell 0 shows the skill with `equipPos` 1. A cell without a match
    // gets null and is refreshed too.
    auto isHere = [i](const Ref<DAOSkill>& skill) { return skill->equipPos == i + 1; };
    skills[i]->SetData(hero ? hero->skills.find(isHere) : nullptr);
    skills[i]->Refresh();
  }
  if (!hero) return;
  ShowBtnOpenSkill(hero->bIsHero);
  bool hasSet = CheckHasSet(hero->equipments);
  HasSet->setActive(hasSet);
  NoSet->setActive(!hasSet);
  if (!hasSet) return;
  // With a single set there is nothing to page through, so the arrows are hidden.
  bool hasMore = SetBoard::SetsOf(hero->equipments, {}).size() > 1;
  for (auto* arrow : {&LeftArrow, &RightArrow}) (*arrow)->node().setActive(hasMore);
  setView->HeroEquips = hero->equipments;
  setView->Refresh();
}

void HeroAttributePanel::OnSkillClick(CommSkillItem& cell) {
  auto skill = cell.Data().to<Ref<DAOSkill>>();
  OnSkillSelect(skill ? skill->id : 0);
}

bool HeroAttributePanel::CheckHasSet(const List<Ref<DAOEquipment>>& equips) {
  // One piece is enough. Empty slots and pieces without a row are passed over.
  return equips.any([](const Ref<DAOEquipment>& piece) {
    auto row = piece ? piece->Config() : nullptr;
    return row && row->equipType == EquipWeaponType::NONE && row->equipGroup >= 1 &&
           row->level >= GameConstants::SET_EFFECT_ACTIVE;
  });
}

}  // namespace Kiv::UI
