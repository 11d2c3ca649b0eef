/*
 * Runs the two halves of the workshop, each started by a message. For combining, the outer panel
 * opens first, its toggles choose a recipe panel, and a chosen recipe goes out as a message whose
 * answer leads to a refresh and a reward display. For taking apart, the selected ids pass an
 * optional question, an effect and a server request before the awards appear. Panels arrive
 * through callbacks, possibly after the player has moved on, so the fields that hold them are
 * tested before use.
 */
#include "features/equipment/CombineController.h"

#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "features/equipment/CombineModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/SalvageRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/mvc/MVCPopUpMask.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/dialogs/SmallPopups.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = CombineController;

void CombineController::OnRegister() {
  notifier->AddNotify(SHOW_COMBINE, {this, &Self::ShowCombinePanel});
  notifier->AddNotify(REFRESH_PANEL, {this, &Self::RefreshPanel});
  notifier->AddNotify(SHOW_RESOLVE, {this, &Self::ShowResolvePanel});
}

// Combining. The panel of a tab is made at the first visit, and kept.

void CombineController::ShowCombinePanel(NotifyArg&) {
  if (combinePanel_) return comeBack();  // it waits behind the shop
  viewManager->ShowOnce<CombinePanel>()->onStart = {this, &Self::OnShowCombinePanelDone};
}

void CombineController::OnShowCombinePanelDone(CombinePanel& panel) {
  combinePanel_ = &panel;
  // With NONE, the default choice below differs from the current tab, so ShowTogglePanel does not
  // drop it as a repeat. The callbacks are set first so that this choice can reach them.
  crtType_ = ToggleType::NONE;
  panel.OnBack = {this, &Self::CloseCombinePanel};
  panel.OnAddCurrency = {this, &Self::OnAddCurrency};
  panel.OnToggleChange = {this, &Self::ShowTogglePanel};
  panel.SelectDefaultToggle(0);
}

void CombineController::ShowTogglePanel(int index) {
  if (ToggleType(index) == crtType_) return;
  crtType_ = ToggleType(index);
  // The old panel is hidden at once, not when its successor arrives. A tab that is neither UPGRADE
  // nor ENHANCE opens nothing, and crtPanel_ goes on naming the hidden panel.
  if (crtPanel_) crtPanel_->SetActive(false);
  if (crtType_ == ToggleType::UPGRADE) OpenEqtpartPanel();
  if (crtType_ == ToggleType::ENHANCE) OpenStonePanel();
}

void CombineController::OpenEqtpartPanel() {
  if (eqtpartPanel_) return showChosenPanel();
  auto request = viewManager->ShowOnce<CombineEqtpartPanel>();
  request->parent = combinePanel_->InfoAnchor;
  request->onStart = {this, &Self::OnEqtpartPanelStart};
  // onStart stores and wires the panel; showChosenPanel then decides by the current tab whether it
  // is shown, as the choice may have changed since the request.
  request->onComplete = {this, &Self::showChosenPanel};
}

void CombineController::OpenStonePanel() {
  if (stonePanel_) return showChosenPanel();
  auto request = viewManager->ShowOnce<CombineStonePanel>();
  request->parent = combinePanel_->InfoAnchor;
  request->onStart = {this, &Self::OnStonePanelStart};
  request->onComplete = {this, &Self::showChosenPanel};
}

void CombineController::OnEqtpartPanelStart(CombineEqtpartPanel& panel) {
  eqtpartPanel_ = &panel;
  wire(panel);
  panel.SelectDefaultToggle(0);
}

void CombineController::OnStonePanelStart(CombineStonePanel& panel) {
  stonePanel_ = &panel;
  wire(panel);
}

void CombineController::wire(RecipePanel& panel) {
  panel.OnCombine = {this, &Self::OnCombine};
  panel.OnShowTip = {this, &Self::OnShowTip};
}

/// Also when a panel arrives: the player may have chosen another tab meanwhile.
void CombineController::showChosenPanel() {
  const Ref<RecipePanel> panels[] = {eqtpartPanel_, stonePanel_};
  for (int tab = 0; tab < int(std::size(panels)); ++tab) {
    bool isChosen = ToggleType(tab) == crtType_;
    if (panels[tab]) panels[tab]->SetActive(isChosen);
    // If the first panel arrives while the second tab is chosen, the first is hidden and crtPanel_
    // becomes the second, which is null until it arrives. refresh copes with null, and the later
    // arrival runs this loop again.
    if (isChosen) crtPanel_ = panels[tab];
  }
  refresh();  // the other tab may have spent the gold
}

void CombineController::RefreshPanel(NotifyArg&) { refresh(); }

void CombineController::refresh() {
  if (combinePanel_) combinePanel_->Refresh();
  if (crtPanel_) crtPanel_->Refresh();
}

/// The workshop is a pop-up and would hide the shop, so it steps aside until the player leaves that.
void CombineController::OnAddCurrency(Currency currency) {
  showWorkshop(false);
  notifier->SendNotify(SHOW_MAllPANEL_CURRENRY, NotifyCallback{this, &Self::comeBack}, currency);
}

void CombineController::showWorkshop(bool shows) {
  // Coming back from the shop calls this too, and by then the workshop may have been closed.
  if (!combinePanel_) return;
  // The mask above the panel is switched, not the panel itself, so that the whole pop-up
  // disappears and returns together.
  combinePanel_->node().componentAbove<MVCPopUpMask>()->node().setActive(shows);
  if (shows) refresh();
}

void CombineController::OnCombine(int id, int order, int num) {
  // The reward display is worked out from the numbers of the request, so they are kept by value
  // until the answer comes.
  NotifyCallback onReply{this, [this, id, order, num] { OnCombined(id, order, num); }};
  notifier->SendNotify(C2S_ITEM_COMBINE_QUICK, onReply, id, order, num);
}

