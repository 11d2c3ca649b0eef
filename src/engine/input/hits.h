#pragma once
#include "engine/render/camera.h"

namespace engine {

/// Something below a point of the screen.
struct Hit {
  Ref<Node> node;
  Ref<Camera> camera;  // none for widgets that are drawn over everything
  int order = 0;       // of the camera, or of a canvas without one
  bool widget = false;
  int drawn = 0;       // of widgets: later ones lie in front
  float distance = 0;  // of everything else
  int layer() const { return node->layer; }
};

/// Knows what lies below a point. The colliders of the scene are known here; the ui module adds its widgets.
class HitSource {
 public:
  virtual ~HitSource() = default;
  virtual void collectHits(Vec2 screen, std::vector<Hit>& hits) = 0;
  /// How many pixels a unit of the design is wide, for distances that fingers may shake.
  virtual float pixelsPerUnit() const { return 1; }
};

/// Widgets come from one source; none takes it away.
void setWidgetHits(HitSource* source);
HitSource* widgetHits();

/// Everything below the point, front to back: by order, widgets before colliders, widgets by how they are
/// drawn, colliders by distance.
std::vector<Hit> hitsAt(Vec2 screen);

}  // namespace engine
