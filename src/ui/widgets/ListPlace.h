#pragma once
#include "ui/widgets/UIScroller.h"

// For lists that stay open while what they list changes, and for those that lead to a row.

namespace Kiv::UI {

/// What the list has by now. It stays where it was scrolled to, and nothing is chosen.
void RenewRows(UIScroller& list, List<Value> rows);
template <class Row>
void RenewRows(UIScroller& list, const List<Row>& rows) {
  RenewRows(list, rows.map([](const Row& row) { return Value(row); }));
}

/// Scrolls as little as needed to show a row whole.
void ShowRow(UIScroller& list, int row);

}  // namespace Kiv::UI
