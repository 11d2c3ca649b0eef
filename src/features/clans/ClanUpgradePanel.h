#pragma once
#include "features/clans/ClanBuildingBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

enum class ClanUpgradeResourceIcon : int {
  NONE = 0,
  MEMBER = 1,
  WEALTH = 2,
  WOOD = 3,
  STONE = 4,
  IRON = 5,
  BUILD = 6,
  MEMBERTITLE = 7,
  NEWHUNTBOSS = 8,
  HUNTBOSSLEVELUP = 9,
};

/// One thing that the next level of a building brings.
class ClanUpgradePanelItem : public UI::View::UIClanUpgradePanelItem {
 public:
  using Kind = ClanUpgradeResourceIcon;
  static constexpr const char* Layout = "UI/Clan/ClanUpgradePanelItem";

  Kind resourceType = Kind::NONE;

  void SetResource(
      Kind kind, const Ref<ConfigClanBuildsUpgrade>& curr, const Ref<ConfigClanBuildsUpgrade>& next);
  void SetResource(Kind kind, const Ref<ConfigClanMemberTitle>& curr, const Ref<ConfigClanMemberTitle>& next);
  void SetResource(Kind kind, const Ref<ConfigClanHunting>& curr, const Ref<ConfigClanHunting>& next);
  void SetResource(
      Kind kind, const Ref<ConfigClanPrivateHunting>& curr, const Ref<ConfigClanPrivateHunting>& next);

 private:
  void showBoss(int monster, int level);
  void show(const std::string& key, const std::string& icon, const std::string& value);
};

/// What the next level of a clan building costs and brings. In the jump point, `level1` is the building,
/// `level2` the kind of hunt for the hunting ground.
class ClanUpgradePanel : public Shows<Ref<ConfigJumpPoint>, UI::View::UIClanUpgradePanel> {
 public:
  using Kind = ClanUpgradeResourceIcon;
  using Level = Ref<ConfigClanBuildsUpgrade>;
  using Title = Ref<ConfigClanMemberTitle>;
  using PublicHunt = Ref<ConfigClanHunting>;
  using PrivateHunt = Ref<ConfigClanPrivateHunting>;

  ClanMainBuildId currBuildType = ClanMainBuildId::NONE;
  int subType = 0;

  void OnInitialize() override;
  void RefreshView() override;
  void OnCloseView();
  void OnUpgradeBtnClick();
  void OnUpgradeSuccess();

  /// Shows the costs, or what the clan must reach before it may pay them.
  void SwitchPanel(const Ref<DAOClanHall>& hall, const Level& curr, const Level& next);
  std::string ProportionColorLogic(int64_t have, int64_t need) const;

  void RemoveAllUpgradeItem();
  void CraeteAllUpgradeItem(const Ref<Object>& layout, const Level& curr, const Level& next);
  void CraeteUpgradeItem(const Ref<Object>& layout, Kind kind, const Level& curr, const Level& next);
  void CraeteUpgradeItem(const Ref<Object>& layout, Kind kind, const Title& curr, const Title& next);
  void CraeteUpgradeItem(
      const Ref<Object>& layout, Kind kind, const PublicHunt& curr, const PublicHunt& next);
  void CraeteUpgradeItem(
      const Ref<Object>& layout, Kind kind, const PrivateHunt& curr, const PrivateHunt& next);

 private:
  Ref<ClanUpgradePanelItem> addGain(const Ref<Object>& layout);
  void showCosts(const DAOClanHall& hall, const ConfigClanBuildsUpgrade& next);
  void showTopLevel();
  void listHallGains(const Ref<Object>& layout, const Level& curr, const Level& next);
  template <class Hunt>
  void listBosses(const Ref<Object>& layout, const List<Ref<Hunt>>& now, const List<Ref<Hunt>>& then);

  List<Ref<ClanUpgradePanelItem>> gains_;
  int shownLevel_ = -1;  // that the building has on the screen
};

}  // namespace Kiv::UI
