/*
 * Fits, moves, zooms and turns the camera of the home scene, with components that read the input
 * or the screen in each frame. `HomeSceneSetting` scales the orthographic size to the shape of the
 * screen, and `HomeCameraZoom` asks it for the same factor to find its widest view. Dragging and
 * the wheel both ask `IsRayUI` first, and dragging steps aside for two fingers so that it does not
 * work against the zoom.
 */
#include "features/home/HomeCamera.h"

#include "engine/core/class_tables.h"
#include "engine/input.h"

ENGINE_CLASS(Kiv::Controllers::HomeSceneSetting, (engine::Component),
             (duration, OrthoSizeOriginal, OrthoSizeCastle, OrthoSizeBuilding, InEase, OutEase, castleBlue,
              cameraCastleY, cameraBuildY, tallScreens))
ENGINE_CLASS(Kiv::UI::HomeCameraDrag, (engine::Component),
             (isOpen, speed, lowest, highest, lowestClosed, highestClosed))
ENGINE_CLASS(Kiv::UI::HomeCameraZoom, (engine::Component), (closest, widest, speed, wheelStep))
ENGINE_CLASS(Kiv::Game::HomeCameraController, (engine::Component), (Lock, RoundAnchor, MinmizeAngle))

namespace Kiv::Controllers {

constexpr float designAspect = 16.0f / 9;

// Widens the view on screens narrower than 16:9: an aspect of 4:3 gives the factor 1.33, unless
// `tallScreens` is lower, and wider screens stay at 1. The floor of 1 under `tallScreens` is
// needed because `std::clamp` must not get an upper bound below the lower.
float HomeSceneSetting::Fit(float size) const {
  auto camera = node().component<Camera>();
  float aspect = camera ? camera->aspect() : designAspect;
  return size * std::clamp(designAspect / std::max(aspect, 0.1f), 1.0f, std::max(tallScreens, 1.0f));
}

void HomeSceneSetting::onStart() {
  fitted_ = Fit(1);
  if (auto camera = node().component<Camera>()) camera->orthographicSize = Fit(OrthoSizeOriginal);
}

/// The screen may be turned at any time.
void HomeSceneSetting::onFrame() {
  float before = std::exchange(fitted_, Fit(1));
  // Scales the present size instead of setting it anew, so the player's zoom survives: when the
  // factor goes from 1 to 1.5, a size of 6 becomes 9.
  if (before != fitted_) node().component<Camera>()->orthographicSize *= fitted_ / before;
}

}  // namespace Kiv::Controllers

namespace Kiv::UI {

bool HomeCameraDrag::IsRayUI() {
  return std::ranges::any_of(hitsAt(input().position()), [](const Hit& hit) {
    // What lies below a `MovesBase` does not count as UI. `HomeBuild` puts one on its container,
    // so a drag may begin on a building.
    return (hit.widget || hit.layer() == layerNumber("UI")) && !hit.node->componentAbove<MovesBase>();
  });
}

// Moving

void HomeCameraDrag::onFrame() {
  InputState& state = input();
  if (state.pressed())
    press(state.position());
  else if (state.released())
    release(state.position());
  else if (isPressdown && isCanDrag && state.position() != startPos)
    move(state.position() - std::exchange(startPos, state.position()));
}

void HomeCameraDrag::press(Vec2 at) {
  isPressdown = true;
  startPos = beginPos = at;
  isCanDrag = !IsRayUI();
}

void HomeCameraDrag::release(Vec2 at) {
  isPressdown = false;
  // Compares the squared way with 1: a finger lifted less than a pixel from where it came down has
  // tapped, not dragged.
  if (!isOpen && glm::dot(at - beginPos, at - beginPos) < 1) ClosePanel();
}

void HomeCameraDrag::move(Vec2 distance) {
  if (input().touches().size() > 1) return;  // two fingers zoom
  auto camera = node().component<Camera>();
  // Scales the step by the world units a pixel covers, so the ground keeps pace with the finger:
  // half the orthographic size gives half the step.
  float closer =
      camera && camera->orthographic
          ? ratio(2 * camera->orthographicSize, camera->pixelSize().y) / widestView
          : 1;
  Vec3 way = Vec3(distance.x, -distance.y, distance.x) * speed * closer;
  node().setPosition(
      glm::clamp(node().position() + way, isOpen ? lowest : lowestClosed, isOpen ? highest : highestClosed));
}

// Zooming

void HomeCameraZoom::onFrame() {
  InputState& state = input();
  if (state.wheel().y != 0 && !HomeCameraDrag::IsRayUI()) zoom(-state.wheel().y * wheelStep);

  const List<engine::Touch>& touches = state.touches();
  if (touches.size() < 2) return;
  const engine::Touch &a = touches[0], &b = touches[1];
  float now = glm::distance(a.position, b.position);
  // Rebuilds the distance of the frame before from the deltas, so nothing has to be remembered
  // between frames.
  float before = glm::distance(a.position - a.delta, b.position - b.delta);
  // Only the direction counts, not how far the fingers moved: spreading them makes the view
  // smaller at `speed` per second.
  if (now != before) zoom((now > before ? -speed : speed) * clock().delta);
}

void HomeCameraZoom::zoom(float change) {
  auto camera = node().component<Camera>();
  if (!camera) return;
  auto settings = node().component<HomeSceneSetting>();
  float limit = settings ? settings->Fit(widest) : widest;
  camera->orthographicSize = std::clamp(camera->orthographicSize + change, closest, limit);
}

}  // namespace Kiv::UI

namespace Kiv::Game {

constexpr float degreesPerPixel = 0.2f;

void HomeCameraController::onStart() {
  if (RoundAnchor) anchor = RoundAnchor->position();
}

void HomeCameraController::onFrame() {
  if (Lock) return;
  const List<engine::Touch>& touches = input().touches();
  if (touches.empty()) return finger_.reset();
  const engine::Touch& touch = touches[0];
  // A finger that has just come down is only noted. Its movement counts from the next frame on, so
  // a change of fingers does not jerk the camera.
  if (finger_ && *finger_ == touch.id)
    CameraRound(touch.delta.x);
  else
    finger_ = touch.id;
}

void HomeCameraController::CameraRound(float distance) {
  if (distance == 0) return;
  const Vec3 up(0, 1, 0);
  node().turnAround(anchor, up, distance * degreesPerPixel);
  // Turns first and corrects afterwards, against the direction of the drag. With a `MinmizeAngle`
  // of 30 and an angle of 27.4, the missing 2.6 are cut to 2 whole degrees.
  float between = angle(node().position(), anchor);
  if (between >= MinmizeAngle) return;
  auto back = float(truncate(MinmizeAngle - between));
  node().turnAround(anchor, up, distance > 0 ? -back : back);
}

}  // namespace Kiv::Game
