#pragma once
#include "features/heroes/shared/SkillCells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// All about one skill of a hero: what it does, what it asks for, and its talents, which are bought here.
class HeroSkillInfoPanel : public UI::View::UIHeroSkillInfoPanel {
 public:
  Action<> OnClosed;
  Action<int> OnEquip;  ///< the skill

  void OnInitialize() override;
  /// `job` is the one that teaches the skill, NONE for a skill outside of the tree.
  void ResetSkillInfo(int skillId, const Ref<DAOHero>& hero, HeroJob job, bool mayEquip, bool mayEnhance);
  /// After a talent was bought.
  void ResetSkillTalentTree();

 private:
  void showRequirement();
  void showVideo(const ConfSkillLevel& skill);
  void showTexts();
  void buildTree();
  void drawLines(const ConfigSkillUpgrade& row);
  void chooseNext();
  void choose(const Ref<ConfigSkillUpgrade>& talent);
  bool showCosts(const ConfigSkillUpgrade& talent);
  void hideCosts();
  bool isBought(int level) const;
  void enhance();
  void closePanel();

  Ref<DAOHero> hero_;
  Ref<DAOSkill> skill_;  // none before the hero has learned it
  int skillId_ = 0;
  HeroJob job_{};
  bool mayEnhance_ = true;
  List<Ref<ConfigSkillUpgrade>> talents_;
  Map<int, Ref<HeroSkillUpgradeItem>> cells_;  // by the talent's number
  Ref<ConfigSkillUpgrade> chosen_;
  List<Ref<CommonJudgeNumItem>> costs_;
};

}  // namespace Kiv::UI
