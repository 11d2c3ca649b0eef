/*
 * Draws one row in the list of ways and reports its taps through the row's actions. SetType stores
 * the kind, hides the parts that depend on it and calls SimpleRefresh, which picks the update for
 * that kind; the updates build name, cells, lock and cost from common helpers. SimpleRefresh can
 * also run alone when the player's goods have changed, as long as the kind stays the same. The
 * data must fit the kind, because it is read back as the type that belongs to it.
 */
#include "features/inventory/GetWayItem.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "features/equipment/shared/CostLine.h"
#include "features/home/BuildingModel.h"
#include "framework/Languages.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/TransEvent.h"

namespace Kiv::UI {

namespace {

// Of the frame around the cells
constexpr float marginWidth = 25, marginHeight = 24, spacingX = 18, spacingY = 4, cellSize = 100;
// Two lines of cells would need 2 * 100 + 4 + 2 * 24 = 252, so the frame stops short of them and
// the rest is reached by scrolling.
constexpr float maxHeight = 212;
constexpr int columns = 2;

const char* titleOf(GetWayType type) {
  switch (type) {
    case GetWayType::Buy:
      return "TEXT_GET_WAY_TITLE_SHOP";
    case GetWayType::Combine:
    case GetWayType::Resolve:
      return "TEXT_GET_WAY_TITLE_COMBINE";
    case GetWayType::Dungeon:
    case GetWayType::DungeonLock:
      return "TEXT_GET_WAY_TITLE_DUNGEON";
    case GetWayType::Quest:
      return "TEXT_GET_WAY_TITLE_QUEST";
    default:
      return "";
  }
}

const char* difficultyOf(int level) {
  // Any level other than 0 and 1 takes the last word.
  return level == 0 ? "TEXT_QUEST_EASY" : level == 1 ? "TEXT_QUEST_HARD" : "TEXT_QUEST_INFERNAL";
}

Ref<ConfigDrop> dropOfToday(const DungeonData& dungeon) {
  auto tables = GameConfigMgr::Instance();
  auto row = tables->FindConfigWaveSettlement(dungeon.resultId);
  // Without a settlement row the result is null, which showDrops turns into a row without cells.
  if (!row) return {};
  // By the weekday, which begins with Sunday.
  const int drops[] = {
      row->dropId7, row->dropId1, row->dropId2, row->dropId3, row->dropId4, row->dropId5, row->dropId6};
  // The weekday is the index: Sunday, 0, picks dropId7 and Wednesday, 3, picks dropId3. The day is
  // that of the server time, so it can differ from the one on the device.
  return tables->FindConfigDrop(drops[int(GameContext::Instance()->ServerTime().weekday())]);
}

}  // namespace

// The handlers read the data at the moment of the tap, not now. A row whose data is replaced
// later, as UpdateOptions does with offers, therefore reports the current one.
void GetWayItem::OnInitialize() {
  OnTap(BtnBuy, {this, [this] { OnBuy(Data().as<Ref<ObtainInfo>>()); }});
  OnTap(BtnCombine, {this, [this] { OnQuickCombine(Data().as<Ref<ConfigSubCombine>>()); }});
  OnTap(BtnGoCombine, {this, [this] { OnGoCombine(); }});
  OnTap(BtnGoResolve, {this, [this] { OnGoResolve(); }});
  OnTap(BtnStage, {this, &GetWayItem::OnStageClick});
  passTouchesOn();
}

/// A finger on the drops moves them, and the list in which this row stands.
void GetWayItem::passTouchesOn() {
  Ref<Node> window = ItemContent->parent();
  auto pass = window->add<TransEvent>();
  pass->TransObj = window->parent();
  // Counts on the layout: the area that scrolls the whole list has to stand two levels above this
  // row.
  pass->TransObj2 = node().parent()->parent();
}

void GetWayItem::SetType(GetWayType kind, int itemId) {
  type_ = kind;
  configId_ = itemId;
  Title->setText(ToLang(titleOf(kind)));
  // Clears what an earlier kind may have switched on. Each update then shows only its own parts
  // and need not know those of the others.
  for (auto* part : {&BuyState, &StageState, &CombineState, &LockState, &MatAnchor})
    (*part)->setActive(false);
  StageName->node().setActive(false);
  BtnGoResolve->node().setActive(false);
  SimpleRefresh();
}

void GetWayItem::SimpleRefresh() {
  // CombineLock, QuestLock and ResolveLock have no case and draw nothing here.
  switch (type_) {
    case GetWayType::Buy:
      return UpdateBuy(*Data().as<Ref<ObtainInfo>>());
    case GetWayType::Combine:
      return UpdateCombine(*Data().as<Ref<ConfigSubCombine>>());
    case GetWayType::Resolve:
      return UpdateResolve(Data().as<Ref<ConfigItem>>());
    case GetWayType::Quest:
      return UpdateQuest(*Data().as<Ref<StageInfo>>());
    case GetWayType::Dungeon:
    case GetWayType::DungeonLock:
      return UpdateDungeon(*Data().as<Ref<DungeonData>>(), type_ == GetWayType::Dungeon);
    default:
      return;
  }
}

// Buying and making

void GetWayItem::UpdateBuy(const ObtainInfo& offer) {
  BuyState->setActive(true);
  auto goods = make<ConfigBundleItem>();
  goods->itemType = offer.itemType;
  goods->itemId = offer.itemId;
  // An offer of 20 things repeated 3 times shows 60 in the cell, and the price below is multiplied
  // in the same way.
  goods->itemNum = saturated<int>(double(offer.itemNum) * offer.repeat);
  showOneCell().RefreshFirstCell(goods);
  showCost(0, offer.saleType, int64_t(offer.salePrice) * offer.repeat);
}

void GetWayItem::UpdateCombine(const ConfigSubCombine& recipe) {
  showName(ToLang("TEXT_GET_WAY_COMBINE"));
  showOneCell().RefreshFirstCell(GameConfigMgr::Instance()->FindItem(recipe.itemId));
  bool hasWorkshop = requireWorkshop();
  CombineState->setActive(hasWorkshop);
  // On a refresh the cost may still be visible from before. It goes off first and returns at the
  // end, only if the recipe can be made at once.
  MatAnchor->setActive(false);
  if (!hasWorkshop) return;
  auto account = mvc->Find<AccountModel>();
  bool mayCombine = account->GameAccount->level >= recipe.charLvl;
  bool hasMaterial = account->FindItemAmountByConfig(recipe.material1) >= recipe.num1;
  // Exactly one of the two buttons shows. Combining on the spot needs both the level and the
  // material: with num1 at 3 and only 2 owned, the row leads to the workshop instead.
  BtnCombine->node().setActive(mayCombine && hasMaterial);
  BtnGoCombine->node().setActive(!mayCombine || !hasMaterial);
  // The level is told first, so a player who lacks both level and material reads only about the
  // level.
  if (!mayCombine) return MatLackDesc->setText(format(ToLang("TEXT_COMBINE_LEVEL_LIMIT"), recipe.charLvl));
  MatLackDesc->setText(hasMaterial ? "" : ToLang("TEXT_COMBINE_NOENOUGH"));
  if (hasMaterial) showCost(recipe.material1, Currency::NONE, recipe.num1);
}

void GetWayItem::UpdateResolve(const Ref<ConfigItem>& item) {
  showName(ToLang("INVENTORY_UI_BTN_RESOLVE"));
  showOneCell().RefreshFirstCell(item);
  BtnGoResolve->node().setActive(requireWorkshop());
}

// Returns whether the workshop is unlocked and sets the lock to match, so callers only have to
// switch their own buttons.
bool GetWayItem::requireWorkshop() {
  bool isOpen = mvc->Find<BuildingModel>()->CheckBuildUnlock(int(BUILD_CATEGORY::COMBINE));
  LockState->setActive(!isOpen);
  if (isOpen) return true;
  auto smithy = GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::BLACKSMITH));
  int castle = smithy && !smithy->levels.empty() ? smithy->levels[0]->castleLvlReq : 1;
  LockDesc->setText(format(ToLang("TEXT_UPGRADE_BUILD_TIPS"), castle));
  return false;
}

