/*
 * Scrolls a list from code, along whichever axis it has. Both functions measure distances from the
 * beginning of the content and end in scrollTo, which keeps them in range and turns them back into
 * a position.
 */
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

namespace {

int axisOf(const UIScroller& list) { return list.Direction == Arrangement::Vertical ? 1 : 0; }

/// From the beginning of the content.
float scrolled(const UIScroller& list) {
  Vec2 place = list.ItemContent->anchoredPosition();
  // Scrolling on moves the content up but to the left, so the horizontal place has to change its
  // sign.
  return axisOf(list) == 1 ? place.y : -place.x;
}

float windowLength(const UIScroller& list) { return Rect::of(list.Scroller()->node()).size()[axisOf(list)]; }

/// Never over the end of the content.
void scrollTo(UIScroller& list, float distance) {
  int axis = axisOf(list);
  float most = std::max(list.ItemContent->size()[axis] - windowLength(list), 0.0f);
  Vec2 place = list.ItemContent->anchoredPosition();
  place[axis] = std::clamp(distance, 0.0f, most) * (axis == 1 ? 1 : -1);
  list.ItemContent->setAnchoredPosition(place);
  list.OnValueChange(Vec2());
}

}  // namespace

void RenewRows(UIScroller& list, List<Value> rows) {
  for (const Ref<IUIScrollItem>& cell : list.GetActiveItems()) cell->SetActive(false);
  list.CancelActiveItem();
  // Without cells there is no place to keep yet.
  if (list.GetItems().empty()) return list.Fill(rows);
  float before = scrolled(list);
  list.SetData(std::move(rows), true);
  // The new rows may be fewer; scrollTo then stops at the new end.
  scrollTo(list, before);
}

void ShowRow(UIScroller& list, int row) {
  if (!list.Scroller() || row < 0 || row >= list.DataCount()) return;
  bool isVertical = axisOf(list) == 1;
  float begin = isVertical ? -list.GetPosition(row).y : list.GetPosition(row).x;
  float end = begin + float(isVertical ? list.cellHeight : list.cellWidth);
  list.Scroller()->stop();
  // With a window of 300 and a row from 500 to 600, a list at 0 goes to 300, one at 550 to 500,
  // and one at 400 stays. For a row longer than the window, its beginning wins.
  scrollTo(list, std::min(begin, std::max(end - windowLength(list), scrolled(list))));
}

}  // namespace Kiv::UI
