#include "features/heroes/HeroPanel.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int equipmentToggle = 1;
constexpr int skillDragStep = 12;  // of the guides

}  // namespace

void HeroPanel::OnInitialize() {
  ButtonExtentions::AddClick(ButtonBack, {this, [this] { OnCloseClick(); }});
  BoxCon->setActive(false);
  SceneObjectUIExtentions::AddClick(Ref<Node>(BoxCon), {this, &HeroPanel::ClosePopup});

  summary_ = InstantiateViewComponent<HeroSimpleInfoView>(
      GetDependency("UI/Hero/HeroSimpleInfoView"), HeroSimpleInfoAnchor);
  summary_->OnInfoClick = {this, &HeroPanel::OnDetailShow};
  changeEffect_ = InstantiateViewComponent<HeroAttrChangeEffect>(
      GetDependency("UI/Common/ArmorySuccessEffect"), EffectAnchor);
  changeEffect_->LineLayout = GetDependency("UI/Common/TextEffect");
  model_ = InstantiateViewComponent<HeroModelPanel>(GetDependency(HeroModelPanel::LayoutPath), ModelAnchor);
  model_->MakeEquipSlots(GetDependency(HeroEquipSlot::LayoutPath));
  model_->OnHeroChange = {this, &HeroPanel::HeroChange};
  model_->OnEquipSlotSelected = {this, &HeroPanel::slotTapped};
  model_->OnChangeHeroName = {this, [this](const std::string& name) { OnChangeHeroName(name); }};
  model_->OnExpPanelShow = {this, [this] { OnShowAddExpPanel(); }};

  tabs_ = make<ToggleMgr>(TabGroup.all());
  tabs_->OnActive = {this, [this](const Ref<UIToggle>&, int index) { OnTabChange(index); }};
  ToggleFashion->OnChange = {this, &HeroPanel::fashionChanged};

  auto target = Data().to<Ref<ConfigJumpPoint>>();
  wantedPiece_ = target ? target->name : "";
  model_->ChangeHero(target ? target->level2 : 0);
  if (!showHero_) model_->ChangeHero(0);  // there is nobody at that place
  if (target && target->level3 >= 0)
    ToggleFashion->Checked(target->level3 == 1, true);
  else
    chooseTab(int(TabType::Attribute));
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HERO_PANEL);
}

void HeroPanel::RefreshView() {
  model_->Refresh();
  summary_->Refresh();
  showTab();
}

// Whom it shows

Ref<DAOHero> HeroPanel::liveHero() const { return model_->GetCurrShowHeroData(); }

void HeroPanel::HeroChange(const Ref<DAOHero>& hero) {
  showHero_ = hero->Copy();
  ToggleFashion->node().setActive(hero->bIsHero);
  summary_->Hero(hero);
  if (!hero->bIsHero && tab_ == TabType::Fashion) return ToggleFashion->Checked(false, true);
  showTab();
}

void HeroPanel::ReadHero() {
  auto hero = liveHero();
  if (!hero) return;
  model_->UpdateInfo();
  HeroChange(hero);
}

void HeroPanel::EquipSetupRespHandle(bool showChangeEffect) {
  auto before = showHero_;
  ReadHero();
  ClosePopup();
  model_->Refresh();
  if (showChangeEffect) PlayAttrChangeEffect(showHero_, before);
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Kiv_SE010"));
}

void HeroPanel::PlayAttrChangeEffect(const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero) {
  changeEffect_->NewHero = make<HeroInfo>(newHero);
  changeEffect_->OldHero = make<HeroInfo>(oldHero);
  changeEffect_->Refresh();
}

// Tabs. Their panels are loaded when they are first chosen, and kept.

void HeroPanel::chooseTab(int index) { tabs_->Active(tabs_->toggles()[index]); }

void HeroPanel::fashionChanged() {
  chooseTab(equipmentToggle);
  if (auto crafting = viewManager()->FindView<IEquipPanel>()) crafting->OnCloseView();
}

void HeroPanel::OnTabChange(int index) {
  ClosePopup();
  tab_ = TabType(index);
  if (index == equipmentToggle && ToggleFashion->IsChecked()) tab_ = TabType::Fashion;
  Zhezhao->setActive(false);
  model_->ShowFashion(tab_ == TabType::Fashion);
  if (tab_ == TabType::Attribute) {
    model_->CancelSlotSelect();
    openAttrPanel();
  } else {
    TextEquip->setText(tab_ == TabType::Fashion ? "TEXT_DRESS_LIST_TITLE1" : "TEXT_EQUIPMENT_LIST_TITLE1");
    openEquipPanel();
  }
  showTab();
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, skillDragStep);
}

