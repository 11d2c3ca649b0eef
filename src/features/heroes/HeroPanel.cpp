/*
 * Runs the hero screen: a model of the hero, a row of tabs beside it and at most one pop-up above
 * them. The model panel announces whom it shows, HeroChange keeps a copy of his record, and the
 * open tab is refreshed from the live record. A toggle leads through OnTabChange and openTab to a
 * panel that may still be loading; crtPanel stays null until showTab runs. A tap on a slot opens
 * the list and the card of the piece. The player's wishes leave through the public actions, and
 * the answers come back through the RespHandle methods, which read the record again.
 */
#include "features/heroes/HeroPanel.h"

#include "config/GameConfigMgr.h"
#include "features/heroes/Embed.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

// Needs a piece with a config; ShowEquipInfo turns others away before the card can pass them here.
EquipSlotEnum slotOf(const Ref<DAOEquipment>& equipment) {
  return EquipSlotEnum(equipment->Config()->GetEquipPosition());
}

/// Whether a view was asked for and may still come. One that failed to load is asked for again.
bool isAsked(const Ref<ViewRequestBase>& request) {
  return request && (!request->isDone || request->shown());
}

// Sent from two places, since closing the screen on the skill tab does not pass through
// OnTabChange.
void pauseSkillDragGuide() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, NewbieGuideScriptType::SKILL_DRAG);
}

}  // namespace

// The order matters: the parts must exist before Init shows a hero, and Init must have made
// toggleMgr before a tab is chosen at the end.
void HeroPanel::OnInitialize() {
  OnTap(ButtonBack, {this, &HeroPanel::OnCloseClick});
  BoxCon->setActive(false);
  OnTap(BoxCon, {this, &HeroPanel::ClosePopup});
  ToggleFashion->OnChange = {this, &HeroPanel::OnFashionChange};
  tabs_ = make<TabPanels>(viewManager());
  makeParts();

  // Without a jump point the screen opens on hero 0 with the attribute tab, and no piece is
  // waiting to be selected.
  auto target = shown();
  selectEquipID = target ? target->name : "";
  StartTask(Init(target ? target->level2 : 0));
  // The toggle's handler opens the tab here. With level3 = 1 the box is checked and fashion opens,
  // unless the toggle is hidden, as it is for an NPC hero; then, as with level3 = 0, plain
  // equipment opens.
  if (target && target->level3 >= 0)
    ToggleFashion->Checked(target->level3 == 1 && ToggleFashion->node().active(), true);
  else
    ShowAttributePanel();
}

void HeroPanel::makeParts() {
  // Made before the model panel, because HeroChange writes to this view as soon as a hero is
  // announced.
  simpleView = InstantiateViewComponent<HeroSimpleInfoView>(
      GetDependency(HeroSimpleInfoView::LayoutPath), HeroSimpleInfoAnchor);
  simpleView->OnInfoClick = {this, &HeroPanel::OnDetailShow};
  attrChangeEffect = Embed<HeroAttrChangeEffect>(*this, "UI/Common/ArmorySuccessEffect", EffectAnchor);
  modelPanel = Embed<HeroModelPanel>(*this, HeroModelPanel::LayoutPath, ModelAnchor);
  modelPanel->SetPanelDiff(true);
  modelPanel->OnHeroChange = {this, &HeroPanel::HeroChange};
  modelPanel->OnEquipSlotSelected = {this, &HeroPanel::ShowEquipPanel};
  // The lambda reads OnChangeHeroName when the name changes, so a handler assigned after this
  // wiring is still reached.
  modelPanel->OnChangeHeroName = {this, [this](const std::string& name) { OnChangeHeroName(name); }};
  modelPanel->OnExpPanelShow = {this, [this] { OnShowAddExpPanel(); }};
}

Task<> HeroPanel::Init(int index) {
  // Has to stand before the first co_await, as OnInitialize goes on to choose a tab while the
  // models are loading.
  toggleMgr = make<ToggleMgr>(TabGroup.all());
  toggleMgr->OnActive = {this, &HeroPanel::OnTabChange};
  co_await modelPanel->InitHeroModel(index);
  co_await SendLoadPanelMsg();
}

