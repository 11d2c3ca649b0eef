#include "features/heroes/HeroModelPanel.h"

#include "assets/CommonEffectMgr.h"
#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroModelPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroModelNullPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr const char* STANDBY = "dressroom_standby";
constexpr int firstArmour = int(EquipSlotEnum::HEAD);

/// The set that a piece of armour belongs to; 0 for none.
int setOf(const Ref<DAOEquipment>& piece) {
  auto row = piece ? piece->Config() : nullptr;
  return row && row->level >= GameConstants::SET_EFFECT_ACTIVE ? row->equipGroup : 0;
}

void playUpgrade(const Ref<HeroEquipSlot>& slot) {
  if (slot) CommonEffectMgr::Instance()->Play("Effect/ui_upgrade_08", slot->root(), Vec3(0));
}

}  // namespace

void HeroModelPanel::OnInitialize() {
  heroModel_ = mvc->Find<HeroModel>();
  npcModel_ = mvc->Find<NPCModel>();
  carousel_ = HeroCarousel::On(AvatarShowcase);
  carousel_->Make = [this](int index, Node* place) { return makeModel(index, place); };

  ButtonExtentions::AddClick(ButtonNextHero, {this, &HeroModelPanel::ShowNext});
  ButtonExtentions::AddClick(ButtonPrevHero, {this, &HeroModelPanel::ShowPrev});
  ButtonExtentions::AddClick(BtnRestore, {this, &HeroModelPanel::RestoreEquip});
  SceneObjectUIExtentions::AddClick(
      BtnChangeName, {this, [this] { OnChangeHeroName(LabelHeroName->text()); }});
  ImageExtentions::AddClick(Ref<Image>(BtnAddExp), {this, [this] { OnExpPanelShow(); }});
  HelmentStateToggle->OnChange = {this, [this](UIToggle&, bool isOn) { ChangeHelmentState(isOn); }};

  for (NotifyId id :
       {GameNotifyIds::S2C_HERO_UPDATE, GameNotifyIds::S2C_EQUIP_UPDATE_UPGRADE,
        GameNotifyIds::S2C_EQUIP_UPDATE_ENHANCE})
    NotifyCenter::Instance()->Receive(id, {this, &HeroModelPanel::OnHeroDataChange});
}

void HeroModelPanel::MakeEquipSlots(const Ref<Object>& layout) {
  slots_ = MakeSlots(*this, layout);
  for (auto& slot : slots_) slot->OnSelect = {this, &HeroModelPanel::slotTapped};
}

void HeroModelPanel::ShowFashion(bool isFashion) {
  isFashion_ = isFashion;
  UpdateInfo();
}

// Whom it shows

int HeroModelPanel::count() const {
  return heroModel_->FindAllHero().size() + npcModel_->FindAllNPC().size();
}

Ref<DAOHero> HeroModelPanel::recordAt(int index) const {
  if (auto hero = heroModel_->FindHeroByIndex(index)) return hero;
  return npcModel_->FindNPCByIndex(index - heroModel_->FindAllHero().size());
}

Ref<DAOHero> HeroModelPanel::GetCurrShowHeroData() const { return recordAt(showIndex_); }

void HeroModelPanel::ChangeHero(int index) {
  if (index < 0 || index >= count()) return;
  showIndex_ = index;
  carousel_->Count = count();
  carousel_->animation = STANDBY;
  StartTask(carousel_->Show(index));
  ButtonPrevHero->node().setActive(index > 0);
  ButtonNextHero->node().setActive(index + 1 < count());

  auto hero = GetCurrShowHeroData();
  HelmentStateToggle->node().setActive(hero->bIsHero);
  HelmentStateToggle->Checked(HeroAssetAddress::GetHeroHideHelmet(hero), false);
  UpdateInfo();
  OnHeroChange(hero);
  if (auto crafting = viewManager()->FindView<IEquipPanel>()) crafting->HeroChange(GetEquipByPos(0));
}

void HeroModelPanel::RefreshView() {
  if (!GetCurrShowHeroData()) return;
  UpdateInfo();
  dressAnew(showIndex_);
}

// Texts and slots

void HeroModelPanel::UpdateInfo() {
  auto hero = GetCurrShowHeroData();
  if (!hero) return;
  showHeroInfo(*hero);
  showSlots(*hero);
}

void HeroModelPanel::showHeroInfo(const DAOHero& hero) {
  auto npc = dynamic_cast<const DAONPC*>(&hero);
  auto row = npc ? npc->npcInfo() : nullptr;
  ShowWeaponSign(ImageJob, hero.jobCategory);
  SetLevel(*LabelHeroLevel, hero.level);
  LabelHeroName->setText(row ? row->name : hero.name);
  JobDesc->setText(npc ? "" : hero.GetTag());
  BtnChangeName->setActive(!npc);
  ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(hero));
  ImgOccLevel->node().setActive(!npc);
  ImgOccLevel->ChangeClipByIndex(hero.GetWeaponProficiency(int(hero.jobCategory))->occLevel);
}

void HeroModelPanel::showSlots(const DAOHero& hero) {
  auto& worn = isFashion_ ? hero.fashions : hero.equipments;
  for (auto& slot : slots_) slot->Equipment(worn.hasIndex(slot->Position) ? worn[slot->Position] : nullptr);

  auto armour = slots_.slice(firstArmour);
  wearsWholeSet_ =
      !armour.empty() && setOf(armour[0]->Equipment()) > 0 && armour.all([&](const Ref<HeroEquipSlot>& slot) {
        return setOf(slot->Equipment()) == setOf(armour[0]->Equipment());
      });
  for (auto& slot : armour) slot->SetEffect(wearsWholeSet_);
}

