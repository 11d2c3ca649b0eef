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

  /// The graphics that take hits, as they were drawn last, from back to front.
  const std::vector<Graphic*>& drawn();

  void draw(Drawing& drawing) override;
  void markChanged() { changed_ = true; }

 protected:
  void onCreate() override;
  void onLateFrame() override { fit(); }
  void onDestroy() override;

 private:
  struct Look;

  const Canvas& rootConst() const;
  void fit();
  void rebuild();
  void collect(Rect& rect, const Look& look);
  Mat4 toPixels() const;

  DrawList list_;
  std::vector<Graphic*> drawn_;
  bool changed_ = true;
  float shownScale_ = 0;
};

/// Fades a whole branch and may close it for pointers.
class Group : public Component {
 public:
  float alpha() const { return alpha_; }
  void setAlpha(float alpha);
  bool takesInput = true;
  bool ignoresParents = false;  // starts anew at full alpha, open for input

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
  Ref<Material> material() const { return material_; }
  void setMaterial(Ref<Material> material);

  /// Whether pointers hit it; transparent graphics take hits too.
  bool takesHits = true;
  /// Whether this point, within the rectangle, is hit.
  virtual bool hits(Vec2 local) const { return true; }

  Rect& rect() const { return Rect::of(node()); }
  void markShape();

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDisable() override { onEnable(); }
  void onDestroy() override;

  /// `color` is the graphic's own with the alpha of its groups.
  virtual void fill(FlatMesh& mesh, Color color) = 0;
  virtual Ref<Texture> texture() const { return {}; }
  /// Asks for a new shape although nothing was marked.
  virtual bool stale() const { return false; }

 private:
  friend class Canvas;
  bool reachable_ = true;  // no group above closed it for pointers

  FlatMesh mesh_;
  bool shapeChanged_ = true;
  float shownAlpha_ = -1;
  Color color_{1, 1, 1, 1};
  Ref<Material> material_;
  Opt<ClipArea> clip_;  // in canvas space, as drawn last
};

/// All canvases whose graphics take hits, front ones first.
List<Ref<Canvas>> canvasesFromFront();

}  // namespace engine
