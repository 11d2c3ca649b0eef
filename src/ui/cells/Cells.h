#pragma once
#include "framework/mvc/MVCViewBase.h"

namespace Kiv::UI {

/// A row or grid of cells that is filled again and again. Long lists are for UIScroller.
///
///   Cells<CommonItemBox> costs_;
///   costs_.Fill(*this, GetDependency(Addresses::CommonItemBox), Costs, recipe->costs);
template <class Cell>
class Cells {
 public:
  /// Makes the cells that are missing and hides those that are too many. Up to `least`, cells without a row
  /// fill the place.
  template <class Row>
  void Fill(MVCViewBase& view, const Ref<Object>& layout, const Ref<Node>& parent, const List<Row>& rows,
            int least = 0) {
    if constexpr (requires { typename Cell::Shown; })
      static_assert(std::is_convertible_v<Row, typename Cell::Shown>, "these cells show something else");
    int count = std::max(rows.size(), least);
    while (cells_.size() < count) cells_.add(view.InstantiateViewComponent<Cell>(layout, parent));
    for (int i = 0; i < cells_.size(); ++i) {
      cells_[i]->node().setActive(i < count);
      if (i >= count) continue;
      MVCViewBase& cell = *cells_[i];
      cell.SetData(i < rows.size() ? Value(rows[i]) : Value());
      cell.Refresh();
    }
    shown_ = rows.size();
  }

  int size() const { return shown_; }  ///< those with a row
  const Ref<Cell>& operator[](Index index) const { return cells_[index]; }
  const List<Ref<Cell>>& all() const { return cells_; }
  /// To scripts it is a list.
  static Value asValue(const void* cells) { return static_cast<const Cells*>(cells)->cells_; }

 private:
  List<Ref<Cell>> cells_;
  int shown_ = 0;
};

}  // namespace Kiv::UI
