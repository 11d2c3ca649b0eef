#pragma once
#include "ui/cells/CellBindings.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/ShowTipsData.h"

// The two square cells in which everything is shown that the player has, needs or gets. They take any value
// that has an ItemFace:
//
//   auto cell = InstantiateViewComponent<CommonItemBox>(GetDependency(Addresses::CommonItemBox), Rewards);
//   cell->SetData(reward);
//   cell->Refresh();

namespace Kiv::UI {

/// What both have in common.
class ItemBox : public UI::View::UIItemBox {
 public:
  int Amount = 0;         ///< for values without one of their own
  bool AllowTips = true;  ///< a tap asks for a tip

  void OnInitialize() override;
  void RefreshView() override;
  /// Shows anything that ItemFace::Of takes.
  template <class... What>
  void UpdateView(const What&... what) {
    Show(ItemFace::Of(what...));
  }
  virtual void Show(const ItemFace& face);

  /// 1 hides the badge; below that it is a red 0.
  void SetAmount(int count);
  virtual void SetNeedAmount(int have, int need) = 0;
  void RefreshAmountLabel(int amount);  ///< "x250"; nothing below 1
  void SetNew(bool value) { New->node().setActive(value); }

  void OnIconClick();
  void ShowTips(Value param, ShowTipType type);

 protected:
  virtual std::string amountText(int amount) const = 0;
  /// The equipment that a tap tells about, or none.
  virtual Value equipmentOf(const Value& data) const;
  virtual void clicked() = 0;
  virtual void pressBegan() = 0;
  virtual void pressed(float seconds) = 0;
  virtual void pressEnded() = 0;

 private:
  bool showsData_ = false;  // else what `UpdateView` was given
};

/// What an owner can hear of a cell.
template <class Cell>
struct ItemBoxEvents {
  Action<Cell&> OnClick;
  Action<Cell&> OnTouchPressBegin, OnTouchPressEnd;
  Action<Cell&, float> OnTouchPressUpdate;  ///< in every frame, with the seconds so far
};

/// The cell of bags, costs and choices. `SetAmount` and its kind belong behind a refresh, which resets them.
class CommonItemBox : public ItemBox, public ItemBoxEvents<CommonItemBox> {
 public:
  Child<Text> LabelNeedCount{this, "LabelNeedCount"};
  Child<Node> select{this, "select"};

  bool IsSelectType = false;  ///< a tap also selects
  Action<CommonItemBox&> OnSelect;
  int SelectIndex = 0;    ///< for its owner
  bool isSelect = false;  ///< shown by every refresh

  void RefreshView() override;
  void SetNeedAmount(int have, int need) override;
  void SetSelectActive(bool isActive) { select->setActive(isActive); }  ///< until the next refresh

 protected:
  std::string amountText(int amount) const override;
  Value equipmentOf(const Value& data) const override;
  void clicked() override;
  void pressBegan() override { OnTouchPressBegin(*this); }
  void pressed(float seconds) override { OnTouchPressUpdate(*this, seconds); }
  void pressEnded() override { OnTouchPressEnd(*this); }
};

/// The cell of reward lists, with the reward's name.
class CommonRewardItemBox : public ItemBox, public ItemBoxEvents<CommonRewardItemBox> {
 public:
  Child<Text> TxtItemName{this, "TxtItemName"};

  void RefreshView() override;
  void Show(const ItemFace& face) override;
  void SetNeedAmount(int have, int need) override;

 protected:
  std::string amountText(int amount) const override { return std::to_string(amount); }
  Value equipmentOf(const Value& data) const override;
  void clicked() override { OnClick(*this); }
  void pressBegan() override { OnTouchPressBegin(*this); }
  void pressed(float seconds) override { OnTouchPressUpdate(*this, seconds); }
  void pressEnded() override { OnTouchPressEnd(*this); }
};

}  // namespace Kiv::UI
