/*
 * Works out in each late frame how many cells fit into the width, and has the grid follow only
 * when that number changes.
 */
#include "ui/widgets/FittingColumns.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/UIScroller.h"

ENGINE_CLASS(Kiv::UI::FittingColumns, (engine::Component), ())

namespace Kiv::UI {

void FittingColumns::onLateFrame() {
  auto grid = node().component<LumoSDK::UI::UIScroller>();
  // A width of 500 with cells of 110 and a gap of 10 gives 4 columns. The lower bound of 1
  // prevents division by zero.
  int columns = int(Rect::of(node()).width()) / std::max(grid->cellWidth + grid->cellPadiding, 1);
  if (columns < 1 || columns == grid->ColCount) return;
  grid->ColCount = columns;
  grid->FollowWindow();
}

}  // namespace Kiv::UI
