#pragma once
#include "ui/cells/InventoryItem.h"

// What the grids of items, equipment and recipes have in common.

namespace Kiv::UI {

/// Whole rows, and never fewer cells than fill the window.
constexpr int GridCells(int entries) {
  constexpr int columns = 4, least = 20;
  return std::max(least, (entries + columns - 1) / columns * columns);
}

/// The entries, and empty places behind them.
template <class Row>
List<Row> PaddedGrid(List<Row> entries) {
  entries.resize(GridCells(entries.size()));
  return entries;
}

/// The entries in the order in which an open list shows them, so that nothing moves away under the finger.
/// What is new to it stands first.
template <class Row>
List<Row> InShownOrder(List<Row> entries, const UIScroller& list) {
  List<Row> known;
  for (const Value& row : list.GetDatas())
    if (auto entry = row.to<Row>(); entry && entries.remove(entry)) known.add(entry);
  entries.addAll(known);
  return entries;
}

/// Takes the mark of new things from an entry, and from its cell unless that shows another one by now.
inline void MarkSeen(const Ref<DAOItemBase>& entry, const Ref<InventoryItem>& cell) {
  if (!entry) return;
  entry->IsNew = false;
  if (cell && cell->Item() == entry) cell->SetNew(false);
}

}  // namespace Kiv::UI