/// Guides point into the tab.
Task<> HeroPanel::SendLoadPanelMsg() {
  // showTab sets crtPanel, so the message waits for a loaded panel and not just for a chosen
  // toggle.
  co_await until([this] { return bool(crtPanel); });
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HERO_PANEL);
}

void HeroPanel::RefreshView() {
  modelPanel->Refresh();
  refreshTab();
  simpleView->Refresh();
}

// Whom it shows

Ref<DAOHero> HeroPanel::liveHero() const {
  // Looks him up by the id in the copy, so callers get the present record and not the snapshot.
  // Null when nobody is shown yet.
  return showHero ? mvc->Find<HeroModel>()->FindHeroOrNpc(showHero->id) : nullptr;
}

void HeroPanel::HeroChange(const Ref<DAOHero>& hero) {
  if (!hero) return;
  // A copy, so that later changes to the record leave the old values here for EquipSetupRespHandle
  // to compare.
  showHero = hero->Copy();
  ToggleFashion->node().setActive(hero->bIsHero);
  simpleView->Hero(hero);
  // NPC heroes have no fashion. If that tab is open, the toggle's handler moves to equipment and
  // fills it, so nothing is left to do here. On another tab the box is cleared quietly, or the
  // player would be thrown out of the tab he is in.
  if (!hero->bIsHero && tabIndex_ == TabType::Fashion) return ToggleFashion->Checked(false, true);
  if (!hero->bIsHero) ToggleFashion->Checked(false, false);
  refreshTab();
}

void HeroPanel::SkillSetupRespHandle() { HeroChange(liveHero()); }

void HeroPanel::ChangeHeroNameRespHandle() {
  modelPanel->OnHeroDataModify(false);
  HeroChange(liveHero());
}

void HeroPanel::EquipSetupRespHandle(bool showChangeEffect) {
  // Taken first, because HeroChange replaces showHero with a fresh copy. Afterwards the two
  // references hold the values before and after the change.
  auto before = showHero;
  HeroChange(liveHero());
  ClosePopup();
  modelPanel->Refresh();
  if (showChangeEffect && before) PlayAttrChangeEffect(showHero, before);
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Kiv_SE010"));
}

void HeroPanel::EquipLockRespHandle(bool isLock) {
  if (equipPanel) equipPanel->UpdateScrollerData();
  if (equipInfo_) equipInfo_->Refresh();
  OnShowPopup(isLock ? "UI_HERO_EQUIP_LOCK_SUCCESS" : "UI_HERO_EQUIP_UNLOCK_SUCCESS");
}

void HeroPanel::RenewPieces() {
  if (equipPanel) equipPanel->Renew();
}

void HeroPanel::PlayAttrChangeEffect(const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero) {
  attrChangeEffect->NewHero = make<HeroInfo>(newHero);
  attrChangeEffect->OldHero = make<HeroInfo>(oldHero);
  attrChangeEffect->Refresh();
}

// Tabs

void HeroPanel::ShowAttributePanel() { toggleMgr->Active(TabGroup[int(TabType::Attribute)]); }

// Equipment and fashion share one tab toggle; activating it lets OnTabChange read the box and
// decide which of them opens.
void HeroPanel::OnFashionChange() {
  toggleMgr->Active(TabGroup[int(TabType::Equipment)]);
  if (auto crafting = viewManager()->FindView<IEquipPanel>()) crafting->OnCloseView();
}

void HeroPanel::OnTabChange(const Ref<UIToggle>&, int index) {
  // crtPanel is emptied at once, so refreshTab does nothing until the next panel stands.
  HideView(std::exchange(crtPanel, nullptr));
  ClosePopup();
  // ClosePopup does not reach a card that is still loading. Clearing the wish makes
  // OnEquipInfoShown close it on arrival; ShowEquipPanel sets the wish again after changing the
  // tab.
  isInfoWanted_ = false;
  tabIndex_ = TabType(index);
  // Toggle 1 stands for both lists: with the fashion box checked, index 1 becomes Fashion, which
  // is 2.
  if (tabIndex_ == TabType::Equipment && ToggleFashion->IsChecked()) tabIndex_ = TabType::Fashion;
  Zhezhao->setActive(tabIndex_ == TabType::Skill);
  modelPanel->Refresh();
  if (tabIndex_ == TabType::Attribute) modelPanel->CheckSlotSelect(false);
  openTab();
  if (tabIndex_ != TabType::Skill) pauseSkillDragGuide();
}

