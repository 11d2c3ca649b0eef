#pragma once
#include "assets/EffectLoader.h"
#include "features/home/BuildingBindings.h"
#include "features/home/HomeBuild.h"

namespace Kiv::Models {
class BuildingModel;
}

namespace Kiv::UI {

/// The name below a building, with its level and a red dot.
class BuildingUIName : public UI::View::UIBuildingUIName {
 public:
  static constexpr int maxLength = 11;  ///< characters from which on the level stands below the middle

  void SetName(const std::string& name);
  void SetNamePos(int category);
  void SetLevelText(int level);
  void SetRedHotState(int count);  ///< no dot below 1, the number from 2 on
};

/// Floats over a building: a lock, an offer to build, the time that work still takes, or what lies ready to
/// be collected. It counts by itself.
class HomeBuildState : public UI::View::UIBuildingState {
 public:
  /// A build has taken its time. Again and again until the server has finished it.
  Action<int> OnTimeComplete;
  Action<> OnClick;
  Action<const Ref<HomeBuild>&> OnUnlockTips;
  Action<HomeBuild&> CreateBtnCb;           ///< for scripts
  Action<FunctionID> MarkFunctionUnLocked;  ///< for scripts
  int buildInstanceId = 0;
  int TotalSeconds = 0;
  float ProducePerSec = 0, ProduceCapacity = 100, ProduceValue = 0;
  int ProduceCycle = 1;  ///< units for which the bar fills once
  float OneResTime = 0;  ///< seconds for a unit
  float NextIncomeTime = 0;
  Ref<BuildingUIName> buildingUIName;

  int64_t CompleteAt() const { return completeAt_; }
  /// A new time is a new build.
  void CompleteAt(int64_t mills);
  BUILD_STATUS Status() const { return status_; }
  int BuildLevel() const { return buildLvl; }
  void SetHomeBuild(const Ref<HomeBuild>& build) { homebuild = build; }
  void UpdateStatus(int buildConfigId, int buildLevel, BUILD_STATUS status);
  void RefreshStatus();
  bool CanUpgrade() const;

  void Show() { isHide = false; }  ///< from the next refresh on
  void Hide();
  void PlayLockActive();
  void StopLockActive();
  void PlayLockBreakEffect();
  void Click();

  void OnInitialize() override;
  void OnUpdate() override;

  // For scripts
  void SetNewFunctionActive(bool isActive);

 private:
  void StateUpPos(int category);
  bool isUpgradeWanted() const;
  void startProduction();
  void countDown();
  void ResourceProduce();
  void produceInMine();
  void showProgress(bool withText);
  void showFill(float share);
  bool isNewNumber(int64_t number) { return std::exchange(shownNumber_, number) != number; }
  void bounce(bool on);
  void selectBuilding();

  Ref<ConfigBuild> config;
  Ref<ConfigBuildLevel> configLvl;
  Weak<HomeBuild> homebuild;
  Ref<Models::BuildingModel> buildingModel;
  int64_t completeAt_ = 0;
  BUILD_STATUS status_ = BUILD_STATUS::NORMAL;
  int buildLvl = 0;
  bool playLock = false, isHide = false;
  double askAgainAt_ = 0;
  int64_t shownNumber_ = -1;  // texts are made only when it changes
};

enum class BuildTipsType { LEVEL_UP = 0, CONGRATULATIONS = 1 };

/// Congratulates on a new building or a new level.
class HomeBuildingTips : public UI::View::UIHomeBuildingTips {
 public:
  void SetInfo(BuildTipsType type, int level, const std::string& name, int configId);
  void NewUnlockBuild(int configId);
  void SetParent(const Ref<Node>& parent) { node().setParent(parent.get(), Place::Local); }
  void OnInitialize() override;
};

/// A countdown that follows a building. Scripts open it.
class HomeBuildProgress : public UI::View::UIHomeBuildProgress {
 public:
  Vec3 Anchor{0, 20, 0};
  int TotalSeconds = 0;
  int64_t CompleteAt = 0;
  Ref<Node> HomeBuild;
  Ref<Canvas> SceneCanvas;
  Action<int> OnTimeComplete;
  int BuildId = 0;

  void OnInitialize() override;
  void OnUpdate() override;

 private:
  bool isNotify = false;
};

}  // namespace Kiv::UI
