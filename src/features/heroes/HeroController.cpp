/*
 * Answers notifications and panel events: opens hero panels, passes changes on as notifications or
 * model requests, and refreshes what is open once they succeed. OnRegister ties notifications to
 * handlers, and the onStart callbacks bind a new panel's actions to this controller. Replies look
 * their panels up afresh, since a panel may have closed meanwhile. Hero panels are remembered
 * weakly in panels_, and the one started last decides which hero is meant.
 */
#include "features/heroes/HeroController.h"

#include "core/GameConstants.h"
#include "features/creation/shared/CreateHeroPanel.h"
#include "features/equipment/ArmoryModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/heroes/HeroExpPanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/jobs/HeroJobChoicePanel.h"
#include "features/heroes/jobs/HeroJobChoiceSubTypePanel.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/inventory/InventoryModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/SettingRenamePopUp.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

// heroModel must be set before a handler runs, as they use it directly.
void HeroController::OnRegister() {
  heroModel = mvc->Find<HeroModel>();
  notifier->AddNotify(SHOW_HEROLIST, {this, &HeroController::ShowHeroListPanel})
      .AddNotify(SHOW_ARMORY, {this, &HeroController::ShowHeroPanel})
      .AddNotify(SHOW_HEROJOBCHOICE, {this, &HeroController::ShowHeroJobChoicePanel})
      .AddNotify(SHOW_HEROSUBJOBCHOICE, {this, &HeroController::ShowHeroJobChoiceSubTypePanel})
      .AddNotify(SHOW_HEROSKILL, {this, &HeroController::ShowHeroSkillPanel})
      .AddNotify(S2C_HERO_UPDATE, {this, &HeroController::OnHeroDataChange})
      .AddNotify(S2C_EQUIP_UPDATE_UPGRADE, {this, &HeroController::OnEquipDataChange})
      .AddNotify(S2C_EQUIP_UPDATE_ENHANCE, {this, &HeroController::OnEquipDataChange})
      .AddNotify(S2C_SYNC_EQUIP, {this, &HeroController::OnPiecesChange})
      .AddNotify(S2C_SYNC_BASIC, {this, &HeroController::OnCoinChange})
      .AddNotify(S2C_SKILL_TALENT_ENHANCE, {this, &HeroController::OnSkillTalentEnhance})
      .AddNotify(REFRESH_PANEL, {this, &HeroController::OnRefreshPanel});
}

// The list and the hero panel

void HeroController::ShowHeroListPanel(NotifyArg&) { viewManager->ShowOnce<HeroListPanel>(); }

void HeroController::OnHeroDataChange(NotifyArg&) {
  if (auto list = viewManager->FindView<HeroListPanel>()) list->Refresh();
}

void HeroController::ShowHeroPanel(NotifyArg& arg) {
  if (viewManager->FindLoading(typeid(HeroPanel))) return;  // a second tap
  // ShowView and not ShowOnce, as a jump may open a second hero panel above the first.
  auto request = viewManager->ShowView<HeroPanel>(arg.Params.to<Ref<ConfigJumpPoint>>());
  request->onStart = {this, &HeroController::OnMainShown};
}

void HeroController::OnMainShown(HeroPanel& panel) {
  // Panels gone since the last start are dropped, so the list does not grow with each visit.
  // Adding at the end keeps the order of starting, which mainPanel relies on.
  panels_.removeWhere([](const Weak<HeroPanel>& each) { return !each; });
  panels_.add(&panel);
  panel.OnEquipSetup = {this, &HeroController::OnEquipUp};
  panel.OnEquipUnsetup = {this, &HeroController::OnEquipUnsetup};
  panel.OnEquipLock = {this, &HeroController::EquipLock};
  panel.OnChangeHeroSkill = {this, &HeroController::OnChangeHeroSkill};
  panel.OnChangeHeroName = {this, &HeroController::ShowChangeHeroName};
  panel.OnShowAddExpPanel = {this, &HeroController::ShowAddExpPanel};
  panel.OnRefreshRedDot = {this, &HeroController::UpdateCasteRedDot};
  panel.OnCloseClickHandler = {&panel, &HeroPanel::OnCloseView};
}

