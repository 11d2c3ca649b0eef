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
  Action<HomeBuild&> OnBuild, OnUpgrade, OnCollectResources;
  Ref<Config::ConfigBuild> ConfigBuild;  ///< of a place where nothing stands yet
  Ref<HomeBuild> Build;

  void OnRegister() override;
  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;

  /// 25:00:00; days count as hours.
  static std::string TimeFormate(int seconds);
  /// Scripts may choose this page for temples.
  void UpdateUpdradeForTemple(const Ref<ConfigBuildUpgradeTextLevel>& texts);

 private:
  using Descs = List<Ref<ConfigBuildUpgradeDesc>>;

  /// How a page shows the lines of one kind.
  struct Group {
    BUILD_UPGRADE_DESC_TYPE type;
    const char* title;
  };
  struct Page {
    std::vector<Group> groups;
    Ref<Node> item;               // copied for each line
    const char* value = "Text";   // its label for the numbers
    const char* name = nullptr;   // and for the name, where it has one
    const char* now = "#FFFFFF";  // colours
    const char* more = "#37e675";
  };

  void showLevels(int level, bool isTop);
  void showPage(int level);
  void fillPage(const Ref<ConfigBuildUpgradeTextLevel>& texts, const Page& page);
  void fillGroup(const Group& group, const Descs& descs, const Page& page);
  void UpdateUpgrade(const Ref<ConfigBuildUpgradeTextLevel>& texts);
  void showStored(const DAOBuild& record);
  void UpdateResource(const Ref<ConfigBuildLevel>& row);
  void showCost(const Ref<Node>& place, const Ref<Text>& label, int have, int need);
  void refuse(const std::string& reason, int background);

  Ref<Models::AccountModel> accountModel;
  Ref<Models::BuildingModel> buildingModel;
};

}  // namespace Kiv::UI
