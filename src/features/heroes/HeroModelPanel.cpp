/*
 * Shows one hero or NPC at a time as a model, with texts and equipment slots, and steps to the
 * neighbours. InitHeroData fixes the order of people, InitHeroModel opens the stage, and InitTask
 * builds the current model and those beside it. The lists people_ and showModelMakers share one
 * numbering with currShowIndex. Models hold copies of the records: real changes are copied in by
 * UpdateHeroEquipment, while ChangeOneEquip alters just the copy for a preview. Model building
 * waits, so currShowIndex may have moved on when it resumes.
 */
#include "features/heroes/HeroModelPanel.h"

#include "assets/CommonEffectMgr.h"
#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/input.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/IEquipPanel.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr const char* standby = "dressroom_standby";
constexpr float animationHolds = 0.2f;  // seconds: one change may rebuild the model more than once
constexpr int firstArmour = int(EquipSlotEnum::HEAD);

/// The set that a piece of armour belongs to; 0 for none.
int setOf(const Ref<HeroEquipSlot>& slot) {
  // A piece below level SET_EFFECT_ACTIVE counts as belonging to no set, the same as an empty
  // slot.
  auto row = slot->Equipment() ? slot->Equipment()->Config() : nullptr;
  return row && row->level >= GameConstants::SET_EFFECT_ACTIVE ? row->equipGroup : 0;
}

/// Each model has a record of its own, so that a preview changes nobody.
Ref<GameCharacter> makeModel(const Ref<DAOHero>& hero, Node* place) {
  auto npc = hero.to<DAONPC>();
  if (!npc) return HeroConstructer::NewHeroConstructer(hero->Copy(), place);
  auto row = npc->npcInfo();
  // An NPC without a table row is shown at scale 1.
  return NpcConstructer::NewNpcConstructer(npc->Copy(), place, "", row ? row->exhibitionScale : 1);
}

// Gives the copy that makeModel put into the model, so writing to it changes what is shown and not
// the account. Null for no model or one of another kind.
Ref<DAOHero> recordOf(const Ref<GameCharacter>& model) {
  if (auto hero = model.to<HeroConstructer>()) return hero->hero;
  if (auto npc = model.to<NpcConstructer>()) return npc->npc;
  return {};
}

/// Whether another screen or dialog lies before the middle of a picture. What stands beside it covers
/// nothing, nor does a mask that only keeps taps away.
bool isCovered(const Graphic& picture, const Node& screen) {
  constexpr float waiting = 0.1f;  // how dark it is then
  // The first hit on a widget with an alpha above 0.1 decides: if it lies within the screen,
  // nothing covers the picture. Fainter widgets are passed over.
  for (const Hit& hit : hitsAt(Canvas::toScreen(picture.node().position(), picture.rect())))
    if (hit.widget && hit.node->component<Graphic>()->alpha() > waiting) return !hit.node->isBelow(screen);
  return false;
}

List<NotifyId> newsOf(bool isHero) {
  using namespace GameNotifyIds;
  if (isHero) return {S2C_HERO_UPDATE, S2C_EQUIP_UPDATE_UPGRADE, S2C_EQUIP_UPDATE_ENHANCE};
  return {S2C_EQUIP_UPDATE};
}

}  // namespace

// Heroes and NPCs announce changes with different messages, so the panel must be told which kind
// to listen for.
void HeroModelPanel::SetPanelDiff(bool isHero) {
  for (NotifyId id : newsOf(isHero))
    NotifyCenter::Instance()->Receive(id, {this, &HeroModelPanel::OnHeroDataChange});
}

void HeroModelPanel::OnInitialize() {
  heroModel = mvc->Find<HeroModel>();
  npcModel = mvc->Find<NPCModel>();
  slots = MakeSlots(*this, MainPanel->GetDependency(HeroEquipSlot::LayoutPath));
  for (auto& slot : slots) slot->OnSelect = {this, &HeroModelPanel::_OnEquipSlotSelected};
  OnTap(ButtonNextHero, {this, &HeroModelPanel::ShowNext});
  OnTap(ButtonPrevHero, {this, &HeroModelPanel::ShowPrev});
  OnTap(BtnRestore, {this, &HeroModelPanel::RestoreEquip});
  OnTap(BtnChangeName, {this, [this] { OnChangeHeroName(LabelHeroName->text()); }});
  OnTap(BtnAddExp, {this, [this] { OnExpPanelShow(); }});
  HelmentStateToggle->OnChange = {this, &HeroModelPanel::ChangeHelmentState};
}

void HeroModelPanel::OnClose() {
  // Both lists are unsubscribed, since the panel does not remember which one SetPanelDiff took.
  for (bool isHero : {true, false})
    for (NotifyId id : newsOf(isHero))
      NotifyCenter::Instance()->Delete(id, {this, &HeroModelPanel::OnHeroDataChange});
  if (showcaseSpace) destroy(showcaseSpace);
  ResetAnmation();
}