Ref<HeroPanel> HeroController::mainPanel() const {
  // Backwards, since the newest stands last. Entries may have died since OnMainShown last cleared
  // them: of A, B and a closed C it returns B.
  for (int i = panels_.size() - 1; i >= 0; --i)
    if (auto panel = panels_[i].lock()) return panel;
  return {};
}

// Only the id comes from the panel; the hero is looked up in the model, so that requests build on
// the model's data. Null when no hero panel is open or it shows nobody.
Ref<DAOHero> HeroController::shownHero() const {
  auto panel = mainPanel();
  return panel && panel->ShowHero() ? heroModel->FindHeroOrNpc(panel->ShowHero()->id) : nullptr;
}

// Equipment

void HeroController::OnEquipSetup(const std::string& equipmentId, EquipSlotEnum slot) {
  auto hero = shownHero();
  auto equipment = mvc->Find<EquipmentModel>()->FindEquipment(equipmentId);
  if (!hero || !equipment) return;
  // A hero has two outfits, clothesIds for fashion and equipmentIds for the rest; the piece tells
  // which one changes.
  changeOutfit(*hero, equipment->isFashion() ? DressType::fashion : DressType::equip, slot, equipmentId);
}

void HeroController::OnEquipUnsetup(const std::string& equipmentId, EquipSlotEnum slot) {
  // An empty id clears the slot. The outfit is found by the hero's own ids, so a piece missing
  // from EquipmentModel can be taken off, too.
  if (auto hero = shownHero()) changeOutfit(*hero, FindDressTypeById(*hero, equipmentId), slot, "");
}

// Looks in equipmentIds first; an id in neither list is logged and treated as fashion.
DressType HeroController::FindDressTypeById(const DAOHero& hero, const std::string& id) const {
  if (hero.equipmentIds.contains(id)) return DressType::equip;
  if (!hero.clothesIds.contains(id)) logError("服装类型查找失败！");
  return DressType::fashion;
}

/// The server takes the whole outfit. It is told by its ids, so that a piece that we do not know stays on.
void HeroController::changeOutfit(
    const DAOHero& hero, DressType dressType, EquipSlotEnum slot, const std::string& id) {
  List<std::string> ids = dressType == DressType::fashion ? hero.clothesIds : hero.equipmentIds;
  // Makes room for each slot below the maximum: with one id stored, writing to slot index 1 would
  // otherwise run past the end.
  ids.resize(GameConstants::EQUIP_SLOT_MAX_COUNT);
  ids[int(slot)] = id;
  notifier->SendNotify(
      C2S_EQUIP_CHANGE, NotifyCallback{this, &HeroController::OnEquipChangeSuccess}, hero.id, ids, dressType);
}

// Passes true for a change of outfit asked for here; OnEquipDataChange passes false when a piece
// was improved.
void HeroController::OnEquipChangeSuccess() {
  if (auto panel = mainPanel()) panel->EquipSetupRespHandle(true);
}

void HeroController::EquipLock(const Ref<DAOEquipment>& equipment, bool lock) {
  // The reply brings no state along, so the lambda remembers which way the lock was turned.
  mvc->Find<ArmoryModel>()->RequestEquipLock(
      equipment, lock, {this, [this, lock] { OnEquipLockSuccess(lock); }});
}

void HeroController::OnEquipLockSuccess(bool lock) {
  if (auto panel = mainPanel()) panel->EquipLockRespHandle(lock);
}

void HeroController::OnEquipDataChange(NotifyArg&) {
  if (auto panel = mainPanel()) panel->EquipSetupRespHandle(false);
}

