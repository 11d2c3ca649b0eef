#pragma once
#include "engine/input.h"
#include "engine/render.h"
#include "framework/Prelude.h"

namespace LumoSDK::Kits {

/// Put onto what a camera looks at: the camera trails it, or turns around it with the right mouse button.
class CameraFollow : public Component {
 public:
  int MaxFollowDistance = 14;  ///< for whoever changes the distance
  int FollowDistance = 14;
  Ref<Camera> FollowCamera;
  bool IsAutoFollow = true;
  float YMin = 10, YMax = 90;  // limits of the pitch
  float X = 0, Y = 0;          // yaw and pitch
  bool IsActived = false;      ///< it is being turned

  void CalDistance();
  static float ClampAngle(float angle, float min, float max);

 protected:
  void onStart() override;
  void onLateFrame() override;

 private:
  void place(Quat rotation, float distance);

  Vec2 lastPointer_;
};

/// Follows a target like a spring.
class CameraFollowAuto : public Component {
 public:
  float SmoothTime = 0.1f;
  Ref<Node> Target;
  Vec3 Distance;
  Vec3 Velocity;

 protected:
  void onFixedStep() override;
};

/// Turns with the device. Desktops have no gyroscope, so there it stands still.
class GyroscopeCameraRotate : public Component {
 protected:
  void onStart() override { defaultRotate_ = input().gyroscope(); }
  void onFrame() override {
    node().setLocalRotation(node().localRotation() * euler(input().gyroscope() - defaultRotate_));
  }

 private:
  Vec3 defaultRotate_;
};

/// A place for scripts to hang their own helpers on; it has no members.
struct GyroscopeKit {};

/// A grey picture of smooth noise.
class PerlinNoiseTexture2D : public Object {
 public:
  float Scale = 10;

  PerlinNoiseTexture2D(int width, int height) : width_(width), height_(height) {}
  Ref<Texture> GeneraTexture2D();
  /// After a change of the scale; the texture stays the same.
  void Rebuild();

 private:
  int width_, height_;
  Ref<Texture> texture_;
};

}  // namespace LumoSDK::Kits
