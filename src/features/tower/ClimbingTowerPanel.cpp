/*
 * Draws the tower as it stands: medals and gems, the next floor with monsters, rewards and buffs,
 * the floors in sight and the time left. OnInitialize looks up the rows for floor and map and
 * builds the picture from them; Refresh renews the numbers and brings up a waiting buff offer.
 * OnUpdate follows the server's clock and reports the end of the climb. Most taps leave through
 * actions, while the buff popup and the refusals are shown from here.
 */
#include "features/tower/ClimbingTowerPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "core/FuncPanelType.h"
#include "core/GameContext.h"
#include "features/shop/ShopRules.h"
#include "features/stages/shared/StageBuffPopup.h"
#include "features/tower/TowerRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/common.h"

namespace Kiv::UI {

namespace {

Ref<ConfigPagoda> floorAt(int level) { return GameConfigMgr::Instance()->FindConfigPagodaByLevel(level); }

}  // namespace

void ClimbingTowerPanel::OnInitialize() {
  OnTap(MenuHome, {this, [this] { OnGotoHome(); }});
  OnTap(MenuRank, {this, [this] { OnGotoRank(); }});
  OnTap(MenuShop, {this, [this] { OnGotoShop(); }});
  OnTap(MenuRule, {this, [this] { OnGotoRule(); }});
  OnTap(BtnGemAdd, {this, [this] { GotoGemShop(); }});
  OnTap(BtnRevice, {this, [this] { OnRevice(configPagoda->id); }});
  OnTap(BtnBuffInfo, {this, &ClimbingTowerPanel::ShowBuffInfoPopup});
  OnTap(BtnGo, {this, &ClimbingTowerPanel::OnGotoTeam});
  // The models and levelItems must be set before InitUI and InitLevelItemInfo, which read them.
  climbingTowerModel = mvc->Find<ClimbingTowerModel>();
  accountModel = mvc->Find<AccountModel>();
  levelItems = {TowerLevelItem0, TowerLevelItem1, TowerLevelItem2, TowerLevelItem3};
  EnableUpdateHook();
  InitUI();
  InitLevelItemInfo();
}

void ClimbingTowerPanel::Refresh() {
  UIClimbingTowerPanel::Refresh();
  LabelCoin->setText(ToMNumber(tower()->pagodaMedal));
  LabelGem->setText(ToMNumber(accountModel->GameAccount->gem));
  // An offer not yet taken comes up again with every refresh.
  if (auto offer = tower()->notReceivedBuff; offer && !offer->ids.empty()) OnShowChooseBuffPanel();
}

void ClimbingTowerPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::PAGODA_PANEL);
}

void ClimbingTowerPanel::OnUpdate() {
  int64_t left = tower()->nextRefreshTime - GameContext::Instance()->ServerTimeMills();
  if (auto text = ShopRules::TimeLeftText(left)) TextTime->setText(*text);
  // Remembers the last frame, so OnClimbEnd runs once, on the step from time left to none: with 10
  // ms left and then -6, it fires in the second frame and not in the third. A later
  // nextRefreshTime arms it again.
  bool wasOn = std::exchange(isClimbOn_, left > 0);
  if (wasOn && !isClimbOn_) OnClimbEnd();
}

// The next floor

void ClimbingTowerPanel::InitUI() {
  ShowPicture(Bg, "Background/ClimbingTowerBg");
  ShowPicture(ImgCoin->component<Image>(), "Icon/10405");
  BtnRevice->node().setActive(!tower()->noReward.empty());
  // The parts below rely on this row, so ShownFloor has to give a level that has one, even when
  // the whole tower is done.
  configPagoda = floorAt(ShownFloor(tower()->currentLevel, ClimbingTowerModel::FloorCount()));
  configPagodaMapItem = climbingTowerModel->GetClimbingTowerMapInfoItem();
  showMonsters();
  rewards_.Show(*this, GetDependency(ItemBoxLayout), ItemContent, configPagoda->dropId);
  showScenery();
  showWayUp();
}