// Whom it shows

void HeroModelPanel::InitHeroData(int index) {
  // Ids are kept instead of records, so that recordAt finds the present record, or null for
  // someone who has since gone. Heroes come first and NPCs after them, which settles the indices.
  people_ = heroModel->FindAllHero().map([](auto& hero) { return hero->id; });
  for (auto& npc : npcModel->FindAllNPC()) people_.add(npc->id);
  totalCount = people_.size();
  // The old models follow the old numbering, so they are destroyed before the list is laid out
  // anew.
  for (auto& model : showModelMakers)
    if (model) model->Destroy();
  showModelMakers = List<Ref<GameCharacter>>::filled(totalCount);
  currShowIndex = showModelMakers.hasIndex(index) ? index : 0;
}

Task<> HeroModelPanel::InitHeroModel(int index) {
  InitHeroData(index);
  // Texts, arrows and slots need no stage, so they are filled before the wait.
  introduce();
  auto picture = ModelShowcase::On(AvatarShowcase);
  picture->decoration = "d102_P";
  co_await picture->OpenStage();
  showcaseSpace = picture->stage();
  showcase = picture->place();
  // Goes by currShowIndex, as the player may have stepped on while the stage opened. The shift
  // cancels the model's own offset: at index 3 the parent stands at 3 * OFFSET and the model at -3
  // * OFFSET, which puts it in the middle.
  showcase->setLocalPosition({OFFSET * float(currShowIndex), 0, 0});
  co_await InitTask(currShowIndex);
}

Task<> HeroModelPanel::InitTask(int index) {
  // The visible model comes first, then its neighbours, so that the next step is likely to find a
  // model ready. Indices off either end are refused in CreateShowcaseHero.
  for (int near : {index, index - 1, index + 1}) {
    co_await CreateShowcaseHero(near);
    if (currShowIndex != index) co_return;  // the player has gone on
    if (auto model = currShowConstructor())
      AvatarShowcase->node().componentOrAdd<HeroRotate>()->SetControlHero(&model->node());
  }
}

Task<> HeroModelPanel::ChangeHeroTask(int index) {
  if (!showModelMakers.hasIndex(index)) co_return;
  currShowIndex = index;
  introduce();
  if (!showcase) co_return;  // whoever is shown when the stage has come is built then
  moveTo(showcase, Axis::X, OFFSET * float(index), MOVE_DUR, Place::Local);
  // Brings a model that was built earlier up to date. Where there is none yet this does nothing,
  // and InitTask builds it.
  RefreshModel();
  co_await InitTask(index);
}

/// All that needs no model.
void HeroModelPanel::introduce() {
  RefreshArrow();
  auto hero = GetCurrShowHeroData();
  if (!hero) return;
  InitChangeHeroHelmetState(hero);
  OnHeroDataModify(false);
  HeroChange(hero->bIsHero ? CharacterType::HERO : CharacterType::NPC, hero->id);
}

// Looks the record up by id in the model for its kind. An open crafting view follows to the hero's
// first piece, or gets null when he has no slots.
void HeroModelPanel::HeroChange(CharacterType type, const std::string& id) {
  auto hero = type == CharacterType::HERO ? heroModel->FindHero(id) : Ref<DAOHero>(npcModel->FindNPC(id));
  if (!hero) return;
  OnHeroChange(hero);
  if (auto crafting = viewManager()->FindView<IEquipPanel>())
    crafting->HeroChange(hero->equipments.empty() ? nullptr : hero->equipments.first());
}

void HeroModelPanel::RefreshArrow() {
  ButtonPrevHero->node().setActive(currShowIndex > 0);
  ButtonNextHero->node().setActive(currShowIndex + 1 < totalCount);
}

Ref<DAOHero> HeroModelPanel::recordAt(int index) const {
  return people_.hasIndex(index) ? heroModel->FindHeroOrNpc(people_[index]) : nullptr;
}

// Changes of the hero

void HeroModelPanel::OnHeroDataModify(bool updateModel) {
  if (updateModel) RefreshModel();
  UpdateHeroSimpleInfo();
  UpdateHeroEquipSlot();
}

// The message carries a hero or a piece of equipment, and either leads to the id of the hero
// concerned. The one on show is refreshed in full; for others just an existing model is rebuilt,
// as their texts are filled when they come up.
void HeroModelPanel::OnHeroDataChange(NotifyArg& arg) {
  std::string changed;
  if (auto hero = arg.Params.to<Ref<DAOHero>>()) changed = hero->id;
  if (auto equipment = arg.Params.to<Ref<DAOEquipment>>()) changed = equipment->ownerHero;
  for (int i = 0; i < totalCount; ++i) {
    auto hero = recordAt(i);
    if (!hero || hero->id != changed) continue;
    if (i == currShowIndex) {
      OnHeroDataModify(true);
      PlayChangeEffect();
    } else {
      StartTask(UpdateHeroEquipment(i));
    }
  }
}

