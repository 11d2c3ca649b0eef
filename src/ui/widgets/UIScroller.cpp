/*
 * Shows a long list of rows through a few reused cells. SetData stores the rows and sizes the
 * content; after that, late frames turn the content's offset into a first row, and fillWindow
 * moves cells through idleQueue_ from rows that left to rows that entered. items_ holds the cells
 * that were made, while itemList_ and idleQueue_ split them into shown and waiting. Choices are
 * flags per row in dataActives_, so they outlast the cell that showed them. A prototype must be
 * set before the first cell is made.
 */
#include "ui/widgets/UIScroller.h"

#include "engine/core/class_tables.h"
#include "framework/Framework.h"
#include "framework/IListRow.h"

ENGINE_ENUM(LumoSDK::UI::Arrangement, (Horizontal, Vertical))
ENGINE_ENUM(LumoSDK::UI::ActivatorMode, (NONE, SINGLE_ACTIVE, MUTI_ACTIVE))
ENGINE_CLASS(LumoSDK::UI::UIScroller, (engine::Component),
             (Direction, ActiveMode, AllowActiveCancel, cellPadiding, leftPadding, cellWidth, cellHeight,
              viewCount, ItemContent, ItemTemplate, IsGrid, RowCount, ColCount, LockUpdate))

namespace LumoSDK::UI {

namespace {

// A record that is no IListRow gives an empty key, so isSameRow has only its type to go by.
Value keyOf(const Object& record) {
  auto row = dynamic_cast<const Kiv::IListRow*>(&record);
  return row ? row->RowKey() : Value();
}

/// Plain values are told apart by themselves.
bool isSameRow(const Value& a, const Value& b) {
  const Object *one = a.object(), *other = b.object();
  if (!one || !other) return a == b;
  return typeid(*one) == typeid(*other) && keyOf(*one) == keyOf(*other);
}

}  // namespace

// Cells

void IUIScrollItem::SetData(Value row) {
  MVCViewBase::SetData(std::move(row));
  // Before Initializer has run the row is only stored; refreshing then would reach a cell that is
  // not set up yet.
  if (ready_) Refresh();
}

void IUIScrollItem::Initializer() {
  MVCViewBase::Initializer();
  ready_ = true;
}

// The component

void UIScroller::onCreate() {
  // viewCount counts cells, not lines: a window of 4 rows and 3 columns needs 12. A product of 0
  // makes windowRows measure the window instead.
  if (IsGrid) viewCount = RowCount * ColCount;
  findScroller();
}

void UIScroller::findScroller() {
  if (scroller_) return;
  scroller_ = node().componentBelow<ScrollView>();
  if (!scroller_) return;
  if (!ItemContent) ItemContent = scroller_->content;
}

void UIScroller::onStart() {
  findScroller();
  if (ItemTemplate) ItemTemplate->setActive(false);
}

void UIScroller::onDestroy() {
  for (const Ref<IUIScrollItem>& item : std::exchange(items_, {}))
    if (item) guard(item.object(), "OnDestroy", [&] { item->OnDestroy(); });
}

// Rows

void UIScroller::SetData(List<Value> rows, bool refresh, bool autoFirstActive) {
  datas_ = std::move(rows);
  dataActives_.assign(size_t(DataCount()), false);
  if (currentActiveIndex_ >= DataCount()) currentActiveIndex_ = -1;
  findScroller();
  if (!scroller_) {
    // Without a scroll view there are no cells, so the choice is recorded as a flag only and no
    // signal is sent.
    if (autoFirstActive) SetActiveItem(0, true);
    return;
  }
  measureCell();
  UpdateTotalWidthOrHeight();
  // Walks a copy, because putAway removes from itemList_. Cells past the new end must go first:
  // GetActiveItems indexes the flags with a cell's index unchecked.
  for (const Ref<IUIScrollItem>& item : List(itemList_))
    if (item->GetIndex() >= DataCount()) putAway(item);
  if (refresh) {
    for (const Ref<IUIScrollItem>& item : List(itemList_)) RefreshItem(item->GetIndex());
    // If no window was filled yet, this is left to the next late frame, where first row 0 differs
    // from index_ -1.
    if (index_ >= 0) fillWindow();
  } else {
    OnValueChange(0, false);
    scroller_->movement = ScrollView::Movement::Elastic;
  }
  OnValueChangeComplete();
  // Takes the same path as a tap, so OnItemActive is sent; with ActiveMode NONE nothing happens.
  if (auto first = autoFirstActive ? GetItemByIndex(0) : nullptr) OnItemActiveCallback(*first);
}

void UIScroller::SetData(const Value& row, int index) {
  if (!datas_.hasIndex(index)) return;
  datas_[index] = row;
  RefreshItem(index);
}

void UIScroller::RefreshItem(int index) {
  auto item = GetItemByIndex(index);
  if (!item || !datas_.hasIndex(index)) return;
  noteRow(*item, index);
  item->SetData(datas_[index]);
}

/// Who taps twice has not read what stands in the same place by now.
void UIScroller::noteRow(IUIScrollItem& item, int index) const {
  // Compares with the list's own copy of the row. CreateItem must call this before SetIndex: the
  // old index tells whether the cell already stood in this place, and only then can a second tap
  // hit a different row.
  Value before = std::exchange(item.row_, datas_[index]);
  if (item.GetIndex() == index && !isSameRow(before, item.row_)) tapsMeanOther(item.node());
}

void UIScroller::ChangeItemTemplate(const Ref<Object>& layout) {
  layout_ = layout;
  // Existing cells carry nodes of the old layout, so they are destroyed. The rows go as well and
  // have to be set again.
  ClearItems(true);
}

void UIScroller::ClearItems(bool destroy) {
  datas_.clear();
  dataActives_.clear();
  // Resetting index_ to -1 is what lets a following SetData without refresh fill the window, since
  // first row 0 then counts as a change.
  currentActiveIndex_ = index_ = -1;
  for (const Ref<IUIScrollItem>& item : List(itemList_)) putAway(item);
  if (destroy) {
    for (const Ref<IUIScrollItem>& item : std::exchange(items_, {})) {
      item->OnDestroy();
      engine::destroy(item->root());
    }
    idleQueue_.clear();
  }
  if (!ItemContent) return;
  // UpdateTotalWidthOrHeight zeroes both axes, so the offset across the scroll direction is read
  // first and put back.
  Vec2 place = ItemContent->anchoredPosition();
  UpdateTotalWidthOrHeight();
  ItemContent->setAnchoredPosition(vertical() ? Vec2(place.x, 0) : Vec2(0, place.y));
}

Ref<IUIScrollItem> UIScroller::GetItemByIndex(int index) const {
  return itemList_.find([&](const Ref<IUIScrollItem>& item) { return item->GetIndex() == index; });
}

// Places

Vec3 UIScroller::GetPosition(int i) const {
  if (!vertical()) return {leftPadding + i * (cellPadiding + cellWidth), 0, 0};
  // With 3 columns, padding 5, cells of 100 by 150 and leftPadding 10, index 7 is column 1, row 2,
  // at x 115 and y -310. Rows run downwards, hence the minus.
  int column = i % columns(), row = i / columns();
  return {leftPadding + column * (cellPadiding + cellWidth), -row * (cellPadiding + cellHeight), 0};
}

void UIScroller::UpdateTotalWidthOrHeight() {
  if (!ItemContent) return;
  int count = DataCount();
  if (!vertical()) {
    ItemContent->setWidth(float(cellWidth * count + cellPadiding * (count - 1)));
  } else if (IsGrid) {
    // A row that is only begun takes full height: 7 cells in 3 columns, 150 high with padding 5,
    // give 2 * 5 + 3 * 150 = 460.
    int full = count / columns(), rest = count % columns();
    ItemContent->setHeight(float(cellPadiding * full + cellHeight * (full + (rest > 0))));
  } else {
    ItemContent->setHeight(float(cellHeight * count + cellPadiding * (count - 1)));
  }
  // This scrolls back to the beginning; FollowWindow saves the offset beforehand and restores it
  // scaled.
  ItemContent->setAnchoredPosition({0, 0});
}

int UIScroller::GetPosIndex() const {
  Vec2 place = ItemContent->anchoredPosition();
  float rows =
      vertical() ? place.y / float(cellPadiding + cellHeight)
                 : (place.x + float(leftPadding)) / -float(cellPadiding + cellWidth);
  return int(std::floor(rows)) * columns();
}

int UIScroller::windowRows() const {
  if (viewCount > 0) return viewCount;
  const Rect& window = scroller_->viewport ? *scroller_->viewport : Rect::of(scroller_->node());
  float length = vertical() ? window.height() : window.width();
  int step = cellPadiding + (vertical() ? cellHeight : cellWidth);
  // The extra line covers a window that cuts through cells at both ends. A length of 600 with step
  // 155 spans 4 lines at rest, but scrolled by 154 it reaches into a fifth.
  return (int(std::ceil(length / float(std::max(step, 1)))) + 1) * columns();
}

float UIScroller::GetNormalizedPosition(int axis) const {
  return scroller_ ? scroller_->position()[axis ? 1 : 0] : 0;
}

void UIScroller::SetNormalizedPosition(float value, int axis) {
  if (!scroller_) return;
  Vec2 position = scroller_->position();
  position[axis ? 1 : 0] = value;
  scroller_->setPosition(position);
}

/// The content's breadth, the window's length and the columns.
Vec3 UIScroller::windowShape() const {
  // The content's length is left out, as it follows from the number of rows and does not change
  // how a cell is laid out.
  Vec2 content = ItemContent->size(), window = Rect::of(scroller_->node()).size();
  return vertical() ? Vec3(content.x, window.y, columns()) : Vec3(content.y, window.x, 1);
}

// The window

void UIScroller::onLateFrame() {
  // Goes first, so that the offset and index_ already match the new column count when the first
  // row is computed.
  FollowWindow();
  OnValueChange(Vec2());  // whoever moved the content
}

void UIScroller::FollowWindow() {
  if (index_ < 0 || !ItemContent || !scroller_) return;
  Vec3 now = windowShape(), before = std::exchange(shape_, now);
  if (now == before) return;
  if (now.z != before.z) {
    Vec2 scrolled = ItemContent->anchoredPosition();
    UpdateTotalWidthOrHeight();
    // Keeps the same rows in view: going from 3 to 4 columns with step 155, offset 620 becomes
    // 465, and both start at index 12.
    ItemContent->setAnchoredPosition(scrolled * before.z / now.z);
    index_ = std::max(GetPosIndex(), 0);
  }
  for (const Ref<IUIScrollItem>& item : itemList_) place(*item);
  if (!LockUpdate) fillWindow();
}

void UIScroller::OnValueChange(Vec2) {
  if (scroller_ && ItemContent && !datas_.empty()) OnValueChange(std::max(GetPosIndex(), 0), true);
}

void UIScroller::OnValueChange(int firstRow, bool isAuto) {
  if (LockUpdate) return;
  // Scrolling within one line stops here, so cells are only reassigned when the first row changes.
  if (firstRow >= 0 && firstRow != index_) {
    index_ = firstRow;
    fillWindow();
  }
  if (!isAuto) OnValueChangeComplete();
}

/// Cells that left the window serve the rows that entered it.
void UIScroller::fillWindow() {
  shape_ = windowShape();
  int end = std::min(index_ + windowRows(), DataCount());
  // Cells are released before new ones are requested, so when rows 2 to 6 become 3 to 7 the cell
  // of row 2 can serve row 7. Going backwards keeps the remaining indexes valid during removal.
  for (int i = itemList_.size() - 1; i >= 0; --i) {
    int row = itemList_[i]->GetIndex();
    if (row < index_ || row >= end) putAway(Ref(itemList_[i]));
  }
  for (int row = index_; row < end; ++row) {
    if (GetItemByIndex(row)) continue;
    auto item = CreateItem(row);
    item->SetData(datas_[row]);
    // Skipped for NONE, where the flags stay false unless code sets them: a cell that does not
    // override SetActive would be hidden.
    if (ActiveMode != ActivatorMode::NONE) item->SetActive(dataActives_[size_t(row)]);
    OnItemInit(*item);
  }
}

void UIScroller::putAway(const Ref<IUIScrollItem>& item) {
  // The argument may refer to an entry of the very list it is removed from, so an own reference
  // keeps the cell alive.
  Ref<IUIScrollItem> held = item;
  itemList_.remove(held);
  held->SetActive(false);
  // A cell may override SetActive to show its choice without hiding, so the node is switched off
  // separately.
  IUIScrollItemExtentions::GetSceneObject(*held).setActive(false);
  idleQueue_.add(held);
}

Ref<IUIScrollItem> UIScroller::CreateItem(int index) {
  bool isNew = idleQueue_.empty();
  auto item = isNew ? makeItem() : idleQueue_.first();
  if (!isNew) idleQueue_.removeAt(0);
  noteRow(*item, index);
  Node& node = IUIScrollItemExtentions::GetSceneObject(*item);
  node.setLocalScale(Vec3(1));
  node.setActive(true);
  // place reads the index to find the position, so it has to be set before.
  item->SetIndex(index);
  itemList_.add(item);
  place(*item);
  if (!isNew) item->Refresh();
  return item;
}

/// The corner of the cell meets its place, whatever the pivots of cell and content are.
void UIScroller::place(IUIScrollItem& item) {
  Rect& rect = Rect::of(IUIScrollItemExtentions::GetSceneObject(item));
  // The stretching comes before the corner is measured, because it changes the cell's extent.
  if (!IsGrid && vertical()) rect.setWidth(ItemContent->width());
  if (!IsGrid && !vertical()) rect.setHeight(ItemContent->height());
  // With content 400 wide and a cell 100 wide, both with centred pivots, corner.x is -200 + 50 =
  // -150, which puts the cell's left edge on the content's.
  Vec2 corner = Vec2(ItemContent->min().x, ItemContent->max().y) - Vec2(rect.min().x, rect.max().y);
  item.SetPosition(GetPosition(item.GetIndex()) + Vec3(corner, 0));
}

Ref<IUIScrollItem> UIScroller::makeItem() {
  if (!prototype_) fail("the list does not know its cells", node().path());
  auto item = prototype_->make().as<IUIScrollItem>();
  Ref<Object> layout = layout_ ? layout_ : Ref<Object>(ItemTemplate);
  Ref<Node> parent = &ItemContent->node();
  auto place =
      layout ? Mvc::MVCViewBase::copyLayout(layout, parent, *prototype_->type)
             : placeholder(item->bindings(), shortClassName(*prototype_->type), parent.get());
  Rect& rect = Rect::of(*place);
  // Read before the anchors change, since the size of a stretched layout depends on them. A
  // placeholder has no drawn size and takes the configured one.
  Vec2 size = rect.size();
  rect.setAnchors({0, 1, 0, 1});
  rect.setSize(layout ? size : Vec2(cellWidth, cellHeight));
  place->setActive(true);
  item->SetRoot(place);
  item->SetClickHandler({this, &UIScroller::OnItemActiveCallback});
  // Comes after the root and click handler are set, so the cell's own setup can use both.
  item->Initializer();
  return items_.add(item);
}

/// Where nobody has drawn the cells, a first one tells how much room they need.
void UIScroller::measureCell() {
  // Only for a furnished list without a layout, and only before its first cell. SetData calls it
  // ahead of sizing the content, which depends on cellHeight.
  if (!sketched_ || layout_ || ItemTemplate || !items_.empty() || !prototype_ || datas_.empty()) return;
  auto first = makeItem();
  Rect& rect = Rect::of(first->node());
  // The width is set first, as the preferred height of wrapping text depends on it.
  if (vertical()) rect.setWidth(ItemContent->width());
  cellHeight = int(std::max(extentOf(rect, 1).preferred, 60.0f));
  rect.setHeight(float(cellHeight));
  first->node().setActive(false);
  // The measured cell is not wasted: CreateItem takes it for the first row.
  idleQueue_.add(first);
}

void UIScroller::furnish(const std::string& label) {
  sketched_ = true;
  Direction = Arrangement::Vertical;
  // With 0, windowRows derives the number of cells from the window and the measured height.
  viewCount = 0;
  node().componentOrAdd<ScrollView>()->furnish(label);
  findScroller();
}

// Choices

void UIScroller::choose(int index, bool isActive) {
  // The cast turns -1 into a huge number, so one comparison rejects both ends. A row out of view
  // has no cell; its flag is applied when fillWindow gives it one.
  if (size_t(index) < dataActives_.size()) dataActives_[size_t(index)] = isActive;
  if (auto item = GetItemByIndex(index)) item->SetActive(isActive);
}

void UIScroller::OnItemActiveCallback(IUIScrollItem& item) {
  // Handlers may clear the list, so the cell is kept alive until the call ends.
  Ref<IUIScrollItem> held = &item;
  int row = item.GetIndex();
  if (ActiveMode == ActivatorMode::NONE || !itemList_.contains(held) || !datas_.hasIndex(row)) return;
  if (ActiveMode == ActivatorMode::MUTI_ACTIVE) {
    bool isActive = !dataActives_[size_t(row)];
    choose(row, isActive);
    return OnItemActive(item, isActive);
  }
  if (row == currentActiveIndex_) {
    if (!AllowActiveCancel) return;
    currentActiveIndex_ = -1;
    choose(row, false);
    return OnItemActive(item, false);
  }
  // The new index is stored before the old row's handler runs, so that handler can already see or
  // replace it. Going from row 2 to 5 signals false for 2, then true for 5; a row 2 out of view is
  // cleared without a signal.
  if (int last = std::exchange(currentActiveIndex_, row); last >= 0) {
    choose(last, false);
    if (auto before = GetItemByIndex(last)) OnItemActive(*before, false);
  }
  if (currentActiveIndex_ != row) return;  // a handler chose something else
  choose(row, true);
  OnItemActive(item, true);
}

void UIScroller::ChangeActiveMode(ActivatorMode mode) {
  ActiveMode = mode;
  if (mode == ActivatorMode::NONE || DataCount() == 0) return;
  dataActives_.assign(size_t(DataCount()), false);
  currentActiveIndex_ = -1;
}

void UIScroller::SetActiveItem(int index, bool isActive) {
  if (!datas_.hasIndex(index)) return;
  choose(index, isActive);
  if (isActive) currentActiveIndex_ = index;
}

void UIScroller::CancelActiveItem() {
  // Clears the flag and updates a visible cell, but sends no OnItemActive.
  if (currentActiveIndex_ >= 0) choose(std::exchange(currentActiveIndex_, -1), false);
}

List<Ref<IUIScrollItem>> UIScroller::GetActiveItems() const {
  // Covers only chosen rows that have a cell now; GetActiveItemDatas walks the flags and also
  // finds those out of view.
  return itemList_.where([&](const Ref<IUIScrollItem>& item) {
    return dataActives_[size_t(item->GetIndex())];
  });
}

List<Value> UIScroller::GetActiveItemDatas() const {
  List<Value> rows;
  for (int row = 0; row < DataCount(); ++row)
    if (dataActives_[size_t(row)]) rows.add(datas_[row]);
  return rows;
}

}  // namespace LumoSDK::UI