void HeroPanel::showTab() {
  bool isAttribute = tab_ == TabType::Attribute;
  if (attrPanel_) attrPanel_->SetActive(isAttribute);
  if (equipPanel_) equipPanel_->SetActive(!isAttribute);
  Ref<MVCViewBase> panel = isAttribute ? Ref<MVCViewBase>(attrPanel_) : Ref<MVCViewBase>(equipPanel_);
  if (!panel || !showHero_) return;
  if (auto list = panel.to<HeroEquipPanel>()) {
    list->SelectDressType = tab_ == TabType::Fashion ? DressType::fashion : DressType::equip;
    list->SelectTabIndex = tappedSlot_ ? tappedSlot_->Position + 1 : std::max(list->SelectTabIndex, 0);
  }
  panel->SetData(liveHero());
  panel->Refresh();
}

void HeroPanel::openAttrPanel() {
  if (attrRequest_) return;
  attrRequest_ = viewManager()->ShowView<HeroAttributePanel>();
  attrRequest_->parent = TabContent;
  attrRequest_->onStart = {
      this, [this](HeroAttributePanel& panel) {
        attrPanel_ = &panel;
        panel.OnSkillSelect = {this, &HeroPanel::OpenSkillPanel};
        panel.OpenSkillPanel = {this, [this] { OpenSkillPanel(); }};
      }};
  attrRequest_->onComplete = {this, [this] { showTab(); }};
}

void HeroPanel::openEquipPanel() {
  if (equipRequest_) return;
  equipRequest_ = viewManager()->ShowView<HeroEquipPanel>();
  equipRequest_->parent = TabContent;
  equipRequest_->onComplete = {this, &HeroPanel::equipListReady};
}

void HeroPanel::equipListReady(HeroEquipPanel& view) {
  auto list = equipPanel_ = &view;
  list->bShowEquipped = false;
  list->OnShowInfo = {this, &HeroPanel::ShowEquipInfo};
  list->OnCloseInfo = {this, &HeroPanel::CloseEquipInfo};
  list->OnCheckSlotClick = [this] {
    auto piece = tappedSlot_ ? tappedSlot_->Equipment() : nullptr;
    return piece ? piece->id : std::string();
  };
  showTab();
  list->ChangeToggleActive();
  if (!wantedPiece_.empty()) list->SelectItemAndScroll(std::exchange(wantedPiece_, {}));
}

// Equipment

void HeroPanel::slotTapped(HeroEquipSlot& slot) {
  tappedSlot_ = &slot;
  if (tab_ == TabType::Attribute || !equipPanel_) {
    chooseTab(equipmentToggle);
  } else {
    equipPanel_->SelectTabIndex = slot.Position + 1;
    equipPanel_->ChangeToggleActive();
  }
  auto piece = slot.Equipment();
  cancelSlotSelect();
  ShowEquipInfo(piece);
}

void HeroPanel::cancelSlotSelect() {
  if (equipPanel_) equipPanel_->CancelSlotSelect();
  model_->CancelSlotSelect();
  tappedSlot_ = nullptr;
}

/// What the hero wears where the piece belongs. Its slot is marked when it is the piece itself.
Ref<DAOEquipment> HeroPanel::wornInPlaceOf(const Ref<DAOEquipment>& piece) {
  int position = piece->Config()->GetEquipPosition();
  auto worn = model_->GetEquipByPos(position);
  if (worn && worn->id == piece->id)
    model_->CheckSlotSelect(position);
  else
    model_->CancelSlotSelect();
  return worn;
}

void HeroPanel::fillEquipInfo(HeroEquipInfoPanel& card, const Ref<DAOEquipment>& piece) {
  card.Hero = showHero_;
  card.Compare = true;
  card.CompareEquip = wornInPlaceOf(piece);
  card.Equip = piece;
  card.OnEquip = card.OnReplace = {this, [this](const Ref<DAOEquipment>& shown) { OnEquipSetup(shown); }};
  card.OnUnload = {this, [this](const Ref<DAOEquipment>& shown) { OnEquipUnsetup(shown); }};
  card.OnEquipUpgrade = {this, &HeroPanel::toCrafting};
  card.OnEquipLock = {this, [this](const Ref<DAOEquipment>& shown, bool lock) { OnEquipLock(shown, lock); }};
}

