/*
 * Draws a frame: the running cameras by ascending order, then the widgets without a camera, then
 * the present that shows it all. A camera turns its node into a Viewpoint and draws straight into
 * its target, or, when its node has running effects, into a temporary texture that passes through
 * them and is copied to the target at the end. The conversions between pixels and world use the
 * same matrices, so they agree with the picture.
 */
#include "engine/render/camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/loop/frame.h"
#include "engine/render/filters.h"
#include "engine/render/highlighter.h"

namespace engine {
namespace {

// Widgets without a camera are placed in pixels.
void drawOverlays() {
  Vec2 size(gpu::backend().screenSize());
  Viewpoint view;
  // One unit is one pixel, with the origin in the lower left corner.
  view.viewProjection = glm::orthoLH_NO(0.f, size.x, 0.f, size.y, -10000.f, 10000.f);
  drawPicture(view, {});
}

void drawCameras() {
  static auto& inOrder = *new std::vector<Ref<Camera>>;  // keeps its memory from frame to frame
  for (Camera* camera : Camera::all()) {
    if (!camera->running()) continue;
    auto later = [](const Ref<Camera>& a, const Ref<Camera>& b) { return a->order < b->order; };
    Ref<Camera> held = camera;
    // upper_bound puts a camera behind those of equal order, so equal ones keep the sequence of
    // Camera::all(): orders 1, 0, 1 become 0, 1, 1.
    inOrder.insert(std::upper_bound(inOrder.begin(), inOrder.end(), held, later), held);
  }
  for (size_t i = 0; i < inOrder.size(); ++i)
    if (Ref<Camera> camera = inOrder[i]) guard(camera.raw(), "render", [&] { camera->render(); });
  inOrder.clear();
  drawOverlays();
}

const Link drawsEachFrame = stage(Stage::Draw).add([] { drawFrame(); });

}  // namespace

Vec2 Camera::pixelSize() const {
  return target ? Vec2(target->width(), target->height()) : Vec2(gpu::backend().screenSize());
}

float Camera::aspect() const {
  if (aspect_ > 0) return aspect_;
  Vec2 size = pixelSize();
  // A target without height gives 1 instead of a division by zero.
  return size.y > 0 ? size.x / size.y : 1;
}

Mat4 Camera::projection() const {
  // The clamp keeps the angle away from 0 and 180 degrees, where the projection breaks down. Both
  // projections map depth to -1 to 1, which ray() relies on.
  if (!orthographic)
    return glm::perspectiveLH_NO(glm::radians(std::clamp(fieldOfView, 1.f, 179.f)), aspect(), near, far);
  float height = orthographicSize, width = height * aspect();
  return glm::orthoLH_NO(-width, width, -height, height, near, far);
}

Mat4 Camera::viewProjection() const {
  Vec3 eye = node().position();
  return projection() * glm::lookAtLH(eye, eye + node().forward(), node().up());
}

Vec3 Camera::toScreen(Vec3 world) const {
  Vec4 clip = viewProjection() * Vec4(world, 1);
  // In perspective, w is the distance ahead, and 0 in the plane of the eye; such a point is put in
  // the middle of the picture. Behind the camera the answer's z is negative.
  Vec2 place = clip.w != 0 ? Vec2(clip) / clip.w : Vec2();
  return {(place * 0.5f + 0.5f) * pixelSize(), glm::dot(world - node().position(), node().forward())};
}

Vec3 Camera::toWorld(Vec3 screen) const {
  Ray way = ray(Vec2(screen));
  Vec3 forward = node().forward();
  float ahead = glm::dot(way.direction, forward);
  // The ray starts on the near plane, so the distance already passed is taken off, and a slanted
  // ray must run longer to get equally far ahead. With near 0.3, screen.z 10 and ahead 0.8 it runs
  // (10 - 0.3) / 0.8 = 12.125.
  float passed = glm::dot(way.origin - node().position(), forward);
  return way.origin + way.direction * ((screen.z - passed) / ahead);
}

Ray Camera::ray(Vec2 screen) const {
  Vec2 place = screen / pixelSize() * 2.f - 1.f;
  Mat4 back = glm::inverse(viewProjection());
  // The same pixel on the near and on the far plane; dividing by w undoes the perspective, so one
  // way serves both projections.
  Vec4 from = back * Vec4(place, -1, 1), to = back * Vec4(place, 1, 1);
  Vec3 start = Vec3(from) / from.w;
  return {start, normalized(Vec3(to) / to.w - start)};
}

Viewpoint Camera::viewpoint() const {
  return {
      .viewProjection = viewProjection(),
      .eye = node().position(),
      .right = node().right(),
      .up = node().up(),
      .forward = node().forward(),
      .layers = cullingMask,
      .camera = this};
}

void Camera::render() {
  bool clears = clear == Clear::Color;
  gpu::Pass pass{
      .target = target ? target->id() : 0,
      .clearColor = clears,
      .clearDepth = clear != Clear::Nothing,
      .color = background};
  // Effects apply in the order of the node's components, each to the picture that the one before
  // it answered.
  std::vector<Ref<ImageEffect>> effects;
  for (const Ref<Component>& component : node().components())
    if (auto* effect = dynamic_cast<ImageEffect*>(component.get()); effect && effect->running())
      effects.emplace_back(effect);
  Viewpoint view = viewpoint();
  Vec2 size = pixelSize();
  if (effects.empty()) {
    drawPicture(view, pass);
    return drawHighlights(view, target.get(), size);
  }

  Ref<RenderTexture> picture = temporaryTexture(int(size.x), int(size.y));
  pass.target = picture->id();
  if (!clears) pass.color = Color(0);  // alone on a clear ground, to be laid over the earlier pictures
  // The texture is cleared even for DepthOnly and Nothing, since the earlier pictures lie in the
  // target and not in it.
  pass.clearColor = pass.clearDepth = true;
  drawPicture(view, pass);
  drawHighlights(view, picture.get(), size);
  for (const Ref<ImageEffect>& effect : effects)
    guard(effect.raw(), "apply", [&] { picture = effect->apply(picture); });
  gpu::Draw copy;
  copy.state.program = gpu::Program::Copy;
  copy.texture = picture->id();
  // A picture with its own background replaces what is in the target; one on a transparent ground
  // is blended over it.
  fillPicture(target.get(), copy, clears ? gpu::Blend::Opaque : gpu::Blend::Alpha);
}

Ref<Camera> mainCamera() {
  for (Camera* camera : Camera::all())
    if (camera->running() && camera->node().tag == "Main") return camera;
  return {};
}

void drawFrame() {
  drawCameras();
  gpu::backend().present();
  dropOldSpares();
}

Bitmap screenshot() {
  drawCameras();
  return readScreen();
}

}  // namespace engine

ENGINE_ENUM(engine::Camera::Clear, (Color, DepthOnly, Nothing))
ENGINE_CLASS(engine::Camera, (engine::Component),
             (order, cullingMask, pickMask, clear, background, orthographic, fieldOfView, orthographicSize,
              near, far, target))
ENGINE_CLASS(engine::ImageEffect, (engine::Component), ())
