/*
 * Drags a finger across a camera that orbits its anchor and measures how many degrees it has
 * turned about that anchor, with and without the lock and the smallest allowed angle.
 */
#include "engine/input.h"
#include "features/home/HomeCamera.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

/// The camera stands opposite its anchor, seen from the origin.
struct CameraOrbitTest : FrameworkTest {
  CameraOrbitTest() {
    orbit->node().setPosition({0, 0, -10});
    orbit->RoundAnchor = Node::create("Anchor");
    orbit->RoundAnchor->setPosition({0, 0, 1});
    touch(InputEvent::Kind::Down, 0);
  }
  ~CameraOrbitTest() override { touch(InputEvent::Kind::Up, 0); }

  void touch(InputEvent::Kind kind, float x) {
    input().feed({.kind = kind, .finger = 1, .position = {x, 0}});
    clock.frame();
  }
  float turned() const { return angle(orbit->node().position() - Vec3(0, 0, 1), Vec3(0, 0, -1)); }

  Ref<HomeCameraController> orbit = Node::create("Camera")->add<HomeCameraController>();
};

TEST_F(CameraOrbitTest, AFingerSwingsItUnlessItIsLocked) {
  touch(InputEvent::Kind::Move, 10);
  // A movement of 10 turns it by 2 degrees, so one unit is 0.2.
  EXPECT_NEAR(turned(), 2, 0.01);
  orbit->Lock = true;
  touch(InputEvent::Kind::Move, 90);
  EXPECT_NEAR(turned(), 2, 0.01);
}

TEST_F(CameraOrbitTest, ItIsPushedBackByWholeDegrees) {
  orbit->MinmizeAngle = 172.5f;
  touch(InputEvent::Kind::Move, 50);  // 10 degrees about the anchor leave 169 between the two
  // The angle is about 3.5 degrees short of 172.5, of which 3 whole ones are given back: 10 - 3 =
  // 7.
  EXPECT_NEAR(turned(), 7, 0.01);
}

}  // namespace
}  // namespace Kiv
