#include "features/inventory/GetWayPanel.h"

#include "config/GameConfigMgr.h"
#include "config/GameConfigNew.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "features/stages/QuestModel.h"
#include "framework/mvc/MVCContext.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::GetWayPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr const char* cellLayout = "UI/Common/CommonSimpleBox";
constexpr int mostStagesOfItem = 7, mostStagesOfCurrency = 6;
constexpr int rowsInWindow = 3;

bool drops(int dropId, int reward) {
  auto drop = GameConfigMgr::Instance()->FindConfigDrop(dropId);
  return drop && drop->showRewards.any([&](const Ref<ConfigShowDrop>& shown) {
    return shown->showReward == reward;
  });
}

/// The farthest open stage first, then the nearest that are still closed.
auto stageRank(const Ref<StageInfo>& stage) {
  auto row = stage->configStage;
  int way = stage->Unlock ? -1 : 1;
  return std::tuple(!stage->Unlock, way * row->level, way * row->island, way * row->stage);
}

bool isHeroLevel(LevelLimit limit) {
  return limit == LevelLimit::HeroLevel || limit == LevelLimit::MaxHeroLevel;
}

}  // namespace

void GetWayPanel::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(BtnBack), {this, [this] { OnBack(); }});
  ButtonExtentions::AddClick(BtnEnergyAdd, {this, [this] { OnGotoEnergyShop(); }});
  ButtonExtentions::AddClick(BtnGemAdd, {this, [this] { OnGotoGemShop(); }});
  ButtonExtentions::AddClick(BtnCoinAdd, {this, [this] { OnGotoCoinShop(); }});
}

void GetWayPanel::RefreshView() {
  auto lack = Data().to<Ref<CombineNeedItemData>>();
  if (!lack) return;
  int count = std::max(lack->needed() - lack->ownedNum, 1);
  if (lack->itemId >= 1) {
    showHeader(lack);
    UpdateOptions(waysToItem(lack->itemId, count));
  } else if (isHeroLevel(lack->levelLimit)) {
    showHeader(lack);
    UpdateOptions(waysToLevels());
  } else if (lack->resource != Currency::NONE) {
    showHeader(lack);
    UpdateOptions(waysToCurrency(lack->resource, count));
  } else {
    logError("unknown lackitem type in getwaypanel");
  }
}

void GetWayPanel::showHeader(const Ref<CombineNeedItemData>& lack) {
  if (!equipCell_)
    equipCell_ = InstantiateViewComponent<CommonSimpleBox>(GetDependency(cellLayout), ItemAnchor);
  equipCell_->SetData(lack);
  equipCell_->RefreshFirstCell(lack);
  if (lack->itemId >= 1) {
    ItemFace face = ItemFace::Of(RewardCategory::ITEM, lack->itemId, 0);
    ItemName->setText(face.name);
    ItemDesc->setText(face.desc);
  } else if (isHeroLevel(lack->levelLimit)) {
    ItemName->setText("Hero's level");
    ItemDesc->setText("Gain the experience through battle,or use the experience props in the backpack.");
  } else {
    ItemName->setText(ToLang(format("NAME_CURRENCY_{0}", int(lack->resource))));
    ItemDesc->setText("");
  }
}

// The ways

GetWayPanel::Options GetWayPanel::waysToItem(int itemId, int count) {
  auto tables = GameConfigMgr::Instance();
  Options options;
  auto add = [&](GetWayType type, Value way) {
    options.add(make<GetWayOption>(type, std::move(way), itemId));
  };
  if (auto offer = tables->FindBuyObtainItem(itemId, count, RewardCategory::ITEM))
    add(GetWayType::Buy, offer);
  combineId_ = 0;
  if (auto recipe = tables->FindSubCombine(itemId, &combineId_)) add(GetWayType::Combine, recipe);

  auto item = tables->FindItem(itemId);
  bool isSalvaged = std::ranges::any_of(tables->GetEquipments(), [&](auto& entry) {
    return entry.value->decomposeType.contains(itemId);
  });
  if (item && isSalvaged) add(GetWayType::Resolve, item);

  auto account = mvc->Find<AccountModel>();
  for (bool isOpen : {true, false})
    for (auto& [id, dungeon] : tables->config()->Dungeons)
      if (drops(dungeon->dropId, itemId) && account->IsDungeonOpen(dungeon->id) == isOpen)
        add(isOpen ? GetWayType::Dungeon : GetWayType::DungeonLock, dungeon);
  for (auto& stage : stagesWith(itemId).slice(0, mostStagesOfItem)) add(GetWayType::Quest, stage);
  return options;
}

GetWayPanel::Options GetWayPanel::waysToCurrency(Currency currency, int count) const {
  int number = int(currency);
  Options options;
  if (auto offer = GameConfigMgr::Instance()->FindBuyObtainItem(number, count, RewardCategory::CURRENCY))
    options.add(make<GetWayOption>(GetWayType::Buy, offer, number));
  for (auto& stage : stagesWith(number).slice(0, mostStagesOfCurrency))
    options.add(make<GetWayOption>(GetWayType::Quest, stage, number));
  return options;
}

GetWayPanel::Options GetWayPanel::waysToLevels() const {
  Options options;
  for (StageLevel level : {StageLevel::EASY, StageLevel::NORMAL, StageLevel::HARD})
    if (auto stage = mvc->Find<QuestModel>()->FindLastNewUnlockStage(level))
      options.add(make<GetWayOption>(GetWayType::Quest, stage, 0));
  return options;
}

List<Ref<StageInfo>> GetWayPanel::stagesWith(int reward) const {
  List<Ref<StageInfo>> stages;
  for (auto& chapter : mvc->Find<QuestModel>()->ChapterInfos)
    for (auto& stage : chapter->Stages)
      if (stage->configStage && drops(stage->configStage->dropId, reward)) stages.add(stage);
  stages.sortBy(stageRank);
  return stages;
}

// Their rows

void GetWayPanel::UpdateOptions(const Options& options) {
  while (items_.size() < options.size()) {
    auto row = InstantiateViewComponent<GetWayItem>(GetDependency(GetWayItem::LayoutPath), Content);
    row->CellLayout = GetDependency(cellLayout);
    row->OnBuy = OnBuy;
    row->OnGoCombine = OnGoCombine;
    row->OnGoResolve = OnGoResolve;
    row->OnQuest = OnQuest;
    row->OnDungeon = OnDungeon;
    row->OnQuickCombine = {
        this, [this](const Ref<ConfigSubCombine>& recipe) { OnQuickCombine(recipe, combineId_); }};
    items_.add(row);
  }
  for (int i = 0; i < items_.size(); ++i) {
    bool isUsed = i < options.size();
    items_[i]->node().setActive(isUsed);
    items_[i]->SetData(isUsed ? Value(options[i]) : Value());
  }
  UpdateOptions();

  auto scroll = Content->componentAbove<ScrollView>();
  scroll->setEnabled(options.size() > rowsInWindow);
  rebuildNow(Rect::of(*Content));
  scroll->setPosition({0, scroll->position().y});
}

void GetWayPanel::UpdateOptions() {
  for (auto& row : items_) row->Refresh();
  UpdateBase();
}

void GetWayPanel::UpdateBase() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  LabelEnergy->setText(ToMNumber(account->curEnergy));
  LabelCoin->setText(ToMNumber(account->coin));
  LabelGem->setText(ToMNumber(account->gem));
}

}  // namespace Kiv::UI