// Fighting

void GetWayItem::UpdateQuest(const StageInfo& stage) {
  auto tables = GameConfigMgr::Instance();
  auto row = stage.configStage;
  // The name of the island is read from its stage 1 at the same level, and stays blank when the
  // tables lack that stage.
  auto first = tables->FindConfigStage(row->island, row->level, 1);
  showName(format(
      "<color=#00ff00>{0}:</color> {1} {2}", ToLang(difficultyOf(row->level)),
      first ? ToLang(first->islandName) : "", ToLang(row->stageName)));
  auto drop = tables->FindConfigDrop(row->dropId);
  // The row is still drawn after this, with its name and entry but without cells.
  if (!drop) logError(format("can not find dropId:{0}", row->dropId));
  showDrops(drop);
  showEntry(stage.Unlock, row->entryCostAmount);
}

void GetWayItem::UpdateDungeon(const DungeonData& dungeon, bool isOpen) {
  showName(format(ToLang("<color=#00ff00>{0}:</color> Level {1}"), ToLang(dungeon.name), dungeon.hard));
  showDrops(dropOfToday(dungeon));
  showEntry(isOpen, dungeon.energyPay);
}

void GetWayItem::showEntry(bool isOpen, int energy) {
  // Kept for OnStageClick, which compares it with the player's energy at the moment of the tap.
  // The gray look set below can be out of date by then.
  energy_ = energy;
  LockDesc->setText(ToLang("TEXT_GET_WAY_COMBINE_LOCK"));
  if (!isOpen) return UpdateDungeonLock();
  LockState->setActive(false);
  StageState->setActive(true);
  showCost(0, Currency::ENERGY, energy);
  showGray(BtnStage->node(), mvc->Find<AccountModel>()->GameAccount->curEnergy < energy);
}

