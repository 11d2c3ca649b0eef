#include "features/heroes/shared/HeroSkillShowPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/ClassExtentions.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroSkillShowPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

enum ChangeType { PutOn = 1, TakeOff = 2 };
constexpr AttributeName shownAttributes[] = {
    AttributeName::Hp,    AttributeName::Atk,  AttributeName::Armor,   AttributeName::Accuracy,
    AttributeName::Speed, AttributeName::Crit, AttributeName::CritMult};

bool isEnlarged(int skillId) {
  auto row = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  return row && HeroModel::SkillFacadeEnlarge(*row);
}

}  // namespace

void HeroSkillShowPanel::OnInitialize() {
  ButtonExtentions::AddClick(
      closeBtn, {this, [this] { viewManager()->CloseView(Ref<HeroSkillShowPanel>(this)); }});
  for (int i = 0; i < 4; ++i) {
    auto slot = InstantiateViewComponent<ArmoryEquipSkillItem>(
        GetDependency("UI/Hero/ArmoryEquipSkillItem"), heroSkillPanel);
    slot->Index = i + 1;
    slot->AllowDrag(i >= firstFree);
    slot->OnDragEnd = {this, &HeroSkillShowPanel::droppedFromSlot};
    slot->OnSkillClick = {
        this, [this, i] {
          if (info_ && i >= firstFree) selectSlot(i);
        }};
    slots_.add(slot);
  }
  tree_ = InstantiateViewComponent<HeroSkillTreePanel>(
      GetDependency("UI/Hero/HeroSkillTreePanel"), SkillTreeNode);
  tree_->MakeCells(GetDependency("UI/Hero/HeroSkillItem"));
  tree_->OnSkillClick = {this, &HeroSkillShowPanel::openInfo};
  tree_->OnSkillTreeItemDragEnd = {this, &HeroSkillShowPanel::droppedFromTree};
}

/// A lesson that waits for a skill to be dragged would wait in vain.
void HeroSkillShowPanel::OnClose() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, NewbieGuideScriptType::SKILL_DRAG);
}

void HeroSkillShowPanel::OnShown() {
  constexpr int inPanelTrigger = 8;
  auto panel = int(FuncPanelType::HERO_PANEL_SKILL);
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, panel);
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, inPanelTrigger, panel,
      deployType == DeployType::PVE_POS ? 1 : 2);
}

void HeroSkillShowPanel::RefreshView() {
  showHeroIcons();
  auto wanted = Data().to<Ref<DAOHero>>();
  SelectHeroCall(wanted ? mvc->Find<HeroModel>()->FindHeroIndex(wanted->id) : std::max(heroIndex_, 0));
}

void HeroSkillShowPanel::showHeroIcons() {
  auto& heroes = mvc->Find<HeroModel>()->FindAllHero();
  for (int i = 0; i < heroes.size(); ++i) {
    if (i == icons_.size()) {
      icons_.add(InstantiateViewComponent<HeroIconItem>(GetDependency("UI/Hero/HeroIconItem"), Content));
      icons_[i]->Index = i;
      icons_[i]->OnIconClick = {this, &HeroSkillShowPanel::SelectHeroCall};
    }
    icons_[i]->SetData(heroes[i]);
    icons_[i]->Refresh();
  }
  for (auto& gone : icons_.slice(heroes.size())) gone->SetActive(false);
}

// The chosen hero

Ref<DAOHero> HeroSkillShowPanel::hero() const { return mvc->Find<HeroModel>()->FindHeroByIndex(heroIndex_); }

const List<Ref<DAOSkill>>& HeroSkillShowPanel::skills() const {
  static const List<Ref<DAOSkill>> none;
  auto chosen = hero();
  if (!chosen) return none;
  switch (deployType) {
    case DeployType::PVE_POS:
      return chosen->skills;
    case DeployType::PVP_POS_TYPE_ATTACK:
      return chosen->pvpAttackSkills;
    case DeployType::PVP_POS_TYPE_GUARD:
      return chosen->pvpGuardSkills;
    default:
      return none;
  }
}

bool HeroSkillShowPanel::CheckSkillEquiped(int skillId) const {
  return skills().any([&](const Ref<DAOSkill>& skill) { return skill->id == skillId; });
}

void HeroSkillShowPanel::SelectHeroCall(int index) {
  heroIndex_ = index;
  auto chosen = hero();
  if (!chosen) return;
  heroIconSelectEffect->setParent(icons_[index]->SelectObj.get(), Place::Local);
  heroIconSelectEffect->setLocalPosition(Vec3(0));
  if (auto ring = heroIconSelectEffect->child("image"))
    if (auto clip = ring->component<UIImageClip>()) clip->ChangeClipByIndex(int(chosen->jobCategory) - 1);
  showHead(*chosen);
  showSlots();
  tree_->ResetTree(*chosen, [this](int skill) { return CheckSkillEquiped(skill); });
  showAttributes(chosen);
}

