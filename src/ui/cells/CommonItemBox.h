#pragma once
#include "ui/cells/CellBindings.h"
#include "ui/cells/ItemFace.h"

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
  using UIItemBox::SetData;
  template <std::same_as<Currency> Kind>
  void SetData(Kind currency) {
    SetData(ItemFace::Money(currency));
  }

  /// A record or a row of anything that has a face, or the id of a reward.
  void UpdateView(const Value& thing) { Show(ItemFace::Of(thing, Amount)); }
  void UpdateView(const Ref<ConfigItem>& config, int id, int amount);
  void UpdateView(Currency value, int amount) { Show(ItemFace::Of(value, amount)); }
  void UpdateView(RewardCategory type, int id, int amount) { Show(ItemFace::Of(type, id, amount)); }
  void UpdateView(GlobalCategory type, int id, int amount) { UpdateView(type, id, id, amount); }
  /// What is neither equipment nor a currency counts as an item.
  void UpdateView(RewardCategory type, int subType, int id, int amount);
  /// `subType` names the currency.
  void UpdateView(GlobalCategory type, int subType, int id, int amount);
  virtual void Show(const ItemFace& face);

  /// 1 hides the badge; below that it is a red 0.
  void SetAmount(int count);
  virtual void SetNeedAmount(int have, int need) = 0;
  void RefreshAmountLabel(int amount);  ///< "x250"; nothing below 1
  void SetNew(bool value) { New->node().setActive(value); }

  void OnIconClick();
  void ShowTips(Value param, ShowTipType type);
  virtual void OnPressBegin() = 0;
  virtual void OnPressUpdate(float value) = 0;  ///< seconds so far
  virtual void OnPressEnd() = 0;

 protected:
  virtual std::string amountText(int amount) const = 0;
  /// Whether a tap on such a record opens the tip of its equipment. For others it tells the name.
  virtual bool describesEquipment(const Value& data) const;
  virtual void clicked() = 0;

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

}  // namespace Kiv::UI

namespace UI::View {

struct UICommonItemBox : ItemBox {
  Child<Text> LabelNeedCount{this, "LabelNeedCount"};
  Child<Node> select{this, "select"};
};

struct UICommonRewardItemBox : ItemBox {
  Child<Text> TxtItemName{this, "TxtItemName"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// The cell of bags, costs and choices. `SetAmount` and its kind belong behind a refresh, which resets them.
class CommonItemBox : public UI::View::UICommonItemBox, public ItemBoxEvents<CommonItemBox> {
 public:
  bool IsSelectType = false;  ///< a tap also selects
  Action<CommonItemBox&> OnSelect;
  int SelectIndex = 0;    ///< for its owner
  bool isSelect = false;  ///< shown by every refresh

  void RefreshView() override;
  void SetNeedAmount(int have, int need) override;
  void SetSelectActive(bool isActive) { select->setActive(isActive); }  ///< until the next refresh
  void OnPressBegin() override { OnTouchPressBegin(*this); }
  void OnPressUpdate(float value) override { OnTouchPressUpdate(*this, value); }
  void OnPressEnd() override { OnTouchPressEnd(*this); }

 protected:
  std::string amountText(int amount) const override;
  bool describesEquipment(const Value& data) const override;
  void clicked() override;
};

/// The cell of reward lists, with the reward's name.
class CommonRewardItemBox
    : public UI::View::UICommonRewardItemBox,
      public ItemBoxEvents<CommonRewardItemBox> {
 public:
  void RefreshView() override;
  void Show(const ItemFace& face) override;
  void SetNeedAmount(int have, int need) override;
  void OnPressBegin() override { OnTouchPressBegin(*this); }
  void OnPressUpdate(float value) override { OnTouchPressUpdate(*this, value); }
  void OnPressEnd() override { OnTouchPressEnd(*this); }

 protected:
  std::string amountText(int amount) const override { return std::to_string(amount); }
  bool describesEquipment(const Value& data) const override;
  void clicked() override { OnClick(*this); }
};

}  // namespace Kiv::UI
