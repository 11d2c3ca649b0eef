#pragma once
#include "features/home/BuildingBindings.h"
#include "features/home/HomeBuild.h"

namespace Kiv::Models {
class AccountModel;
class BuildingModel;
}  // namespace Kiv::Models

namespace Kiv::UI {

/// Tells of a building and of its next level, and offers to build or upgrade it.
class BuildingPopUp : public UI::View::UIBuildingPopUp {
 public:
  using Texts = Ref<ConfigBuildUpgradeTextLevel>;

  Action<HomeBuild&> OnBuild, OnUpgrade, OnCollectResources;
  Ref<Config::ConfigBuild> ConfigBuild;  ///< of a place where nothing stands yet
  Ref<HomeBuild> Build;

  void OnRegister() override;
  void OnInitialize() override;
  void RefreshView() override;
  void OnOpen() override;
  void OnShown() override;

  /// 25:00:00; days count as hours.
  static std::string TimeFormate(int seconds);
  void SendLoadPanelMsg();

  // The pages of what the next level brings. Only scripts choose that of temples.
  void UpdateUpdradeForCastle(const Texts& textLevel);
  void UpdateUpdradeForResource(const Texts& textLevel, bool isGold, bool isRotisserise);
  void UpdateUpgrade(const Texts& textLevel);

  // What it takes
  void UpdateResource(const Ref<ConfigBuildLevel>& buildLevel, const Ref<Config::ConfigBuild>& configBuild);
  void NeedUnlockStage(const Ref<ConfigBuildLevel>& buildLevel);

  /// The copy of `sample` that the pool holds at this place, or a new one behind the others.
  static Ref<Node> GetPooledObject(List<Ref<Node>>& pool, const Ref<Node>& sample, int index);

  // For scripts
  void UpdateUpdradeForTemple(const Texts& textLevel);

 private:
  /// How a page shows the lines of one kind.
  struct Group {
    BUILD_UPGRADE_DESC_TYPE type;
    const char* title;
  };
  struct Page {
    std::vector<Group> groups;
    List<Ref<Node>>& items;
    Ref<Node> sample;             // of an item
    const char* value = "Text";   // its label for the numbers
    const char* name = nullptr;   // and for the name, where it has one
    const char* now = "#FFFFFF";  // colours
    const char* more = "#37e675";
  };

  void showLevels(int level, bool isTop);
  void showPage(const DAOBuild& record);
  void fillPage(const Texts& texts, const Page& page);
  static void fillItem(Node& item, const ConfigBuildUpgradeDesc& desc, const Page& page);
  void showStored(const DAOBuild& record);
  void showCost(const Ref<Node>& place, const Ref<Text>& label, int have, int need);
  void refuse(const std::string& reason, int background);

  List<Ref<Node>> descTags_, descBoxes_;
  List<Ref<Node>> castleDescItems, resDescItems, templeDescItems, upgradeItems;
  Ref<Models::AccountModel> accountModel;
  Ref<Models::BuildingModel> buildingModel;
};

}  // namespace Kiv::UI
