#pragma once
#include "features/heroes/JobBindings.h"
#include "features/heroes/shared/HeroCards.h"
#include "ui/widgets/CircleList.h"

namespace Kiv::UI {

/// Chooses one of the player's heroes and a weapon for him, on a ring of the six categories.
class HeroJobChoicePanel : public UI::View::UIHeroJobChoicePanel {
 public:
  /// A copy of the hero, dressed for his new category.
  Action<const Ref<DAOHero>&> onApplyShowJobSubType;

  void OnInitialize() override;
  void RefreshView() override;
  void SelectHeroCall(int index);
  void ResetHeroInfo(int category);
  void OnApplyChangeJob();

 private:
  HeroJobCategory frontCategory() const;
  void makeRing();
  void showHead(const DAOHero& hero);
  void showRing(const DAOHero& hero);
  void showJobInfo(int job);

  Ref<CircleListUI::CircleList> ring_;
  List<Ref<Node>> categories_;  // in the order of the ring
  List<Ref<HeroIconItem>> icons_;
  int heroIndex_ = 0;
};

/// The three jobs of a category, with what each asks for. Its data is the hero's copy.
class HeroJobChoiceSubTypePanel : public UI::View::UIHeroJobChoiceSubTypePanel {
 public:
  Action<> onChangeJobSuccessCall, onJobSubTypeClose;

  void OnInitialize() override;
  void RefreshView() override;
  void SetFrameSelect(int index);
  void OnConfirmClick();
  void OnCloseBtnClick();

 private:
  Ref<DAOHero> liveHero() const;
  void showJob(int index);
  void ChangeJobCallBack();

  Ref<DAOHero> shown_;
  HeroJob job_{};  // the framed one
};

}  // namespace Kiv::UI
