#include "features/heroes/shared/HeroSkillShowPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

enum ChangeType { PutOn = 1, TakeOff = 2 };
constexpr AttributeName showAttribute[] = {
    AttributeName::Hp,    AttributeName::Atk,  AttributeName::Armor,   AttributeName::Accuracy,
    AttributeName::Speed, AttributeName::Crit, AttributeName::CritMult};

bool isEnlarged(int skillId) {
  auto row = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  return row && HeroModel::SkillFacadeEnlarge(*row);
}

bool holds(const Ref<ArmoryEquipSkillItem>& slot, int skillId) {
  return slot->SkillData() && slot->SkillData()->id == skillId;
}

}  // namespace

void HeroSkillShowPanel::OnInitialize() {
  OnTap(closeBtn, {this, &HeroSkillShowPanel::OnCloseBtnClick});
  for (int i = 0; i < skillSlots; ++i) {
    auto slot = InstantiateViewComponent<ArmoryEquipSkillItem>(
        GetDependency("UI/Hero/ArmoryEquipSkillItem"), heroSkillPanel);
    slot->Index = i + 1;
    slot->AllowDrag = i >= firstFree;
    slot->OnSkillClick = {this, [this](ArmoryEquipSkillItem& item) { OnSkillItemClick(item); }};
    slot->OnDragEnd = {this, [this](ArmoryEquipSkillItem& item, Vec3 pos) { OnItemDragEnd(item, pos); }};
    armoryEquipItems.add(slot);
  }
  auto tree = skillTreePanel = InstantiateViewComponent<HeroSkillTreePanel>(
      GetDependency("UI/Hero/HeroSkillTreePanel"), SkillTreeNode);
  tree->AddDependency(HeroSkillTreePanel::CellLayout, GetDependency(HeroSkillTreePanel::CellLayout));
  tree->OnSkillClick = {this, [this](HeroSkillItem& item, bool isOpen) { OnSkillItemClick(item, isOpen); }};
  tree->OnSkillTreeItemDragEnd = {this, [this](HeroSkillItem& item, Vec3 pos) { OnItemDragEnd(item, pos); }};
  tree->Refresh();
}

void HeroSkillShowPanel::RefreshView() {
  heroes_.Fill(*this, Content, {this, &HeroSkillShowPanel::SelectHeroCall});
  auto wanted = shown();
  SelectHeroCall(wanted ? mvc->Find<HeroModel>()->FindHeroIndex(wanted->id) : 0);
}

void HeroSkillShowPanel::OnShown() {
  constexpr int inPanelTrigger = 8;
  auto panel = int(FuncPanelType::HERO_PANEL_SKILL);
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, panel);
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, inPanelTrigger, panel,
      deployType == DeployType::PVE_POS ? 1 : 2);
}

/// A guide that waits for a skill to be dragged would wait in vain.
void HeroSkillShowPanel::OnClose() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, NewbieGuideScriptType::SKILL_DRAG);
}

// The selected hero

Ref<DAOHero> HeroSkillShowPanel::selectedHero() const {
  return mvc->Find<HeroModel>()->FindHeroByIndex(currSelectHeroIndex);
}

List<Ref<DAOSkill>> HeroSkillShowPanel::heroSkillData() const {
  auto hero = selectedHero();
  if (hero && deployType == DeployType::PVE_POS) return hero->skills;
  if (hero && deployType == DeployType::PVP_POS_TYPE_ATTACK) return hero->pvpAttackSkills;
  if (hero && deployType == DeployType::PVP_POS_TYPE_GUARD) return hero->pvpGuardSkills;
  return {};
}

bool HeroSkillShowPanel::CheckSkillEquiped(int skill) const {
  return heroSkillData().any([&](const Ref<DAOSkill>& each) { return each->id == skill; });
}

Ref<DAOSkill> HeroSkillShowPanel::GetSkillByPos(const List<Ref<DAOSkill>>& skills, int position) {
  return skills.find([&](const Ref<DAOSkill>& skill) { return skill->equipPos == position; });
}

void HeroSkillShowPanel::SelectHeroCall(int index) {
  auto hero = heroes_.Select(index, *this, heroIconSelectEffect);
  if (!hero) return;
  if (skillInfoPanel && index != currSelectHeroIndex) skillInfoPanel->OnCloseBtnClick();  // it was another's
  currSelectHeroIndex = index;
  ImgOccLevel->ChangeClipByIndex(hero->GetWeaponProficiency(int(hero->jobCategory))->occLevel);
  UpdateEquipSkillItem();
  skillTreePanel->ResetTree(*hero);
  ShowAttr(hero);
}

void HeroSkillShowPanel::UpdateEquipSkillItem() {
  auto skills = heroSkillData();
  for (auto& slot : armoryEquipItems) slot->SkillData(GetSkillByPos(skills, slot->Index));
}

/// Each value without what talents add, and that beside it.
void HeroSkillShowPanel::ShowAttr(const Ref<DAOHero>& heroData) {
  auto info = make<Kiv::Model::Domain::HeroInfo>(heroData);
  int number = 0;
  for (AttributeName attribute : showAttribute) {
    auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute));
    auto place = heroAttributePanel->child(format("attr{0}", ++number));
    auto label = [&](const char* name) { return place->child(name)->component<Text>(); };
    auto talents = float(info->GetSkillTalentAttrsValue(attribute));
    place->child("AttrImg")->component<UIImageClip>()->ChangeClipByIndex(row->rank - 1);
    label("AttrName")->setText(row->nickName);
    float value = float(info->GetFinalAttrValue(attribute)) - talents;
    label("AttrValue")->setText(ConfigExtentions::ToNumString(row, value));
    label("AttrValueUp")->setText("+ " + ConfigExtentions::ToNumString(row, talents));
  }
}

