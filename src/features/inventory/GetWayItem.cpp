#include "features/inventory/GetWayItem.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "features/home/BuildingModel.h"
#include "framework/mvc/MVCContext.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::GetWayOption, (), (way, wanted))
ENGINE_CLASS(Kiv::UI::GetWayItem, (engine::View), ())

namespace Kiv::UI {

namespace {

// Of the frame around the cells
constexpr float marginWidth = 25, marginHeight = 24, spacingX = 18, spacingY = 4, cellSize = 100;
constexpr float maxHeight = 212;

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
  return level == 0 ? "TEXT_QUEST_EASY" : level == 1 ? "TEXT_QUEST_HARD" : "TEXT_QUEST_INFERNAL";
}

/// What a dungeon drops today.
Ref<ConfigDrop> dropOfToday(const ConfigDungeon& dungeon) {
  auto tables = GameConfigMgr::Instance();
  auto row = tables->FindConfigWaveSettlement(dungeon.resultId);
  if (!row) return {};
  // By the weekday, which begins with Sunday.
  const int drops[] = {
      row->dropId7, row->dropId1, row->dropId2, row->dropId3, row->dropId4, row->dropId5, row->dropId6};
  return tables->FindConfigDrop(drops[int(GameContext::Instance()->ServerTime().weekday())]);
}

}  // namespace

void GetWayItem::OnInitialize() {
  ButtonExtentions::AddClick(BtnBuy, {this, [this] { OnBuy(option_->way.to<Ref<ObtainInfo>>()); }});
  ButtonExtentions::AddClick(
      BtnCombine, {this, [this] { OnQuickCombine(option_->way.to<Ref<ConfigSubCombine>>()); }});
  ButtonExtentions::AddClick(BtnGoCombine, {this, [this] { OnGoCombine(); }});
  ButtonExtentions::AddClick(BtnGoResolve, {this, [this] { OnGoResolve(); }});
  ButtonExtentions::AddClick(BtnStage, {this, &GetWayItem::stageClicked});
}

void GetWayItem::stageClicked() {
  if (mvc->Find<AccountModel>()->GameAccount->curEnergy < energy_) return Ask::Tell("TEXT_ENERGY_NOT_ENOUGH");
  if (auto dungeon = option_->way.to<Ref<ConfigDungeon>>())
    OnDungeon(dungeon->hard, dungeon->id);
  else
    OnQuest(option_->way.as<Ref<StageInfo>>());
}

void GetWayItem::RefreshView() {
  option_ = Data().to<Ref<GetWayOption>>();
  if (!option_) return;
  GetWayType type = option_->type;
  Title->setText(ToLang(titleOf(type)));
  for (auto* part : {&BuyState, &StageState, &CombineState, &LockState, &MatAnchor})
    (*part)->setActive(false);
  StageName->node().setActive(false);
  BtnGoResolve->node().setActive(false);

  const Value& way = option_->way;
  switch (type) {
    case GetWayType::Buy:
      return UpdateBuy(*way.as<Ref<ObtainInfo>>());
    case GetWayType::Combine:
      return UpdateCombine(*way.as<Ref<ConfigSubCombine>>());
    case GetWayType::Resolve:
      return UpdateResolve(way.as<Ref<ConfigItem>>());
    case GetWayType::Quest:
      return UpdateQuest(*way.as<Ref<StageInfo>>());
    case GetWayType::Dungeon:
    case GetWayType::DungeonLock:
      return UpdateDungeon(*way.as<Ref<ConfigDungeon>>(), type == GetWayType::Dungeon);
    default:
      return;
  }
}

// The ways

void GetWayItem::UpdateBuy(const ObtainInfo& offer) {
  BuyState->setActive(true);
  placeCells(1);
  if (offer.itemType == RewardCategory::CURRENCY)
    boxes_[0]->RefreshFirstCell(Currency(offer.itemId));
  else
    boxes_[0]->RefreshFirstCell(GameConfigMgr::Instance()->FindItem(offer.itemId));
  boxes_[0]->SetAmount(offer.itemNum * offer.repeat);
  showCost(0, offer.saleType, offer.salePrice * offer.repeat);
}

void GetWayItem::UpdateCombine(const ConfigSubCombine& recipe) {
  StageName->node().setActive(true);
  StageName->setText(ToLang("TEXT_GET_WAY_COMBINE"));
  showCell(GameConfigMgr::Instance()->FindItem(recipe.itemId));
  if (!workshopOpen()) return;
  CombineState->setActive(true);
  auto account = mvc->Find<AccountModel>();
  bool mayCombine = account->GameAccount->level >= recipe.charLvl;
  bool hasMaterial = account->FindItemAmountByConfig(recipe.material1) >= recipe.num1;
  BtnCombine->node().setActive(mayCombine && hasMaterial);
  BtnGoCombine->node().setActive(!mayCombine || !hasMaterial);
  if (!mayCombine) return MatLackDesc->setText(format(ToLang("TEXT_COMBINE_LEVEL_LIMIT"), recipe.charLvl));
  MatLackDesc->setText(hasMaterial ? "" : ToLang("TEXT_COMBINE_NOENOUGH"));
  if (hasMaterial) showCost(recipe.material1, Currency::NONE, recipe.num1);
}

