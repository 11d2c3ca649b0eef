#pragma once
#include "engine/anim.h"
#include "engine/render.h"
#include "features/home/HomeBindings.h"

// What stands on the camera of the home scene. The scene's layout places it and sets its numbers.

namespace Kiv::Controllers {

/// How the camera looks at the base, and at a building that was chosen.
class HomeSceneSetting : public Component {
 public:
  float duration = 0.3f;
  float OrthoSizeOriginal = 74, OrthoSizeCastle = 55.4f, OrthoSizeBuilding = 35;
  Ease InEase = Ease::OutCirc, OutEase = Ease::OutCirc;
  int castleBlue = -800;  ///< along the camera's view, from the building to the camera
  int cameraCastleY = 420, cameraBuildY = 420;
  float tallScreens = 1;  ///< how much more of the base an upright screen may show

  /// A size of this table on the present screen.
  float Fit(float size) const;

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  float fitted_ = 1;
};

}  // namespace Kiv::Controllers

namespace Kiv::UI {

/// On what stands on the base and takes taps: a finger that drags it moves the base, and taps nothing.
class MovesBase : public Component, public Handles<Pointer::Drag> {
 public:
  void onPointer(const PointerEvent&) override {}
};

/// A finger moves the camera over the base.
class HomeCameraDrag : public Component {
 public:
  /// `speed` holds where a pixel shows this much of the world; closer it is slower.
  static constexpr float widestView = 2 * 74.0f / Canvas::designSize.y;

  bool isOpen = true;  ///< false: a view of its own, with other limits, that a tap closes
  Action<> ClosePanel;
  Vec3 speed{0.02f};  ///< world units for a pixel
  Vec3 lowest{-161.1f, 134.2f, 446}, highest{-118.8f, 147.7f, 480};
  Vec3 lowestClosed{-525, 343, 733}, highestClosed{-368, 467, 842};

  /// Whether widgets lie below the pointer, but for those that are dragged with the base.
  static bool IsRayUI();

 protected:
  void onFrame() override;
  void onDisable() override { isPressdown = false; }

 private:
  void press(Vec2 at);
  void release(Vec2 at);
  void move(Vec2 distance);

  bool isPressdown = false, isCanDrag = false;
  Vec2 startPos{0}, beginPos{0};
};

/// Two fingers or the wheel bring the base closer.
class HomeCameraZoom : public Component {
 public:
  float closest = 45, widest = 74;
  float speed = 15;  ///< size a second, while fingers spread or close
  float wheelStep = 4;

 protected:
  void onFrame() override;

 private:
  void zoom(float change);
};

/// A surface that carries the camera's drag.
class BuildCameraDrag : public UI::View::UIBuildCameraDrag {
 public:
  // For scripts
  void SetDrag(const Ref<Camera>&) {}
};

}  // namespace Kiv::UI

namespace Kiv::Game {

/// One finger swings the camera around a point of the scene.
class HomeCameraController : public Component {
 public:
  bool Lock = false;
  Ref<Node> RoundAnchor;
  float MinmizeAngle = 100;  ///< between camera and anchor, seen from the origin

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void CameraRound(float distance);

  Opt<int> finger_;  // that the camera follows
  Vec3 anchor{0};
};

}  // namespace Kiv::Game
