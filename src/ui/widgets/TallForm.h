#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// A second place for a widget, which it takes on tall screens: what stands side by side on a wide screen is
/// stacked there. Not for a widget that code or a layout group moves.
class TallForm : public Component {
 public:
  Vec2 at{0, 0};    ///< of its upper left corner, to the right and down from `from`
  Vec2 from{0, 1};  ///< a point of the parent, as an anchor: its upper left corner
  Vec2 size{0, 0};  ///< before it is scaled
  float scale = 1;
  int columns = 0;     ///< of the grid that its UIScroller shows; 0: as many as ever
  bool fills = false;  ///< a page or a dialog: it stands in the middle and grows until it meets the edges
  // For what grows with its parent, in place of `at`, `from` and `size`: as in a Rect.
  Vec4 anchors{0};
  Vec4 edges{0};

 protected:
  void onEnable() override { onLateFrame(); }  // lists that are filled at once know their size
  void onLateFrame() override;

 private:
  struct Place {
    Vec4 anchors;
    Vec2 sizeDelta, position;
    Vec3 scale;
    int columns;
    bool operator==(const Place&) const = default;
  };

  bool isLifted();
  Place currentPlace() const;
  Place tallPlace(Vec2 screen) const;
  void take(const Place& place);

  Opt<Place> wide;  ///< kept while the widget is away from it
  Weak<Node> parent_;
};

}  // namespace Kiv::UI
