/*
 * Runs the screen that puts one piece on an enhance or an upgrade tab. OnShown activates a toggle,
 * TabChange hides the former tab's panel and has the new one opened, and showTabPanel makes that
 * panel current and gives it the piece. Whatever changes the piece goes through ShowPiece, which
 * stores it in currShowEquip and redraws the list and the current panel. Panels and list may not
 * stand yet when a call arrives, so the methods check for them, and the stored piece is handed
 * over later.
 */
#include "features/equipment/EquipPanel.h"

#include "features/creation/shared/CreateHeroShow.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/HeroEquipPanel.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/widgets/LockedToggle.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using Tab = EquipPanelTabType;
using enum FunctionID;

void EquipPanel::OnInitialize() {
  OnTap(BtnClose, {this, &EquipPanel::OnCloseClick});
  tabs_ = make<TabPanels>(viewManager());
  cover(int(Tab::Enhance), FUNCTION_ID_CRAFTING_ENHANCE);
  cover(int(Tab::Upgrade), FUNCTION_ID_CRAFTING_UPGRADE);
}

void EquipPanel::RefreshView() {
  background->node().setActive(showEquipList);
  // The request stays in list_ after the first opening, so further refreshes do not open a second
  // list.
  if (showEquipList && !list_) openList();
  refreshPiece();
}

void EquipPanel::OnShown() {
  tabToggleMgr_ = make<ToggleMgr>(ToggleGroup.all());
  // The handler must be in place before ShowTab activates a toggle, because TabChange is what
  // opens the first panel.
  tabToggleMgr_->OnActive = {this, &EquipPanel::TabChange};
  ShowTab(initTabIndex);
}

// Tabs

void EquipPanel::cover(int tab, FunctionID function) {
  auto request = viewManager()->ShowView<LockedToggle>();
  request->parent = &ToggleGroup[tab]->node();
  // tabToggleMgr_ is read through `this` when the lock reports that it is complete, so the lock
  // gets the manager of that moment and not the one from the time of the request.
  request->onComplete = {
      this, [this, function](LockedToggle& lock) { lock.SetupWithFunctionID(function, tabToggleMgr_); }};
}

void EquipPanel::ShowTab(EquipPanelTabType tab) {
  // The wanted tab is tried first, then Enhance, then Upgrade. If Upgrade is wanted but locked,
  // Enhance is taken when it is open. If no candidate is open, no toggle is activated and no panel
  // appears.
  for (Tab each : {tab, Tab::Enhance, Tab::Upgrade})
    if (isOpen(each)) return tabToggleMgr_->Active(ToggleGroup[int(each)]);
}

bool EquipPanel::isOpen(EquipPanelTabType tab) const {
  // This check comes first because ShowTab uses the same number as an index into ToggleGroup. A
  // tab that passes it and is neither Enhance nor Upgrade counts as open, since no lock is asked
  // about it.
  if (!ToggleGroup.all().hasIndex(int(tab))) return false;
  auto locks = mvc->Find<LockedFunctionsModel>();
  if (tab == Tab::Enhance) return !locks->IsFunctionLocked(FUNCTION_ID_CRAFTING_ENHANCE);
  return tab != Tab::Upgrade || !locks->IsFunctionLocked(FUNCTION_ID_CRAFTING_UPGRADE);
}

void EquipPanel::TabChange(const Ref<UIToggle>& /*toggle*/, int index) {
  // Activating the current tab again changes nothing; otherwise its panel would be hidden and
  // chosen anew.
  if (Tab(index) == tabIndex_) return;
  // crtPanel_ is emptied along with the hiding, so until showTabPanel sets the next panel,
  // refreshPiece does not write to the hidden one.
  if (crtPanel_) _CloseView(std::exchange(crtPanel_, nullptr));
  tabIndex_ = Tab(index);
  auto hero = viewManager()->FindView<HeroPanel>();
  if (tabIndex_ == Tab::Enhance) {
    OpenEnhancePanel();
    if (hero) hero->RestoreEquip();
    if (hero) hero->RereshHeroModelEquipRise(FuncPanelType::EQUIP_ENHANCE_PANEL);
    MarkFuncOpen(FUNCTION_ID_CRAFTING_ENHANCE);
  } else if (tabIndex_ == Tab::Upgrade) {
    OpenUpgradePanel();
    if (hero) hero->RereshHeroModelEquipRise(FuncPanelType::EQUIP_UPGRADE_PANEL);
    MarkFuncOpen(FUNCTION_ID_CRAFTING_UPGRADE);
  }
}

