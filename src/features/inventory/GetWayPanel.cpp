/*
 * Works out where a missing item, level or currency can be had and lists the ways as rows.
 * RefreshView finds the kind of lack, draws the header, gathers the ways from the tables and the
 * player's progress, and gives them to showWays, which fills and wires the rows. It stores lack_
 * and wanted_ first, because the header, the offer and the rows read them. Later changes in what
 * the player owns go through UpdateOptions, which keeps the rows and redraws their content.
 */
#include "features/inventory/GetWayPanel.h"

#include "config/GameConfigMgr.h"
#include "config/GameConfigNew.h"
#include "core/ClassExtentions.h"
#include "features/equipment/shared/CostLine.h"
#include "features/inventory/LackRules.h"
#include "features/stages/QuestModel.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

// These limits count stages only; purchases, recipes and dungeons come on top.
constexpr int mostStagesOfItem = 7, mostStagesOfCurrency = 6;
constexpr int rowsInWindow = 3;

// The reward is an item id or, from waysToCurrency, the number of a currency: both are looked up
// in the same field. A drop missing from the tables counts as not giving it.
bool drops(int dropId, int reward) {
  auto drop = GameConfigMgr::Instance()->FindConfigDrop(dropId);
  return drop && drop->showRewards.any([&](auto& shown) { return shown->showReward == reward; });
}

bool isSalvaged(int itemId) {
  auto& rows = GameConfigMgr::Instance()->GetEquipments();
  // One piece of equipment in the tables that yields the item is enough, whether or not the player
  // owns it.
  return std::ranges::any_of(rows, [&](auto& entry) { return entry.value->decomposeType.contains(itemId); });
}

/// The farthest open stage first, then the nearest that are still closed.
auto stageRank(const Ref<StageInfo>& stage) {
  auto row = stage->configStage;
  int way = stage->Unlock ? -1 : 1;
  // Tuples compare from the left, and false comes before true, so open stages lead. The sign turns
  // the order round among them: open stages 3 and 5 of one island rank as -3 and -5, which puts 5
  // first, while closed stages 6 and 8 keep 6 first.
  return std::tuple(!stage->Unlock, way * row->level, way * row->island, way * row->stage);
}

}  // namespace

void GetWayPanel::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnBack(); }});
  OnTap(BtnEnergyAdd, {this, &GetWayPanel::OnEnergyClick});
  OnTap(BtnGemAdd, {this, &GetWayPanel::OnGemClick});
  OnTap(BtnCoinAdd, {this, &GetWayPanel::OnCoinClick});
  equipCell_ =
      InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), ItemAnchor);
}

void GetWayPanel::RefreshView() {
  auto lack = shown();
  LackKind kind = lack ? KindOf(*lack) : LackKind::Unknown;
  // Leaves before lack_ and wanted_ change, so they still describe the last known lack.
  if (kind == LackKind::Unknown) return logError("unknown lackitem type in getwaypanel");
  lack_ = lack;
  // The amount to reach, not the gap: 3 owned and 5 missing make 8. Once the player owns 6,
  // offer() subtracts again and asks for only 2.
  wanted_ = OwnedAmount(*mvc->Find<AccountModel>(), *lack) + lack->missing();
  showHeader();
  if (kind == LackKind::Item) showWays(waysToItem());
  if (kind == LackKind::Level) showWays(waysToLevels());
  if (kind == LackKind::Currency) showWays(waysToCurrency());
  UpdateBase();
}

void GetWayPanel::showHeader() {
  equipCell_->SetData(lack_);
  equipCell_->RefreshFirstCell(lack_);
  if (KindOf(*lack_) == LackKind::Item) {
    ItemFace face = ItemFace::Of(RewardCategory::ITEM, lack_->itemId, 0);
    ItemName->setText(face.name);
    ItemDesc->setText(face.desc);
  } else if (KindOf(*lack_) == LackKind::Level) {
    ItemName->setText(LevelName(lack_->levelLimit));
    ItemDesc->setText(
        ToLang("Gain the experience through battle,or use the experience props in the backpack."));
  } else {
    ItemName->setText(ItemFace::Of(lack_->resource).title());
    ItemDesc->setText("");
  }
}

// The ways

