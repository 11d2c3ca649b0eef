#pragma once
#include "engine/render/camera.h"
#include "engine/render/drawing.h"
#include "engine/ui/rect.h"

namespace engine {

class Graphic;

/// Draws the widgets below it, over everything or in the picture of a camera. Its size is the design size,
/// made higher for a narrow window and wider for a wide one; 100 units are one world unit. A canvas below
/// another one keeps its place there, but is drawn by its own sorting order.
class Canvas : public Drawn {
 public:
  static constexpr Vec2 designSize{1334, 750};

  Ref<Camera> camera;  // none: drawn over all pictures
  float planeDistance = 100;
  bool takesInput = true;

  /// Pixels per canvas unit.
  float scale() const;
  Vec2 size() const;
  Canvas& root();
  bool isOverlay() const override { return !rootConst().camera; }

  /// A screen position in a rectangle's own space; none when the ray misses its plane.
  static Opt<Vec2> toLocal(Vec2 screen, const Rect& rect);
  static Opt<Vec3> toWorld(Vec2 screen, const Rect& rect);
  static Vec2 toScreen(Vec3 world, const Rect& rect);
  static bool contains(Vec2 screen, const Rect& rect);

  /// Its graphics from back to front; invisible ones too, which may take hits.
  const std::vector<Graphic*>& drawn();

  void draw(Drawing& drawing) override;
  void markChanged() { changed_ = true; }
  void markReshaped(Graphic& graphic) { reshaped_.push_back(&graphic); }
  /// Draws everything at and below the rectangle anew, other canvases in it included.
  static void markBranch(const Rect& rect);

 protected:
  void onCreate() override;
  void onLateFrame() override { fit(); }
  void onDestroy() override;

 private:
  struct Look;

  const Canvas& rootConst() const;
  void fit();
  void update();
  void rebuild();
  bool reshape(Graphic& graphic, const Mat4& toCanvas);
  bool adoptScale(Graphic& graphic, const Mat4& place);
  Mat4 onPixels(const Graphic& graphic, const Mat4& place) const;
  Look lookOf(const Rect* rect, const Mat4& toCanvas) const;
  void collect(Rect& rect, const Look& above);
  void add(Graphic& graphic, const Look& look, const Mat4& place);
  Mat4 toPixels() const;

  DrawList list_;
  std::vector<Graphic*> drawn_;
  std::vector<Graphic*> reshaped_;  // while nothing else changed
  bool changed_ = true;
  bool settling_ = false;  // something is shown at a scale that it was not made for
  float shownScale_ = 0;
};

/// Fades a whole branch and may close it for pointers.
class Group : public Component {
 public:
  float alpha() const { return alpha_; }
  void setAlpha(float alpha);
  bool takesInput = true;
  bool ignoresParents = false;  // starts anew at full alpha, open for input
  /// Whether the groups above, or the rectangle's own, let pointers through.
  static bool lets(const Rect& rect);

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDisable() override { onEnable(); }
  void onDestroy() override;

 private:
  float alpha_ = 1;
};

/// Cuts off what its children draw outside of its rectangle, and takes no hits there.
class Clip : public Component {
 protected:
  void onCreate() override;
  void onEnable() override;
  void onDisable() override { onEnable(); }
  void onDestroy() override;
};

/// Something drawn in a rectangle. Subclasses fill a mesh in the rectangle's own space; setters of what shows
/// call `markShape`.
class Graphic : public Component {
 public:
  Color color() const { return color_; }
  void setColor(Color color);
  float alpha() const { return color_.a; }
  void setAlpha(float alpha);
  const Ref<Material>& material() const { return material_; }
  void setMaterial(Ref<Material> material);

  /// Whether pointers hit it; transparent graphics take hits too.
  bool takesHits = true;
  /// Whether this point, within the rectangle, is hit.
  virtual bool hits(Vec2 local) const { return true; }
  /// Whether a finger at this place of the screen reaches the graphic, were nothing in front of it.
  bool isHit(Vec2 screen, Vec2 onCanvas) const;

  Rect& rect() const { return Rect::of(node()); }
  void markShape();

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDisable() override { onEnable(); }
  void onDestroy() override;

  /// `color` is the graphic's own with the tint of its branch.
  virtual void fill(FlatMesh& mesh, Color color) = 0;
  /// What the branch above multiplies all colours by.
  Color tint() const { return tint_; }
  virtual Ref<Texture> texture() const { return {}; }
  /// Asks for a new shape although nothing was marked.
  virtual bool stale() const { return false; }
  /// For graphics whose shape depends on how large they are shown: the scale of the branch.
  virtual bool needsScale() const { return false; }
  float shownScale() const { return scale_; }

 private:
  friend class Canvas;

  void makeMesh();
  const Ref<Material>& shownMaterial() const;

  FlatMesh mesh_;
  DrawList::Slot slot_;  // in the canvas's list
  bool shapeChanged_ = true;
  float scale_ = 1, lastScale_ = 0;
  bool grows_ = false;  // did not fit into its slot before
  Color color_{1};
  Color tint_{-1};
  Ref<Material> material_;
  bool gray_ = false;  // its branch
  ClipArea area_{};    // where it can be hit, in canvas space, as drawn last
};

/// All running canvases, front ones first.
List<Ref<Canvas>> canvasesFromFront();

}  // namespace engine
