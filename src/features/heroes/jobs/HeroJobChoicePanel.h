#pragma once
#include "features/heroes/HeroStrip.h"
#include "features/heroes/jobs/JobBindings.h"
#include "ui/widgets/CircleList.h"

namespace Kiv::UI {

/// Chooses one of the player's heroes and a weapon for him, on a wheel of the six categories. Its data may be
/// the hero to begin with.
class HeroJobChoicePanel : public Shows<Ref<DAOHero>, UI::View::UIHeroJobChoicePanel> {
 public:
  /// A copy of the hero, in the starting outfit of his new category.
  Action<const Ref<DAOHero>&> onApplyShowJobSubType;

  void OnInitialize() override;
  void RefreshView() override;
  void SelectHeroCall(int index);
  /// Tells about the category at this position of the wheel.
  void ResetHeroInfo(int newIndex);
  void ShowSubJobInfoPanel(HeroJob job);
  void HideSubJobInfoPanel() { jobInfoPanel->setActive(false); }
  void OnApplyChangeJob();

 private:
  void makeWheel();
  void showWheel(const DAOHero& hero);
  HeroJobCategory frontCategory() const { return typeList[CircleListInstance->GetCurrSelectIndex()]; }
  List<Ref<Image>> jobIcons() const { return {SkillImg1, SkillImg2, SkillImg3}; }
  void OnJobIconLongPress(const Ref<Node>& icon);

  Ref<CircleListUI::CircleList> CircleListInstance;
  // By the positions of the wheel, which lacks what the layout lacks
  List<HeroJobCategory> typeList;
  List<Ref<Node>> heroJobItemList;
  HeroStrip heroes_;
  int currSelectHeroIndex = 0;
};

}  // namespace Kiv::UI