void HeroPanel::ShowEquipInfo(const Ref<DAOEquipment>& piece) {
  if (!piece) return;
  if (auto card = viewManager()->FindView<HeroEquipInfoPanel>()) {
    card->SetActive(true);
    fillEquipInfo(*card, piece);
    card->Refresh();
    return openPopup(PopupType::EquipInfo);
  }
  auto request = viewManager()->ShowView<HeroEquipInfoPanel>();
  request->parent = EquipInfoParent;
  request->onStart = {this, [this, piece](HeroEquipInfoPanel& card) { fillEquipInfo(card, piece); }};
  request->onComplete = {this, [this] { openPopup(PopupType::EquipInfo); }};
}

void HeroPanel::CloseEquipInfo() {
  if (auto card = viewManager()->FindView<HeroEquipInfoPanel>()) {
    card->SetActive(false);
    if (popup_ == PopupType::EquipInfo) {
      BoxCon->setActive(false);
      popup_ = PopupType::None;
    }
  }
  cancelSlotSelect();
}

void HeroPanel::EquipLockRespHandle(bool isLock) {
  if (equipPanel_) equipPanel_->UpdateScrollerData();
  if (auto card = viewManager()->FindView<HeroEquipInfoPanel>()) card->Refresh();
  Ask::Tell(isLock ? "UI_HERO_EQUIP_LOCK_SUCCESS" : "UI_HERO_EQUIP_UNLOCK_SUCCESS");
}

void HeroPanel::toCrafting(const Ref<DAOEquipment>& piece, EquipPanelTabType tab) {
  ClosePopup();
  wornInPlaceOf(piece);
  auto arg = make<EquipPanelNotifyArg>();
  auto owner = mvc->Find<HeroModel>()->FindHero(piece->ownerHero);
  arg->heroId = owner ? owner->id : "";
  arg->paramDAOEquipment = piece;
  arg->groupIndex = tab;
  NotifyHelper::Send(GameNotifyIds::SHOW_EQUIP, arg);
}

void HeroPanel::ChangeHeroModelEquip(const Ref<DAOEquipment>& piece, const Ref<ConfigEquipment>& next) {
  if (!next) return model_->ChangeOneEquip(piece);
  model_->ChangeOneEquip(next->id);
  model_->SetCurrentEquipGroupEffect(next->equipGroup);
}

// Pop-ups: at most one, closed by a tap beside it

void HeroPanel::openPopup(PopupType type) {
  if (popup_ != type) ClosePopup();
  popup_ = type;
  if (type == PopupType::HeroAttr) summary_->SetActive(false);
  BoxCon->setActive(true);
}

void HeroPanel::ClosePopup() {
  switch (std::exchange(popup_, PopupType::None)) {
    case PopupType::None:
      return;
    case PopupType::HeroAttr:
      summary_->SetActive(true);
      viewManager()->CloseView<HeroDetailInfoView>();
      break;
    case PopupType::EquipInfo:
      CloseEquipInfo();
      break;
  }
  BoxCon->setActive(false);
}

void HeroPanel::OnDetailShow() {
  auto request = viewManager()->ShowView<HeroDetailInfoView>();
  request->parent = TabContent;
  request->data = showHero_;
  request->onStart = {this, [this] { openPopup(PopupType::HeroAttr); }};
}

void HeroPanel::OpenSkillPanel(int skillId) {
  if (!showHero_ || !showHero_->bIsHero) return;
  HeroSkillShowPanel::deployType = DeployType::PVE_POS;
  auto request = viewManager()->ShowView<HeroSkillShowPanel>();
  request->data = showHero_;
  request->onStart = {
      this, [this](HeroSkillShowPanel& panel) { panel.OnChangeHeroSkill = OnChangeHeroSkill; }};
  request->onComplete = {this, [skillId](HeroSkillShowPanel& panel) { panel.OnSelectEquipSkill(skillId); }};
}

// The way out

void HeroPanel::OnClose() {
  viewManager()->CloseView(attrPanel_);
  viewManager()->CloseView(equipPanel_);
  viewManager()->CloseView<HeroEquipInfoPanel>();
  viewManager()->CloseView<HeroDetailInfoView>();
  OnRefreshRedDot();
}

void HeroPanel::OnCloseView() { viewManager()->CloseView(Ref<HeroPanel>(this)); }

}  // namespace Kiv::UI
