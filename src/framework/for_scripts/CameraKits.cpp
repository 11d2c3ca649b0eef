/*
 * Moves cameras behind a target and draws a noise texture. CameraFollow turns pointer drags into
 * two angles and places the camera from them late in each frame, while CameraFollowAuto glides its
 * own node in fixed steps. The texture is built on first request and then reused.
 */
#include "framework/for_scripts/CameraKits.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Kits::CameraFollow, (),
             (MaxFollowDistance, FollowDistance, FollowCamera, IsAutoFollow, YMin, YMax, X, Y))
ENGINE_CLASS(LumoSDK::Kits::CameraFollowAuto, (), (SmoothTime, Target, Distance))
ENGINE_CLASS(LumoSDK::Kits::GyroscopeCameraRotate, (), ())

namespace LumoSDK::Kits {

void CameraFollow::onStart() {
  if (!FollowCamera || IsAutoFollow) return;
  Vec3 angles = FollowCamera->node().euler();
  // Turning about the x axis is the up and down angle, hence Y. Starting from the camera's own
  // angles avoids a jump.
  Y = angles.x;
  X = angles.y;
  CalDistance();
}

void CameraFollow::CalDistance() { place(euler(Y, X, 0), float(FollowDistance)); }

void CameraFollow::place(Quat rotation, float distance) {
  Node& camera = FollowCamera->node();
  camera.setRotation(rotation);
  // Steps back along the camera's own view, so this node stays in its centre.
  camera.setPosition(rotation * Vec3(0, 0, -distance) + node().position());
}

void CameraFollow::onLateFrame() {
  constexpr float trailing = 8, degreesPerPixel = 0.3f;
  // Updated before any return, so no old movement piles up.
  Vec2 moved = input().position() - std::exchange(lastPointer_, input().position());
  if (!FollowCamera) return;
  if (IsAutoFollow) return place(FollowCamera->node().rotation(), trailing);
  IsActived = input().held(MouseButton::Right);
  // The frame of the press is skipped, as its movement came before the drag. Later, 10 pixels turn
  // by 3 degrees.
  if (IsActived && !input().pressed(MouseButton::Right)) {
    X += moved.x * degreesPerPixel;
    Y = ClampAngle(Y - moved.y * degreesPerPixel, YMin, YMax);
  }
  CalDistance();
}

float CameraFollow::ClampAngle(float angle, float min, float max) {
  // Takes off one turn at most: 370 becomes 10 before the limits apply.
  if (angle < -360) angle += 360;
  if (angle > 360) angle -= 360;
  return std::clamp(angle, min, max);
}

void CameraFollowAuto::onFixedStep() {
  if (!Target) return;
  node().setPosition(
      smoothDamp(node().position(), Target->position() + Distance, Velocity, SmoothTime, fixedStep));
}

Ref<Texture> PerlinNoiseTexture2D::GeneraTexture2D() {
  if (!texture_) Rebuild();
  return texture_;
}

void PerlinNoiseTexture2D::Rebuild() {
  Bitmap picture(width_, height_);
  for (int y = 0; y < height_; ++y)
    for (int x = 0; x < width_; ++x) {
      float grey = perlinNoise(float(x) / float(width_) * Scale, float(y) / float(height_) * Scale);
      uint8_t* pixel = picture.at(x, y);
      std::fill(pixel, pixel + 3, uint8_t(grey * 255));
      pixel[3] = 255;
    }
  // A rebuild writes into the same texture, so those who have it see the new picture.
  if (!texture_) texture_ = make<Texture>(width_, height_);
  texture_->write(picture);
}

}  // namespace LumoSDK::Kits
