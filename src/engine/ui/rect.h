#pragma once
#include "engine/scene/node.h"

namespace engine {

class Canvas;
class Clip;
class Graphic;
class Group;
class LayoutPart;

enum class Edge { Left, Bottom, Right, Top };

/// The rectangle of a widget, in canvas units. It hangs on its parent's rectangle by two anchors, each a
/// fraction of the parent's size; what lies between them stretches. All sizes are right at once, but for
/// those that a layout group arranges.
class Rect : public Component {
 public:
  /// From 0, 0 (the parent's lower left corner) to 1, 1.
  Vec2 anchorMin() const { return anchorMin_; }
  Vec2 anchorMax() const { return anchorMax_; }
  /// Both: left, bottom, right, top.
  Vec4 anchors() const { return {anchorMin_, anchorMax_}; }
  void setAnchors(Vec4 anchors);

  /// The point of this rectangle that is placed, and about which it turns: a fraction of its size.
  Vec2 pivot() const { return pivot_; }
  void setPivot(Vec2 pivot);
  /// The pivot's place, counted from the anchors.
  Vec2 anchoredPosition() const;
  void setAnchoredPosition(Vec2 position);
  /// What the size has beyond the distance of the anchors: the size itself where they are one point.
  Vec2 sizeDelta() const { return sizeDelta_; }
  void setSizeDelta(Vec2 delta);

  /// Distances of the edges from the anchors: left, bottom, right, top; positive is inwards.
  Vec4 edges() const;
  void setEdges(Vec4 distances);

  Vec2 size() const { return size_; }
  float width() const { return size_.x; }
  float height() const { return size_.y; }
  void setSize(Vec2 size);  // keeps the anchors
  void setWidth(float width) { setSize({width, size_.y}); }
  void setHeight(float height) { setSize({size_.x, height}); }
  /// Hangs one axis on an edge of the parent, at this distance and with this size.
  void inset(Edge edge, float distance, float size);
  /// Fills the parent.
  void stretch();

  /// The lower left and upper right corner in the node's own space.
  Vec2 min() const { return -pivot_ * size_; }
  Vec2 max() const { return size_ - pivot_ * size_; }
  bool contains(Vec2 local) const;
  Vec2 center() const { return (min() + max()) / 2.0f; }

  /// A colour that everything shown in this branch is multiplied by.
  Color tint() const { return tint_; }
  void setTint(Color tint);
  /// Shows the branch in shades of gray.
  bool gray() const { return gray_; }
  void setGray(bool gray);

  Rect* parentRect() const;
  /// The canvas that draws this rectangle; none outside of any.
  Canvas* canvas() const;

  /// The rectangle of a node, made when it has none.
  static Rect& of(Node& node);
  /// Null when it has none.
  static Rect* find(const Node& node) { return static_cast<Rect*>(node.rect); }

  // What else stands on this node, so that drawing and layout find it without a search. The parts enter
  // and leave themselves.
  std::vector<Graphic*> graphics;
  std::vector<LayoutPart*> layouts;
  Group* group = nullptr;
  Clip* clip = nullptr;
  Canvas* ownCanvas = nullptr;
  bool layoutMarked = false;

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  friend class Canvas;
  friend struct RectTree;
  /// Computes size and place anew and passes a new size on to the children.
  void apply();
  Vec2 anchorPoint() const;

  Vec2 anchorMin_{0.5f}, anchorMax_{0.5f}, pivot_{0.5f};
  Vec2 sizeDelta_{100, 100};
  Vec2 size_{100, 100};
  Vec2 hangsAt_;  // the anchors' point that the node's position was counted from
  Color tint_{1};
  bool gray_ = false;
  bool live_ = false;
};

}  // namespace engine
