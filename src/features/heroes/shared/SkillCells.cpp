/*
 * Draws skills, attributes and talents as small cells and hands taps, presses and drags to whoever
 * owns the cell. The data mostly holds ids, so the cells look up the configuration row and give it
 * to ShowSkill, which also gets a null row for an empty slot. A skill has a normal and a square
 * form with parts of their own: handlers therefore go on both icons, and in slots and talents
 * isSquare() picks the selection frame.
 */
#include "features/heroes/shared/SkillCells.h"

#include "config/GameConfigMgr.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

Ref<ConfigNewSkillData> skillRow(int id) { return GameConfigMgr::Instance()->FindNewSkillData(id); }

}  // namespace

// In the tree

void HeroSkillItem::OnInitialize() {
  UIHeroSkillItem::OnInitialize();
  for (const Child<Image>* icon : {&Icon, &passiveIcon})
    OnTap(*icon, {this, &HeroSkillItem::OnSkillIconClick});
  Lock->node().setActive(true);
  Equiped->node().setActive(false);
  UnOpen->setActive(false);
  SetSelected(false);
}

// IsLocked is about the skill alone, while the lock picture, the mask and dragging also ask for an
// open job. With the skill's own condition met but the job closed, IsLocked and AllowDrag are both
// false: the cell looks locked, yet a tap reports it as unlocked.
void HeroSkillItem::SetData(
    const Ref<ConfigAbilityItem>& config, const DAOHero& hero, HeroJob job, bool equiped) {
  auto heroes = mvc->Find<HeroModel>();
  configAbilityItem = config;
  Job = job;
  IsEquiped = equiped;
  IsLocked = !heroes->CheckJobSkillUnlock(hero, job, *config);
  AllowDrag = !IsLocked && heroes->CheckJobUnlock(job, hero);
  ShowSkill(skillRow(config->abilityVal1));
  Equiped->node().setActive(equiped);
  Lock->node().setActive(!AllowDrag);
  SetSkillMaskActive(!AllowDrag);
}

void HeroSkillItem::SetSkillMaskActive(bool bActive) {
  SkillMask->setActive(bActive);
  passiveSkillMask->setActive(bActive);
}

void HeroSkillAttrItem::RefreshView() {
  auto item = shown();
  if (!item) return;
  TxtShow->setText(GameConfigMgr::Instance()->FindAttributeNickName(item->abilityVal1));
  // Measured after the new text is set. A text 60 wide gets 94 and a ground of 114; one 130 wide
  // gets 130 and 150.
  float width = std::max(TxtShow->preferredWidth(), MIN_WIDTH);
  TxtShow->rect().setWidth(width);
  Rect::of(ImgState->node()).setWidth(width + WIDTH_OFFSET);
}

