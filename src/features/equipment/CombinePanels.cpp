#include "features/equipment/CombinePanels.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/MVCContext.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::CombinePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::CombineEqtpartPanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::CombineStonePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::CombineNeedItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ItemCombineSubItem, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 33;  // of the workshop
constexpr int columns = 4, leastCells = 20;
constexpr const char* cellLayout = "UI/Common/CommonSimpleBox";

}  // namespace

// The frame

void CombinePanel::OnInitialize() {
  toggleMgr_ = make<ToggleMgr>(List<Ref<UIToggle>>{ToggleUpgrade, ToggleEnhance, ToggleGem, ToggleCrystal});
  toggleMgr_->OnActive = {
      this, [this](const Ref<UIToggle>&, int index) { OnToggleChange(ToggleType(index)); }};
  ButtonExtentions::AddClick(ButtonBack, {this, [this] { OnBack(); }});
  ButtonExtentions::AddClick(BtnGemAdd, {this, [this] { OnAddCurrency(Currency::GEM); }});
  ButtonExtentions::AddClick(BtnCoinAdd, {this, [this] { OnAddCurrency(Currency::COIN); }});
}

void CombinePanel::OnShown() { NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber); }

void CombinePanel::RefreshView() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  TextExtentions::SetNumber(LabelCoin, account->coin);
  TextExtentions::SetNumber(LabelGem, account->gem);
}

// Recipes

void RecipePanel::OnInitialize() {
  ButtonExtentions::AddClick(ButtonCombine, {this, &RecipePanel::combine});
  ItemScroller->ItemPrototype<CommonSelectBox>();
  ItemScroller->OnItemActive.set(
      {this, [this](IUIScrollItem& cell, bool isActive) {
         if (isActive) choose(dynamic_cast<CommonSelectBox&>(cell).Item());
       }});
  Slider->setWhole(true);
  Slider->changed.add(
      {this, [this](float value) {
         crtNum_ = int(value);
         UpdateCombineNum();
       }});
  dest_ = InstantiateViewComponent<CommonSimpleBox>(GetDependency(cellLayout), DestAnchor);
  src_ = InstantiateViewComponent<CommonSimpleBox>(GetDependency(cellLayout), MatAnchor);
  choose({});
}

void RecipePanel::listRows(List<Value> rows) {
  rows.resize(std::max(leastCells, (rows.size() + columns - 1) / columns * columns));
  ItemScroller->Fill(rows);
  choose({});
}

void RecipePanel::choose(Value row) {
  row_ = std::move(row);
  recipe_ = recipeOf(row_);
  RefreshRightPanel();
}

int RecipePanel::affordable(const ConfigSubCombine& recipe) {
  auto account = mvc->Find<AccountModel>();
  int byMaterial = recipe.num1 > 0 ? account->FindItemAmountByConfig(recipe.material1) / recipe.num1 : 0;
  int byMoney =
      recipe.currencyNum > 0 ? account->FindCurrencyAmount(recipe.currency) / recipe.currencyNum : byMaterial;
  lackStr_ = byMaterial < 1 ? "TEXT_COMBINE_NOENOUGH" : "error_10025";
  return std::min(byMaterial, byMoney);
}

void RecipePanel::RefreshRightPanel() {
  for (auto* part : {&CombineNeed, &TextNumBg}) (*part)->setActive(bool(recipe_));
  Slider->node().setActive(bool(recipe_));
  Lock->setActive(!recipe_);
  maxCreateNum_ = recipe_ ? affordable(*recipe_) : 0;
  if (!recipe_) lackStr_ = "TEXT_CHOOSE_RECIPE";
  showGray(ButtonCombine->node(), maxCreateNum_ < 1);
  if (!recipe_) return TextExtentions::SetNumber(Gold, mvc->Find<AccountModel>()->GameAccount->coin);

  src_->RefreshFirstCell(GameConfigMgr::Instance()->FindItem(recipe_->material1));
  dest_->RefreshFirstCell(GameConfigMgr::Instance()->FindItem(recipe_->itemId));
  crtNum_ = 1;
  Slider->setMin(maxCreateNum_ < 2 ? 0 : 1);
  Slider->setMax(float(std::max(maxCreateNum_, 1)));
  Slider->setSilent(1);
  Slider->setInteractable(maxCreateNum_ >= 2);
  UpdateCombineNum();
}