void CombineController::OnCombined(int id, int order, int num) {
  refresh();
  auto recipe = GameConfigMgr::Instance()->FindSubCombine(id, order);
  auto made = make<ConfigReward>();
  made->rewardType = RewardCategory::ITEM;
  made->rewardId = recipe->itemId;
  // One round yields recipe->count items: 3 rounds of a recipe that makes 2 show 6.
  made->rewardAmount = num * recipe->count;
  CommRewardShowcase::Show(List{made});
}

void CombineController::CloseCombinePanel() {
  crtType_ = ToggleType::NONE;
  crtPanel_ = nullptr;
  // std::exchange empties each field before the view is closed, so anything that runs during the
  // closing already finds null. The next SHOW_COMBINE then builds the workshop afresh.
  viewManager->CloseView(std::exchange(eqtpartPanel_, {}));
  viewManager->CloseView(std::exchange(stonePanel_, {}));
  viewManager->CloseView(std::exchange(combinePanel_, {}));
}

// Taking apart

void CombineController::ShowResolvePanel(NotifyArg&) {
  viewManager->ShowOnce<ResolvePanel>()->onStart = {this, &Self::OnResolvePanelStart};
}

void CombineController::OnResolvePanelStart(ResolvePanel& panel) {
  panel.OnBack = {this, &Self::CloseResolvePanel};
  panel.OnToggleChange = {this, &Self::ShowResolveSubPanel};
  panel.SelectDefaultToggle(0);
}

void CombineController::ShowResolveSubPanel(int index) {
  // Only the first tab has a panel; any other just shows the message and leaves the current panel
  // as it is.
  if (index != 0) return ShowPopupMsg("Come Soon!");
  OpenResolveEquipPanel();
}

void CombineController::OpenResolveEquipPanel() {
  auto request =
      resolveEquipPanel_
          ? viewManager->ShowView(resolveEquipPanel_)
          : viewManager->ShowOnce<ResolveEquipPanel>();
  request->onStart = {this, &Self::OnResolveEquipPanelStart};
}

void CombineController::OnResolveEquipPanelStart(ResolveEquipPanel& panel) {
  if (!viewManager->FindView<ResolvePanel>()) return viewManager->CloseView(panel);  // the player has left
  resolveEquipPanel_ = &panel;
  panel.OnResolve = {this, &Self::OnEquipResolve};
  panel.OnShowOptPanel = {this, &Self::ShowOptPanel};
}

void CombineController::OnEquipResolve(const List<std::string>& ids, bool show) {
  // One salvage at a time: requests made while another is held are dropped without a message.
  if (salvage_) return;
  if (ids.empty()) return ShowPopupMsg("Choose a piece of equipment.");
  // The ids are copied because the player may answer the question long after the caller's list has
  // changed or gone.
  Action<> salvage{this, [this, ids] { StartTask(DoResolveEquip(ids)); }};
  if (!show) return salvage();
  Ask::Confirm("TEXT_RESOLVE_TIPS_2", salvage);
}

// The list is taken by value: the coroutine pauses below, and a reference could outlive what it
// refers to.
Task<> CombineController::DoResolveEquip(List<std::string> ids) {
  auto hold = salvage_.Hold();
  if (resolveEquipPanel_) resolveEquipPanel_->PlayResolveEffect();
  co_await seconds(1);
  List<Ref<ConfigEquipment>> rows;  // the pieces are gone when the reply comes
  // A piece that is no longer found, or has no config, is left out of the rows for tracking, but
  // its id is still sent.
  for (const std::string& id : ids)
    if (auto piece = mvc->Find<EquipmentModel>()->FindEquipment(id); piece && piece->Config())
      rows.add(piece->Config());
  // The copy of hold in this lambda outlives the coroutine, so the salvage counts as underway
  // while the request waits for its reply.
  auto onReply = [this, rows, hold](const JsonValue& reply) { OnResolved(reply, rows); };
  mvc->Find<CombineModel>()->EquipResolve(ids, {this, onReply});
}

void CombineController::OnResolved(const JsonValue& reply, const List<Ref<ConfigEquipment>>& rows) {
  auto awards = SalvageAwards(reply);
  if (!awards.empty()) CommRewardShowcase::Show(awards);
  logDebug(format("awards ==null {0}", !find(reply, "awardItemList")));
  // The panel is updated and the event tracked even when there are no awards to show. The panel
  // may have been closed during the wait, hence the test.
  if (resolveEquipPanel_) resolveEquipPanel_->AfterResolveEquip();
  notifier->SendNotify(TRACK_EVENT_EQUIPMENT_RESOLVE, Value(rows));
}

void CombineController::CloseResolvePanel() {
  viewManager->CloseView(std::exchange(resolveEquipPanel_, {}));
  viewManager->CloseView<ResolvePanel>();
}

void CombineController::ShowOptPanel() {
  viewManager->ShowOnce<SelectOptionPanel>()->onStart = {this, &Self::OnOptPanelStart};
}

void CombineController::OnOptPanelStart(SelectOptionPanel& panel) {
  panel.OnClose = {this, [this] { viewManager->CloseView<SelectOptionPanel>(); }};
  panel.OnConfirm = {this, &Self::OnOptConfirm};
}

void CombineController::OnOptConfirm(const List<int>& qualities) {
  // The list comes by reference from the option panel, so it is used before that panel is closed.
  if (resolveEquipPanel_) resolveEquipPanel_->DoAuotSelect(qualities);
  viewManager->CloseView<SelectOptionPanel>();
}

}  // namespace Kiv::Controllers