void ClimbingTowerPanel::showMonsters() {
  // The index ties monsters to places: {101, 0, 103} fills Image0 and Image2 and hides Image1.
  for (int i = 0; i < configPagoda->showMonster.size(); ++i) {
    auto place = MonsterHeadBgs->child(format("Image{0}", i));
    place->setActive(configPagoda->showMonster[i] != 0);  // the others close up
    if (!place->active()) continue;
    auto head = InstantiateViewComponent<MonsterHeadItem>(GetDependency(MonsterHeadItem::LAYOUT), place);
    head->node().setLocalPosition({2, -2, 0});
    head->SetData(std::to_string(configPagoda->showMonster[i]));
    head->Refresh();
  }
}

void ClimbingTowerPanel::showScenery() {
  // A floor with buffType -1 hides the buff button yet keeps its background, as the model still
  // finds a map item for it. Without an item the pictures stay as they are.
  bool hasBuffs = configPagodaMapItem && configPagoda->buffType != -1;
  BtnBuffInfo->node().setActive(hasBuffs);
  if (!configPagodaMapItem) return;
  if (hasBuffs) BuffSlots{BuffIcons, BuffTexts}.Show(BuffRows(configPagodaMapItem->buffId), &BuffText::Title);
  std::string picture = "Background/" + configPagodaMapItem->bg;
  ShowPicture(LevelBg, picture);
  for (const Ref<Node>& item : levelItems) ShowPicture(item->child("Bg")->component<Image>(), picture);
}

/// The gray button still tells why.
void ClimbingTowerPanel::showWayUp() {
  if (!IsTowerDone(tower()->currentLevel, ClimbingTowerModel::FloorCount())) return;
  UIComponentExtensions::DOGray(BtnGo->node().component<Image>(), true);
  LabelGo->setText(ToLang("All floors cleared"));
  if (auto roof = root()->child("PagodaInfoAni/Roof")) roof->setActive(true);  // in place of the next floor
}

void ClimbingTowerPanel::ShowBuffInfoPopup() {
  viewManager()->ShowOnce<StageBuffPopup>()->data = configPagodaMapItem;
}

void ClimbingTowerPanel::OnGotoTeam() {
  int most = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::PAGODA_MAX_LEVEL);
  // Null means that the way is free; otherwise the text tells why, and the player stays here.
  if (const char* refusal = ClimbRefusal(*tower(), ClimbingTowerModel::FloorCount(), most))
    return Ask::Tell(refusal);
  GotoTeam();
}

// The floors in sight

void ClimbingTowerPanel::InitLevelItemInfo() {
  int cleared = tower()->currentLevel, level = LowestInSight(cleared, ClimbingTowerModel::FloorCount());
  // The items run from the lowest floor in sight upward, and all four levels need a row in the
  // table.
  for (const Ref<Node>& item : levelItems) showFloor(*item, *floorAt(level++), cleared);
}

void ClimbingTowerPanel::showFloor(Node& item, const ConfigPagoda& floor, int cleared) {
  auto write = [&](const char* label, const std::string& text) {
    item.child(label)->component<Text>()->setText(text);
  };
  // With 5 cleared, floor 5 reads as cleared, 6 is selected without a state text, and 7 is locked
  // with a hint that names floor 6.
  bool isNext = floor.level == cleared + 1, isLocked = floor.level > cleared + 1;
  write("TextName", format(ToLang("TEXT_QUEST_TOWER_STAGE_NAME"), floor.level));
  write("TextState",
        isNext ? "" : ToLang(isLocked ? "TEXT_QUEST_TOWER_STAGE_LOCK" : "TEXT_QUEST_TOWER_STAGE_CLEAR"));
  item.child("Select")->setActive(isNext);
  if (isLocked) {
    std::string reason = format(ToLang("TEXT_QUEST_TOWER_STAGE_TIPS_1"), floor.level - 1);
    UIComponentExtensions::DOGray(item.child("Bg")->component<Image>(), true);
    // The text is copied into the handler, since the tap comes after this method has returned.
    OnTap(item.child("Bg")->component<Button>(), {this, [reason] { Ask::Tell(reason); }});
  }
  if (floor.bigResultId != 0 && floor.level > cleared) {
    ReviceReward->setActive(true);
    // One node serves all items. If several uncleared floors in sight have a bigResultId, it ends
    // up on the highest, which is visited last.
    ReviceReward->setParent(&item, Place::Local);
    ReviceReward->setLocalPosition({-520, 300, 0});
  }
}

}  // namespace Kiv::UI
