#pragma once
#include "framework/Prelude.h"

namespace Kiv {

/// A record that an open list shows. Such lists are read anew with each answer, and their rows move: the key
/// tells whether a place still shows the same one. Records without a key count as the same, so that no tap is
/// lost.
class IListRow {
 public:
  virtual ~IListRow() = default;
  virtual Value RowKey() const = 0;
};

}  // namespace Kiv