void HeroPanel::openTab() {
  if (tabIndex_ == TabType::Attribute) return OpenAttrPanel();
  if (tabIndex_ == TabType::Equipment) return OpenEquipPanel(DressType::equip);
  if (tabIndex_ == TabType::Fashion) return OpenEquipPanel(DressType::fashion);
  tabs_->Choose(int(tabIndex_));
}

void HeroPanel::OpenAttrPanel() {
  Action<HeroAttributePanel&> wire{this, &HeroPanel::OnAttrPanelStart};
  // When Choose returns no request, there is no parent to set.
  if (auto opening = tabs_->Choose(int(TabType::Attribute), wire, {this, &HeroPanel::showTab}))
    opening->parent = TabContent;
}

void HeroPanel::OnAttrPanelStart(HeroAttributePanel& panel) {
  attrPanel = &panel;
  panel.OnSkillSelect = {this, &HeroPanel::OnSkillSelect};
  panel.OpenSkillPanel = {this, &HeroPanel::OpenSkillPanel};
}

/// One list serves equipment and fashion.
void HeroPanel::OpenEquipPanel(DressType dressType) {
  TextEquip->setText(
      dressType == DressType::fashion ? "TEXT_DRESS_LIST_TITLE1" : "TEXT_EQUIPMENT_LIST_TITLE1");
  // Entry 0 is the whole list, so the slot position moves up by one: no slot gives -1 + 1 = 0,
  // position 3 gives 4. It is stored now because ShowEquipPanel forgets the slot right after,
  // perhaps before the list has loaded.
  listTab_ = modelSelectSlotPos() + 1;
  Action<HeroEquipPanel&> wire{this, &HeroPanel::OnEquipPanelStart};
  if (auto opening = tabs_->Choose(int(TabType::Equipment), wire, {this, &HeroPanel::OnEquipPanelShown}))
    opening->parent = TabContent;
}

void HeroPanel::OnEquipPanelStart(HeroEquipPanel& list) {
  equipPanel = &list;
  list.bShowEquipped = false;
  list.OnShowInfo = {this, &HeroPanel::ShowEquipInfo};
}

void HeroPanel::OnEquipPanelShown() {
  HeroEquipPanel& list = *equipPanel;
  list.OnCheckSlotClick = [this] { return CheckSlotClick(); };
  // Type and entry are set before showTab, whose refresh fills the list with them.
  list.SelectDressType = tabIndex_ == TabType::Fashion ? DressType::fashion : DressType::equip;
  list.SelectTabIndex = listTab_;
  showTab();
  // Only now: the first filling must not close the card of the slot whose tap has asked for the list.
  list.OnCloseInfo = {this, &HeroPanel::CloseEquipInfo};
  // Emptied as it is used, so the piece of the jump point is selected once and not at each later
  // opening.
  if (!selectEquipID.empty()) list.SelectItemAndScroll(std::exchange(selectEquipID, {}));
}

void HeroPanel::showTab() {
  _ShowView(crtPanel = tabs_->Chosen());
  refreshTab();
}

void HeroPanel::refreshTab() {
  if (!crtPanel) return;
  // The tab gets the live record, which may be null, and not the copy in showHero.
  crtPanel->SetData(liveHero());
  crtPanel->Refresh();
}

void HeroPanel::_ShowView(const Ref<MVCViewBase>& view) {
  if (view) view->SetActive(true);
}

void HeroPanel::HideView(const Ref<MVCViewBase>& view) {
  if (view) view->SetActive(false);
}

// Slots