void RecipePanel::UpdateCombineNum() {
  if (!recipe_) return;
  auto account = mvc->Find<AccountModel>();
  int need = recipe_->currencyNum * crtNum_, have = account->FindCurrencyAmount(recipe_->currency);
  TextNum->setText(std::to_string(crtNum_));
  Gold->setText(format(
      "<color={0}>{1}</color>/{2}", have < need ? "red" : "white", TextExtentions::NumberText(have),
      TextExtentions::NumberText(need)));
  dest_->SetAmount(recipe_->count * crtNum_);
  src_->SetAmount(account->FindItemAmountByConfig(recipe_->material1), recipe_->num1 * crtNum_);
}

void RecipePanel::combine() {
  if (maxCreateNum_ < 1) return OnShowTip(lackStr_);
  OnCombine(groupOf(row_), recipe_->order, crtNum_);
}

void CombineEqtpartPanel::OnInitialize() {
  RecipePanel::OnInitialize();
  auto tables = GameConfigMgr::Instance();
  combineData_ = tables->FindCrystalCombineItems();
  combineData_.addAll(tables->FindUpgradeCombineItems());
  equipToggle_ = make<ToggleMgr>(EquipToggles.all());
  equipToggle_->OnActive = {
      this, [this](const Ref<UIToggle>&, int index) {
        if (!combineData_.hasIndex(index)) return listRows({});
        group_ = index;
        listRows(combineData_[index]->subCombines.map([](const Ref<ConfigSubCombine>& recipe) {
          return Value(recipe);
        }));
      }};
}

void CombineStonePanel::OnInitialize() {
  RecipePanel::OnInitialize();
  EquipToggles.all();
  listRows(GameConfigMgr::Instance()->FindEnhanceCombineItems().map([](const Ref<ConfigCombine>& group) {
    return Value(group);
  }));
}

Ref<ConfigSubCombine> CombineStonePanel::recipeOf(const Value& row) const {
  auto group = row.to<Ref<ConfigCombine>>();
  return group && !group->subCombines.empty() ? group->subCombines.first() : nullptr;
}

// For scripts

void CombineNeedItem::SetData(Value need) {
  UICombineNeedItem::SetData(std::move(need));
  Refresh();
}

void CombineNeedItem::RefreshView() {
  auto need = Data().to<Ref<CombineNeedItemData>>();
  if (!need) return;
  bool isItem = need->itemId > 0;
  auto account = mvc->Find<AccountModel>();
  need->ownedNum =
      isItem ? account->FindItemAmountByConfig(need->itemId) : account->FindCurrencyAmount(need->resource);
  MatIcon->node().setActive(isItem);
  CurrenyIcon->node().setActive(!isItem);
  if (isItem)
    ShowPicture(MatIcon, ItemFace::Of(RewardCategory::ITEM, need->itemId, 0).icon);
  else
    CurrenyIcon->ChangeClipByIndex(int(need->resource) - 1);
  show(need->num, "#ffffffff");
  need->createdNum = need->num > 0 ? need->maxNum() : 0;
}

void CombineNeedItem::SetNum(int createNum) {
  auto need = Data().as<Ref<CombineNeedItemData>>();
  need->createdNum = createNum;
  show(need->needed(), "#00ff00ff");
}

void CombineNeedItem::show(int need, const char* enough) {
  int have = Data().as<Ref<CombineNeedItemData>>()->ownedNum;
  Text->setText(format(
      "<color={0}>{1}</color>/{2}", have < need ? "#ff0000ff" : enough, ToMNumber(have), ToMNumber(need)));
}

void ItemCombineSubItem::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(Icon), {this, [this] { OnClick(*this); }});
}

void ItemCombineSubItem::SetData(Value recipe) {
  UIItemCombineSubItem::SetData(std::move(recipe));
  Refresh();
}

bool ItemCombineSubItem::IsSame(const Value& other) const {
  auto cell = other.to<Ref<ItemCombineSubItem>>();
  return cell && cell->Config() == Config();
}

void ItemCombineSubItem::RefreshView() {
  auto recipe = Config();
  if (!recipe) return;
  constexpr int token = 11111;  // stands for what it is made of
  auto item =
      GameConfigMgr::Instance()->FindItem(recipe->itemId == token ? recipe->material1 : recipe->itemId);
  if (!item) return;
  bool isMaterial = item->type == GlobalCategory::MATERIAL;
  Bg->node().setActive(isMaterial);
  Frame->node().setActive(isMaterial);
  Bg->ChangeClipByIndex(item->bgColor - 1);
  Frame->ChangeClipByIndex(item->frameColor - 1);
  ShowPicture(Icon, IconAddress(item->icon));
  SetSelected(false);
}

void ItemCombineSubItem::SetLock(bool locked) {
  Lock->node().setActive(locked);
  ImageExtentions::Disabled(Ref<Image>(Icon), locked);
}

}  // namespace Kiv::UI
