#pragma once
#include "core/Rewards.h"
#include "features/equipment/CombineBindings.h"
#include "ui/cells/CommonSelectBox.h"
#include "ui/cells/CommonSimpleBox.h"

// The workshop, where materials become better ones.

namespace Kiv::UI {

enum class ToggleType { NONE = -1, UPGRADE, ENHANCE, GEM, CRYSTAL };

/// The frame of the workshop: its tabs, and what the player can pay with.
class CombinePanel : public UI::View::UICombinePanel {
 public:
  Action<> OnBack;
  Action<int> OnToggleChange;  ///< a ToggleType
  Action<Currency> OnAddCurrency;
  Action<int, int, int> OnCombine;  ///< for scripts that combine without a tab's panel

  void OnInitialize() override;
  void OnShown() override;
  void RefreshView() override;
  void SelectDefaultToggle(int index) { toggleMgr_->Active(toggleMgr_->toggles()[index]); }

 private:
  void OnToggleActive(const Ref<UIToggle>& /*toggle*/, int index) { OnToggleChange(index); }

  Ref<ToggleMgr> toggleMgr_;
};

/// What the tabs of the workshop share: a list of recipes, and how often the chosen one is to be made.
class RecipePanel : public UI::View::UIRecipePanel {
 public:
  Action<int, int, int> OnCombine;  ///< the recipe's group, its number there, and how often
  Action<const std::string&> OnShowTip;

  void OnInitialize() override;
  void RefreshView() override { RefreshRightPanel(selectItemData_); }
  // For layouts that have step buttons
  void OnMinus();
  void OnAdd();

 protected:
  /// The recipe of a row; none for an empty place.
  virtual Ref<ConfigSubCombine> recipeOf(const Value& row) const = 0;
  virtual int groupOf(const Value& row) const = 0;
  /// Writes the price and the material, each beside what the player has.
  virtual void showCost(const CombineNeedItemData& money, const CombineNeedItemData& material) = 0;

  void UpdateEquipScrollview(const List<Value>& items);
  void RefreshRightPanel(Value row);
  std::string GetNumStr(int value) const;

  Ref<CommonSimpleBox> dest_, src_;

 private:
  void OnItemActive(IUIScrollItem& cell, bool active);
  Ref<CombineNeedItemData> materialNeed() const;
  Ref<CombineNeedItemData> moneyNeed() const;
  void countAffordable();
  void OnNumChange(float value);
  void UpdateCombineNum();
  void _OnCombine();

  Value selectItemData_;
  Ref<ConfigSubCombine> recipe_;  // of that row
  int crtNum_ = 1, maxCreateNum_ = 0;
  std::string lackStr_;  // tells why nothing can be made
};

}  // namespace Kiv::UI

// The layouts of the two tabs differ in one widget, so their bindings stand on the panel that they share.
namespace UI::View {

struct UICombineEqtpartPanel : Kiv::UI::RecipePanel {
  Children<UIToggle> EquipToggles{this, "Left/EquipToggles"};
};

struct UICombineStonePanel : Kiv::UI::RecipePanel {};

}  // namespace UI::View

namespace Kiv::UI {

/// Materials of upgrades, group by group.
class CombineEqtpartPanel : public UI::View::UICombineEqtpartPanel {
 public:
  int SelectTabIndex = -1;  ///< the listed group

  void OnInitialize() override;
  void SelectDefaultToggle(int index) { equipToggle_->Active(equipToggle_->toggles()[index]); }

 protected:
  Ref<ConfigSubCombine> recipeOf(const Value& row) const override { return row.to<Ref<ConfigSubCombine>>(); }
  int groupOf(const Value&) const override { return combineData_[SelectTabIndex]->id; }
  void showCost(const CombineNeedItemData& money, const CombineNeedItemData& material) override;

 private:
  void OnToggleActive(const Ref<UIToggle>& toggle, int index);

  Ref<ToggleMgr> equipToggle_;
  List<Ref<ConfigCombine>> combineData_;
};

/// What enhancing needs: one recipe in each group.
class CombineStonePanel : public UI::View::UICombineStonePanel {
 public:
  void OnInitialize() override;

 protected:
  Ref<ConfigSubCombine> recipeOf(const Value& row) const override;
  int groupOf(const Value& row) const override { return row.as<Ref<ConfigCombine>>()->id; }
  void showCost(const CombineNeedItemData& money, const CombineNeedItemData& material) override;
};

}  // namespace Kiv::UI