/// Sparks fly before all widgets, also before a screen or a dialog that covers him.
void HeroModelPanel::PlayChangeEffect() {
  if (isCovered(*AvatarShowcase, MainPanel->node())) return;
  CommonEffectMgr::Instance()->Play("Effect/ui_equip_set_03", Ref<Node>(&AvatarShowcase->node()), Vec3(0));
}

// Texts and slots

void HeroModelPanel::UpdateHeroSimpleInfo() {
  auto hero = GetCurrShowHeroData();
  if (!hero) return;
  ShowWeaponSign(ImageJob, hero->jobCategory);
  SetLevel(*LabelHeroLevel, hero->level);
  ShowHeroName(LabelHeroName, *hero);
  JobDesc->setText(hero->bIsHero ? hero->GetTag() : "");
  ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(*hero));
  ImgOccLevel->ChangeClipByIndex(hero->GetWeaponProficiency(int(hero->jobCategory))->occLevel);
  // NPCs get no proficiency badge, no change of name and no helmet choice. The widgets are shared,
  // so they must be switched back on for a hero.
  ImgOccLevel->node().setActive(hero->bIsHero);
  BtnChangeName->setActive(hero->bIsHero);
  HelmentStateToggle->node().setActive(hero->bIsHero);
}

bool HeroModelPanel::isFashion() const { return MainPanel->TabIndex() == HeroPanel::TabType::Fashion; }

void HeroModelPanel::UpdateHeroEquipSlot() {
  auto hero = GetCurrShowHeroData();
  if (!hero) return;
  auto& worn = isFashion() ? hero->fashions : hero->equipments;
  for (auto& slot : slots) slot->Equipment(worn.hasIndex(slot->Position) ? worn[slot->Position] : nullptr);
  // Slots below HEAD take no part. Sets 4, 4, 4, 4 light the effect, while 4, 4, 0, 4 do not,
  // because 0 stands for no set.
  auto sets = slots.slice(firstArmour).map(setOf);
  isShowSetEffect = sets.all([&](int set) { return set > 0 && set == sets.first(); });
  SetEquipGroupEffect(isShowSetEffect);
}

void HeroModelPanel::SetEquipGroupEffect(bool show) {
  for (auto& slot : slots.slice(firstArmour)) slot->SetEffect(show);
}

// Lights the pieces of one group, whatever their level; a full set stays lit for any group. The
// result tells whether some slot belongs to the group.
bool HeroModelPanel::SetCurrentEquipGroupEffect(int groupId) {
  bool found = false;
  for (auto& slot : slots.slice(firstArmour)) {
    auto row = slot->Equipment() ? slot->Equipment()->Config() : nullptr;
    bool belongs = row && groupId > 0 && row->equipGroup == groupId;
    slot->SetEffect(belongs || isShowSetEffect);
    found |= belongs;
  }
  return found;
}

void HeroModelPanel::RereshEquipRise(FuncPanelType panelType) {
  for (auto& slot : slots) slot->RefreshEquipRise(panelType);
}

// Models

Ref<GameCharacter> HeroModelPanel::modelAt(int index) const {
  return showModelMakers.hasIndex(index) ? showModelMakers[index] : nullptr;
}

Task<> HeroModelPanel::CreateShowcaseHero(int index) {
  auto hero = recordAt(index);
  if (!hero || !showModelMakers.hasIndex(index) || showModelMakers[index]) co_return;
  // Stored before the wait in build, so that a second run for the same index finds the place taken
  // and does not make another model.
  showModelMakers[index] = makeModel(hero, showcase.get());
  showModelMakers[index]->node().setLocalPosition({-OFFSET * float(index), 0, 0});
  co_await build(index);
}

void HeroModelPanel::RefreshModel() { StartTask(UpdateHeroEquipment(currShowIndex)); }

// Copies the present record over the model's own, which also ends a preview, and builds the model
// again. Without a model it does nothing.
Task<> HeroModelPanel::UpdateHeroEquipment(int index) {
  auto hero = recordAt(index);
  if (!hero || !modelAt(index)) co_return;
  SetMakerData(modelAt(index), *hero);
  co_await build(index);
}

// The maker must be a hero or NPC model, since recordOf has no record to give for anything else.
void HeroModelPanel::SetMakerData(const Ref<GameCharacter>& maker, const DAOHero& hero) {
  hero.CopyTo(*recordOf(maker));
}