void EquipPanel::MarkFuncOpen(FunctionID function) {
  auto model = mvc->Find<LockedFunctionsModel>();
  // Only a function still marked New is reported, so later visits to the tab do not report it
  // again.
  if (model->GetFunctionStatus(int(function)) == int(NewFunctionStatus::New))
    model->MarkFunctionUnLocked({function});
}

void EquipPanel::OpenEnhancePanel() {
  // The work is split between two callbacks: `wire` connects the panel's actions to this screen,
  // while showTabPanel makes the panel visible and fills it.
  Action<EquipEnhancePanel&> wire{this, &EquipPanel::OnEnhancePanelStart};
  if (auto opening = tabs_->Choose(int(Tab::Enhance), wire, {this, &EquipPanel::showTabPanel}))
    opening->parent = RightAnchor;
}

void EquipPanel::OpenUpgradePanel() {
  Action<EquipUpgradePanel&> wire{this, &EquipPanel::OnUpgradePanelStart};
  if (auto opening = tabs_->Choose(int(Tab::Upgrade), wire, {this, &EquipPanel::showTabPanel}))
    opening->parent = RightAnchor;
}

void EquipPanel::OnEnhancePanelStart(EquipEnhancePanel& panel) {
  // Remembered apart from crtPanel_, because EnhanceResp needs this very panel, whichever tab is
  // current when the answer comes.
  enhancePanel_ = &panel;
  panel.OnEnhance = OnEnhance;
  panel.OnShowTips = OnShowTips;
  panel.OnGetWay = OnGetWay;
  panel.OnShowPopupMsg = OnShowPopupMsg;
}

void EquipPanel::OnUpgradePanelStart(EquipUpgradePanel& panel) {
  upgradePanel_ = &panel;
  // Unlike the other wishes, this one stops at the screen itself: OnShowUpgradeView passes the
  // preview on to the hero panel, if there is one.
  panel.OnUpgradeView = {this, &EquipPanel::OnShowUpgradeView};
  panel.OnUpgrade = OnUpgrade;
  panel.OnShowEquipTree = OnShowEquipTree;
  panel.OnShowTips = OnShowTips;
  panel.OnGetWay = OnGetWay;
  panel.OnShowPopupMsg = OnShowPopupMsg;
}

void EquipPanel::showTabPanel() {
  // crtPanel_ has to be set before refreshPiece, which leaves the panels alone while there is no
  // current one.
  _ShowView(crtPanel_ = tabs_->Chosen());
  refreshPiece();
}

// The piece

void EquipPanel::ShowPiece(const Ref<DAOEquipment>& piece) {
  // The chosen path belongs to the piece shown so far. It is dropped here and not left to the
  // refresh, because refreshPiece reaches only the current panel, and that may be the enhance tab.
  if (upgradePanel_) upgradePanel_->CancelSelectUpgradeItem();
  currShowEquip = piece;
  refreshPiece();
}

void EquipPanel::TurnTo(const Ref<DAOEquipment>& piece) {
  ShowPiece(piece);
  // list_ is only the request, and its view can still be null. In that case nothing is lost:
  // OnListStart selects currShowEquip once the list starts.
  if (auto list = list_ ? list_->view : nullptr; list && piece) list->SelectItemAndScroll(piece->id);
}

void EquipPanel::RenewList() {
  if (auto list = list_ ? list_->view : nullptr) list->Renew();
}

