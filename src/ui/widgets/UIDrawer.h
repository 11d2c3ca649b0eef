#pragma once
#include "ui/widgets/UIScroller.h"

namespace LumoSDK::UI {

/// Shows a row of a UIDrawer: a cap, or one of the rows below it.
class IUIDrawerItem : public IUIScrollItem {
 public:
  virtual void OnSetData(const Value& data, bool expand, bool active) = 0;
  virtual void OnExpand(bool expand) {}
  using IUIScrollItem::OnActive;
  virtual void OnActive(bool active) {}
  virtual void OnCache() {}
  /// The item calls it when it is tapped.
  virtual void OnSetupClickAction(Action<> action) = 0;
};

/// A list of caps, each with rows that open below it. Only rows in view have an item.
class UIDrawer : public Component {
 public:
  enum class Expand { None, OnlySingle, Single, Multi, All };  ///< what a tap on a cap opens
  enum class InitExpand { None, First, All };
  static constexpr float ANIM_SPEED = 400;  // units a second

  Expand expand = Expand::None;
  bool canCapActive = true;  ///< else only rows below caps can be chosen
  Vec2 capCellSize{0}, subCellSize{0};
  float gap2Cap = 0, gap2Sub = 0, gapCapSub = 0, gapSubCap = 0;
  Action<const Value&, bool> onCapActive, onSubActive;

  /// The item classes. Their declared layouts must be loaded; without one they are sketched.
  template <class Cap, class Sub>
  void Prototypes() {
    prototypes_[0] = Mvc::ViewClass::of<Sub>();
    prototypes_[1] = Mvc::ViewClass::of<Cap>();
  }

  void SetData(const List<Value>& capData, const List<List<Value>>& subData, InitExpand initExpand,
               bool activeFirst);
  /// New data for the same rows: what is open and chosen stays so.
  void RefreshData(const List<Value>& capData, const List<List<Value>>& subData);
  using Order = std::function<int(const Value&, const Value&)>;
  void Sort(const Order& capSort, const Order& subSort, bool refresh);
  void UpdateItem(int capIndex, int subIndex, const Value& data);  ///< subIndex -1: the cap itself
  void Clear();

 protected:
  void onStart() override;

 private:
  struct Row : Object {
    bool isCap = false, isExpand = false, isActive = false, moves = false;
    Value data;
    Vec2 position{0}, from{0}, to{0};  // of the upper left corner, downwards
    Ref<IUIDrawerItem> item;
    Weak<Row> cap;
    List<Ref<Row>> rows;
  };

  Vec2 sizeOf(const Row& row) const { return row.isCap ? capCellSize : subCellSize; }
  Vec2 parked(const Row& row) const { return -sizeOf(row) - 1.0f; }
  float openHeight(const Row& cap) const;
  float gapBelow(const Row& cap) const { return cap.isExpand && !cap.rows.empty() ? gapSubCap : gap2Cap; }
  Ref<Row> makeRow(const Value& data, const Ref<Row>& cap);
  Ref<Row> GetCell(int capIndex, int subIndex) const;
  template <class Visit>
  void each(const Visit& visit) const;

  void SetupLayout(InitExpand initExpand, bool activeFirst);
  void ResizeContent();
  void showVisible();
  bool isVisible(const Row& row) const;
  void takeItem(Row& row);
  void putItem(Row& row);
  void place(Row& row);
  void refreshRows(List<Ref<Row>>& rows, const List<Value>& data, const Ref<Row>& cap);
  void click(const Ref<Row>& row);
  void activate(const Ref<Row>& row);
  void AnimateLayout();
  void move(float progress);

  Opt<Mvc::ViewClass> prototypes_[2];  // of rows below caps, and of caps
  Ref<ScrollView> scroller_;
  List<Ref<Row>> caps_;
  List<Ref<IUIDrawerItem>> idle_[2];
  Ref<Row> lastExpandCap_, lastActive_;
  Tween moving_;
};

}  // namespace LumoSDK::UI
