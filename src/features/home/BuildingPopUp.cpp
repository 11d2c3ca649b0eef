#include "features/home/BuildingPopUp.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "features/home/BuildingModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::BuildingPopUp, (engine::View), (ConfigBuild, Build))

namespace Kiv::UI {

using enum BUILD_CATEGORY;
using enum BUILD_UPGRADE_DESC_TYPE;

constexpr int panelNumber = 15;  // for the guide

void BuildingPopUp::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  buildingModel = mvc->Find<BuildingModel>();
}

void BuildingPopUp::OnInitialize() {
  ButtonExtentions::AddClick(ButtonClose, {this, &BuildingPopUp::OnCloseClick});
  ButtonExtentions::AddClick(ButtonBuild, {this, [this] { OnBuild(*Build); }});
  ButtonExtentions::AddClick(ButtonUpgrade, {this, [this] { OnUpgrade(*Build); }});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, panelNumber);
}

void BuildingPopUp::OnShown() {
  for (const Ref<Node>& place : {Ref<Node>(UpgradeDescView), Ref<Node>(CastleDescView)})
    if (auto view = place->component<ScrollView>()) view->movement = ScrollView::Movement::Elastic;
}

std::string BuildingPopUp::TimeFormate(int seconds) {
  return format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

void BuildingPopUp::RefreshView() {
  if (!Build) return;
  auto record = Build->Data();
  if (!record) {
    if (!ConfigBuild) return;
    record = make<DAOBuild>();
    record->configId = int(ConfigBuild->id);
  }
  ConfigBuild = GameConfigMgr::Instance()->FindBuild(record->configId);
  int level = record->level;
  auto next = BuildingRules::NextRow(ConfigBuild, level), now = BuildingRules::LevelRow(ConfigBuild, level);
  auto row = next ? next : now;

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
  showPage(level);
  showStored(*record);
  if (next)
    UpdateResource(row);
  else
    refuse("TEXT_HIGHEST_LEVEL", 1);
}

void BuildingPopUp::showLevels(int level, bool isTop) {
  LevelCurrent->node().setActive(!isTop);
  LevelNext->node().setActive(!isTop);
  maxLevel->node().setActive(isTop);
  SetLevel(*LevelCurrent, level);
  LevelNext->setText(format("<color=#57e525>Lv.{0}</color>", level + 1));
  maxLevel->setText(format("Lv.<color=#57e525>{0}(max)</color>", level));
}

// What the next level brings

void BuildingPopUp::showPage(int level) {
  static constexpr const char *most = "TEXT_MAXIMUN_CAPACITY", *opens = "TEXT_BUILDING_UPGRADE_UNLOCK";
  auto texts = GameConfigMgr::Instance()->FindBuildingUpgradeTextLevel(int(ConfigBuild->id), level);
  bool isList = ConfigBuild->type != BUILD_TYPE::RESOURCE && ConfigBuild->id != CASTLE;
  CastleDescView->setActive(!isList);
  UpgradeDescView->setActive(isList);
  if (isList) return UpdateUpgrade(texts);

  Page page{.item = ResourceTemplateItem};
  switch (ConfigBuild->id) {
    case CASTLE:
      page = {
          {{LIMIT, "TEXT_BUILDING_UPDRADE_MAX"},
           {NUMBER, "TEXT_NUMBER_HEROS"},
           {UNLOCK, opens},
           {HEROLEVEL, "TEXT_HERO_LEVEL"}},
          TemplateItem,
          "Labels/Text",
          "Labels/Name"};
      break;
    case GOLDMINE:
      page.groups = {{LIMIT, "TEXT_GOLD_OUTPUT"}, {NUMBER, most}, {UNLOCK, opens}};
      break;
    case ROTISSERIE:
      page.groups = {{LIMIT, "TEXT_ROTISSERIE_OUTPUT"}, {NUMBER, most}, {UNLOCK, opens}};
      break;
    default:
      page.groups = {{LIMIT, "TEXT_MINE_WORKER"}, {NUMBER, "TEXT_MAXTIME"}, {UNLOCK, "UI_TEXT_PERWORKER"}};
  }
  fillPage(texts, page);
}

void BuildingPopUp::UpdateUpdradeForTemple(const Ref<ConfigBuildUpgradeTextLevel>& texts) {
  fillPage(
      texts,
      {.groups = {{LIMIT, "TEXT_HIGHLEVEL_DEITY"},
                  {NUMBER, "TEXT_MAXIMUN_CAPACITY"},
                  {UNLOCK, "TEXT_BUILDING_UPGRADE_UNLOCK"}},
       .item = TempleTemplateItem,
       .now = "#e2be9a",
       .more = "#00ff00"});
}

/// A title for each kind of line, and a box with these lines below it.
void BuildingPopUp::fillPage(const Ref<ConfigBuildUpgradeTextLevel>& texts, const Page& page) {
  destroyChildren(*CastleDescContent);
  if (!texts) return;
  for (const Group& group : page.groups) {
    auto descs = texts->descs.where([&](const Ref<ConfigBuildUpgradeDesc>& desc) {
      return desc && desc->type == group.type;
    });
    if (!descs.empty()) fillGroup(group, descs, page);
  }
  if (auto view = CastleDescView->component<ScrollView>()) view->setPosition({0, 1});
}

void BuildingPopUp::fillGroup(const Group& group, const Descs& descs, const Page& page) {
  auto copy = [](const Ref<Node>& sample, const Ref<Node>& parent) {
    auto made = copyNode(*sample, parent.get());
    made->setActive(true);
    return made;
  };
  copy(TemplateTag, CastleDescContent)->componentBelow<Text>()->setText(ToLang(group.title));
  auto box = copy(TemplateItemBox, CastleDescContent);
  for (const Ref<ConfigBuildUpgradeDesc>& desc : descs) {
    auto item = copy(page.item, box);
    bool grows = !desc->nextParam.empty() && desc->nextParam != "0";
    auto value = item->child(page.value)->component<Text>();
    value->setText(format(
        "<color={0}>{1}</color> <color={2}>{3}</color>", page.now, desc->currentParam, page.more,
        grows ? "+" + desc->nextParam : ""));
    value->node().setActive(!page.name || desc->type != UNLOCK);
    if (page.name) item->child(page.name)->component<Text>()->setText(ToLang(desc->descName));
    if (auto icon = item->child("Image")) ShowIcon(icon->component<Image>(), desc->icon);
  }
}

void BuildingPopUp::UpdateUpgrade(const Ref<ConfigBuildUpgradeTextLevel>& texts) {
  destroyChildren(*Content);
  if (!texts) return;
  for (const Ref<ConfigBuildUpgradeDesc>& desc : texts->descs) {
    auto line = copyNode(*TemplateEffectAdd, Content.get());
    line->setActive(true);
    bool grows = !desc->nextParam.empty() && desc->nextParam != "0";
    line->componentBelow<Text>()->setText(format(
        ToLang(desc->descText), desc->currentParam == "0" ? "" : desc->currentParam,
        grows ? "+" + desc->nextParam : ""));
  }
}

void BuildingPopUp::showStored(const DAOBuild& record) {
  bool produces =
      ConfigBuild->type == BUILD_TYPE::RESOURCE && ConfigBuild->id != IRON && record.level > 0 &&
      record.status == BUILD_STATUS::NORMAL;
  ButtonRes->node().setActive(produces);
  if (!produces) return;
  auto row = BuildingRules::LevelRow(ConfigBuild, record.level);
  ShowIcon(GetRes, int(ConfigBuild->resource));
  GetResNum->setText(
      numberText(int64_t(BuildingRules::Produced(*row, BuildingRules::SecondsSince(record.timeAt)))));
}

// What it takes

void BuildingPopUp::UpdateResource(const Ref<ConfigBuildLevel>& row) {
  const DAOGameAccount& account = *accountModel->GameAccount;
  bool isCastle = ConfigBuild->id == CASTLE;
  if (isCastle && account.level < row->charLvlReq)
    refuse(BuildingRules::NeedsAccount(row->charLvlReq), 0);
  else if (!isCastle && buildingModel->GetBuildLevel(CASTLE) < row->castleLvlReq)
    refuse(BuildingRules::NeedsCastle(row->castleLvlReq), 0);
  else if (!buildingModel->IsPassedStage(row))
    refuse(BuildingRules::NeedsStage(row->stageReq), 0);

  showCost(NodeGold, NeedGold, account.coin, row->gold);
  showCost(NodeFe, NeedFe, account.iron, row->iron);
  showCost(NodeStone, NeedStone, account.stone, row->stone);
  showCost(NodeWood, NeedWood, account.wood, row->wood);
}

void BuildingPopUp::showCost(const Ref<Node>& place, const Ref<Text>& label, int have, int need) {
  place->setActive(need > 0);
  label->setText(format(
      "<color={0}>{1}</color>/{2}", have < need ? "#ff0000" : "#f1e2d7", ToMNumber(have), ToMNumber(need)));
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
