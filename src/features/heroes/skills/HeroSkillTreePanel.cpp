#include "features/heroes/skills/HeroSkillTreePanel.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::HeroSkillTreePanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int uniqueLine = 3;

}  // namespace

void HeroSkillTreePanel::MakeCells(const Ref<Object>& layout) {
  for (int line = 0; line < lines; ++line)
    for (int column = 0; column < columns; ++column) {
      auto place = node().child(format("treeNode{0}_{1}", line + 1, column + 1));
      if (!place) break;
      auto cell = InstantiateViewComponent<HeroSkillItem>(layout, place);
      cell->OnSkillClick = {this, [this](HeroSkillItem& item, bool isOpen) { OnSkillClick(item, isOpen); }};
      cell->OnDragEnd = {this, [this](HeroSkillItem& item, Vec2 end) { OnSkillTreeItemDragEnd(item, end); }};
      cells_[line][column] = cell;
    }
}

void HeroSkillTreePanel::ResetTree(const DAOHero& hero, const std::function<bool(int)>& isEquiped) {
  for (auto& line : cells_)
    for (auto& cell : line)
      if (cell) cell->SetActive(false);
  for (auto& line : node().child("treeLinePanel")->children()) line->setActive(false);
  int first = int(HeroModel::GetDefaultJob(hero.jobCategory));
  for (int line = 0; line < uniqueLine; ++line) showJob(line, HeroJob(first + line), hero, isEquiped);
  showUnique(hero, isEquiped);
}

void HeroSkillTreePanel::showJob(
    int line, HeroJob job, const DAOHero& hero, const std::function<bool(int)>& isEquiped) {
  auto button = node().child(format("jobSubTypeBtn{0}", line + 1));
  button->child("Text")->component<Text>()->setText(format("UI_OCCUPATION_NAME_{0}", int(job)));
  button->component<UIImageClip>()->ChangeClipByIndex(job == hero.job ? 1 : 0);

  auto heroes = mvc->Find<HeroModel>();
  bool isOpen = heroes->CheckJobUnlock(job, hero);
  color(format("linetype{0}", line + 1), isOpen);
  auto group = GameConfigMgr::Instance()->FindOccupationType(int(job), int(AbilitySkillType::AbilitySkill));
  if (!group) return;
  int column = 0;
  for (auto& item : group->items) {
    auto skill = GameConfigMgr::Instance()->FindNewSkillData(item->abilityVal1);
    if (!skill) {
      logError("获取不到技能配置表数据!");
      continue;
    }
    if (column == columns || !cells_[line][column]) return logError("技能数目和UI数目无法正确对应!");
    show(line, column, item, hero, job, isEquiped(skill->id), HeroModel::SkillFacadeEnlarge(*skill));
    color(format("line{0}_{1}", line + 1, column + 1), isOpen && heroes->CheckJobSkillUnlock(hero, *item));
    ++column;
  }
}

void HeroSkillTreePanel::showUnique(const DAOHero& hero, const std::function<bool(int)>& isEquiped) {
  HeroJob job = HeroModel::GetDefaultJob(hero.jobCategory);
  auto group = GameConfigMgr::Instance()->FindOccupationType(int(job), int(AbilitySkillType::Unique));
  if (!group || group->items.empty()) return;
  auto& item = group->items[0];
  show(uniqueLine, 0, item, hero, job, isEquiped(item->abilityVal1), true);
  color("linetype4", mvc->Find<HeroModel>()->CheckJobSkillUnlock(hero, *item));
  color("linetype5", false);
}

void HeroSkillTreePanel::show(
    int line, int column, const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job,
    bool isEquiped, bool isLarge) {
  auto& cell = cells_[line][column];
  if (!cell) return;
  cell->SetActive(true);
  cell->Show(item, hero, job, isEquiped);
  cell->node().setLocalScale(Vec3(isLarge ? 1.2f : 1));
}

void HeroSkillTreePanel::color(const std::string& line, bool isOpen) {
  constexpr float grey = 92 / 255.f;
  auto place = node().child("treeLinePanel/" + line);
  if (!place) return;
  place->setActive(true);
  place->component<Image>()->setColor(isOpen ? Color(1) : Color(grey, grey, grey, 1));
}

}  // namespace Kiv::UI
