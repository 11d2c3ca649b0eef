#pragma once
#include "engine/ui.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/Prelude.h"

// Lists and grids of any length with a handful of cells.
//
//   struct UIGoodsItem : IUIScrollItem {                 // the binding of the cell's layout
//     Child<Text> Name{this, "Name"};
//   };
//   class GoodsItem : public UIGoodsItem {
//     void OnInitialize() override { OnTap(root(), {this, &GoodsItem::Click}); }
//     void RefreshView() override { Name->setText(Data().as<Ref<Goods>>()->name); }
//   };
//
//   Child<UIScroller> Goods{this, "Goods"};
//   Goods->ItemPrototype<GoodsItem>();
//   Goods->OnItemActive.set({this, &ShopPanel::OnChosen});  // taps choose rows where ActiveMode says so
//   Goods->OnItemInit.set({this, &ShopPanel::WireCell});    // for callbacks of a cell's own buttons
//   Goods->Fill(goods);
//
// Records that are read anew while the list is open are IListRows.

namespace LumoSDK::UI {

enum class Arrangement { Horizontal, Vertical };
enum class ActivatorMode { NONE, SINGLE_ACTIVE, MUTI_ACTIVE };

/// A cell: the view of one row. It is used again for other rows.
class IUIScrollItem : public ::UI::GameView {
 public:
  using ClickHandler = Action<IUIScrollItem&>;

  /// Shows a row.
  void SetData(Value row) override;
  virtual void SetClickHandler(ClickHandler callback) { callbackClick = std::move(callback); }
  virtual void SetIndex(int value) { index = value; }
  int GetIndex() const { return index; }
  virtual void SetPosition(Vec3 value) { node().setLocalPosition(value); }
  /// Whether its row is chosen. Cells that show this without hiding override it.
  void SetActive(bool active) override { MVCViewBase::SetActive(active); }
  void Initializer() override;

  /// Tells the list that the cell was tapped.
  void Click() { callbackClick(*this); }

  // For scripts
  virtual void OnShowBefore() {}
  virtual void OnHideBefore() {}

 protected:
  ClickHandler callbackClick;
  int index = 0;

 private:
  friend class UIScroller;
  bool ready_ = false;
  Value row_;  // as the list gave it: not every cell keeps it as its data
};

struct IUIScrollItemExtentions {
  static Node& GetSceneObject(const IUIScrollItem& item) { return item.node(); }
};

/// Shows rows through the few cells that its window needs, and remembers which rows are chosen. It stands on
/// a scroll view, or above one.
class UIScroller : public Component, public Furnished {
 public:
  // Set by layouts.
  Arrangement Direction = Arrangement::Horizontal;
  ActivatorMode ActiveMode = ActivatorMode::NONE;  ///< how many rows taps can choose
  bool AllowActiveCancel = true;                   ///< of a single choice: a second tap takes it back
  int cellPadiding = 5;                            ///< between cells
  int leftPadding = 0;
  int cellWidth = 400, cellHeight = 150;
  int viewCount = 6;  ///< rows with a cell; 0: as many as the window needs
  Ref<Rect> ItemContent;
  Ref<Node> ItemTemplate;
  bool IsGrid = false;             ///< only where it scrolls vertically
  int RowCount = 0, ColCount = 0;  ///< of the grid's window

  Signal<IUIScrollItem&, bool> OnItemActive;  ///< a tap chose a row, or took that back
  Signal<IUIScrollItem&> OnItemInit;          ///< a cell shows another row than before
  Signal<> OnValueChangeComplete;
  bool LockUpdate = false;  ///< cells stay as they are, wherever it scrolls

  template <class Cell>
  void ItemPrototype() {
    prototype_ = Mvc::ViewClass::of<Cell>();
  }
  void ItemPrototype(const ClassInfo& cell) { prototype_ = Mvc::ViewClass::of(cell); }
  /// Of a live node or a template.
  void ChangeItemTemplate(const Ref<Object>& layout);

