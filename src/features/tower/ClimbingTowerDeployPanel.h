#pragma once
#include "features/teams/shared/DeploySlots.h"
#include "features/tower/TowerBindings.h"

namespace Kiv::UI {

/// A hero on the bench, with his health in the tower. One who is down cannot be dragged.
class ClimbingTowerDeployHeroItem
    : public Shows<Ref<DAOHero>, UI::View::UIClimbingTowerDeployHeroItem>,
      public IDeployStorageItem {
 public:
  Action<ClimbingTowerDeployHeroItem&> OnClick;
  float hpPercent = 1;

  Ref<DAOHero> hero() const override { return shown(); }
  void hero(const Ref<DAOHero>& value) override { SetData(value); }
  bool IsJoin() const override { return JoinImg->active(); }
  void IsJoin(bool value) override { JoinImg->setActive(value); }
  bool IsSelect() const override { return SelectImg->active(); }
  void IsSelect(bool value) override { SelectImg->setActive(value); }

  void OnRegister() override;
  void RefreshView() override;
  void UpdateOnHeal();

 private:
  void showHealth();
};

/// Lets the hero of such a card be dragged onto the stage.
class ClimbingDeployStorageSlot : public DeployStorageSlot {};

/// Arranges the tower's team on a stage of its own. It changes the team of its `util` and saves nothing. It
/// shows the heroes on offer.
class ClimbingTowerDeployPanel : public Shows<List<Ref<DAOHero>>, UI::View::UIClimbingTowerDeployPanel> {
 public:
  static constexpr int PAGE_HERO_COUNT = 4;

  std::function<Ref<DAOHero>(const std::string& id)> CallFindHero;  ///< for scripts
  Action<> OnBack, OnBattle, OnViewBuff, OnHeal;
  Ref<DeployUtil> util;
  List<Ref<ClimbingTowerDeployHeroItem>> heroListItems;

  void OnInitialize() override;
  void RefreshView() override;
  void OnDestroy() override;
  /// Builds stage and bench, once `util` is set.
  void AfterOnStart();
  void UpdateOnHeal();

  // For scripts
  void ShowDeployCamera(bool flag);
  void CheckCameraAspect();
  void RefreshCameraResolution(const Ref<Camera>& camera);

 private:
  void InitHeroSlot();
  void addCard(const Ref<DAOHero>& hero);
  Task<> CreateHeroAvatarAsync(Ref<DAOHero> hero);

  void LeftArrowOnClick() { turnTo(currentPageIndex - 1); }
  void RightArrowOnClick() { turnTo(currentPageIndex + 1); }
  void turnTo(int page);
  void RefreshScrollArrow();

  void OnBackClick();
  void OnBattleClick() { OnBattle(); }
  void OnHealClick() { OnHeal(); }
  void OnBuffCheckClick() { OnViewBuff(); }

  Ref<Node> space;
  float itemSize = 0;
  int totalPageCount = 1, currentPageIndex = 0;
};

}  // namespace Kiv::UI
