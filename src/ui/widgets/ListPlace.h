#pragma once
#include "engine/input/pause_taps.h"
#include "ui/widgets/UIScroller.h"

// For lists that stay open while what they list changes, and for those that lead to a row.

namespace Kiv::UI {

/// What the list has by now. It stays where it was scrolled to, and nothing is chosen.
void RenewRows(UIScroller& list, List<Value> rows);
template <class Row>
void RenewRows(UIScroller& list, const List<Row>& rows) {
  RenewRows(list, rows.map([](const Row& row) { return Value(row); }));
}

/// The same for rows that taps take away: a second quick tap does not hit the one that slides up.
template <class Row>
void RenewUnderFinger(UIScroller& list, const List<Row>& rows) {
  if (rows.size() < list.DataCount()) pauseTaps();
  RenewRows(list, rows);
}

/// Scrolls as little as needed to show a row whole.
void ShowRow(UIScroller& list, int row);

}  // namespace Kiv::UI
