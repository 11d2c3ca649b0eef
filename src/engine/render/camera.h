#pragma once
#include "engine/render/drawing.h"
#include "engine/scene/collider.h"

namespace engine {

/// Takes a picture of the scene in every frame, onto the screen or into a texture.
class Camera : public Component, public Enlisted<Camera> {
 public:
  enum class Clear { Color, DepthOnly, Nothing };

  int order = 0;  // later pictures lie over earlier ones
  LayerMask cullingMask = allLayers;
  LayerMask pickMask = allLayers;  // layers whose colliders the pointer hits through this camera
  Clear clear = Clear::Color;
  Color background{0.19f, 0.3f, 0.47f, 1};
  bool orthographic = false;
  float fieldOfView = 60;      // vertical, in degrees
  float orthographicSize = 5;  // half the height of the picture
  float near = 0.3f;
  float far = 1000;
  Ref<RenderTexture> target;  // none: the screen

  Vec2 pixelSize() const;
  /// Width by height; follows the target unless it is set.
  float aspect() const;
  void setAspect(float aspect) { aspect_ = aspect; }

  /// Pixels from the lower left corner, and the distance in front of the camera.
  Vec3 toScreen(Vec3 world) const;
  Vec3 toWorld(Vec3 screen) const;
  Ray ray(Vec2 screen) const;
  Mat4 viewProjection() const;

  /// Takes the picture now, effects included.
  void render();

 private:
  Mat4 projection() const;
  Viewpoint viewpoint() const;

  float aspect_ = 0;
};

/// The first running camera tagged "Main", or none.
Ref<Camera> mainCamera();

/// Changes the picture of the camera on its node before it is shown.
class ImageEffect : public Component {
 public:
  /// Answers the changed picture, or the same one.
  virtual Ref<RenderTexture> apply(Ref<RenderTexture> picture) = 0;
};

/// Draws all cameras and what lies over them, and shows the picture. Runs in the drawing stage of each frame.
void drawFrame();

/// The same picture, drawn once more to be kept: a window forgets what it has shown.
Bitmap screenshot();

}  // namespace engine
