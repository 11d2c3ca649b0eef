#pragma once
#include "core/DeployType.h"
#include "features/teams/shared/DeploySlots.h"

namespace Kiv::UI {

class DeployHeroPanel;

/// Arranges a team on a stage of its own: heroes are dragged between their places and from the bench below.
/// It changes the team of its `util` and saves nothing. It shows the heroes on offer.
class DeployPanel : public Shows<List<Ref<DAOHero>>, UI::View::UIDeployPanel> {
 public:
  static constexpr int PAGE_HERO_COUNT = 4;  // of the bench

  std::function<Ref<DAOHero>(const std::string& id)> CallFindHero;  ///< for scripts
  Action<> OnBack, OnBattle;
  Ref<DeployUtil> util;

  int EntryCost() const { return cost; }
  void EntryCost(int value);
  void type(DeployType value);  ///< whose team it is
  /// Builds stage and bench, once `util` is set.
  void AfterOnStart();
  void ShowDeployCamera(bool flag);

  void OnInitialize() override;
  void RefreshView() override;
  void OnDestroy() override;
  void OnBattleClick();
  void OnBackClick();
  void LeftArrowOnClick() { turnTo(CurrentPageIndex - 1); }
  void RightArrowOnClick() { turnTo(CurrentPageIndex + 1); }

  // For scripts
  void CheckCameraAspect();
  void RefreshCameraResolution(const Ref<Camera>& camera);
  /// Puts a model on the first hero point.
  void AttachDragEvent(const Ref<GameCharacter>& hero);

 private:
  void InitHeroSlot();
  void fillBench();
  Task<> CreateHeroAvatarAsync(Ref<DAOHero> dao);
  void OnHeroItemLongPress(IDeployStorageItem& obj);
  void placeDetails(DeployHeroPanel& details, Vec2 face);
  void RefreshScrollArrow();
  void turnTo(int page);

  int cost = -1;
  DeployType _type{};
  Ref<Node> space;
  Cells<DeployStorageItem> bench_;
  int MaxPages = 0, CurrentPageIndex = 0;
};

}  // namespace Kiv::UI