void HeroSkillShowPanel::showHead(const DAOHero& hero) {
  ShowWeaponSign(ImgJob, hero.jobCategory);
  HeroName->setText(hero.name);
  SetLevel(*LabelHeroLevel, hero.level);
  JobDesc->setText(hero.GetTag());
  ImgOccLevel->ChangeClipByIndex(hero.GetWeaponProficiency(int(hero.jobCategory))->occLevel);
  ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(hero));
}

void HeroSkillShowPanel::showSlots() {
  for (auto& slot : slots_)
    slot->SkillData(skills().find([&](const Ref<DAOSkill>& skill) {
      return skill->equipPos == slot->Index;
    }));
}

/// Each value without what talents add, and that beside it.
void HeroSkillShowPanel::showAttributes(const Ref<DAOHero>& hero) {
  auto info = make<Kiv::Model::Domain::HeroInfo>(hero);
  for (int i = 0; i < int(std::size(shownAttributes)); ++i) {
    AttributeName attribute = shownAttributes[i];
    auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute));
    auto place = heroAttributePanel->child(format("attr{0}", i + 1));
    int talents = info->GetSkillTalentAttrsValue(attribute);
    place->child("AttrImg")->component<UIImageClip>()->ChangeClipByIndex(row->rank - 1);
    auto write = [&](const char* label, const std::string& text) {
      place->child(label)->component<Text>()->setText(text);
    };
    write("AttrName", row->nickName);
    write("AttrValue", ConfigExtentions::ToNumString(row, info->GetFinalAttrValue(attribute) - talents));
    write("AttrValueUp", talents ? "+ " + ConfigExtentions::ToNumString(row, talents) : "");
  }
}

// Looking at a skill

void HeroSkillShowPanel::openInfo(HeroSkillItem& item, bool isOpen) {
  if (!info_) {
    info_ = InstantiateViewComponent<HeroSkillInfoPanel>(GetDependency("UI/Hero/HeroSkillInfoPanel"), root());
    for (const char* part :
         {HeroOccRequireLevel::LayoutPath, CommonJudgeNumItem::LayoutPath, "UI/Hero/HeroSkillUpgradeItem"})
      info_->AddDependency(part, GetDependency(part));
    info_->OnClosed = {
        this, [this] {
          info_ = nullptr;
          selectSlot(-1);
        }};
    info_->OnEquip = {this, [this](int skill) { put(skill, slot_); }};
  }
  info_->ResetSkillInfo(item.SkillId(), hero(), item.Job(), isOpen, deployType == DeployType::PVE_POS);
  slot_ = firstFree;
  selectSlot(-1);
  OnSelectEquipSkill(item.SkillId());
}

void HeroSkillShowPanel::selectSlot(int slot) {
  for (int i = 0; i < slots_.size(); ++i) slots_[i]->SetSelected(i == slot);
  if (slot >= 0) slot_ = slot;
}

void HeroSkillShowPanel::OnSelectEquipSkill(int skillId) {
  int slot = slots_.indexWhere([&](const Ref<ArmoryEquipSkillItem>& each) {
    return each->SkillData() && each->SkillData()->id == skillId;
  });
  if (info_ && slot >= firstFree) selectSlot(slot);
}

void HeroSkillShowPanel::ResetSkillInfoPanel() {
  if (auto chosen = hero()) showAttributes(chosen);
  if (info_) info_->ResetSkillTalentTree();
}

// Changing the set

int HeroSkillShowPanel::slotAt(Vec2 screen) const {
  for (int i = firstFree; i < slots_.size(); ++i)
    if (Canvas::contains(screen, Rect::of(slots_[i]->node()))) return i;
  return -1;
}

void HeroSkillShowPanel::droppedFromTree(HeroSkillItem& item, Vec2 place) {
  int slot = slotAt(place);
  if (slot < 0) return;
  auto there = slots_[slot]->SkillData();
  if (!there || there->id != item.SkillId()) put(item.SkillId(), slot);
}

void HeroSkillShowPanel::droppedFromSlot(ArmoryEquipSkillItem& item, Vec2 place) {
  auto skill = item.SkillData();
  if (!skill) return;
  int slot = slotAt(place);
  if (slot < 0)
    takeOff(*skill);
  else if (slot != item.Index - 1)
    put(skill->id, slot);
}

/// A set has at most one enlarged skill: the other one leaves first.
void HeroSkillShowPanel::put(int skillId, int slot) {
  if (isEnlarged(skillId))
    for (auto& skill : List(skills()))
      if (isEnlarged(skill->id)) takeOff(*skill);
  change(skillId, slot + 1, PutOn);
}

void HeroSkillShowPanel::takeOff(const DAOSkill& skill) { change(skill.id, skill.equipPos, TakeOff); }

void HeroSkillShowPanel::change(int skillId, int position, int type) {
  auto chosen = hero();
  HeroJob job = mvc->Find<HeroModel>()->GetHeroJobBySkillID(chosen->jobCategory, skillId);
  OnChangeHeroSkill(chosen->id, skillId, position, type, job, deployType);
}

}  // namespace Kiv::UI
