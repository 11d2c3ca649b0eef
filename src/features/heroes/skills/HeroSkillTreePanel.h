#pragma once
#include "features/heroes/shared/SkillCells.h"

namespace Kiv::UI {

/// The skills that a hero's category can learn: a row for each of its three jobs, and one for the unique
/// skill that all of them share.
class HeroSkillTreePanel : public UI::Template::UIHeroSkillTreePanel {
 public:
  static constexpr const char* CellLayout = "UI/Hero/HeroSkillItem";

  Action<HeroSkillItem&, bool> OnSkillClick;
  Action<HeroSkillItem&, Vec3> OnSkillTreeItemDragEnd;

  /// Makes the cells that are missing.
  void RefreshView() override;
  void ResetTree(const DAOHero& heroData);
  void OnSkillTreeItemClick(HeroSkillItem& item, bool unlocked) { OnSkillClick(item, unlocked); }
  void OnDragEnd(HeroSkillItem& item, Vec3 pos) { OnSkillTreeItemDragEnd(item, pos); }
  // Rows and columns count from 0.
  void SetTreeLineJobColor(int index, bool unlocked);
  void SetTreeLineSkillColor(int jobindex, int skillIndex, bool bJobUnlock, bool skillUnlock);

  // For scripts
  /// For controls of a layout that have nothing behind them.
  void NotYetOpen();

 private:
  static constexpr int rows = 4, columns = 4;

  void showJob(int row, HeroJob job, const DAOHero& hero);
  void OnJobClick(HeroJob job);
  void showUnique(const DAOHero& hero);
  void showCell(HeroSkillItem& cell, const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job,
                bool isLarge);
  Ref<Node> skillLine(int row, int column) const;

  Ref<HeroSkillItem> skillItemList[rows][columns];
};

}  // namespace Kiv::UI
