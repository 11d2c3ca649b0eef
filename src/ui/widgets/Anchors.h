#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace UI {

/// Where a point of the scene lies on a canvas; none while there is no camera.
Opt<Vec2> PlaceOnCanvas(Vec3 world, const Ref<Canvas>& canvas);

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
};

}  // namespace UI
