#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace UI {

/// Where a point of the scene lies on a canvas; none while there is no camera.
Opt<Vec2> PlaceOnCanvas(Vec3 world, const Ref<Canvas>& canvas);

/// The same for one point after another. It is worked out only when the point, a camera or the canvas has
/// moved.
class KnownPlace {
 public:
  Opt<Vec2> of(Vec3 world, const Ref<Canvas>& canvas);

 private:
  struct Sight {  // of a camera
    Mat4 from{0};
    Vec2 pixels{0};
    float aspect = 0, opening = 0;
    bool operator==(const Sight&) const = default;
  };
  struct Scenery {
    Vec3 point{0};
    Sight scene, widgets;
    Mat4 canvas{0};
    Vec2 size{0};
    bool operator==(const Scenery&) const = default;
  };
  static Sight sightOf(const Ref<Camera>& camera);

  Scenery seen_;
  Opt<Vec2> place_;
};

/// Keeps a widget at a thing of the scene. The distance grows as the camera comes closer.
class SceneObjectUIAnchor : public Component {
 public:
  static constexpr float ReferenceSize = 74;  ///< of the camera, at which `Offset` counts as it is

  Ref<Canvas> SceneCanvas;
  Ref<Node> FollowSceneObject;
  Vec2 Offset{0};
  Vec3 lastPos{0};  ///< in the world

  void UpdatePos();

 protected:
  void onLateFrame() override { UpdatePos(); }

 private:
  KnownPlace place_;
};

/// Keeps a widget at a node, or at a point that a function tells.
class UIAnchor : public Component {
 public:
  Ref<Canvas> sceneCanvas;
  Ref<Node> target;
  std::function<Vec3()> GetTargetPostion;
  Vec3 lastPos{0};

 protected:
  void onLateFrame() override;

 private:
  KnownPlace place_;
};

}  // namespace UI
