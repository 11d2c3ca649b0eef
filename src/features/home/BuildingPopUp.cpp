/*
 * Fills the panel of one building with its level, texts and costs, or the reason why it cannot be
 * built or upgraded. RefreshView drives it: it takes the record from Build, or makes a blank one
 * for a kind without a record, finds the rows of this level and the next, then has showPage draw
 * the descriptions and UpdateResource the costs. Each refresh first switches the parts back on,
 * because refuse may hide them at the end. Description lines are nodes from pools, hidden and
 * reused from one refresh to the next.
 */
#include "features/home/BuildingPopUp.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "features/home/BuildingModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using enum BUILD_CATEGORY;
using enum BUILD_UPGRADE_DESC_TYPE;

namespace {

constexpr const char *holds = "TEXT_MAXIMUN_CAPACITY", *opens = "TEXT_BUILDING_UPGRADE_UNLOCK";  // titles

std::string growthOf(const ConfigBuildUpgradeDesc& desc) {
  return desc.nextParam.empty() || desc.nextParam == "0" ? "" : "+" + desc.nextParam;
}

void hideAll(const List<Ref<Node>>& pool) {
  for (const Ref<Node>& each : pool) each->setActive(false);
}

/// Behind all that stands there.
Node& showIn(const Ref<Node>& parent, const Ref<Node>& part) {
  part->setParent(parent.get(), Place::Local);
  // Done on each use, also for a node already under this parent, so that the order of the calls is
  // the order on the page.
  part->moveToFront();
  part->setActive(true);
  return *part;
}

}  // namespace

void BuildingPopUp::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  buildingModel = mvc->Find<BuildingModel>();
}

void BuildingPopUp::OnInitialize() {
  OnTap(ButtonClose, {this, &BuildingPopUp::OnCloseClick});
  OnTap(ButtonBuild, {this, [this] { OnBuild(*Build); }});
  OnTap(ButtonUpgrade, {this, [this] { OnUpgrade(*Build); }});
  SendLoadPanelMsg();
}

void BuildingPopUp::SendLoadPanelMsg() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::BUILD_BUILDING);
}

void BuildingPopUp::OnOpen() {
  UpgradeDescView->component<ScrollView>()->movement = ScrollView::Movement::Free;
}

void BuildingPopUp::OnShown() {
  UpgradeDescView->component<ScrollView>()->movement = ScrollView::Movement::Elastic;
}

std::string BuildingPopUp::TimeFormate(int seconds) { return UITools::formatUITimeHHMMSS(seconds); }

void BuildingPopUp::RefreshView() {
  if (!Build) return;
  auto record = Build->Data();
  if (!record) {
    if (!ConfigBuild) return;
    // A kind without a record goes through the same path with one made for this call; it is not
    // added to the account.
    record = make<DAOBuild>();
    record->configId = int(ConfigBuild->id);
  }
  ConfigBuild = GameConfigMgr::Instance()->FindBuild(record->configId);
  int level = record->level;
  auto next = BuildingRules::NextRow(ConfigBuild, level), now = BuildingRules::LevelRow(ConfigBuild, level);
  // Icon, time and cost are those of the level to come: at level 3 with a fourth in the config,
  // row is level 4. At the top it is the level already held.
  auto row = next ? next : now;

  // refuse may have hidden some of these in an earlier refresh, so they are turned on before the
  // checks below decide again.
  for (const Ref<Node>& part :
       {Ref<Node>(ResourceGroup), Ref<Node>(LeaveTimeGroup), Ref<Node>(LeaveTimeGroupBuild)})
    part->setActive(true);
  RequireLvMsg->setActive(false);
  ButtonBuild->node().setActive(level < 1);
  ButtonUpgrade->node().setActive(level >= 1);

  showLevels(level, !next);
  Title->setText(ToLang(ConfigBuild->name));
  Desc->setText(ConfigBuild->desc);
  ShowIcon(ImageBuild, row->icon);
  for (const Ref<Text>& label : {Ref<Text>(LeaveTime), Ref<Text>(LeaveTimeBuild)})
    label->setText(TimeFormate(row->time));
  showPage(*record);
  if (next)
    UpdateResource(row, ConfigBuild);
  else
    refuse("TEXT_HIGHEST_LEVEL", 1);
}

void BuildingPopUp::showLevels(int level, bool isTop) {
  LevelCurrent->node().setActive(!isTop);
  LevelNext->node().setActive(!isTop);
  maxLevel->node().setActive(isTop);
  SetLevel(*LevelCurrent, level);
  LevelNext->setText(format(ToLang("<color=#57e525>Lv.{0}</color>"), level + 1));
  maxLevel->setText(format(ToLang("Lv.<color=#57e525>{0}(max)</color>"), level));
}

