/*
 * Measures rectangles and arranges them, all widths before all heights. A change reaches
 * markLayout, which climbs to the top of an unbroken chain of arranging parents and queues that
 * rectangle; the Layout stage of the frame empties the queue through rebuildNow. From there
 * arrangeTree walks down while the groups ask extentOf for their children's wishes, which in turn
 * asks the groups nested below. Parents must come before children, since a group divides the size
 * that its own rectangle has at that moment.
 */
#include "engine/ui/layout.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"

ENGINE_ENUM(engine::Align, (LowerLeft, Lower, LowerRight, Left, Center, Right, UpperLeft, Upper, UpperRight))
ENGINE_ENUM(engine::SizeFitter::Fit, (Free, Minimum, Preferred))
ENGINE_ENUM(engine::GridGroup::Fixed, (Nothing, Columns, Rows))
ENGINE_CLASS(engine::Layouting, (engine::Component), ())
ENGINE_CLASS(engine::LayoutElement, (engine::Layouting), (minimum, preferred, flexible, ignore))
ENGINE_CLASS(engine::SizeFitter, (engine::Layouting), (horizontal, vertical))
ENGINE_CLASS(engine::LayoutGroup, (engine::Layouting), (padding, align))
ENGINE_CLASS(engine::LinearGroup, (engine::LayoutGroup),
             (spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight, reversed))
ENGINE_CLASS(engine::HorizontalGroup, (engine::LinearGroup), ())
ENGINE_CLASS(engine::VerticalGroup, (engine::LinearGroup), ())
ENGINE_CLASS(engine::GridGroup, (engine::LayoutGroup), (cellSize, spacing, fixed, count, byColumn))

