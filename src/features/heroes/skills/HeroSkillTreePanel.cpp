/*
 * Lays out a hero's skill tree on nodes that the layout names by row and column. RefreshView
 * creates the cells and has to run before ResetTree, which only fills those that exist. ResetTree
 * first hides what the last hero left, then fills a row for each of three jobs and the cell of the
 * unique skill. Indexes count from 0 while the node names count from 1, so each lookup adds 1.
 */
#include "features/heroes/skills/HeroSkillTreePanel.h"

#include "config/GameConfigMgr.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int uniqueRow = 3;
constexpr Color lineColorNormal(1), lineColorGrey(92 / 255.f, 92 / 255.f, 92 / 255.f, 1);

void paint(const Ref<Node>& line, bool unlocked) {
  // A line that the layout does not have is passed over.
  if (!line) return;
  line->setActive(true);
  line->component<Image>()->setColor(unlocked ? lineColorNormal : lineColorGrey);
}

}  // namespace

void HeroSkillTreePanel::RefreshView() {
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      auto place = node().child(format("treeNode{0}_{1}", row + 1, column + 1));
      // A row may have fewer than four places: the first missing node ends this row only, and the
      // next row goes on.
      if (!place) break;
      auto& cell = skillItemList[row][column];
      // A cell made by an earlier refresh is kept, with its handlers.
      if (cell) continue;
      cell = InstantiateViewComponent<HeroSkillItem>(GetDependency(CellLayout), place);
      cell->OnSkillClick = {this, &HeroSkillTreePanel::OnSkillTreeItemClick};
      cell->OnDragEnd = {this, &HeroSkillTreePanel::OnDragEnd};
    }
}

/// A cell that this hero's skills do not reach is hidden, with its line: it would offer another hero's skill.
void HeroSkillTreePanel::ResetTree(const DAOHero& heroData) {
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      if (auto& cell = skillItemList[row][column]) cell->SetActive(false);
      if (auto line = skillLine(row, column); line && row != uniqueRow) line->setActive(false);
    }
  // The three jobs have to follow each other in HeroJob: with a default job of 4 the rows would
  // show 4, 5 and 6.
  int first = int(HeroModel::GetDefaultJob(heroData.jobCategory));
  for (int row = 0; row < uniqueRow; ++row) showJob(row, HeroJob(first + row), heroData);
  showUnique(heroData);
}

void HeroSkillTreePanel::showJob(int row, HeroJob job, const DAOHero& hero) {
  auto button = node().child(format("jobSubTypeBtn{0}", row + 1));
  button->child("Text")->component<Text>()->setText(format("UI_OCCUPATION_NAME_{0}", int(job)));
  button->component<UIImageClip>()->ChangeClipByIndex(job == hero.job ? 1 : 0);
  OnTap(button, {this, [this, job] { OnJobClick(job); }});
  bool isOpen = mvc->Find<HeroModel>()->CheckJobUnlock(job, hero);
  SetTreeLineJobColor(row, isOpen);

  auto group = GameConfigMgr::Instance()->FindOccupationType(int(job), int(AbilitySkillType::AbilitySkill));
  if (!group) return;
  // Moves on only when a skill is shown, so one without a configuration row leaves no gap. A skill
  // beyond the last cell ends the row, and the rest stays hidden.
  int column = 0;
  for (auto& item : group->items) {
    auto skill = GameConfigMgr::Instance()->FindNewSkillData(item->abilityVal1);
    if (!skill) {
      logError("获取不到技能配置表数据!");
      continue;
    }
    auto cell = column < columns ? skillItemList[row][column] : nullptr;
    if (!cell) return logError("技能数目和UI数目无法正确对应!");
    showCell(*cell, item, hero, job, HeroModel::SkillFacadeEnlarge(*skill));
    SetTreeLineSkillColor(row, column++, isOpen, !cell->IsLocked);
  }
}

void HeroSkillTreePanel::OnJobClick(HeroJob job) { Ask::Tell(format("UI_OCCUPATION_DESC_{0}", int(job))); }

void HeroSkillTreePanel::showUnique(const DAOHero& hero) {
  HeroJob job = HeroModel::GetDefaultJob(hero.jobCategory);
  auto group = GameConfigMgr::Instance()->FindOccupationType(int(job), int(AbilitySkillType::Unique));
  auto cell = skillItemList[uniqueRow][0];
  if (!cell || !group || group->items.empty()) return;
  showCell(*cell, group->items.first(), hero, job, true);
  // linetype4 follows the unique skill's lock; linetype5 is grey in either case.
  SetTreeLineJobColor(uniqueRow, !cell->IsLocked);
  SetTreeLineJobColor(uniqueRow + 1, false);
}

void HeroSkillTreePanel::showCell(
    HeroSkillItem& cell, const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job, bool isLarge) {
  // Without an open HeroSkillShowPanel no skill counts as equipped.
  auto screen = viewManager()->FindView<HeroSkillShowPanel>();
  cell.SetActive(true);
  cell.SetData(item, hero, job, screen && screen->CheckSkillEquiped(item->abilityVal1));
  // Set for small skills too, since a reused cell would otherwise keep the size from the last
  // hero.
  cell.node().setLocalScale(Vec3(isLarge ? 1.2f : 1));
}

Ref<Node> HeroSkillTreePanel::skillLine(int row, int column) const {
  return node().child(format("treeLinePanel/line{0}_{1}", row + 1, column + 1));
}

void HeroSkillTreePanel::SetTreeLineJobColor(int index, bool unlocked) {
  paint(node().child(format("treeLinePanel/linetype{0}", index + 1)), unlocked);
}

void HeroSkillTreePanel::SetTreeLineSkillColor(
    int jobindex, int skillIndex, bool bJobUnlock, bool skillUnlock) {
  // An unlocked skill in a closed job still gets a grey line.
  paint(skillLine(jobindex, skillIndex), bJobUnlock && skillUnlock);
}

void HeroSkillTreePanel::NotYetOpen() { Ask::Tell("UI_TEXT_COMINGSOON"); }

}  // namespace Kiv::UI