List<GetWayPanel::Way> GetWayPanel::waysToItem() {
  auto tables = GameConfigMgr::Instance();
  int itemId = lack_->itemId;
  List<Way> ways;
  if (auto purchase = offer()) ways.add({GetWayType::Buy, purchase});
  // Reset before the search, so that an item without a recipe does not keep the id of an earlier
  // one.
  combineId_ = 0;
  if (auto recipe = tables->FindSubCombine(itemId, &combineId_)) ways.add({GetWayType::Combine, recipe});
  if (auto item = tables->FindItem(itemId); item && isSalvaged(itemId)) ways.add({GetWayType::Resolve, item});

  auto account = mvc->Find<AccountModel>();
  // Two passes over the same table put the open dungeons ahead of the closed ones; each dungeon
  // fits just one pass.
  for (bool isOpen : {true, false})
    for (auto& [id, row] : tables->config()->Dungeons)
      if (drops(row->dropId, itemId) && account->IsDungeonOpen(row->id) == isOpen)
        ways.add({isOpen ? GetWayType::Dungeon : GetWayType::DungeonLock,
                  make<DungeonData>(row->id, row->energyPay, row->name, row->hard, row->resultId)});
  addStages(ways, itemId, mostStagesOfItem);
  return ways;
}

List<GetWayPanel::Way> GetWayPanel::waysToCurrency() const {
  List<Way> ways;
  if (auto purchase = offer()) ways.add({GetWayType::Buy, purchase});
  addStages(ways, int(lack_->resource), mostStagesOfCurrency);
  return ways;
}

List<GetWayPanel::Way> GetWayPanel::waysToLevels() const {
  List<Way> ways;
  // At most one stage for each difficulty, and none where the model finds no such stage.
  for (StageLevel level : {StageLevel::EASY, StageLevel::NORMAL, StageLevel::HARD})
    if (auto stage = mvc->Find<QuestModel>()->FindLastNewUnlockStage(level))
      ways.add({GetWayType::Quest, stage});
  return ways;
}

Ref<ObtainInfo> GetWayPanel::offer() const {
  return OfferFor(*lack_, wanted_ - OwnedAmount(*mvc->Find<AccountModel>(), *lack_));
}

void GetWayPanel::addStages(List<Way>& ways, int reward, int most) const {
  List<Ref<StageInfo>> stages;
  for (auto& chapter : mvc->Find<QuestModel>()->ChapterInfos)
    for (auto& stage : chapter->Stages)
      if (stage->configStage && drops(stage->configStage->dropId, reward)) stages.add(stage);
  // Sorted before the cut, so that the limit drops the stages that rank last.
  stages.sortBy(stageRank);
  for (auto& stage : stages.slice(0, most)) ways.add({GetWayType::Quest, stage});
}

// Their rows

void GetWayPanel::showWays(const List<Way>& ways) {
  items_.Fill(*this, GetDependency(GetWayItem::LayoutPath), Content, ways.map([](auto& way) {
    return way.data;
  }));
  for (int i = 0; i < ways.size(); ++i) {
    // Must come before SetType, which places the cells and takes their layout from the row's
    // MainPanel.
    wire(*items_[i]);
    items_[i]->SetType(ways[i].type, lack_->itemId);
  }
  if (auto word = node().child("NoWay")) word->setActive(ways.empty());  // not all content has one
  auto scroll = Content->componentAbove<ScrollView>();
  scroll->setEnabled(ways.size() > rowsInWindow);
  Rect::of(*Content).setAnchoredPosition({});
}

void GetWayPanel::wire(GetWayItem& row) {
  row.MainPanel = this;
  row.OnBuy = OnBuy;
  row.OnGoCombine = OnGoCombine;
  row.OnGoResolve = OnGoResolve;
  row.OnQuest = OnQuest;
  row.OnDungeon = OnDungeon;
  // The row reports only the recipe, while the controller also needs the combine id, so this tap
  // goes through the panel.
  row.OnQuickCombine = {this, &GetWayPanel::OnQuickCombineClick};
}

void GetWayPanel::UpdateOptions() {
  // The ways are not gathered again: rows neither appear, vanish nor change places here, even if a
  // dungeon has opened since.
  for (int i = 0; i < items_.size(); ++i) {
    // Only purchases depend on the gap, so only they get new data, and they get it before
    // SimpleRefresh draws from it.
    if (items_[i]->Data().to<Ref<ObtainInfo>>()) items_[i]->SetData(offer());
    items_[i]->SimpleRefresh();
  }
  UpdateBase();
}

void GetWayPanel::UpdateBase() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  LabelEnergy->setText(ToMNumber(account->curEnergy));
  LabelCoin->setText(ToMNumber(account->coin));
  LabelGem->setText(ToMNumber(account->gem));
}

}  // namespace Kiv::UI
