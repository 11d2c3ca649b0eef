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
  Action<ToggleType> OnToggleChange;
  Action<Currency> OnAddCurrency;

  void OnInitialize() override;
  void OnShown() override;
  void RefreshView() override;
  void SelectDefaultToggle(int index) { toggleMgr_->Active(toggleMgr_->toggles()[index]); }

 private:
  Ref<ToggleMgr> toggleMgr_;
};

/// A list of recipes, and how often the chosen one is to be made.
class RecipePanel : public UI::View::UICombineStonePanel {
 public:
  Action<int, int, int> OnCombine;  ///< the recipe's group, its number there, and how often
  Action<const std::string&> OnShowTip;

  void OnInitialize() override;
  void RefreshView() override { RefreshRightPanel(); }

 protected:
  /// The recipe of a row; none for an empty place.
  virtual Ref<ConfigSubCombine> recipeOf(const Value& row) const = 0;
  virtual int groupOf(const Value& row) const = 0;
  void listRows(List<Value> rows);

 private:
  void choose(Value row);
  void RefreshRightPanel();
  void UpdateCombineNum();
  void combine();
  /// How often the player can make it, and what stops him.
  int affordable(const ConfigSubCombine& recipe);

  Value row_;
  Ref<ConfigSubCombine> recipe_;
  int crtNum_ = 1, maxCreateNum_ = 0;
  std::string lackStr_;
  Ref<CommonSimpleBox> dest_, src_;
};

/// Materials of upgrades, group by group.
class CombineEqtpartPanel : public RecipePanel {
 public:
  void OnInitialize() override;
  void SelectDefaultToggle(int index) { equipToggle_->Active(equipToggle_->toggles()[index]); }

 protected:
  Ref<ConfigSubCombine> recipeOf(const Value& row) const override { return row.to<Ref<ConfigSubCombine>>(); }
  int groupOf(const Value&) const override { return combineData_[group_]->id; }

 private:
  Ref<ToggleMgr> equipToggle_;
  List<Ref<ConfigCombine>> combineData_;
  int group_ = 0;
};

/// What enhancing needs: one recipe in each group.
class CombineStonePanel : public RecipePanel {
 public:
  void OnInitialize() override;

 protected:
  Ref<ConfigSubCombine> recipeOf(const Value& row) const override;
  int groupOf(const Value& row) const override { return row.as<Ref<ConfigCombine>>()->id; }
};

/// For scripts: a line of a recipe, a CombineNeedItemData, and what the player has of it.
class CombineNeedItem : public UI::View::UICombineNeedItem {
 public:
  void SetData(Value need) override;
  void RefreshView() override;
  void SetNum(int createNum);

 private:
  void show(int need, const char* enough);
};

/// For scripts: a recipe as an icon that can be chosen and locked.
class ItemCombineSubItem : public UI::View::UIItemCombineSubItem {
 public:
  Action<ItemCombineSubItem&> OnClick;
  Ref<ConfigSubCombine> Config() const { return Data().to<Ref<ConfigSubCombine>>(); }

  void OnInitialize() override;
  void SetData(Value recipe) override;
  void RefreshView() override;
  bool IsSame(const Value& other) const;
  void SetSelected(bool selected) { Selected->node().setActive(selected); }
  void SetLock(bool locked);
};

}  // namespace Kiv::UI
