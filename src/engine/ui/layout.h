#pragma once
#include "engine/ui/rect.h"

namespace engine {

/// What something would like to measure along one axis.
struct Extent {
  float min = 0;
  float preferred = 0;
  float flexible = 0;  // its share of what is left over
};

/// A component that takes part in layout: it answers sizes, arranges its children, or both. Sizes are asked
/// from the leaves up, arranging goes from the root down; first all widths, then all heights.
/// It enters the `layouts` of its rectangle when it is created and leaves them when it is destroyed.
class LayoutPart {
 public:
  virtual ~LayoutPart() = default;
  virtual Component& part() = 0;
  /// None when it has no opinion. Of several on one node the largest wish wins.
  virtual Opt<Extent> extent(int axis) { return {}; }
  virtual bool arranges() const { return false; }
  virtual void arrange(int axis) {}
  /// Left out of the group above.
  virtual bool ignoresLayout() const { return false; }
};

/// Base of components that do nothing else.
class Layouting : public Component, public LayoutPart {
 public:
  Component& part() override { return *this; }

 protected:
  void onCreate() override;
  void onEnable() override { mark(); }
  void onDisable() override { mark(); }
  void onDestroy() override;
  void mark();
};

/// What the rectangle would like to measure, all its components heard.
Extent extentOf(Rect& rect, int axis);

/// Arranges the rectangle before this frame is drawn.
void markLayout(Rect& rect);
/// Arranges everything below the rectangle inside this call.
void rebuildNow(Rect& rect);

/// Overrides what the other components of its node answer; negative values have no say.
class LayoutElement : public Layouting {
 public:
  Vec2 minimum{-1};
  Vec2 preferred{-1};
  Vec2 flexible{-1};
  bool ignore = false;

  Opt<Extent> extent(int axis) override;
  bool ignoresLayout() const override { return ignore; }
  void changed() { mark(); }
};

/// Gives the node the size that its content prefers, or at least needs, per axis.
class SizeFitter : public Layouting {
 public:
  enum class Fit { Free, Minimum, Preferred };
  Fit horizontal = Fit::Free;
  Fit vertical = Fit::Free;

  bool arranges() const override { return true; }
  void arrange(int axis) override;
};

enum class Align { LowerLeft, Lower, LowerRight, Left, Center, Right, UpperLeft, Upper, UpperRight };
/// 0, 0.5 or 1 along the axis; 1 is right and up.
float alignment(Align align, int axis);

/// Arranges its children in their order and skips hidden ones.
class LayoutGroup : public Layouting {
 public:
  Vec4 padding{0};  // left, bottom, right, top
  Align align = Align::UpperLeft;

  bool arranges() const override { return true; }
  void changed() { mark(); }

 protected:
  std::vector<Rect*> items() const;
  float padded(int axis) const { return axis == 0 ? padding.x + padding.z : padding.y + padding.w; }
};

/// A row or a column. `controls` lets the group set the size of its children along an axis (else they keep
/// theirs); `expands` shares out what is left over even to those that did not ask for it.
class LinearGroup : public LayoutGroup {
 public:
  float spacing = 0;
  bool controlsWidth = false, controlsHeight = false;
  bool expandsWidth = false, expandsHeight = false;
  bool reversed = false;

  Opt<Extent> extent(int axis) override;
  void arrange(int axis) override;

 protected:
  explicit LinearGroup(int axis) : axis_(axis) {}

 private:
  Extent itemExtent(Rect& item, int axis) const;
  void arrangeAlong(int axis);
  void arrangeAcross(int axis);
  bool controls(int axis) const { return axis == 0 ? controlsWidth : controlsHeight; }
  bool expands(int axis) const { return axis == 0 ? expandsWidth : expandsHeight; }

  int axis_;
};
class HorizontalGroup : public LinearGroup {
 public:
  HorizontalGroup() : LinearGroup(0) {}
};
class VerticalGroup : public LinearGroup {
 public:
  VerticalGroup() : LinearGroup(1) {}
};

/// Equal cells, row after row, or column after column.
class GridGroup : public LayoutGroup {
 public:
  enum class Fixed { Nothing, Columns, Rows };
  Vec2 cellSize{100, 100};
  Vec2 spacing{0};
  Fixed fixed = Fixed::Nothing;
  int count = 1;          // of fixed columns or rows
  bool byColumn = false;  // fills a column before the next one begins

  Opt<Extent> extent(int axis) override;
  void arrange(int axis) override;

 private:
  /// How many columns and rows hold this many cells in the given width and height.
  std::pair<int, int> grid(int cells, Vec2 room) const;
};

}  // namespace engine
