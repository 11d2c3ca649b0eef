/*
 * Reads the grid's cells and data in each late frame, sets every cell's alpha, and cuts the
 * content off after the last line that has an entry.
 */
#include "ui/widgets/EmptyPlaces.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/UIScroller.h"

ENGINE_CLASS(Kiv::UI::EmptyPlaces, (engine::Component), (hint))

namespace Kiv::UI {

void EmptyPlaces::onLateFrame() {
  const auto& grid = *node().component<LumoSDK::UI::UIScroller>();
  int columns = std::max(grid.ColCount, 1);
  for (const auto& cell : grid.GetItems()) {
    // With 4 columns, row 6 belongs to the line that starts at 4; entry 4 decides whether an empty
    // cell 6 shows faintly.
    int row = cell->GetIndex(), lineStart = row - row % columns;
    bool isEmpty = grid.FindData(row).none(), isBegun = !grid.FindData(lineStart).none();
    cell->node().componentOrAdd<Group>()->setAlpha(!isEmpty ? 1.0f : isBegun ? 0.35f : 0.0f);
  }
  int entries = int(std::ranges::count_if(grid.GetDatas(), [](const Value& row) { return !row.none(); }));
  // Rounded up: 9 entries in 4 columns make 3 lines.
  int lines = (entries + columns - 1) / columns;
  float end = float(lines * (grid.cellHeight + grid.cellPadiding));
  if (grid.ItemContent->height() > end) grid.ItemContent->setHeight(end);
  if (hint) hint->node().setActive(end + hint->height() < Rect::of(node()).height());
}

}  // namespace Kiv::UI
