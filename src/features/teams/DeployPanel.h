#pragma once
#include "core/DeployType.h"
#include "features/teams/shared/DeploySlots.h"

namespace Kiv::UI {

/// Arranges a team on a stage of its own: heroes are dragged between their places and from the bench below.
/// It changes the team of its `util` and saves nothing.
class DeployPanel : public UI::View::UIDeployPanel {
 public:
  static constexpr int PAGE_HERO_COUNT = 4;  // of the bench

  Action<> OnBack, OnBattle;
  Ref<DeployUtil> util;

  int EntryCost() const { return cost; }
  void EntryCost(int value);
  void type(DeployType value);  ///< whose team it is
  /// The bench, with the team in its places.
  void ShowHeroes(const List<Ref<DAOHero>>& heroes);
  void ShowDeployCamera(bool flag);

  void OnInitialize() override;
  void OnDestroy() override;
  void OnBattleClick();
  void OnBackClick();
  void LeftArrowOnClick() { turnTo(CurrentPageIndex - 1); }
  void RightArrowOnClick() { turnTo(CurrentPageIndex + 1); }

 private:
  void InitHeroSlot();
  void showJoined();
  void OnHeroItemClick(DeployStorageItem& item);
  int pages() const { return (util->heros.size() + PAGE_HERO_COUNT - 1) / PAGE_HERO_COUNT; }
  void turnTo(int page);

  int cost = -1;
  DeployType _type{};
  Ref<Node> space;
  Cells<DeployStorageItem> bench_;
  int CurrentPageIndex = 0;
};

}  // namespace Kiv::UI