// What the next level brings

void BuildingPopUp::showPage(const DAOBuild& record) {
  BUILD_CATEGORY kind = ConfigBuild->id;
  auto texts = GameConfigMgr::Instance()->FindBuildingUpgradeTextLevel(int(kind), record.level);
  // Relies on the order of BUILD_CATEGORY: a category placed between IRON and ROTISSERIE would be
  // taken for a producing one.
  bool produces = kind >= IRON && kind <= ROTISSERIE;
  CastleDescView->setActive(produces || kind == CASTLE);
  UpgradeDescView->setActive(!CastleDescView->active());
  bool storesUnits = produces && kind != IRON;  // the mine counts hours
  ButtonRes->node().setActive(storesUnits);
  if (kind == CASTLE) return UpdateUpdradeForCastle(texts);
  if (!produces) return UpdateUpgrade(texts);
  UpdateUpdradeForResource(texts, kind == GOLDMINE, kind == ROTISSERIE);
  if (storesUnits) showStored(record);
}

void BuildingPopUp::UpdateUpdradeForCastle(const Texts& textLevel) {
  std::vector<Group> groups{
      {LIMIT, "TEXT_BUILDING_UPDRADE_MAX"},
      {NUMBER, "TEXT_NUMBER_HEROS"},
      {UNLOCK, opens},
      {HEROLEVEL, "TEXT_HERO_LEVEL"}};
  fillPage(textLevel, {groups, castleDescItems, TemplateItem, "Labels/Text", "Labels/Name"});
}

void BuildingPopUp::UpdateUpdradeForResource(const Texts& textLevel, bool isGold, bool isRotisserise) {
  std::vector<Group> groups{
      {LIMIT, "TEXT_MINE_WORKER"}, {NUMBER, "TEXT_MAXTIME"}, {UNLOCK, "UI_TEXT_PERWORKER"}};
  // LIMIT, NUMBER and UNLOCK lines mean something else for these two buildings, so all three
  // titles are replaced, not just the first.
  if (isGold || isRotisserise)
    groups = {
        {LIMIT, isGold ? "TEXT_GOLD_OUTPUT" : "TEXT_ROTISSERIE_OUTPUT"}, {NUMBER, holds}, {UNLOCK, opens}};
  fillPage(textLevel, {groups, resDescItems, ResourceTemplateItem});
}

void BuildingPopUp::UpdateUpdradeForTemple(const Texts& textLevel) {
  std::vector<Group> groups{{LIMIT, "TEXT_HIGHLEVEL_DEITY"}, {NUMBER, holds}, {UNLOCK, opens}};
  fillPage(
      textLevel,
      {.groups = groups,
       .items = templeDescItems,
       .sample = TempleTemplateItem,
       .now = "#e2be9a",
       .more = "#00ff00"});
}

/// A title for each kind of line, and a box with these lines below it.
void BuildingPopUp::fillPage(const Texts& texts, const Page& page) {
  // All five pools are hidden, not just this page's, since the panel may last have shown another
  // kind. It comes before the test for texts, so that missing texts leave an empty page.
  for (auto* pool : {&descTags_, &descBoxes_, &castleDescItems, &resDescItems, &templeDescItems})
    hideAll(*pool);
  if (!texts) return;
  // groups numbers the tag and box of a section, while items runs on across sections so that no
  // node is used twice: sections of 2 and 3 lines take tags 0 and 1 and items 0 to 4.
  int groups = 0, items = 0;
  for (const Group& group : page.groups) {
    auto descs = texts->descs.where([&](const auto& desc) { return desc && desc->type == group.type; });
    if (descs.empty()) continue;
    Node& title = showIn(CastleDescContent, GetPooledObject(descTags_, TemplateTag, groups));
    title.componentBelow<Text>()->setText(ToLang(group.title));
    Node& box = showIn(CastleDescContent, GetPooledObject(descBoxes_, TemplateItemBox, groups++));
    for (const Ref<ConfigBuildUpgradeDesc>& desc : descs)
      fillItem(showIn(&box, GetPooledObject(page.items, page.sample, items++)), *desc, page);
  }
  CastleDescView->component<ScrollView>()->setPosition({0, 1});
}

