/*
 * Shows the player's heroes and NPCs in lines of five, with tabs for all, heroes and NPCs.
 * RefreshView activates a tab, the toggle manager reports it to OnTabChange, and that fills the
 * scroller with the records from rows.
 */
#include "features/heroes/HeroListPanel.h"

#include "features/heroes/npc/NPCModel.h"
#include "features/heroes/shared/HeroListItem.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void HeroListPanel::OnInitialize() {
  OnTap(closeBtn, {this, &HeroListPanel::OnCloseView});
  ItemScroller->ItemPrototype<HeroListItem>();
  ItemScroller->ChangeItemTemplate(GetDependency("UI/Hero/HeroListItem"));
  ItemScroller->OnItemInit.set({this, &HeroListPanel::OnItemInit});
  toggleMgr = make<ToggleMgr>(selectButtonGroup.all());
  toggleMgr->OnActive = {this, &HeroListPanel::OnTabChange};
}

// The same tab as before, built anew.
void HeroListPanel::RefreshView() {
  // At the first showing toggleIndex is None (-1), which max turns into ALL (0). It is then set to
  // None before the toggle is activated, or OnTabChange would see the same tab and keep the old
  // rows.
  int tab = std::max(int(toggleIndex), int(HeroListTabType::ALL));
  toggleIndex = HeroListTabType::None;
  toggleMgr->Active(toggleMgr->toggles()[tab]);
}

void HeroListPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HERO_LIST_PANEL);
}

void HeroListPanel::OnTabChange(const Ref<UIToggle>&, int index) {
  if (index == int(toggleIndex)) return;
  toggleIndex = HeroListTabType(index);
  ItemScroller->Fill(rows(toggleIndex));
}

/// Empty places fill the last line, and at least three lines.
List<Ref<DAOHero>> HeroListPanel::rows(HeroListTabType tab) const {
  constexpr int perLine = 5, onePageCount = 15;
  List<Ref<DAOHero>> all;
  if (tab != HeroListTabType::NPC) all.addAll(mvc->Find<HeroModel>()->FindAllHero());
  if (tab != HeroListTabType::HERO)
    for (auto& npc : mvc->Find<NPCModel>()->FindAllNPC()) all.add(npc);
  // Rounds up to whole lines: 7 records give 11 / 5 * 5 = 10, raised to 15, and 16 give 20. The
  // added places are null.
  all.resize(std::max((all.size() + perLine - 1) / perLine * perLine, onePageCount));
  return all;
}

void HeroListPanel::OnCloseView() { viewManager()->CloseView(*this); }

}  // namespace Kiv::UI
