/*
 * Fills the panel about a building's next level: its price, what is still required and the list of
 * gains. RefreshView takes the building from the jump point, reads its level from the clan's
 * record and looks up the rows for that level and the next. SwitchPanel and showCosts handle
 * requirement and price, and CraeteAllUpgradeItem makes the items, which gains_ holds until the
 * next refresh closes them. An upgrade first asks for the clan's data again, and its success leads
 * back to a refresh.
 */
#include "features/clans/ClanUpgradePanel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/UtilTools.h"
#include "features/clans/ClanLook.h"
#include "framework/Languages.h"

namespace Kiv::UI {

using enum ClanUpgradeResourceIcon;

namespace {

/// A limit that grows with a building.
struct Capacity {
  ClanUpgradeResourceIcon kind;
  ClanMainBuildId building;
  // The column of the upgrade table that holds this limit. Read as (*row).*amount, it lets one
  // loop and one SetResource serve every kind in the table below.
  int ConfigClanBuildsUpgrade::*amount;
  const char *key, *icon;
};

// clang-format off
constexpr Capacity capacities[] = {
  {MEMBER, ClanMainBuildId::MEMBERMANPANEL,  &ConfigClanBuildsUpgrade::maxCount,  "TEXT_CLAN_UPGRADE_MEMBER", "Common/Sprite/icon_common_Member"},
  {WOOD,   ClanMainBuildId::SECRETWAREHOUSE, &ConfigClanBuildsUpgrade::maxWood,   "TEXT_CLAN_UPGRADE_WOOD",   "Common/Sprite/icon_common_Wood"},
  {STONE,  ClanMainBuildId::SECRETWAREHOUSE, &ConfigClanBuildsUpgrade::maxStone,  "TEXT_CLAN_UPGRADE_STONE",  "Common/Sprite/icon_common_Stone"},
  {IRON,   ClanMainBuildId::SECRETWAREHOUSE, &ConfigClanBuildsUpgrade::maxIron,   "TEXT_CLAN_UPGRADE_IRON",   "Common/Sprite/icon_common_Iron"},
  {WEALTH, ClanMainBuildId::SECRETWAREHOUSE, &ConfigClanBuildsUpgrade::maxWealth, "TEXT_CLAN_UPGRADE_WEALTH", "Common/Sprite/icon_common_Coin"},
};
// clang-format on

std::string growth(int from, int to) {
  // From 20 to 25 this reads "20 + 5", with the increase in green.
  return format(R"({0}<color="#37e675"> + {1}</color>)", from, to - from);
}

// None if this hall level has no row for the title, so callers must check the result before they
// read it.
Ref<ConfigClanMemberTitle> titleAt(int hallLevel, int titleId) {
  auto titles = GameConfigMgr::Instance()->FindClanMemberTitle(hallLevel);
  return titles.find([&](const Ref<ConfigClanMemberTitle>& each) { return each->titleId == titleId; });
}

}  // namespace

// The panel

void ClanUpgradePanel::OnInitialize() {
  OnTap(ButtonClose, {this, &ClanUpgradePanel::OnCloseView});
  OnTap(ButtonUpgrade, {this, &ClanUpgradePanel::OnUpgradeBtnClick});
}

void ClanUpgradePanel::OnCloseView() { viewManager()->CloseView(*this); }

/// The request names no level, and others upgrade, too. So the clan pays only after another look, for the
/// level that the player has read about.
void ClanUpgradePanel::OnUpgradeBtnClick() {
  auto clans = mvc->Find<ClanModel>();
  // The level is copied at the tap, because a refresh before the reply may change shownLevel_. If
  // the player read about level 4 and the fresh record says 5, nothing is paid.
  auto pay = [this, clans, level = shownLevel_](const Ref<DAOClanHall>& hall) {
    if (ClanBuildLevel(*hall, currBuildType) != level)
      return Ask::Tell("Another leader has upgraded it already.");
    clans->CallClanUpgrade(currBuildType, {this, &ClanUpgradePanel::OnUpgradeSuccess});
  };
  clans->CallMyClanData({this, pay}, {this, [clans] { HasClanOrTell(*clans); }});
}

void ClanUpgradePanel::OnUpgradeSuccess() { Refresh(); }

void ClanUpgradePanel::RefreshView() {
  auto target = shown();
  if (!target) return logError("打开升级界面传入参数异常!");
  currBuildType = ClanMainBuildId(target->level1);
  subType = target->level2;
  auto hall = mvc->Find<ClanModel>()->GetMyClanData();
  if (!hall || currBuildType == ClanMainBuildId::NONE) return;

  auto config = GameConfigMgr::Instance();
  int building = int(currBuildType), level = ClanBuildLevel(*hall, currBuildType);
  // The exchange stores the new level and returns the old one, so the call is made only when the
  // level on the screen changes. The first refresh counts as a change, since shownLevel_ starts at
  // -1.
  if (std::exchange(shownLevel_, level) != level) tapsMeanOther(node());
  ShowPicture(familyIcon, "Clan/Sprite/" + config->FindClanMain(building)->icon);
  upDesc->setText(format("UI_CLAN_BUILDLEVELUP{0}", building));
  LevelCurrent->setText(format(ToLang("Lv.{0}"), level));
  // This has to happen before the return for the top level below, or the gains of the former level
  // would stay on the screen.
  RemoveAllUpgradeItem();

  auto curr = config->FindConfigClanBuildsSingle(building, level);
  auto next = config->FindConfigClanBuildsSingle(building, level + 1);
  // Both rows are needed, as the gains are differences between them. A building that the clan
  // lacks has level 0, so it can be offered here only if the table has a row for level 0.
  if (!curr || !next) return showTopLevel();
  LevelNext->setText(format(ToLang("Lv.{0}"), level + 1));
  SwitchPanel(hall, curr, next);
  showCosts(*hall, *next);
  CraeteAllUpgradeItem(GetDependency(ClanUpgradePanelItem::Layout), curr, next);
}

// SwitchPanel and showCosts are skipped in this case, so everything that they would set is set
// here: no price, a notice in place of the requirement, and a button that takes no taps.
void ClanUpgradePanel::showTopLevel() {
  LevelNext->setText("--");
  upgradeCost->setActive(false);
  RequireLvPanel->setActive(true);
  RequireText->setText(ToLang("TEXT_BUILDING_TOPLEVEL"));
  ButtonUpgrade->setInteractable(false);
}

void ClanUpgradePanel::SwitchPanel(const Ref<DAOClanHall>& hall, const Level&, const Level& next) {
  // Honour is named first. With 100 of 200 honour and a hall at level 2 of 3, the text asks for
  // 200 honour; the hall's level is named once the honour suffices.
  bool lacksHonor = hall->honor < next->honor;
  bool isBlocked = lacksHonor || ClanBuildLevel(*hall, ClanMainBuildId::MEMBERMANPANEL) < next->castleLvlReq;
  upgradeCost->setActive(!isBlocked);
  RequireLvPanel->setActive(isBlocked);
  if (!isBlocked) return;
  RequireText->setText(
      lacksHonor ? ToLang("UI_CLAN_REQUIREHONOR") + std::to_string(next->honor)
                 : ToLang("UI_CLAN_REQUIRELEVEL") + std::to_string(next->castleLvlReq));
}

void ClanUpgradePanel::showCosts(const DAOClanHall& hall, const ConfigClanBuildsUpgrade& next) {
  struct Cost {
    Ref<Node> line;
    Ref<Text> label;
    int64_t have, need;
  };
  const Cost costs[] = {
      {upgradeCoin, upgradeCoinText, hall.wealth, next.wealth},
      {upgradeWood, upgradeWoodText, hall.wood, next.wood},
      {upgradeIron, upgradeIronText, hall.iron, next.iron},
      {upgradeStone, upgradeStoneText, hall.stone, next.stone}};
  for (const Cost& cost : costs) {
    cost.label->setText(ProportionColorLogic(cost.have, cost.need));
    // A material that costs nothing has its line hidden. The button's check still includes it, but
    // a need of 0 is met by any stock that is not negative. Having exactly the price is enough.
    cost.line->setActive(cost.need != 0);
  }
  ButtonUpgrade->setInteractable(std::ranges::all_of(costs, [](auto& cost) {
    return cost.have >= cost.need;
  }));
}

std::string ClanUpgradePanel::ProportionColorLogic(int64_t have, int64_t need) const {
  return AmountsText(have, need, have < need ? "red" : "");
}

// What the next level brings

void ClanUpgradePanel::RemoveAllUpgradeItem() {
  // The exchange empties gains_ before the first view is closed, so the list never refers to
  // closed items. The loop itself runs over the old list.
  for (const Ref<ClanUpgradePanelItem>& gain : std::exchange(gains_, {})) viewManager()->CloseView(gain);
}

void ClanUpgradePanel::CraeteAllUpgradeItem(const Ref<Object>& layout, const Level& curr, const Level& next) {
  auto building = ClanMainBuildId(curr->id);
  for (const Capacity& capacity : capacities)
    if (capacity.building == building && (*curr).*capacity.amount != 0)
      CraeteUpgradeItem(layout, capacity.kind, curr, next);
  if (building == ClanMainBuildId::MEMBERMANPANEL) listHallGains(layout, curr, next);
  if (building != ClanMainBuildId::HOLLOWHUNT) return;

  auto config = GameConfigMgr::Instance();
  // Every subType other than Public lists the private hunts, None included.
  if (subType == int(ClanHuntingType::Public))
    listBosses(
        layout, config->FindConfigClanHunting(curr->level), config->FindConfigClanHunting(next->level));
  else
    listBosses(layout, config->FindConfigClanPrivateHunting(curr->level),
               config->FindConfigClanPrivateHunting(next->level));
}

void ClanUpgradePanel::listHallGains(const Ref<Object>& layout, const Level& curr, const Level& next) {
  Set<int> listed;
  // Finds what the hall's next level unlocks. Several levels of one building may require the same
  // hall level, and then only its first row in the table is listed: if rows 3 and 4 both ask for
  // hall 5, row 3 is shown and row 4 is skipped. BUILD items need one row only, so it is passed
  // twice.
  for (const Level& row : tables().ClanBuildsUpgrade)
    if (row->castleLvlReq == next->level && listed.add(row->id)) CraeteUpgradeItem(layout, BUILD, row, row);

  for (int title = 1; title < int(ClanMemberTitleDefine::Max); ++title) {
    // A title that the present level does not have yet leaves `now` empty. SetResource counts that
    // as 0, so a new title with two places reads "0 + 2".
    auto now = titleAt(curr->level, title), then = titleAt(next->level, title);
    if (then && then->maxCount != 0) CraeteUpgradeItem(layout, MEMBERTITLE, now, then);
  }
}

/// Of the hunts that the ground's present level has opened, and those that the next one will.
template <class Hunt>
void ClanUpgradePanel::listBosses(
    const Ref<Object>& layout, const List<Ref<Hunt>>& now, const List<Ref<Hunt>>& then) {
  // Level 1 in the next list marks a hunt that is new. The same row goes in twice, because items
  // for bosses read only the first.
  for (const Ref<Hunt>& row : then)
    if (HuntPlace::Of(*row).level == 1) CraeteUpgradeItem(layout, NEWHUNTBOSS, row, row);

  Set<int> listed;
  for (const Ref<Hunt>& row : now) {
    int hunt = HuntPlace::Of(*row).hunt;
    auto stronger = then.find([&](const Ref<Hunt>& each) { return HuntPlace::Of(*each).hunt == hunt; });
    // One item for each hunt, though it may have several rows. The first row in `now` gives the
    // level shown, and a hunt without a row in `then` is left out.
    if (stronger && listed.add(hunt)) CraeteUpgradeItem(layout, HUNTBOSSLEVELUP, row, stronger);
  }
}

// The overloads differ only in the type of row, which selects the matching SetResource. listBosses
// depends on this, as its Hunt may come from either hunting table.
void ClanUpgradePanel::CraeteUpgradeItem(
    const Ref<Object>& layout, Kind kind, const Level& curr, const Level& next) {
  addGain(layout)->SetResource(kind, curr, next);
}

void ClanUpgradePanel::CraeteUpgradeItem(
    const Ref<Object>& layout, Kind kind, const Title& curr, const Title& next) {
  addGain(layout)->SetResource(kind, curr, next);
}

void ClanUpgradePanel::CraeteUpgradeItem(
    const Ref<Object>& layout, Kind kind, const PublicHunt& curr, const PublicHunt& next) {
  addGain(layout)->SetResource(kind, curr, next);
}

void ClanUpgradePanel::CraeteUpgradeItem(
    const Ref<Object>& layout, Kind kind, const PrivateHunt& curr, const PrivateHunt& next) {
  addGain(layout)->SetResource(kind, curr, next);
}

// The item enters gains_ before it is filled, so the next refresh closes it even if SetResource
// finds nothing to show.
Ref<ClanUpgradePanelItem> ClanUpgradePanel::addGain(const Ref<Object>& layout) {
  return gains_.add(InstantiateViewComponent<ClanUpgradePanelItem>(layout, Content));
}

// One of these gains

void ClanUpgradePanelItem::SetResource(
    Kind kind, const Ref<ConfigClanBuildsUpgrade>& curr, const Ref<ConfigClanBuildsUpgrade>& next) {
  resourceType = kind;
  // Here curr is the row that becomes available, so the level before it is computed: row 3 reads
  // "2 + 1".
  if (kind == BUILD)
    return show(
        format("TEXT_CLAN_UPGRADE_BUILD{0}", curr->id),
        format("Common/Sprite/icon_common_ClanBuild{0}", curr->id), growth(curr->level - 1, curr->level));
  auto capacity = std::ranges::find(capacities, kind, &Capacity::kind);
  // A kind without an entry in the table gets a blank item; reading through the end pointer would
  // be undefined.
  if (capacity == std::end(capacities)) return show("", "", "");
  show(capacity->key, capacity->icon, growth((*curr).*capacity->amount, (*next).*capacity->amount));
}

void ClanUpgradePanelItem::SetResource(
    Kind kind, const Ref<ConfigClanMemberTitle>& curr, const Ref<ConfigClanMemberTitle>& next) {
  resourceType = kind;
  if (kind != MEMBERTITLE) return show("", "", "");
  show(format("TEXT_CLAN_UPGRADE_MEMBERTITLE{0}", next->titleId),
       format("Clan/Sprite/Title_{0}", next->titleId), growth(curr ? curr->maxCount : 0, next->maxCount));
}

void ClanUpgradePanelItem::SetResource(
    Kind kind, const Ref<ConfigClanHunting>& curr, const Ref<ConfigClanHunting>&) {
  // Must be set before showBoss, which chooses its wording by it.
  resourceType = kind;
  showBoss(curr->mainMonster, curr->level);
}

void ClanUpgradePanelItem::SetResource(
    Kind kind, const Ref<ConfigClanPrivateHunting>& curr, const Ref<ConfigClanPrivateHunting>&) {
  resourceType = kind;
  showBoss(curr->showMonster, curr->huntingLevel());
}

void ClanUpgradePanelItem::showBoss(int monster, int level) {
  auto boss = GameConfigMgr::Instance()->FindMonsterShapeById(monster);
  // Without a monster there is no name or face, so the item keeps the content of its layout.
  if (!boss) return logError("根据配置找不到怪物！");
  std::string name = ToLang(boss->name), face = "Face/" + boss->icon;
  if (resourceType == NEWHUNTBOSS)
    show("TEXT_CLAN_HUNTINGKINDS", face,
         format(R"({0}<color="#37e675"> -- {1}</color>)", ToLang("TEXT_CLAN_NEWBOSS"), name));
  else if (resourceType == HUNTBOSSLEVELUP)
    show("TEXT_CLAN_HUNTINELEVELUP", face,
         format(ToLang(R"({0}<color="#37e675">  Lv{1} + 1</color>)"), name, level));
  else
    desc->setText("");
}

void ClanUpgradePanelItem::show(const std::string& key, const std::string& icon, const std::string& value) {
  desc->setText(key);
  ShowPicture(iconImg, icon);
  valueText->setText(value);
}

}  // namespace Kiv::UI