  /// New rows from the beginning; nothing is chosen.
  template <class Row>
  void Fill(const List<Row>& rows, bool chooseFirst = false) {
    ClearItems(false);
    SetData(rows, false, chooseFirst);
  }
  /// With `refresh` the cells only take over what is new in their rows. Without it a list that shows its
  /// beginning already stays as it is: `Fill` is what most want.
  template <class Row>
  void SetData(const List<Row>& rows, bool refresh, bool autoFirstActive = false) {
    List<Value> values;
    values.reserve(rows.size());
    for (const Row& row : rows) values.add(Value(row));
    SetData(std::move(values), refresh, autoFirstActive);
  }
  void SetData(List<Value> rows, bool refresh, bool autoFirstActive = false);
  void SetData(const Value& row, int index);  ///< exchanges one row
  void RefreshItem(int index);
  /// Without `destroy` the cells wait for the next rows.
  void ClearItems(bool destroy);

  Value FindData(int index) const { return datas_.hasIndex(index) ? datas_[index] : Value(); }
  const List<Value>& GetDatas() const { return datas_; }
  int DataCount() const { return datas_.size(); }
  const List<Ref<IUIScrollItem>>& GetItems() const { return itemList_; }  ///< those that show a row
  const List<Ref<IUIScrollItem>>& GetAllItems() const { return items_; }
  Ref<IUIScrollItem> GetItemByIndex(int index) const;

  // Choices.
  void ChangeActiveMode(ActivatorMode mode);
  void SetActiveItem(int index, bool isActive);  ///< in silence
  void CancelActiveItem();
  Ref<IUIScrollItem> GetActiveItem() const { return GetItemByIndex(currentActiveIndex_); }
  List<Ref<IUIScrollItem>> GetActiveItems() const;
  Value GetActiveItemData() const { return FindData(currentActiveIndex_); }

  // Places. Axis 0 is horizontal.
  Ref<ScrollView> Scroller() const { return scroller_; }
  void SetNormalizedPosition(float value, int axis);
  /// Of a row's cell, from the upper left corner of the content.
  Vec3 GetPosition(int index) const;
  void OnValueChange(int firstRow, bool isAuto);
  void OnValueChange(Vec2 position);
  /// After the window or `ColCount` has changed, as on a turned screen: the same rows show, in its new shape.
  void FollowWindow();

  void furnish(const std::string& label) override;

  // For scripts
  List<Value> GetActiveItemDatas() const;
  float GetNormalizedPosition(int axis) const;

 protected:
  void onCreate() override;
  void onStart() override;
  void onLateFrame() override;
  void onDestroy() override;

 private:
  bool vertical() const { return Direction == Arrangement::Vertical; }
  int columns() const { return IsGrid && vertical() ? std::max(ColCount, 1) : 1; }
  int windowRows() const;
  Vec3 windowShape() const;
  int GetPosIndex() const;
  void UpdateTotalWidthOrHeight();
  Ref<IUIScrollItem> CreateItem(int index);
  void noteRow(IUIScrollItem& item, int index) const;
  Ref<IUIScrollItem> makeItem();
  void place(IUIScrollItem& item);
  void fillWindow();
  void putAway(const Ref<IUIScrollItem>& item);
  void measureCell();
  void OnItemActiveCallback(IUIScrollItem& item);
  void choose(int index, bool isActive);
  void findScroller();

  Opt<Mvc::ViewClass> prototype_;
  Ref<Object> layout_;  // instead of ItemTemplate
  bool sketched_ = false;
  Ref<ScrollView> scroller_;
  List<Value> datas_;
  std::vector<bool> dataActives_;  // a flag for each row
  List<Ref<IUIScrollItem>> items_, itemList_, idleQueue_;
  int index_ = -1;  // the window's first row
  Vec3 shape_{0};   // of the window that the cells were laid out for
  int currentActiveIndex_ = -1;
};

}  // namespace LumoSDK::UI