/// The panels stay open below the smithy and the workshop, and below each other.
void HeroController::OnPiecesChange() {
  // Goes through all open panels and not just mainPanel, or a lower one would show old pieces when
  // it comes to the front again.
  for (auto& each : panels_)
    if (auto panel = each.lock()) panel->RenewPieces();
}

// Skills

/// A jump comes with its jump point in place of a hero. Then the panel chooses the first one.
void HeroController::ShowHeroSkillPanel(NotifyArg& arg) {
  HeroSkillShowPanel::deployType = DeployType::PVE_POS;
  auto request = viewManager->ShowOnce<HeroSkillShowPanel>(arg.Params.to<Ref<DAOHero>>());
  request->onStart = {this, &HeroController::OnSkillPanelShown};
}

void HeroController::OnSkillPanelShown(HeroSkillShowPanel& panel) {
  panel.OnChangeHeroSkill = {this, &HeroController::OnChangeHeroSkill};
}

// Bound to both the hero panel and the skill panel. The caller names the hero, so it works without
// an open hero panel.
void HeroController::OnChangeHeroSkill(
    const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType deployType) {
  NotifyCallback done{this, &HeroController::OnChangeHeroSkillSuccess};
  notifier->SendNotify(C2S_SKILL_CHANGE, done, heroId, skillId, position, type, job, deployType);
}

void HeroController::OnChangeHeroSkillSuccess() {
  if (auto panel = mainPanel()) panel->SkillSetupRespHandle();
  if (auto skills = viewManager->FindView<HeroSkillShowPanel>()) skills->ReSelectCurrHeroCall();
}

/// They can be bought above the skills.
void HeroController::OnCoinChange() {
  if (auto skills = viewManager->FindView<HeroSkillShowPanel>()) skills->RefreshPrice();
}

void HeroController::OnSkillTalentEnhance(NotifyArg& arg) {
  auto wish = arg.to<SkillTalentEnhanceArg>();
  if (!wish) return;
  heroModel->RequestSkillTalentEnhance(
      *heroModel->FindHero(wish->heroId), wish->selectJob, wish->skillId, wish->enhanceId,
      {this, &HeroController::OnSkillTalentEnhanceSuccess});
}

void HeroController::OnSkillTalentEnhanceSuccess() {
  if (auto panel = mainPanel()) panel->SkillSetupRespHandle();  // its summary counts talents, too
  if (auto skills = viewManager->FindView<HeroSkillShowPanel>()) skills->ResetSkillInfoPanel();
  ShowPopupMsg("UI_TALENTENHANCE_SUCCESS");
}

// Experience

void HeroController::ShowAddExpPanel() {
  auto request = viewManager->ShowOnce<HeroExpPanel>();
  request->data = mainPanel()->ShowHero();
  request->onStart = {this, &HeroController::OnExpPanelShown};
}

void HeroController::OnExpPanelShown(HeroExpPanel& panel) {
  panel.OnUseExpItems = {this, &HeroController::C2SUseExpItems};
}

/// For the hero whom they were picked for, whoever the hero panel shows by now.
void HeroController::C2SUseExpItems(const List<int>& ids, const List<int>& counts) {
  auto picks = viewManager->FindView<HeroExpPanel>();
  auto hero = picks ? picks->Hero() : shownHero();
  // The first callback runs on success, the second is told how the request ended. Hence
  // onUseExpItemsEnded leaves Success alone and sets the preview back for the other ends.
  mvc->Find<InventoryModel>()->UseExpItems(
      hero->id, ids, counts, {this, &HeroController::OnUseExpItemsSuccess},
      {this, &HeroController::onUseExpItemsEnded});
}

/// Bar and values have risen already. What was picked stays picked.
void HeroController::onUseExpItemsEnded(Models::RequestEnd end) {
  auto picks = viewManager->FindView<HeroExpPanel>();
  if (picks && end != Models::RequestEnd::Success) picks->ShowPicked();
}