void HeroSkillAttrItem::SetState(bool active) {
  ImgState->ChangeClipByIndex(active ? 1 : 0);
  TxtShow->setColor(active ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
}

// Equipped by a hero

void CommSkillItem::OnInitialize() {
  for (const Child<Image>* icon : {&Icon, &passiveIcon}) {
    auto touch = (*icon)->node().componentOrAdd<TouchPointer>();
    touch->OnClick = {this, &CommSkillItem::OnPressClick};
    touch->OnLongPressBegin = {this, &CommSkillItem::OnPressBegin};
    touch->OnLongPressUpdate = {this, &CommSkillItem::OnPressUpdate};
    touch->OnLongPressSuccess = {this, &CommSkillItem::OnLongPressSuccess};
    touch->OnLongPressEnd = {this, &CommSkillItem::OnPressEnd};
  }
  SetSelect(false);
  SetLock(false);
}

void CommSkillItem::RefreshView() {
  auto skill = shown();
  // An id without a row counts as an empty slot, just like no skill.
  auto row = skill ? skillRow(skill->id) : nullptr;
  Empty->node().setActive(!row);
  ShowSkill(row);
}

void CommSkillItem::SetLock(bool flag) {
  constexpr Color gray(80 / 255.f, 80 / 255.f, 80 / 255.f, 1);
  Lock->node().setActive(flag);
  Icon->setColor(flag ? gray : Color(1));
}

void CommSkillItem::OnPressBegin() {
  if (IsOpenLongPress) OnTouchPressBegin(*this);
}

void CommSkillItem::OnPressEnd() {
  if (IsOpenLongPress) OnTouchPressEnd(*this);
}

// The slots of a set

void ArmoryEquipSkillItem::OnInitialize() {
  UIArmoryEquipSkillItem::OnInitialize();
  for (const Child<Image>* picture : {&Icon, &passiveIcon, &Add})
    OnTap(*picture, {this, [this] { OnSkillClick(*this); }});
  SetSelected(false);
}

void ArmoryEquipSkillItem::SkillData(const Ref<DAOSkill>& value) {
  skill = value;
  newSkillData = skill ? skillRow(skill->id) : nullptr;
  Refresh();
}

void ArmoryEquipSkillItem::RefreshView() {
  Add->node().setActive(!newSkillData);
  ShowSkill(newSkillData);
  // No field holds the selection: the frame that is on tells it. ShowSkill has to come first, as
  // isSquare() then decides which of the two frames takes it over.
  SetSelected(Selected->node().active() || passiveSelected->node().active());  // in the new form
}

void ArmoryEquipSkillItem::SetSelected(bool selected) {
  Selected->node().setActive(selected && !isSquare());
  passiveSelected->node().setActive(selected && isSquare());
}

// skill and newSkillData stay as they were, so the next RefreshView brings the slot's own skill
// back.
void ArmoryEquipSkillItem::SetChangeJobShowSkill(const std::string& icon) {
  Add->node().setActive(false);
  SetPassiveNodeVisible(false);
  SetNormalNodeVisible(true);
  SetNormalIconImg("Icon/" + icon);
}

// Talents

void HeroSkillUpgradeItem::OnInitialize() {
  OnTap(root(), {this, &HeroSkillUpgradeItem::OnClick});
  SkillMask->setActive(false);
  passiveSkillMask->setActive(false);
}

void HeroSkillUpgradeItem::SetData(Value row) {
  // Taken before the row is moved on into the base class.
  conf = row.as<Ref<ConfigSkillUpgrade>>();
  UIHeroSkillUpgradeItem::SetData(std::move(row));
  bool isAttribute = conf->type == SkillUpgradeType::Attr;
  AttrImg->node().setActive(isAttribute);
  Icon->node().setActive(!isAttribute);
  if (isAttribute)
    showAttributeTalent();
  else
    showSkillTalent();
}

void HeroSkillUpgradeItem::showSkillTalent() {
  // For this type val1 is a skill's id; for an attribute talent it is the attribute's id, and val2
  // the amount.
  auto skill = skillRow(conf->val1);
  ShowSkill(skill);
  desc->setText(skill ? ToLang(skill->key_skill_name) + "+1" : "");
}

void HeroSkillUpgradeItem::showAttributeTalent() {
  SetPassiveNodeVisible(false);
  auto attribute = GameConfigMgr::Instance()->FindAttrName(conf->val1);
  if (!attribute) return;
  // Ranks count from 1 and clips from 0: rank 1 shows clip 0.
  AttrImg->ChangeClipByIndex(attribute->rank - 1);
  desc->setText(format("{0}+{1}", ToLang(attribute->nickName), conf->val2));
}

void HeroSkillUpgradeItem::SetItemGrey(bool grey) {
  for (Node* part : {normalSkill.get(), passiveSkill.get(), &AttrImg->node()}) showGray(*part, grey);
  desc->setColor(grey ? Color(1, 0, 0, 1) : Color(1));
}

void HeroSkillUpgradeItem::ShowClickFrame(bool show) {
  Selected->node().setActive(show && !isSquare());
  passiveSelected->node().setActive(show && isSquare());
}

}  // namespace Kiv::UI
