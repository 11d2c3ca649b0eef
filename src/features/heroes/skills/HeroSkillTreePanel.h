#pragma once
#include "features/heroes/shared/SkillCells.h"

namespace Kiv::UI {

/// The skills that a hero's category can learn: a line for each of its three jobs, and one for the skill that
/// all of them share.
class HeroSkillTreePanel : public UI::Template::UIHeroSkillTreePanel {
 public:
  Action<HeroSkillItem&, bool> OnSkillClick;
  Action<HeroSkillItem&, Vec2> OnSkillTreeItemDragEnd;

  void MakeCells(const Ref<Object>& layout);
  /// `isEquiped` tells which skills the hero carries.
  void ResetTree(const DAOHero& hero, const std::function<bool(int skillId)>& isEquiped);

 private:
  static constexpr int lines = 4, columns = 4;

  void showJob(int line, HeroJob job, const DAOHero& hero, const std::function<bool(int)>& isEquiped);
  void showUnique(const DAOHero& hero, const std::function<bool(int)>& isEquiped);
  void show(int line, int column, const Ref<ConfigAbilityItem>& item, const DAOHero& hero, HeroJob job,
            bool isEquiped, bool isLarge);
  void color(const std::string& line, bool isOpen);

  Ref<HeroSkillItem> cells_[lines][columns];
};

}  // namespace Kiv::UI