void HeroController::OnUseExpItemsSuccess() {
  auto panel = mainPanel();
  if (panel) panel->ChangeHeroNameRespHandle();
  auto picks = viewManager->FindView<HeroExpPanel>();
  auto hero = picks ? heroModel->FindHeroOrNpc(picks->Hero()->id) : nullptr;
  if (!hero) return;
  // Has to come before the refresh, while picks->Hero() still has the old values to compare with
  // the model's new ones.
  if (panel) panel->PlayAttrChangeEffect(hero, picks->Hero());
  // SetData must precede Refresh, as RefreshView takes the hero from Data() and then clears the
  // picks. The copy keeps his present values for the next comparison.
  picks->SetData(hero->Copy());
  picks->Refresh();
}

// The name

void HeroController::ShowChangeHeroName(const std::string& name) {
  auto request = viewManager->ShowOnce<SettingRenamePopUp>();
  request->data = name;
  request->onStart = {this, &HeroController::OnRenamePopUpShown};
}

void HeroController::OnRenamePopUpShown(SettingRenamePopUp& popup) {
  popup.OnEnterName = {this, &HeroController::C2SChangeHeroName};
}

// The name goes to whomever the hero panel shows at this moment. The popup closes without waiting
// for the reply, and also when there is no hero.
void HeroController::C2SChangeHeroName(const std::string& name) {
  NotifyCallback done{this, &HeroController::OnChangeHeroNameSuccess};
  if (auto hero = shownHero()) notifier->SendNotify(C2S_CHANGE_HERO_NAME, done, hero->id, name);
  viewManager->CloseView<SettingRenamePopUp>();
}

void HeroController::OnChangeHeroNameSuccess() {
  if (auto panel = mainPanel()) panel->ChangeHeroNameRespHandle();
}

// Jobs

void HeroController::ShowHeroJobChoicePanel(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<HeroJobChoicePanel>(arg.Params.to<Ref<DAOHero>>());
  request->onStart = {this, &HeroController::OnJobChoicePanelShown};
}

void HeroController::OnJobChoicePanelShown(HeroJobChoicePanel& panel) {
  panel.onApplyShowJobSubType = {this, &HeroController::showJobsOf};
}

void HeroController::ShowHeroJobChoiceSubTypePanel(NotifyArg& arg) {
  showJobsOf(arg.Params.to<Ref<DAOHero>>());
}

// Reached by notification and from the job choice panel alike. Without a hero the wish ends in a
// log line and nothing opens.
void HeroController::showJobsOf(const Ref<DAOHero>& hero) {
  if (!hero) return logError("显示转职子职业选择界面失败!");
  start(ShowHeroJobChoiceSubTypePanelCo(hero), EndWith{this});
}

/// Nothing can be tapped until the hero stands on his stage.
Task<> HeroController::ShowHeroJobChoiceSubTypePanelCo(Ref<DAOHero> hero) {
  // A local of the coroutine, so it lasts over both waits and goes with the frame, also when one
  // of them fails.
  GateHold hold = gate().close(this);
  auto request = viewManager->ShowOnce<HeroJobChoiceSubTypePanel>(hero);
  request->onStart = {this, &HeroController::OnJobSubTypePanelShown};
  co_await request->Done();
  // Without a view there is nothing to preview.
  if (auto panel = request->view) co_await panel->Preview();
}

void HeroController::OnJobSubTypePanelShown(HeroJobChoiceSubTypePanel& panel) {
  panel.onChangeJobSuccessCall = {this, &HeroController::OnChangeJobSuccess};
  panel.onJobSubTypeClose = {this, [this] { viewManager->CloseView<CreateHeroPanel>(); }};
}

void HeroController::OnChangeJobSuccess() {
  // Open only if the player came through the job choice; a notification leads to the sub types
  // without it.
  if (auto choice = viewManager->FindView<HeroJobChoicePanel>()) choice->Refresh();
}

void HeroController::OnCreateHeroPanelShown(CreateHeroPanel& panel) { panel.isFirst(true); }

}  // namespace Kiv::Controllers