namespace engine {
namespace {

// A static inside a function exists from its first use, whatever the order in which other static
// objects are set up. The weak references let a queued rectangle die before its turn.
std::vector<Weak<Rect>>& marked() {
  static std::vector<Weak<Rect>> rects;
  return rects;
}

bool arranges(const Rect& rect) {
  for (LayoutPart* layout : rect.layouts)
    if (layout->part().running() && layout->arranges()) return true;
  return false;
}

/// Sizes depend on what lies below, so work starts at the topmost rectangle of a chain of groups.
Rect& layoutRoot(Rect& rect) {
  Rect* root = &rect;
  // The climb ends at the first parent without a running arranger, even if another group stands
  // above that one.
  for (Rect* above = rect.parentRect(); above && arranges(*above); above = above->parentRect()) root = above;
  return *root;
}

/// Scripts may name any number.
void checkAxis(int axis) {
  if (axis != 0 && axis != 1) throw Failure("an axis is 0 or 1");
}

// A rectangle's own parts run before its children's, so that each child arranges within a size
// already given to it.
void arrangeTree(Rect& rect, int axis) {
  // An index stays usable if arranging adds or removes parts, where an iterator into the vector
  // would not.
  for (size_t i = 0; i < rect.layouts.size(); ++i) {
    LayoutPart* layout = rect.layouts[i];
    Ref<Component> held = &layout->part();
    if (held->running() && layout->arranges()) guard(held.raw(), "arrange", [&] { layout->arrange(axis); });
  }
  for (const Ref<Node>& child : rect.node().children().items())
    if (auto* below = Rect::find(*child.raw()); below && child.raw()->activeInTree())
      arrangeTree(*below, axis);
}

/// Arranging marks what it moves; one more pass over the same root would change nothing.
bool arranging = false;

void arrangeMarked() {
  for (int pass = 0; pass < 4 && !marked().empty(); ++pass) {  // shown sizes may bring new content
    // The list is moved out first, so a mark that arrives during the walk goes into a fresh list
    // and cannot disturb the loop.
    auto rects = std::move(marked());
    marked().clear();
    for (const Weak<Rect>& weak : rects) {
      Ref<Rect> rect = weak.lock();
      if (!rect || !rect->layoutMarked) continue;
      // Cleared even when the node is inactive and nothing gets arranged; otherwise markLayout
      // would take the rectangle for queued and not queue it again.
      rect->layoutMarked = false;
      if (rect->node().activeInTree()) rebuildNow(*rect);
    }
  }
}

// Only the initialiser matters: it hooks arrangeMarked into the stage.
const bool bound = [] {
  stage(Stage::Layout).add([] { arrangeMarked(); });
  return true;
}();

}  // namespace

void markLayout(Rect& rect) {
  if (arranging) return;
  Rect& root = layoutRoot(rect);
  // However many children of one group change in a frame, their common root is queued once.
  if (root.layoutMarked || !arranges(root)) return;
  root.layoutMarked = true;
  marked().push_back(&root);
}

void rebuildNow(Rect& rect) {
  // Only the outermost call resets the flag, so a nested rebuild does not let marks through while
  // the outer one is still at work.
  bool outer = !std::exchange(arranging, true);
  arrangeTree(rect, 0);
  arrangeTree(rect, 1);
  if (outer) arranging = false;
}

// The largest answer of the running parts counts per field, then a LayoutElement overrides it, the
// last one in the list if there are several. A group that answers minimum 40 and preferred 120,
// beside an element with minimum 60 and preferred -1, gives 60 and 120.
Extent extentOf(Rect& rect, int axis) {
  checkAxis(axis);
  Extent extent;
  LayoutElement* element = nullptr;
  for (LayoutPart* layout : rect.layouts) {
    if (!layout->part().running()) continue;
    if (auto* found = dynamic_cast<LayoutElement*>(layout)) {
      element = found;
      continue;
    }
    if (auto wish = layout->extent(axis)) {
      extent.min = std::max(extent.min, wish->min);
      extent.preferred = std::max(extent.preferred, wish->preferred);
      extent.flexible = std::max(extent.flexible, wish->flexible);
    }
  }
  if (element) {
    if (element->minimum[axis] >= 0) extent.min = element->minimum[axis];
    if (element->preferred[axis] >= 0) extent.preferred = element->preferred[axis];
    if (element->flexible[axis] >= 0) extent.flexible = element->flexible[axis];
  }
  // An element may set a minimum above the preferred size. Raising the latter keeps the range from
  // min to preferred valid for the clamping and interpolation in LinearGroup.
  extent.preferred = std::max(extent.preferred, extent.min);
  return extent;
}

void Layouting::onCreate() {
  auto& layouts = Rect::of(node()).layouts;
  bool isFitter = dynamic_cast<SizeFitter*>(this);  // first: a group arranges within the size that it gives
  layouts.insert(isFitter ? layouts.begin() : layouts.end(), this);
}
void Layouting::onDestroy() {
  // The cast gives the address of the LayoutPart base, which is what the list holds.
  if (auto* rect = Rect::find(node())) std::erase(rect->layouts, static_cast<LayoutPart*>(this));
}
void Layouting::mark() {
  if (auto* rect = Rect::find(node())) markLayout(*rect);
}

// It has no wish to merge: extentOf reads the fields directly, because taking the largest could
// raise what the others ask but not lower it.
Opt<Extent> LayoutElement::extent(int axis) { return {}; }

void SizeFitter::arrange(int axis) {
  checkAxis(axis);
  Fit fit = axis == 0 ? horizontal : vertical;
  if (fit == Fit::Free) return;
  Rect& rect = Rect::of(node());
  // This hears the other parts of the same node, such as a group that sums up its children. The
  // fitter itself answers nothing, so its last result does not feed back.
  Extent extent = extentOf(rect, axis);
  Vec2 size = rect.size();
  size[axis] = fit == Fit::Minimum ? extent.min : extent.preferred;
  rect.setSize(size);
}

float alignment(Align align, int axis) {
  int number = int(align);
  // Relies on the order of Align, three to a row from the lower left. UpperLeft is 6: 6 % 3 = 0
  // gives 0 across, 6 / 3 = 2 gives 1 upwards.
  return float(axis == 0 ? number % 3 : number / 3) / 2;
}

std::vector<Rect*> LayoutGroup::items() const {
  std::vector<Rect*> items;
  for (const Ref<Node>& child : node().children().items()) {
    auto* rect = Rect::find(*child.raw());
    if (!rect || !child.raw()->active() || child.raw()->doomed()) continue;
    // Whether the part is running is not asked here: a disabled LayoutElement with `ignore` set
    // still keeps its node out.
    bool ignored = std::ranges::any_of(rect->layouts, [](LayoutPart* layout) {
      return layout->ignoresLayout();
    });
    if (!ignored) items.push_back(rect);
  }
  return items;
}

// ---- rows and columns

Extent LinearGroup::itemExtent(Rect& item, int axis) const {
  // A child that the group does not control counts with its present size. Expanding raises the
  // share to at least 1, so a child that asks for 3 still gets three times as much as a plain one.
  Extent extent = controls(axis) ? extentOf(item, axis) : Extent{item.size()[axis], item.size()[axis], 0};
  if (expands(axis)) extent.flexible = std::max(extent.flexible, 1.0f);
  return extent;
}

Opt<Extent> LinearGroup::extent(int axis) {
  checkAxis(axis);
  Extent sum;
  auto items = this->items();
  for (Rect* item : items) {
    Extent one = itemExtent(*item, axis);
    if (axis == axis_) {
      sum.min += one.min;
      sum.preferred += one.preferred;
      sum.flexible += one.flexible;
    } else {
      sum.min = std::max(sum.min, one.min);
      sum.preferred = std::max(sum.preferred, one.preferred);
      sum.flexible = std::max(sum.flexible, one.flexible);
    }
  }
  // Children that prefer 50 and 30, with spacing 10 and padding 5 on both sides, add up to 100.
  // Without the test, size() - 1 would wrap around for an empty group.
  float gaps = padded(axis) + (axis == axis_ && items.size() > 1 ? spacing * float(items.size() - 1) : 0);
  sum.min += gaps;
  sum.preferred += gaps;
  return sum;
}

void LinearGroup::arrange(int axis) {
  checkAxis(axis);
  if (axis == axis_)
    arrangeAlong(axis);
  else
    arrangeAcross(axis);
}

// Children grow together from minimum to preferred, then share the rest. With minimum 20 each,
// preferred 60 and 100 and room for 100, `grown` is (100 - 40) / (160 - 40) = 0.5 and the places
// are 40 and 60. With room for 200, the spare 40 is split 10 and 30 for flexible shares 1 and 3.
void LinearGroup::arrangeAlong(int axis) {
  auto items = this->items();
  if (items.empty()) return;
  if (reversed) std::reverse(items.begin(), items.end());
  std::vector<Extent> wishes;
  Extent sum;
  for (Rect* item : items) {
    Extent& wish = wishes.emplace_back(itemExtent(*item, axis));
    sum.min += wish.min;
    sum.preferred += wish.preferred;
    sum.flexible += wish.flexible;
  }
  float room = Rect::of(node()).size()[axis] - padded(axis) - spacing * float(items.size() - 1);
  float grown = std::clamp(ratio(room - sum.min, sum.preferred - sum.min), 0.0f, 1.0f);
  // There is nothing to interpolate then, and the quotient above has no meaning.
  if (sum.preferred == sum.min) grown = 1;
  float spare = std::max(room - sum.preferred, 0.0f);
  bool shared = sum.flexible > 0;
  float at = (axis == 0 ? padding.x : padding.w);
  // Distances count from the top while alignment counts upwards, hence the 1 - for heights.
  if (!shared) at += spare * (axis == 0 ? alignment(align, 0) : 1 - alignment(align, 1));
  for (size_t i = 0; i < items.size(); ++i) {
    const Extent& wish = wishes[i];
    float place = wish.min + (wish.preferred - wish.min) * grown;
    if (shared) place += spare * wish.flexible / sum.flexible;
    float size = controls(axis) ? place : items[i]->size()[axis];
    // A child that keeps its own size is aligned within the place it was allotted; for a
    // controlled one this is zero.
    float slack = (place - size) * (axis == 0 ? alignment(align, 0) : 1 - alignment(align, 1));
    items[i]->inset(axis == 0 ? Edge::Left : Edge::Top, at + slack, size);
    at += place + spacing;
  }
}

void LinearGroup::arrangeAcross(int axis) {
  float room = Rect::of(node()).size()[axis] - padded(axis);
  for (Rect* item : items()) {
    Extent wish = itemExtent(*item, axis);
    float size = item->size()[axis];
    // A flexible child fills the room, others stop at their preferred size; none goes below its
    // minimum, even if it sticks out.
    if (controls(axis))
      size = wish.flexible > 0 ? std::max(room, wish.min) : std::clamp(room, wish.min, wish.preferred);
    float slack = (room - size) * (axis == 0 ? alignment(align, 0) : 1 - alignment(align, 1));
    item->inset(axis == 0 ? Edge::Left : Edge::Top, (axis == 0 ? padding.x : padding.w) + slack, size);
  }
}

// ---- grids

std::pair<int, int> GridGroup::grid(int cells, Vec2 room) const {
  auto fitting = [&](int axis) {
    // The last cell needs no gap after it, so one spacing is added to the room: 320 wide with
    // cells of 100 and gaps of 10 gives 330 / 110 = 3. The small addend keeps rounding from losing
    // a cell that just fits.
    float step = cellSize[axis] + spacing[axis];
    return step > 0 ? std::max(1, int((room[axis] - padded(axis) + spacing[axis] + 0.001f) / step)) : 1;
  };
  // Division rounded up: 7 cells in 3 columns need (7 + 2) / 3 = 3 rows.
  auto needed = [&](int others) { return (cells + others - 1) / std::max(others, 1); };
  if (fixed == Fixed::Columns) return {std::max(count, 1), needed(std::max(count, 1))};
  if (fixed == Fixed::Rows) return {needed(std::max(count, 1)), std::max(count, 1)};
  if (byColumn) return {needed(fitting(1)), fitting(1)};
  return {fitting(0), needed(fitting(0))};
}

Opt<Extent> GridGroup::extent(int axis) {
  checkAxis(axis);
  int cells = int(items().size());
  auto [columns, rows] = grid(cells, Rect::of(node()).size());
  // A free grid that fills rows asks for the width of one column only, as its column count follows
  // from the width it is given. Its height then uses the columns that fit the present width.
  int lines =
      std::max(axis == 0 ? (fixed == Fixed::Nothing && !byColumn ? 1 : columns) : rows, cells ? 1 : 0);
  float size = padded(axis) + float(lines) * cellSize[axis] + float(std::max(lines - 1, 0)) * spacing[axis];
  return Extent{size, size, 0};
}

void GridGroup::arrange(int axis) {
  checkAxis(axis);
  if (axis == 0) return;  // the number of columns needs the final width, so all is placed at once
  auto items = this->items();
  // With at least one cell, grid() returns 1 or more for both numbers, so the divisions below are
  // defined.
  if (items.empty()) return;
  Vec2 room = Rect::of(node()).size();
  auto [columns, rows] = grid(int(items.size()), room);
  // Alignment counts only the lines in use: two cells where five columns would fit are centred as
  // a pair.
  int usedColumns = std::min(columns, byColumn ? (int(items.size()) + rows - 1) / rows : int(items.size()));
  int usedRows = std::min(rows, byColumn ? int(items.size()) : (int(items.size()) + columns - 1) / columns);
  Vec2 used = cellSize * Vec2(usedColumns, usedRows) + spacing * Vec2(usedColumns - 1, usedRows - 1);
  Vec2 inner = room - Vec2(padded(0), padded(1));
  Vec2 slack = (inner - used) * Vec2(alignment(align, 0), 1 - alignment(align, 1));
  for (int i = 0; i < int(items.size()); ++i) {
    // With 3 columns, cell 5 stands in column 2, row 1; filled by column with 3 rows, in column 1,
    // row 2.
    int column = byColumn ? i / rows : i % columns, row = byColumn ? i % rows : i / columns;
    Vec2 at = slack + Vec2(column, row) * (cellSize + spacing);
    items[size_t(i)]->inset(Edge::Left, padding.x + at.x, cellSize.x);
    items[size_t(i)]->inset(Edge::Top, padding.w + at.y, cellSize.y);
  }
}

}  // namespace engine