void BuildingPopUp::fillItem(Node& item, const ConfigBuildUpgradeDesc& desc, const Page& page) {
  auto value = item.child(page.value)->component<Text>();
  // A currentParam of 10 with a nextParam of 5 reads 10 +5, each part in its own colour.
  value->setText(format(
      "<color={0}>{1}</color> <color={2}>{3}</color>", page.now, desc.currentParam, page.more,
      growthOf(desc)));
  if (auto icon = item.child("Image")) ShowIcon(icon->component<Image>(), desc.icon);
  if (!page.name) return;
  // Set for each line in both directions, because a pooled node may have had its value hidden for
  // an UNLOCK line the last time.
  value->node().setActive(desc.type != UNLOCK);
  item.child(page.name)->component<Text>()->setText(ToLang(desc.descName));
  if (auto ground = item.child("bg")) ground->setActive(true);
}

void BuildingPopUp::UpdateUpgrade(const Texts& textLevel) {
  hideAll(upgradeItems);
  if (!textLevel) return;
  int lines = 0;
  for (const Ref<ConfigBuildUpgradeDesc>& desc : textLevel->descs) {
    Node& line = showIn(Content, GetPooledObject(upgradeItems, TemplateEffectAdd, lines++));
    std::string now = desc->currentParam == "0" ? "" : desc->currentParam;
    line.componentBelow<Text>()->setText(format(ToLang(desc->descText), now, growthOf(*desc)));
  }
}

// Callers have to ask for 0, 1, 2 and so on in turn, since a new copy goes to the end of the pool
// whatever index was asked for. The pool grows to the longest page needed and is then reused.
Ref<Node> BuildingPopUp::GetPooledObject(List<Ref<Node>>& pool, const Ref<Node>& sample, int index) {
  if (pool.hasIndex(index) && pool[index]) return pool[index];
  return pool.add(copyNode(*sample, sample->parentOrNull()));
}

void BuildingPopUp::showStored(const DAOBuild& record) {
  auto row = BuildingRules::LevelRow(ConfigBuild, record.level);
  // The stored amount is worked out from the time since timeAt, not read from the record. Below
  // level 1 it is 0, and row is not dereferenced.
  int stored =
      record.level > 0 ? BuildingRules::Produced(*row, BuildingRules::SecondsSince(record.timeAt)) : 0;
  ShowIcon(GetRes, int(ConfigBuild->resource));
  GetResNum->setText(std::to_string(stored));
}

// What it takes

void BuildingPopUp::UpdateResource(
    const Ref<ConfigBuildLevel>& buildLevel, const Ref<Config::ConfigBuild>& configBuild) {
  const DAOGameAccount& account = *accountModel->GameAccount;
  bool isCastle = configBuild->id == CASTLE;
  // The castle is held back by the account level and all else by the castle level, whereas
  // BuildingModel::levelNeeds tests both for every kind. The stage is checked only when that level
  // is reached, so a single reason is shown.
  if (isCastle && account.level < buildLevel->charLvlReq)
    refuse(BuildingRules::NeedsAccount(buildLevel->charLvlReq), 0);
  else if (!isCastle && buildingModel->GetBuildLevel(CASTLE) < buildLevel->castleLvlReq)
    refuse(BuildingRules::NeedsCastle(buildLevel->castleLvlReq), 0);
  else
    NeedUnlockStage(buildLevel);

  if (auto avatar = GameConfigMgr::Instance()->FindConfigPlayerAvatar(account.icon))
    ShowPicture(PlayerIcon, "PlayerIcon/" + avatar->icon);
  showCost(NodeGold, NeedGold, account.coin, buildLevel->gold);
  showCost(NodeFe, NeedFe, account.iron, buildLevel->iron);
  showCost(NodeStone, NeedStone, account.stone, buildLevel->stone);
  showCost(NodeWood, NeedWood, account.wood, buildLevel->wood);
}

void BuildingPopUp::NeedUnlockStage(const Ref<ConfigBuildLevel>& buildLevel) {
  if (!buildingModel->IsPassedStage(buildLevel)) refuse(BuildingRules::NeedsStage(buildLevel->stageReq), 0);
}

void BuildingPopUp::showCost(const Ref<Node>& place, const Ref<Text>& label, int have, int need) {
  // A shortage only changes the colour, as 300 against 500 does, and leaves the button in place; a
  // cost of 0 hides its entry.
  place->setActive(need > 0);
  label->setText(AmountsText(ToMNumber(have), ToMNumber(need), have < need ? "#ff0000" : "#f1e2d7"));
}

/// Shows why there is nothing to press.
void BuildingPopUp::refuse(const std::string& reason, int background) {
  RequireText->setText(reason);
  LvBg->ChangeClipByIndex(background);
  RequireLvMsg->setActive(true);
  for (const Ref<Node>& part :
       {Ref<Node>(ResourceGroup), Ref<Node>(&ButtonBuild->node()), Ref<Node>(&ButtonUpgrade->node()),
        Ref<Node>(LeaveTimeGroup)})
    part->setActive(false);
}

}  // namespace Kiv::UI