Task<> HeroModelPanel::build(int index) {
  auto model = modelAt(index);
  co_await model->ConstructAsync();
  // InitHeroData may destroy the models during the wait, hence the second look.
  if (!model) co_return;
  model->SetLayer(GameConstants::LAYER_MODEL());
  // Compared after the wait, so a model that the player has left meanwhile gets the standby
  // animation.
  if (index == currShowIndex)
    OnPlayAnimation();
  else
    model->PlayAnimation(standby);
}

void HeroModelPanel::OnPlayAnimation() {
  auto model = currShowConstructor();
  if (!model) return;
  model->PlayAnimation(currShowAnimation);
  // The special animation stays set for this time, so that another rebuild within it plays the
  // animation again and does not fall back to standby.
  if (currShowAnimation != standby)
    LumoTimer::SetTimeout(animationHolds, {this, &HeroModelPanel::ResetAnmation});
}

void HeroModelPanel::ResetAnmation() { currShowAnimation = standby; }

void HeroModelPanel::InitChangeHeroHelmetState(const Ref<DAOHero>& hero) {
  if (hero) HelmentStateToggle->Checked(HeroAssetAddress::GetHeroHideHelmet(hero), false);
}

void HeroModelPanel::ChangeHelmentState(UIToggle&, bool isOpen) {
  // The choice is stored first, because the model goes by it when it is rebuilt.
  HeroAssetAddress::SetHeroHideHelmet(GetCurrShowHeroData(), isOpen);
  RefreshModel();
}

// Previews

void HeroModelPanel::ChangeOneEquip(const Ref<DAOEquipment>& equipment) {
  // Works on the model's copy, so slots and account stay as they are. Nothing happens without a
  // model, a table row or a place for the piece.
  auto record = recordOf(currShowConstructor());
  auto row = equipment ? equipment->Config() : nullptr;
  if (!record || !row || !record->equipments.hasIndex(row->GetEquipPosition())) return;
  record->equipments[row->GetEquipPosition()] = equipment;
  StartTask(build(currShowIndex));
}

void HeroModelPanel::ChangeOneEquip(int configId) {
  if (!GameConfigMgr::Instance()->FindEquipment(configId)) return;
  // A bare record with the table id at level 1 is enough for a preview of a piece that the player
  // need not own.
  auto equipment = make<DAOEquipment>();
  equipment->configId = configId;
  equipment->enhanceLevel = 1;
  ChangeOneEquip(equipment);
}

void HeroModelPanel::RestoreEquip() {
  // The real record is copied back over the preview. The slot effects then return to the state
  // that UpdateHeroEquipSlot last found.
  RefreshModel();
  SetEquipGroupEffect(isShowSetEffect);
  OnRestore();
}

// The selected slot

void HeroModelPanel::_OnEquipSlotSelected(HeroEquipSlot& slot) {
  // With the crafting view open the slot is marked and the choice passed on to that view;
  // otherwise OnEquipSlotSelected decides what a tap does.
  auto crafting = viewManager()->FindView<IEquipPanel>();
  if (!crafting) return OnEquipSlotSelected(slot);
  SelectSlotOnlyUI(slot);
  crafting->OnEquipSlotSelected(slot);
}

void HeroModelPanel::SelectSlotOnlyUI(HeroEquipSlot& slot) {
  CancelSlotSelect();
  SelectSlot = &slot;
  slot.Selected(true);
}

void HeroModelPanel::CancelSlotSelect() {
  // SelectSlot is emptied before the slot is told, so whatever Selected sets off already finds
  // nothing selected.
  if (auto slot = std::exchange(SelectSlot, nullptr)) slot->Selected(false);
}

// An existing choice wins: the index counts only while no slot is selected.
void HeroModelPanel::CheckSlotSelect(int index) {
  if (!SelectSlot && slots.hasIndex(index)) SelectSlotOnlyUI(*slots[index]);
}

void HeroModelPanel::CheckSlotSelect(bool needSelect) {
  if (needSelect)
    CheckSlotSelect(int(EquipSlotEnum::WEAPON));
  else
    CancelSlotSelect();
}

void HeroModelPanel::CheckSlotSelectConfirm() {
  // The old choice has to go first, or CheckSlotSelect would keep it instead of taking the weapon
  // slot. If all slots are empty, nothing stays selected.
  CancelSlotSelect();
  CheckSlotSelect(slots.any([](const Ref<HeroEquipSlot>& slot) { return bool(slot->Equipment()); }));
}

// Gives what was last put into the slot, so it is a fashion piece if the slots were filled on the
// fashion tab.
Ref<DAOEquipment> HeroModelPanel::GetEquipByPos(int index) const {
  return slots.hasIndex(index) ? slots[index]->Equipment() : nullptr;
}

void HeroModelPanel::PlayUpgradeEffect() {
  if (SelectSlot) CommonEffectMgr::Instance()->Play("Effect/ui_upgrade_08", SelectSlot->root(), Vec3(0));
}

}  // namespace Kiv::UI