bool HeroModelPanel::SetCurrentEquipGroupEffect(int setId) {
  bool found = false;
  for (auto& slot : slots_.slice(firstArmour)) {
    auto row = slot->Equipment() ? slot->Equipment()->Config() : nullptr;
    bool belongs = row && row->equipGroup == setId;
    slot->SetEffect(belongs || wearsWholeSet_);
    found |= belongs;
  }
  return found;
}

void HeroModelPanel::RereshEquipRise(FuncPanelType screen) {
  for (auto& slot : slots_) slot->RefreshEquipRise(screen);
}

// Models. Each has a record of its own, so that trying on changes nobody.

Ref<GameCharacter> HeroModelPanel::makeModel(int index, Node* place) const {
  auto hero = recordAt(index);
  auto npc = hero.to<DAONPC>();
  if (!npc) return HeroConstructer::NewHeroConstructer(hero->Copy(), place);
  auto row = npc->npcInfo();
  return NpcConstructer::NewNpcConstructer(npc->Copy(), place, "", row ? row->exhibitionScale : 1);
}

Ref<DAOHero> HeroModelPanel::modelRecord(int index) const {
  auto model = carousel_->At(index);
  if (auto hero = model.to<HeroConstructer>()) return hero->hero;
  if (auto npc = model.to<NpcConstructer>()) return npc->npc;
  return {};
}

void HeroModelPanel::dressAnew(int index) {
  auto record = modelRecord(index), live = recordAt(index);
  if (!record || !live) return;
  live->CopyTo(*record);
  build(index);
}

void HeroModelPanel::build(int index) {
  carousel_->animation = std::exchange(currShowAnimation, STANDBY);
  StartTask(carousel_->Rebuild(index));
}

void HeroModelPanel::ChangeOneEquip(const Ref<DAOEquipment>& piece) {
  auto record = modelRecord(showIndex_);
  auto row = piece ? piece->Config() : nullptr;
  if (!record || !row || !record->equipments.hasIndex(row->GetEquipPosition())) return;
  record->equipments[row->GetEquipPosition()] = piece;
  build(showIndex_);
}

void HeroModelPanel::ChangeOneEquip(int configId) {
  if (!GameConfigMgr::Instance()->FindEquipment(configId)) return;
  auto piece = make<DAOEquipment>();
  piece->configId = configId;
  piece->enhanceLevel = 1;
  ChangeOneEquip(piece);
}

void HeroModelPanel::RestoreEquip() {
  dressAnew(showIndex_);
  OnRestore();
}

void HeroModelPanel::ChangeHelmentState(bool isHidden) {
  HeroAssetAddress::SetHeroHideHelmet(GetCurrShowHeroData(), isHidden);
  dressAnew(showIndex_);
}

void HeroModelPanel::OnHeroDataChange(NotifyArg& arg) {
  std::string changed;
  if (auto hero = arg.Params.to<Ref<DAOHero>>()) changed = hero->id;
  if (auto piece = arg.Params.to<Ref<DAOEquipment>>()) changed = piece->ownerHero;
  if (changed.empty()) return;
  for (int i = 0; i < count(); ++i) {
    if (recordAt(i)->id != changed) continue;
    dressAnew(i);
    if (i != showIndex_) continue;
    UpdateInfo();
    CommonEffectMgr::Instance()->Play("Effect/ui_equip_set_03", Ref<Node>(&AvatarShowcase->node()), Vec3(0));
  }
}

// The chosen slot

void HeroModelPanel::slotTapped(HeroEquipSlot& slot) {
  auto crafting = viewManager()->FindView<IEquipPanel>();
  if (!crafting) return OnEquipSlotSelected(slot);
  SelectSlotOnlyUI(slot);
  crafting->OnEquipSlotSelected(slot);
}

void HeroModelPanel::SelectSlotOnlyUI(HeroEquipSlot& slot) {
  CancelSlotSelect();
  selectSlot_ = &slot;
  slot.Selected(true);
}

void HeroModelPanel::CancelSlotSelect() {
  if (auto slot = std::exchange(selectSlot_, nullptr)) slot->Selected(false);
}

void HeroModelPanel::CheckSlotSelect(int position) {
  if (!selectSlot_ && slots_.hasIndex(position)) SelectSlotOnlyUI(*slots_[position]);
}

void HeroModelPanel::CheckSlotSelectConfirm() {
  CancelSlotSelect();
  if (slots_.any([](const Ref<HeroEquipSlot>& slot) { return bool(slot->Equipment()); })) CheckSlotSelect(0);
}

Ref<DAOEquipment> HeroModelPanel::GetEquipByPos(int position) const {
  return slots_.hasIndex(position) ? slots_[position]->Equipment() : nullptr;
}

void HeroModelPanel::PlayUpgradeEffect() { playUpgrade(selectSlot_); }

// The slots alone

void HeroModelNullPanel::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(Face), {this, [this] { OnSelectHeroPanel(); }});
}

void HeroModelNullPanel::MakeEquipSlots(const Ref<Object>& layout) { slots_ = MakeSlots(*this, layout); }

Ref<HeroEquipSlot> HeroModelNullPanel::slotOfPiece() const {
  auto piece = Data().to<Ref<DAOEquipment>>();
  int position = piece && piece->Config() ? piece->Config()->GetEquipPosition() : -1;
  return slots_.hasIndex(position) ? slots_[position] : nullptr;
}

void HeroModelNullPanel::RefreshView() {
  if (auto slot = slotOfPiece()) slot->Equipment(Data().to<Ref<DAOEquipment>>());
}

void HeroModelNullPanel::PlayUpgradeEffect() {
  auto slot = slotOfPiece();
  if (slot && slot->node().activeInTree()) playUpgrade(slot);
}

}  // namespace Kiv::UI
