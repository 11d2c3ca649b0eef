#pragma once
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuild.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomeCamera.h"
#include "features/home/HomeLayout.h"
#include "features/home/shared/HomeWays.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/mvc/IMVCStartup.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class BuildingPopUp;
class BuildMinePanel;
class EquipExtractPanel;
class SpeedBuildingPopUp;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

using LumoSDK::Mvc::IMVCStartup;

enum class SpeedBuildType : int { USE_ITEM = 1, USE_GEM = 2 };

/// The home base: places a building for each record, keeps it in step, and leads the player from a tap to
/// what he wants with it. What only concerns the scene stands in BuildingController.cpp, what the player does
/// in BuildingActions.cpp.
class BuildingController : public MVCController, public IMVCStartup, public IHomeBuildings {
 public:
  Ref<Node> BuildStatesNode;  ///< holds all bubbles and names
  Vec3 ModleUIAnchor{0, 20, 0};
  Ref<Node> controllCamera;
  Ref<EquipExtractPanel> extractPanel;  ///< set by the scripts that open it
  List<Ref<HomeBuild>> homeBuilds;

  Task<> Startup() override;

  // The scene
  Ref<HomeSceneSetting> settings();
  Ref<HomeBuild> CreateHomeBuild(const Ref<ConfigBuild>& config, const Ref<DAOBuild>& build);
  void CreateHomeBuildState(const Ref<HomeBuild>& homeBuild, const Ref<DAOBuild>& build);
  void CreateBuildAddBtn(HomeBuild& build);
  void NewBuildSetLightNode(
      int configId, const std::string& shape, const List<Ref<Renderer>>& renders, const Ref<Node>& model,
      int type);
  Ref<Node> FindBuild(int category) const override;
  Ref<Node> FindBuildState(int category) const override;
  bool BringIntoView(int category) override;
  Ref<HomeBuild> FindBuildScript(int category) const;
  void CreateBuildOutLine(const Ref<Node>&) {}  ///< places for scripts
  void InitBlackMarket() {}
  void CameraAddDrag() {}

  // Changed records
  void OnBuildAddNew(NotifyArg& arg);
  void OnBuildUpdate(NotifyArg& arg);
  void OnBuildDaoUpdate(const Ref<DAOBuild>& record);
  void OnBuildDelete(NotifyArg& arg);
  void UpdateBuildingState();
  void OnBuildingTimeComplete(int buildId);
  void OnBuildingComplete(HomeBuild& build);

  // Red dots
  void RefreshBuildRedDot(int building);
  void UpdateCastleBuildRedDot();
  void UpdateAltarBuildRedDot();
  void UpdateMailRedDot();
  void UpdateWorkerNum();

  // A tap, and what may follow it
  void SelectBuilding(HomeBuild& build);
  void ShowBuildingMenu(HomeBuild& build);
  void OnSelectBuildingMenu(HomeBuild& build, HomePopMenuId entry);
  void FocusOnBuilding(HomeBuild& build, Action<> onComplete);
  void FocusOutBuilding();
  void CloseMenu(MVCViewBase& view);
  template <class View>
  void CloseMenu() {
    viewManager->CloseView<View>();
    FocusOutBuilding();
  }
  void HideBuildingStates();
  void ShowBuildingStates();
  void ShowHomeBuildingTips(HomeBuild& build, BuildTipsType type);
  void OnUnlockTips(const Ref<HomeBuild>& build);
  void MarkBuildFunctionUnlocked(FunctionID function);

  // Building, upgrading, removing
  bool Build(HomeBuild& homeBuild, const Ref<ConfigBuild>& config);
  bool Upgrade(HomeBuild& homeBuild);
  bool BuildConditionIsEnough(HomeBuild& homeBuild, bool isBuild);
  void ShowBuildingPopUp(HomeBuild& build, const Ref<ConfigBuild>& config);
  void ShowTearDownBuildingPopUp(HomeBuild& build);
  void ShowBuildingCreateFlag(HomeBuild& build);
  void OnBuildingCreate(HomeBuild& build, const Ref<ConfigBuild>& config);
  bool RotisserieAndGoldIsFull(const Ref<ConfigBuild>& config);

  // Speeding up
  void ShowBuildingBoostMenu(const Ref<Object>& data);
  void OnUseSpeedUp(const Ref<Object>& data, const Ref<ConfigItem>& item);
  void OnBuySpeedUp(const Ref<ConfigItem>& item, const Ref<DAOBuild>& build);
  void OnFinishSpeedUp(const Ref<Object>& data, int price);
  void SpeedPopUpRefresh();
  void RefreshSpeedPanel();
  void UpdateSpeedBuildingPopUp(const Ref<DAOBuild>& record);

  // Collecting, and the mine
  void CollectResources(HomeBuild& build);
  void OnCollectResource(NotifyArg& arg);
  void ShowBuildMinePanel(HomeBuild& build);
  void OnSaveWorkerNum(int id, int iron, int stone, int wood);
  void RefreshMinePanel();
  void GotoEquipExtract();
  /// Tells when a wish costs more than the player has.
  void SendExtract(int type, int times);
  void ShowGetEquipExtractItem(NotifyArg& notifyArg);
  void CloseEquipExtractPanel();
  void ShowAddGemPanel();

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void SetBuildStateNodes();
  void refreshPopMenu();
  void createBubble(const Ref<HomeBuild>& homeBuild, const Ref<BuildingUIName>& name);
  Task<> InitBuilding();
  Task<> RedDotNumInit();
  void showRedDot(BUILD_CATEGORY category, int count, bool always = false);
  Ref<HomeBuild> findByRecord(int id) const;
  Ref<HomeBuild> findPlaceFor(const DAOBuild& record) const;

  bool offersSpeedUp();
  void sendSpeedUp(const Ref<Object>& data, SpeedBuildType type, int itemId);
  void closeSpeedUp();
  Opt<Vec2> GetModelUIPos(const HomeBuild& build) const;
  Task<> CollectMove(Ref<Node> effect, Vec3 target);
  void letCameraMove(bool free);

  Ref<BuildingModel> buildingModel;
  Ref<AccountModel> accountModel;
  Ref<HomeLayout> layout_;
  Ref<HomeSceneSetting> _settings;

  Ref<DAOBuild> activeBuild;       // whose menu or action was used last
  Ref<HomeBuild> selectHomeBuild;  // of the open pop-up
  Ref<BuildingPopUp> buildPopup;
  Ref<SpeedBuildingPopUp> speedBuildingPopUp;
  Ref<BuildMinePanel> minePanel;

  // The camera is free, moves to a building, looks at it, or comes back.
  Ref<HomeBuild> focusBuilding;
  bool isFocusOn = true, isFocusOut = false;
  Opt<Vec3> cameraOriginalPos;
};

}  // namespace Kiv::Controllers