void GetWayItem::UpdateResolve(const Ref<ConfigItem>& item) {
  StageName->node().setActive(true);
  StageName->setText(ToLang("INVENTORY_UI_BTN_RESOLVE"));
  showCell(item);
  BtnGoResolve->node().setActive(workshopOpen());
}

void GetWayItem::UpdateQuest(const StageInfo& stage) {
  auto tables = GameConfigMgr::Instance();
  auto row = stage.configStage;
  auto first = tables->FindConfigStage(row->island, row->level, 1);
  StageName->node().setActive(true);
  StageName->setText(format(
      "<color=#00ff00>{0}:</color> {1} {2}", ToLang(difficultyOf(row->level)),
      first ? ToLang(first->islandName) : "", ToLang(row->stageName)));
  auto drop = tables->FindConfigDrop(row->dropId);
  if (!drop) logError(format("can not find dropId:{0}", row->dropId));
  showDrops(drop);
  showEntry(stage.Unlock, row->entryCostAmount);
}

void GetWayItem::UpdateDungeon(const ConfigDungeon& dungeon, bool isOpen) {
  StageName->node().setActive(true);
  StageName->setText(format("<color=#00ff00>{0}:</color> Level {1}", ToLang(dungeon.name), dungeon.hard));
  showDrops(dropOfToday(dungeon));
  showEntry(isOpen, dungeon.energyPay);
}

void GetWayItem::showEntry(bool isOpen, int energy) {
  energy_ = energy;
  if (!isOpen) return lock(ToLang("TEXT_GET_WAY_COMBINE_LOCK"));
  StageState->setActive(true);
  showCost(0, Currency::ENERGY, energy);
  showGray(BtnStage->node(), mvc->Find<AccountModel>()->GameAccount->curEnergy < energy);
}

/// Combining and salvaging need the workshop; without it the row tells how to get there.
bool GetWayItem::workshopOpen() {
  if (mvc->Find<BuildingModel>()->CheckBuildUnlock(int(BUILD_CATEGORY::COMBINE))) return true;
  auto smithy = GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::BLACKSMITH));
  int castle = smithy && !smithy->levels.empty() ? smithy->levels[0]->castleLvlReq : 1;
  lock(format(ToLang("TEXT_UPGRADE_BUILD_TIPS"), castle));
  return false;
}

void GetWayItem::lock(const std::string& reason) {
  LockState->setActive(true);
  LockDesc->setText(reason);
}

void GetWayItem::showCost(int itemId, Currency currency, int need) {
  MatAnchor->setActive(true);
  MatIcon->node().setActive(itemId > 0);
  CurrenyIcon->node().setActive(itemId <= 0);
  auto account = mvc->Find<AccountModel>();
  int have = itemId > 0 ? account->FindItemAmountByConfig(itemId) : account->FindCurrencyAmount(currency);
  if (itemId > 0)
    ShowPicture(MatIcon, ItemFace::Of(RewardCategory::ITEM, itemId, 0).icon);
  else
    CurrenyIcon->ChangeClipByIndex(int(currency) - 1);
  Text->setText(format(
      "<color={0}>{1}</color>/{2}", have < need ? "#ff0000ff" : "#ffffffff", ToMNumber(have),
      ToMNumber(need)));
}

// What it gives

void GetWayItem::placeCells(int count) {
  while (boxes_.size() < count)
    boxes_.add(InstantiateViewComponent<CommonSimpleBox>(CellLayout, ItemContent));
  for (int i = 0; i < boxes_.size(); ++i) boxes_[i]->node().setActive(i < count);

  float width = count <= 1 ? cellSize : 2 * cellSize + spacingX;
  float height = count <= 2 ? cellSize : 2 * cellSize + spacingY;
  Rect::of(ItemBg->node()).setSize({width + 2 * marginWidth, std::min(height + 2 * marginHeight, maxHeight)});
  if (auto scroll = ItemContent->componentAbove<ScrollView>()) {
    scroll->setPosition({0, 1});
    scroll->setEnabled(count > 2);
  }
}

void GetWayItem::showCell(const Ref<ConfigItem>& item) {
  placeCells(1);
  boxes_[0]->RefreshFirstCell(item);
}

void GetWayItem::showDrops(const Ref<ConfigDrop>& drop) {
  auto shown = drop ? drop->showRewards : List<Ref<ConfigShowDrop>>();
  int wanted = shown.indexWhere([&](const Ref<ConfigShowDrop>& each) {
    return each->showReward == option_->wanted;
  });
  if (wanted > 0) {
    auto first = shown[wanted];
    shown.removeAt(wanted);
    shown.insert(0, first);
  }
  placeCells(shown.size());
  for (int i = 0; i < shown.size(); ++i) boxes_[i]->RefreshFirstCell(shown[i]->DropItem);
}

}  // namespace Kiv::UI
