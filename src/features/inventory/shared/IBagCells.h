#pragma once
#include "ui/cells/InventoryItem.h"

namespace Kiv::Controllers {

/// Where things lie in the bag, for guides that point at them. It is found in the context.
class IBagCells {
 public:
  virtual ~IBagCells() = default;
  /// The cell of the open bag that shows a thing of this kind, or none.
  virtual Ref<InventoryItem> FindInventoryItem(int configId) const = 0;
};

}  // namespace Kiv::Controllers
