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

  /// A cap, or one of the rows below it.
  struct LayoutCell : Object {
    bool isCap = false, isExpand = false, isActive = false;
    Value data;
    Vec2 position{0}, size{0};  ///< of the upper left corner, downwards
    Ref<IUIDrawerItem> item;    ///< while it is in view
    Weak<LayoutCell> parent;
    List<Ref<LayoutCell>> subLayout;
    bool animate = false;
    Vec2 animStartPos{0}, animEndPos{0};

    bool hasSubLayout() const { return !subLayout.empty(); }
    Vec2 parked() const { return -size - 1.0f; }  ///< where it is not shown
    void AnimateUpdate(float scale);
    void ApplyPosition();
  };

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
  void Clear() { ClearItems(); }

  Ref<ScrollView> Scroller();
  void SetupLayout(InitExpand initExpand, bool activeFirst);
  void ResizeContent();
  /// Gives the rows in view their items. `pos` is the normalised position of the scroll view.
  void OnScrollRectPositionChanged(Vec2 pos);

  // For scripts
  void subPrototype(const ClassInfo& item) { prototypes_[0] = Mvc::ViewClass::of(item); }
  void capPrototype(const ClassInfo& item) { prototypes_[1] = Mvc::ViewClass::of(item); }
  void Sort(const Order& capSort, const Order& subSort, bool refresh);
  void UpdateItem(int capIndex, int subIndex, const Value& data);  ///< subIndex -1: the cap itself

 protected:
  void onStart() override { Scroller(); }

 private:
  float openHeight(const LayoutCell& cap) const;
  float gapBelow(const LayoutCell& cap) const {
    return cap.isExpand && cap.hasSubLayout() ? gapSubCap : gap2Cap;
  }
  Ref<LayoutCell> makeRow(const Value& data, const Ref<LayoutCell>& cap);
  Ref<LayoutCell> GetCell(int capIndex, int subIndex) const;
  List<Ref<LayoutCell>> allCells() const;
  void ClearItems();
  void CreateCells(const List<Value>& capData, const List<List<Value>>& subData);
  void RefreshLayerData(List<Ref<LayoutCell>>& rows, const List<Value>& data, const Ref<LayoutCell>& cap);

  bool IsCellInWindow(const LayoutCell& row) const;
  void ShowCell(LayoutCell& row);
  void SetCellItem(LayoutCell& row);
  Ref<IUIDrawerItem> makeItem(bool isCap);
  void CacheCelltem(LayoutCell& row);

  void OnDrawerItemClick(IUIDrawerItem& item);
  void OnLayoutCellClick(const Ref<LayoutCell>& row);
  void activate(const Ref<LayoutCell>& row);
  void AnimateLayout();
  void TweenSetter(float value);

  Opt<Mvc::ViewClass> prototypes_[2];  // of rows below caps, and of caps
  Ref<ScrollView> scroller_;
  List<Ref<LayoutCell>> cells;
  List<Ref<IUIDrawerItem>> idle_[2];
  Ref<LayoutCell> lastExpandCap, lastActiveCell;
  Vec2 windowPosition{0}, windowSize{0};
  Tween moving_;
};

}  // namespace LumoSDK::UI