/// The list keeps its order and its place: the player goes on with the piece in front of him.
void EquipPanel::refreshPiece() {
  if (auto list = list_ ? list_->view : nullptr) list->UpdateScrollerData();
  // Without a panel the piece simply waits in currShowEquip; showTabPanel calls this method again.
  if (!crtPanel_) return;
  crtPanel_->SetData(currShowEquip);
  crtPanel_->Refresh();
}

void EquipPanel::OnEquipSlotSelected(HeroEquipSlot& slot) {
  // A tap on an empty slot keeps the present piece on the tabs.
  if (slot.Equipment()) ShowPiece(slot.Equipment());
}

void EquipPanel::OnRestore() {
  if (!upgradePanel_) return;
  // Cancelling alone leaves price, button and preview as they were; the refresh after it draws
  // them without a choice.
  upgradePanel_->CancelSelectUpgradeItem();
  upgradePanel_->Refresh();
}

void EquipPanel::OnShowUpgradeView(const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next) {
  // With `show` false the id does not matter: the glow goes out on all the cells.
  if (upgradePanel_) upgradePanel_->SetSetEffect(0, false);
  if (auto hero = viewManager()->FindView<HeroPanel>()) hero->ChangeHeroModelEquip(equipment, next);
}

// The list

void EquipPanel::openList() {
  list_ = viewManager()->ShowView<HeroEquipPanel>();
  list_->parent = LeftAnchor;
  list_->onStart = {this, &EquipPanel::OnListStart};
}

void EquipPanel::OnListStart(HeroEquipPanel& list) {
  list.SelectDressType = DressType::equip;
  list.bShowEquipped = true;
  list.OnShowInfo = {this, &EquipPanel::EquipPanelItemSelect};
  list.OnCloseInfo = {this, &EquipPanel::EquipPanelItemCancelSelect};
  // The list's handler holds the screen weakly, so that it does not keep the screen alive by
  // itself.
  list.OnCheckSlotClick = [self = Weak<EquipPanel>(this)] { return self->CheckSlotClick(); };
  list.SelectTabIndex = 0;
  if (currShowEquip) list.SelectItemAndScroll(currShowEquip->id);
}

void EquipPanel::EquipPanelItemSelect(const Ref<DAOEquipment>& equipment, EquipSlotEnum /*slot*/) {
  // ShowPiece would cancel the chosen upgrade, so selecting the piece that is already shown must
  // not reach it.
  if (equipment != currShowEquip) ShowPiece(equipment);
}

// How it went

void EquipPanel::UpgradeSuccess() {
  if (upgradePanel_) upgradePanel_->PlayUpgradeEffect();
}

void EquipPanel::UpdargeSuccessDelay() {
  if (upgradePanel_) upgradePanel_->StopUpgradeEffect();
  // The piece is the same, yet it goes through ShowPiece to drop the path just paid for and to
  // draw the new state.
  ShowPiece(currShowEquip);
}

void EquipPanel::EnhanceResp(bool success) {
  if (!enhancePanel_) return;
  // After a failure only the message is shown. A success redraws the piece first, so that the
  // message appears beside the new values.
  if (!success) return enhancePanel_->ShowFailed();
  refreshPiece();
  enhancePanel_->ShowSuccess();
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Kiv_SE006"));
}

// The way out

void EquipPanel::OnCloseView() {
  NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL, FuncPanelType::HERO_PANEL);
  if (auto hero = viewManager()->FindView<HeroPanel>()) hero->RestoreEquip();
  tabs_->Close();
  if (showPanel) showPanel->DestroyShowHeroSpace();
  viewManager()->CloseView(showPanel);
  if (list_) viewManager()->CloseView(list_->view);
  SendRedChange();
  // The screen closes itself last, because the steps before it still use its members.
  viewManager()->CloseView(*this);
}

/// The marks of these buildings tell whether the player could improve something.
void EquipPanel::SendRedChange() {
  for (auto building : {BUILD_CATEGORY::CASTLE, BUILD_CATEGORY::BLACKSMITH})
    NotifyHelper::Send(GameNotifyIds::REFRESH_REDDOT, building);
}

}  // namespace Kiv::UI