void GetWayItem::UpdateDungeonLock() {
  LockState->setActive(true);
  StageState->setActive(false);
}

void GetWayItem::OnStageClick() {
  if (mvc->Find<AccountModel>()->GameAccount->curEnergy < energy_) return Ask::Tell("TEXT_ENERGY_NOT_ENOUGH");
  // Both kinds of fight share this button, and the type of the data tells them apart: what is not
  // a dungeon is taken for a stage.
  if (auto dungeon = Data().to<Ref<DungeonData>>()) return OnDungeon(dungeon->hard, dungeon->id);
  OnQuest(Data().as<Ref<StageInfo>>());
}

// What every way shows

void GetWayItem::showName(const std::string& name) {
  StageName->node().setActive(true);
  StageName->setText(name);
}

// The price is wrapped as a needed thing, so that the icon and the owned amount come from the same
// record. Callers give either an item with Currency::NONE or 0 with a currency.
void GetWayItem::showCost(int itemId, Currency currency, int64_t need) {
  auto line = make<CombineNeedItemData>();
  line->itemId = itemId;
  line->resource = currency;
  MatAnchor->setActive(true);
  ShowCostSign(*line, MatIcon, CurrenyIcon);
  int owned = OwnedAmount(*mvc->Find<AccountModel>(), *line);
  Text->setText(UtilTools::GetNeedString(saturated(double(need)), owned));
}

CommonSimpleBox& GetWayItem::showOneCell() {
  // The frame is 100 + 4 * 25 = 200 wide and 100 + 2 * 24 = 148 high, with side margins twice
  // those in showDrops.
  placeCells(1, {cellSize + 4 * marginWidth, cellSize + 2 * marginHeight});
  return *boxes_[0];
}

void GetWayItem::showDrops(const Ref<ConfigDrop>& drop) {
  auto shown = drop ? drop->showRewards : List<Ref<ConfigShowDrop>>();
  auto wanted = shown.find([&](auto& each) { return each->showReward == configId_; });
  // The key is false for the missing item and true for the rest, and false sorts first.
  shown.sortBy([&](auto& each) { return each != wanted; });
  // Two columns take 2 * 100 + 18 = 218, or 268 with the margins; a single cell takes 150.
  float width = shown.size() <= 1 ? cellSize : columns * cellSize + spacingX;
  float height = shown.size() <= columns ? cellSize : 2 * cellSize + spacingY;
  placeCells(shown.size(), {width + 2 * marginWidth, std::min(height + 2 * marginHeight, maxHeight)});
  for (int i = 0; i < shown.size(); ++i) boxes_[i]->RefreshFirstCell(shown[i]->DropItem);
}

void GetWayItem::placeCells(int count, Vec2 frame) {
  // The cells get a count but no data here; callers fill each with RefreshFirstCell afterwards.
  boxes_.Fill(
      *this, MainPanel->GetDependency(CommonSimpleBox::LayoutPath), ItemContent, List<Value>(), count);
  Rect::of(ItemBg->node()).setSize(frame);
  auto scroll = ItemContent->componentAbove<ScrollView>();
  scroll->setPosition({0, 1});
  // Up to two cells stand in one line, which fits the frame, so there is nothing to scroll.
  scroll->setEnabled(count > columns);
}

}  // namespace Kiv::UI
