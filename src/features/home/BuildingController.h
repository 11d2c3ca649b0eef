#pragma once
#include "engine/input.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuild.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomeCamera.h"
#include "features/home/HomeLayout.h"
#include "features/home/shared/HomePopMenuId.h"
#include "features/home/shared/IHomeBuildings.h"
#include "framework/mvc/IMVCStartup.h"
#include "framework/mvc/MVCComponents.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::UI {
class BuildingDestroyDialog;
class BuildingPopUp;
class BuildMinePanel;
class EquipExtractPanel;
class HomePopMenu;
class SelectBuildingPanel;
class SpeedBuildingPopUp;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

using LumoSDK::Mvc::IMVCStartup;

/// The home base: places a building for each record, keeps it in step, and leads the player from a tap to
/// what he wants with it. It has four files: the scene and its records in BuildingController.cpp, taps,
/// camera and menu in BuildingMenus.cpp, what is done to buildings in BuildingWorks.cpp, and
/// BuildingRedDots.cpp.
class BuildingController
    : public MVCController,
      public IMVCStartup,
      public IHomeBuildings,
      public IKeepsTurns {
 public:
  Ref<Node> BuildStatesNode;  ///< holds all bubbles and names
  Vec3 ModleUIAnchor{0, 20, 0};
  Ref<Node> controllCamera;
  List<Ref<HomeBuild>> homeBuilds;
  Ref<EquipExtractPanel> extractPanel;  ///< set by the scripts that open it
  Opt<SceneNode> blackMarketNode;       ///< set by scripts

  Task<> Startup() override;

  // The scene
  Ref<Node> transform() const;  ///< of the scene
  Ref<HomeSceneSetting> settings();
  void InitCanBuildingRuins(const Ref<DAOBuild>& dAOBuild);
  /// The building is there at once; its model, name and bubble follow. `parent` only numbers it.
  void CreateHomeBuild(const std::string& assetName, const Ref<Node>& parent, const Ref<ConfigBuild>& config,
                       const Ref<DAOBuild>& build, const SceneNode& posNode, const SceneNode& lightNode);
  void CreateHomeBuildState(const Ref<HomeBuild>& homeBuild, const Ref<DAOBuild>& dAOBuild);
  void CreateBuildAddBtn(HomeBuild& build);
  Ref<HomeBuild> SetLightNode(
      const Ref<Node>& go, const List<Ref<Renderer>>& renders, const SceneNode& lightNode);
  void NewBuildSetLightNode(
      int configId, const std::string& shape, const List<Ref<Renderer>>& renders, const Ref<Node>& go,
      int type);
  /// Gives it a steady outline. Scripts switch it on; it goes when the camera leaves the building.
  void CreateBuildOutLine(const Ref<Node>& obj);
  void CameraAddDrag() {}  ///< a place for scripts

  Ref<Node> FindBuild(int category) const override;
  Ref<HomeBuild> FindBuildScript(int category) const;
  Ref<Node> FindBuildState(int category) const override;
  bool BringIntoView(int category) override;

  // Changed records
  void OnBuildAddNew(NotifyArg& arg);
  void OnBuildUpdate(NotifyArg& arg);
  void OnBuildDaoUpdate(const Ref<DAOBuild>& data, bool isNew);
  void OnBuildDelete(NotifyArg& arg);
  void OnMoneyChange(NotifyArg&) { UpdateBuildingState(); }
  void UpdateBuildingState();
  void OnBuildingTimeComplete(int buildId);
  void OnBuildingComplete(HomeBuild& build);

  // A tap, the camera and the menu
  void SelectBuilding(HomeBuild& build);
  void ShowBuildingMenu(HomeBuild& build);
  void OnSelectBuildingMenu(HomeBuild& build, HomePopMenuId menuId);
  void FocusOnBuilding(HomeBuild& build, Action<> OnComplete);
  void FocusOutBuild(NotifyArg&) { FocusOutBuilding(); }
  void FocusOutBuilding();
  void CloseMenu(MVCViewBase& view);
  template <class View>
  void CloseMenu() {
    viewManager->CloseView<View>();
    FocusOutBuilding();
  }
  void HideBuildingStates();
  void ShowBuildingStates();
  void ShowHomeBuildingTips(HomeBuild& build, BuildTipsType tipsType);
  void OnUnlockTips(const Ref<HomeBuild>& build);
  void MarkBuildFunctionUnlocked(FunctionID id);
  bool KeepsBack(Turn turn, const std::string& view) const override;

  // Where the menu leads
  void GotoUpgrade(HomeBuild& build) { ShowBuildingPopUp(build, nullptr); }
  void GotoDestroy(HomeBuild& build) { ShowTearDownBuildingPopUp(build); }
  void GotoSpeedUp(HomeBuild& build);
  void GotoHeroCreate();
  void GotoBlackMarket();
  void GotoMap();
  void GotoEquipExtract();

  // Building, upgrading, removing
  bool Build(HomeBuild& homeBuild, const Ref<ConfigBuild>& config);
  bool Upgrade(HomeBuild& homeBuild);
  bool BuildConditionIsEnough(HomeBuild& homebuild, bool isBuild);
  void ShowBuildingPopUp(HomeBuild& build, const Ref<ConfigBuild>& configBuild);
  void ShowTearDownBuildingPopUp(HomeBuild& build);
  void ShowBuildingCreateFlag(HomeBuild& build);
  void ShowSelectBuildPopUp(HomeBuild& build);
  void OnBuildingCreate(HomeBuild& build, const Ref<ConfigBuild>& config);
  bool RotisserieAndGoldIsFull(const Ref<ConfigBuild>& config);

  // Speeding up a building, or a schedule of the account
  void ShowBuildingBoostMenu(const Ref<Object>& data);
  void OnUseSpeedUp(const Ref<Object>& dao, const Ref<ConfigItem>& configItem);
  void OnBuySpeedUp(const Ref<ConfigItem>& configItem, const Ref<DAOBuild>& dAOBuild);
  void OnFinishSpeedUp(const Ref<Object>& dao, int price);
  void SpeedPopUpRefresh();
  void RefreshSpeedPanel();
  void UpdateSpeedBuildingPopUp(const Ref<DAOBuild>& dAOBuild);

  // Collecting, the mine and wishes
  void CollectResources(HomeBuild& build);
  void OnCollectResource(NotifyArg& args);
  /// Above a building, on the canvas.
  void GetModelUIPos(const HomeBuild& homeBuild, Vec2& pos) const;
  Task<> CollectMove(Ref<Node> moveObj, Vec3 endPos);
  void ShowBuildMinePanel(HomeBuild& homeBuild);
  void OnSaveWorkerNum(int id, int ironWorkerNum, int stoneWorkerNum, int woodWorkerNum);
  void RefreshMinePanel(NotifyArg& notifyArg);
  void ShowGetEquipExtractItem(NotifyArg& notifyArg);

  // Red dots that are asked for
  void RefreshBuildRedDot(NotifyArg& arg);  ///< of a kind of building
  void RefreshCastleBuildRedDot(NotifyArg&) { UpdateCastleBuildRedDot(); }
  void RefreshAltarBuildRedDot(NotifyArg&) { UpdateAltarBuildRedDot(); }
  void RefreshIconMineRedNum(NotifyArg&) { UpdateWorkerNum(); }
  // that are told with their number
  void AcheievementAddNewFunction(NotifyArg& arg);
  void MailAddNewFunction(NotifyArg& arg);
  void EquipAddNewFunction(NotifyArg& arg);
  // and that are counted here
  void UpdateCastleBuildRedDot();
  void UpdateAltarBuildRedDot();
  void UpDateAcheievementRedDot();
  void UpdateMailRedDot();
  void UpdateBlackSmith();
  void UpdateWorkerNum();
  void UpdateArenaRedDot();

  // What scripts ask for dots of their own
  bool FindCanEquipHeroSkill() const { return false; }
  /// Whether the hero has come far enough for a talent's skill, and has never had it.
  bool FindNoEquipSKill(
      const Ref<DAOHero>& dAOHero, const Ref<ConfigTalentTreeItem>& configTalentTreeItem) const;
  bool FindSameSKill(int skillId, const List<Ref<DAOSkill>>& skills) const;
  bool FindSkillOldInCache(const Ref<DAOHero>& dAOHero, int id) const;
  /// A new piece that nobody wears and some hero could.
  bool FindHaveNewEquipment() const;

  // For scripts
  void InitBlackMarket();
  /// Whether a building can be focused, and whether the camera can leave one.
  bool isFocusOn() const { return camera_ == CameraState::Free; }
  bool isFocusOut() const { return camera_ == CameraState::AtBuilding; }
  void setFocusOn(bool on) { camera_ = on ? CameraState::Free : CameraState::Coming; }
  void setFocusOut(bool out) { camera_ = out ? CameraState::AtBuilding : CameraState::Leaving; }
  void GotoGod();
  void GotoRune(HomeBuild& build, HomePopMenuId menuId);
  void GotoCombine(HomeBuild& build, HomePopMenuId menuId);
  void ShowAddGemPanel();
  /// Tells when a wish costs more than the player has.
  void SendExtract(int type, int times);
  void CloseEquipExtractPanel();

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void SetBuildStateNodes();
  Task<> InitBuilding();
  void InitFeatureBuild();
  void InitResourceBuild();
  void AddResourceBuild(const Ref<DAOBuild>& record) { place(record); }
  void place(const Ref<DAOBuild>& record);
  Task<> showFirstModel(Ref<HomeBuild> homeBuild, std::string assetName, SceneNode lightNode);
  static void GetAllChildrens(const Ref<Node>& node, List<Ref<Node>>& found);
  void onNameCreated(const Ref<HomeBuild>& homeBuild, BuildingUIName& name);
  void onBubbleCreated(
      const Ref<HomeBuild>& homeBuild, const Ref<BuildingUIName>& name, HomeBuildState& bubble);
  void onFlagCreated(const Ref<HomeBuild>& homeBuild, HomeBuildState& flag);
  Ref<HomeBuild> findByRecord(int id) const;
  Ref<HomeBuild> findRuinsFor(const DAOBuild& record) const;

  void jumpTo(NotifyArg& arg);
  void showTips(const ConfigBuild& kind, int level, BuildTipsType tipsType);
  std::string whyLocked(const HomeBuild& build) const;
  void lookForClan();
  void openMenu();
  void onMenuShown(HomePopMenu& menu);
  void refreshPopMenu();
  void onFocused(const Action<>& then);
  void onFocusEnded();
  void letCameraMove(bool free);

  bool offersSpeedUp();
  void leaveWithoutPopUp();
  void onBuildingPopUpShown(BuildingPopUp& popup);
  void onBuildChosen(HomeBuild& build);
  void onUpgradeChosen(HomeBuild& build);
  void closeBuildingPopUp();
  void askToRemove(const Ref<HomeBuild>& build, BuildingDestroyDialog& dialog);
  void onSelectPanelShown(SelectBuildingPanel& panel);
  void onSpeedUpShown(SpeedBuildingPopUp& popup);
  void speedUpAgain(int buildId);
  void finishWithGems(const Ref<Object>& dao);
  void sendSpeedUp(const Ref<Object>& dao, SpeedBuildType type, int itemId);
  void closeSpeedUp();
  void onMinePanelShown(BuildMinePanel& panel);

  Task<> RedDotNumInit();
  void showRedDot(BUILD_CATEGORY category, int count, bool always = false);

  Ref<BuildingModel> buildingModel;
  Ref<AccountModel> accountModel;
  Ref<HomeLayout> layout_;
  Ref<HomeSceneSetting> _settings;

  Ref<DAOBuild> activeBuild;       // whose menu or action was used last
  Ref<HomeBuild> selectHomeBuild;  // of the open pop-up
  Ref<BuildingPopUp> buildPopup;
  Ref<SpeedBuildingPopUp> speedBuildingPopUp;
  Ref<BuildMinePanel> minePanel;

  enum class CameraState { Free, Coming, AtBuilding, Leaving };
  CameraState camera_ = CameraState::Free;
  Ref<HomeBuild> focusBuilding;  // unless the camera is free
  Opt<Vec3> cameraOriginalPos;   // before the first focus
};

}  // namespace Kiv::Controllers
