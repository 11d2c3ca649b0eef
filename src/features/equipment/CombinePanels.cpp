#include "features/equipment/CombinePanels.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/ItemGrid.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

// The frame

void CombinePanel::OnInitialize() {
  OnTap(ButtonBack, {this, [this] { OnBack(); }});
  OnTap(BtnGemAdd, {this, [this] { OnAddCurrency(Currency::GEM); }});
  OnTap(BtnCoinAdd, {this, [this] { OnAddCurrency(Currency::COIN); }});
  toggleMgr_ = make<ToggleMgr>(List<Ref<UIToggle>>{ToggleUpgrade, ToggleEnhance, ToggleGem, ToggleCrystal});
  toggleMgr_->OnActive = {this, &CombinePanel::OnToggleActive};
}

void CombinePanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::COMBINE_PANEL);
}

void CombinePanel::RefreshView() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  TextExtentions::SetNumber(LabelCoin, account->coin);
  TextExtentions::SetNumber(LabelGem, account->gem);
}

// Choosing a recipe

void RecipePanel::OnInitialize() {
  OnTap(ButtonCombine, {this, &RecipePanel::_OnCombine});
  ItemScroller->ItemPrototype<CommonSelectBox>();
  ItemScroller->OnItemActive.set({this, &RecipePanel::OnItemActive});
  Slider->setWhole(true);
  Slider->changed.add({this, &RecipePanel::OnNumChange});
  dest_ = InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), DestAnchor);
  src_ = InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), MatAnchor);
}

void RecipePanel::UpdateEquipScrollview(const List<Value>& items) { ItemScroller->Fill(PaddedGrid(items)); }

void RecipePanel::OnItemActive(IUIScrollItem& cell, bool active) {
  if (active) RefreshRightPanel(dynamic_cast<CommonSelectBox&>(cell).Item());
}

void RecipePanel::RefreshRightPanel(Value row) {
  selectItemData_ = std::move(row);
  recipe_ = recipeOf(selectItemData_);
  for (Node* part : {CombineNeed.get(), TextNumBg.get(), &Slider->node()}) part->setActive(bool(recipe_));
  if (auto hint = node().child("Right/Hint")) hint->setActive(!recipe_);
  countAffordable();
  showGray(ButtonCombine->node(), maxCreateNum_ < 1);
  if (!recipe_) return TextExtentions::SetNumber(Gold, mvc->Find<AccountModel>()->GameAccount->coin);

  src_->RefreshFirstCell(GameConfigMgr::Instance()->FindItem(recipe_->material1));
  dest_->RefreshFirstCell(GameConfigMgr::Instance()->FindItem(recipe_->itemId));
  Slider->setMin(maxCreateNum_ < 2 ? 0 : 1);
  Slider->setMax(float(std::max(maxCreateNum_, 1)));
  Slider->setInteractable(maxCreateNum_ >= 2);
  crtNum_ = 1;  // last: a new range reports what is left of the old count
  UpdateCombineNum();
}

// How often

Ref<CombineNeedItemData> RecipePanel::materialNeed() const {
  auto need = make<CombineNeedItemData>();
  need->num = recipe_->num1;
  need->createdNum = crtNum_;
  need->ownedNum = mvc->Find<AccountModel>()->FindItemAmountByConfig(recipe_->material1);
  return need;
}

Ref<CombineNeedItemData> RecipePanel::moneyNeed() const {
  auto need = make<CombineNeedItemData>();
  need->num = recipe_->currencyNum;
  need->createdNum = crtNum_;
  need->ownedNum = mvc->Find<AccountModel>()->FindCurrencyAmount(recipe_->currency);
  return need;
}

void RecipePanel::countAffordable() {
  constexpr int mostForFree = 99;
  maxCreateNum_ = 0;
  lackStr_ = "select a mat";
  if (!recipe_) return;
  int byMaterial = materialNeed()->maxNum(), byMoney = moneyNeed()->maxNum();
  bool isFree = recipe_->num1 <= 0 && recipe_->currencyNum <= 0;
  maxCreateNum_ = isFree ? mostForFree : std::min(byMaterial, byMoney);
  lackStr_ = byMaterial < 1 ? "TEXT_COMBINE_NOENOUGH" : "error_10025";
}

void RecipePanel::OnNumChange(float value) {
  crtNum_ = int(value);
  UpdateCombineNum();
}

void RecipePanel::OnMinus() {
  if (crtNum_ > 1) --crtNum_;
  UpdateCombineNum();
}

void RecipePanel::OnAdd() {
  if (crtNum_ < maxCreateNum_) ++crtNum_;
  UpdateCombineNum();
}

void RecipePanel::UpdateCombineNum() {
  if (!recipe_) return;
  TextNum->setText(std::to_string(crtNum_));
  Slider->setSilent(float(crtNum_));
  dest_->SetAmount(recipe_->count * crtNum_);
  showCost(*moneyNeed(), *materialNeed());
}

std::string RecipePanel::GetNumStr(int value) const { return TextExtentions::NumberText(value); }

void RecipePanel::_OnCombine() {
  if (maxCreateNum_ < 1) return OnShowTip(lackStr_);
  OnCombine(groupOf(selectItemData_), recipe_->order, crtNum_);
}

// Materials of upgrades

void CombineEqtpartPanel::OnInitialize() {
  RecipePanel::OnInitialize();
  auto tables = GameConfigMgr::Instance();
  combineData_ = tables->FindCrystalCombineItems();
  combineData_.addAll(tables->FindUpgradeCombineItems());
  equipToggle_ = make<ToggleMgr>(EquipToggles.all());
  equipToggle_->OnActive = {this, &CombineEqtpartPanel::OnToggleActive};
}

void CombineEqtpartPanel::OnToggleActive(const Ref<UIToggle>& /*toggle*/, int index) {
  SelectTabIndex = index;
  auto group = combineData_.hasIndex(index) ? combineData_[index] : make<ConfigCombine>();
  UpdateEquipScrollview(group->subCombines.map([](auto& recipe) { return Value(recipe); }));
  RefreshRightPanel({});
}

void CombineEqtpartPanel::showCost(const CombineNeedItemData& money, const CombineNeedItemData& material) {
  Gold->setText(
      AmountsText(GetNumStr(money.ownedNum), GetNumStr(money.needed()), money.met() ? "white" : "red"));
  src_->SetAmount(material.ownedNum, material.needed());
}

// Materials of enhancing

void CombineStonePanel::OnInitialize() {
  RecipePanel::OnInitialize();
  UpdateEquipScrollview(GameConfigMgr::Instance()->FindEnhanceCombineItems().map([](auto& group) {
    return Value(group);
  }));
}

Ref<ConfigSubCombine> CombineStonePanel::recipeOf(const Value& row) const {
  auto group = row.to<Ref<ConfigCombine>>();
  return group && !group->subCombines.empty() ? group->subCombines.first() : nullptr;
}

void CombineStonePanel::showCost(const CombineNeedItemData& money, const CombineNeedItemData& material) {
  Gold->setText(
      AmountsText(GetNumStr(money.needed()), GetNumStr(money.ownedNum), money.met() ? "white" : "red"));
  if (material.met())
    src_->SetAmount(material.needed());
  else
    src_->SetAmount(material.ownedNum, material.needed());
}

}  // namespace Kiv::UI