void HeroPanel::ShowEquipPanel(HeroEquipSlot& slot) {
  // Comes before the slot is remembered: closing an open card also cancels the slot selection and
  // would wipe modelSelectSlot.
  ClosePopup();
  modelSelectSlot = &slot;
  // With the list already standing, changing its entry is enough. Otherwise the toggle opens the
  // tab, and OpenEquipPanel picks up the slot position.
  if (tabIndex_ == TabType::Equipment && equipPanel) {
    equipPanel->SelectTabIndex = modelSelectSlotPos() + 1;
    equipPanel->ChangeToggleActive();
  } else {
    toggleMgr->Active(TabGroup[int(TabType::Equipment)]);
  }
  // Must precede ShowEquipInfo, which marks the slot of the piece anew. For an empty slot no card
  // follows and nothing stays marked.
  CancelSlotSelect();
  ShowEquipInfo(slot.Equipment());
}

std::string HeroPanel::CheckSlotClick() const {
  auto equipment = modelSelectSlot ? modelSelectSlot->Equipment() : nullptr;
  return equipment ? equipment->id : "";
}

void HeroPanel::CancelSlotSelect() {
  if (equipPanel) equipPanel->CancelSlotSelect();
  modelPanel->CancelSlotSelect();
  modelSelectSlot = nullptr;
}

/// Answers what the hero wears where the piece belongs, and marks the slot when that is the piece itself.
Ref<DAOEquipment> HeroPanel::SelectSlotByEquip(const Ref<DAOEquipment>& equipment) {
  int position = int(slotOf(equipment));
  auto worn = modelPanel->GetEquipByPos(position);
  if (worn && worn->id == equipment->id)
    modelPanel->CheckSlotSelect(position);
  else
    modelPanel->CancelSlotSelect();
  return worn;
}

// The card of a piece

void HeroPanel::ShowEquipInfo(const Ref<DAOEquipment>& equipment, EquipSlotEnum) {
  // An empty slot ends here, and so does a piece without a config, for which slotOf could not name
  // a place.
  if (!equipment || !equipment->Config()) return;
  infoEquip_ = equipment;
  isInfoWanted_ = true;
  // A loaded card is filled again and shown. While one is loading, just infoEquip_ and the wish
  // change, and OnEquipInfoStart reads the piece when the card starts.
  if (equipInfo_) {
    OnEquipInfoStart(*equipInfo_);
    _ShowView(equipInfo_);
    equipInfo_->Refresh();
    OpenPupup(PopupType::EquipInfo);
  } else if (!isAsked(infoRequest_)) {
    infoRequest_ = viewManager()->ShowView<HeroEquipInfoPanel>();
    infoRequest_->parent = EquipInfoParent;
    infoRequest_->onStart = {this, &HeroPanel::OnEquipInfoStart};
    infoRequest_->onComplete = {this, &HeroPanel::OnEquipInfoShown};
  }
}

void HeroPanel::OnEquipInfoStart(HeroEquipInfoPanel& card) {
  card.OnEquip = card.OnReplace = {this, &HeroPanel::putOn};
  card.OnUnload = {this, &HeroPanel::takeOff};
  card.OnEquipUpgrade = {this, &HeroPanel::OnClickShowEquipPanel};
  card.OnEquipLock = OnEquipLock;
  card.Hero = showHero;
  card.Compare = true;
  card.Equip = infoEquip_;
  // Gives the card the piece now worn in that place to compare with, and marks the slot if it is
  // the same piece.
  card.CompareEquip = SelectSlotByEquip(infoEquip_);
}

void HeroPanel::OnEquipInfoShown(HeroEquipInfoPanel& card) {
  // Stored before the wish is checked, since CloseEquipInfo hides the card through this field.
  equipInfo_ = &card;
  if (isInfoWanted_)
    OpenPupup(PopupType::EquipInfo);
  else
    CloseEquipInfo();  // the player has turned away meanwhile
}

void HeroPanel::CloseEquipInfo() {
  isInfoWanted_ = false;
  HideView(equipInfo_);
  // The card is hidden and kept for the next piece. If another pop-up is open, its backdrop and
  // state must stay.
  if (popupIndex == PopupType::EquipInfo) {
    BoxCon->setActive(false);
    popupIndex = PopupType::None;
  }
  CancelSlotSelect();
}

void HeroPanel::putOn(const Ref<DAOEquipment>& equipment) { OnEquipSetup(equipment->id, slotOf(equipment)); }