// Looking at a skill

void HeroSkillShowPanel::OnSkillItemClick(HeroSkillItem& item, bool bLock) {
  if (item.configAbilityItem) ShowSkillInfoPanel(item.configAbilityItem->abilityVal1, true, item.Job, bLock);
}

void HeroSkillShowPanel::ShowSkillInfoPanel(
    int skillId, bool bShowEquip, HeroJob selectJob, bool bEquipEnable) {
  if (!skillInfoPanel) {
    skillInfoPanel =
        InstantiateViewComponent<HeroSkillInfoPanel>(GetDependency("UI/Hero/HeroSkillInfoPanel"), root());
    for (const char* layout : HeroSkillInfoPanel::CellLayouts)
      skillInfoPanel->AddDependency(layout, GetDependency(layout));
    skillInfoPanel->skillInfoPanelClose = {this, &HeroSkillShowPanel::OnSkillInfoPanelClose};
    skillInfoPanel->skillInfoPanelEquip = {this, &HeroSkillShowPanel::OnSkillInfoPanelEquip};
  }
  skillInfoPanel->ResetSkillInfo(skillId, selectedHero(), bShowEquip, selectJob, bEquipEnable);
  if (deployType != DeployType::PVE_POS) skillInfoPanel->HideApplyButton();
  if (!bShowEquip) return;
  SetEquipSkillSelected(firstFree);
  OnSelectEquipSkill(skillId);
}

void HeroSkillShowPanel::OnSkillInfoPanelClose() {
  skillInfoPanel = nullptr;
  SetEquipSkillSelected(-1);
}

void HeroSkillShowPanel::ResetSkillInfoPanel() {
  if (auto hero = selectedHero()) ShowAttr(hero);
  if (skillInfoPanel) skillInfoPanel->ResetSkillTalentTree();
}

void HeroSkillShowPanel::RefreshPrice() {
  if (skillInfoPanel) skillInfoPanel->RefreshPrice();
}

void HeroSkillShowPanel::OnSelectEquipSkill(int id) {
  auto slot = armoryEquipItems.find([&](const Ref<ArmoryEquipSkillItem>& each) { return holds(each, id); });
  if (slot) OnSkillItemClick(*slot);
}

void HeroSkillShowPanel::OnSkillItemClick(ArmoryEquipSkillItem& item) {
  int index = item.Index - 1;
  if (skillInfoPanel && index >= firstFree) SetEquipSkillSelected(index);
}

void HeroSkillShowPanel::SetEquipSkillSelected(int index) {
  for (int i = 0; i < armoryEquipItems.size(); ++i) armoryEquipItems[i]->SetSelected(i == index);
  if (armoryEquipItems.hasIndex(index)) currOpt = index;
}

// Changing the set

void HeroSkillShowPanel::OnSkillInfoPanelEquip(const Ref<ConfSkillLevel>& config) {
  SkillAssemblingMutex(selectedHero()->id, config->id, currOpt + 1, PutOn, jobOf(config->id), deployType);
}

void HeroSkillShowPanel::OnItemDragEnd(HeroSkillItem& item, Vec3 pos) {
  int slot = ItemDragInEquipJudge(pos), skillId = item.configAbilityItem->abilityVal1;
  if (slot < 0 || holds(armoryEquipItems[slot], skillId)) return;
  SkillAssemblingMutex(selectedHero()->id, skillId, slot + 1, PutOn, item.Job, deployType);
}

void HeroSkillShowPanel::OnItemDragEnd(ArmoryEquipSkillItem& item, Vec3 pos) {
  auto skill = item.SkillData();
  if (!skill) return;
  int slot = ItemDragInEquipJudge(pos);
  int position = slot < 0 ? skill->equipPos : slot + 1;
  SkillAssemblingMutex(
      selectedHero()->id, skill->id, position, slot < 0 ? TakeOff : PutOn, jobOf(skill->id), deployType);
}

int HeroSkillShowPanel::ItemDragInEquipJudge(Vec3 pos) const {
  for (int i = firstFree; i < armoryEquipItems.size(); ++i)
    if (Canvas::contains(Vec2(pos), Rect::of(armoryEquipItems[i]->node()))) return i;
  return -1;
}

/// A set has at most one enlarged skill: the other one leaves first.
void HeroSkillShowPanel::SkillAssemblingMutex(
    const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType posType) {
  if (type != TakeOff && isEnlarged(skillId))
    for (auto& other : heroSkillData())
      if (isEnlarged(other->id))
        OnChangeHeroSkill(heroId, other->id, other->equipPos, TakeOff, jobOf(other->id), posType);
  OnChangeHeroSkill(heroId, skillId, position, type, job, posType);
}

HeroJob HeroSkillShowPanel::jobOf(int skillId) const {
  return mvc->Find<HeroModel>()->GetHeroJobBySkillID(selectedHero()->jobCategory, skillId);
}

}  // namespace Kiv::UI