void HeroPanel::takeOff(const Ref<DAOEquipment>& equipment) {
  OnEquipUnsetup(equipment->id, slotOf(equipment));
}

void HeroPanel::OnClickShowEquipPanel(const Ref<DAOEquipment>& equipment, EquipPanelTabType tab) {
  // Closing the card clears the slot mark, so the slot is selected after it.
  ClosePopup();
  SelectSlotByEquip(equipment);
  auto owner = mvc->Find<HeroModel>()->FindHero(equipment->ownerHero);
  auto arg = make<EquipPanelNotifyArg>();
  arg->showEquipList = false;
  arg->heroId = owner ? owner->id : "";
  arg->paramDAOEquipment = equipment;
  arg->groupIndex = tab;
  NotifyHelper::Send(GameNotifyIds::SHOW_EQUIP, arg);
}

void HeroPanel::ChangeHeroModelEquip(
    const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& nextEquip) {
  // Without a next piece the model tries on the given one. With one, it wears that config instead
  // and the slots of its set light up.
  if (!nextEquip) return modelPanel->ChangeOneEquip(equipment);
  modelPanel->ChangeOneEquip(nextEquip->id);
  modelPanel->SetCurrentEquipGroupEffect(nextEquip->equipGroup);
}

// Pop-ups: at most one, closed by a tap beside it

void HeroPanel::OpenPupup(PopupType type) {
  // Opening the same type again must not close it, or a card that ShowEquipInfo has just filled
  // would vanish.
  if (popupIndex != type) ClosePopup();
  popupIndex = type;
  if (type == PopupType::HeroAttr) HideView(simpleView);
  BoxCon->setActive(true);
}

void HeroPanel::ClosePopup() {
  // CloseEquipInfo sets popupIndex to None, so the second branch is skipped after it.
  if (popupIndex == PopupType::EquipInfo) CloseEquipInfo();
  if (popupIndex == PopupType::HeroAttr) {
    _ShowView(simpleView);
    // HeroAttr is entered when the request completes, so the request is there. Dropping it lets
    // OnDetailShow ask for a new view.
    viewManager()->CloseView(std::exchange(detailRequest_, nullptr)->view);
  }
  BoxCon->setActive(false);
  popupIndex = PopupType::None;
}

void HeroPanel::OnDetailShow() {
  if (isAsked(detailRequest_)) return;
  detailRequest_ = viewManager()->ShowView<HeroDetailInfoView>();
  detailRequest_->parent = TabContent;
  detailRequest_->data = showHero;
  detailRequest_->onComplete = {this, [this] { OpenPupup(PopupType::HeroAttr); }};
}

// Skills

void HeroPanel::OnSkillSelect(int skillId) {
  // Kept until the skill screen has loaded; OnSkillPanelShown uses it up, so a later opening
  // without a chosen skill does not jump.
  jumpSkillId = skillId;
  OpenSkillPanel();
}

void HeroPanel::OpenSkillPanel() {
  if (!showHero || !showHero->bIsHero) return;
  HeroSkillShowPanel::deployType = DeployType::PVE_POS;
  auto request = viewManager()->ShowOnce<HeroSkillShowPanel>(showHero);
  request->onComplete = {this, &HeroPanel::OnSkillPanelShown};
}

void HeroPanel::OnSkillPanelShown(HeroSkillShowPanel& panel) {
  panel.OnChangeHeroSkill = OnChangeHeroSkill;
  if (jumpSkillId > 0) panel.OnSelectEquipSkill(std::exchange(jumpSkillId, 0));
}

// The way out

void HeroPanel::OnCloseView() { viewManager()->CloseView(*this); }

void HeroPanel::OnClose() {
  if (tabIndex_ == TabType::Skill) pauseSkillDragGuide();
  // Runs while the model panel is still open, because closing a card also cancels the slot
  // selection there.
  ClosePopup();
  modelPanel->OnClose();
  // Until now the card was merely hidden between uses, so the view itself is closed here.
  viewManager()->CloseView(equipInfo_);
  tabs_->Close();
  OnRefreshRedDot();
}

}  // namespace Kiv::UI
