/*
 * Plays a game without a screen. Each input method feeds one event and runs one frame, so the game
 * has handled it when the method returns. The destructor clears the world, the tweens and the
 * shared input, which outlive a `TestApp` and would reach the next one.
 */
#include "engine/app/test_app.h"
#include "engine/anim/tween.h"
#include "engine/input.h"
#include "engine/loop/workers.h"
#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"

namespace engine {

TestApp::TestApp(int width, int height, int64_t utc) : time(utc) {
  gpu::use(gpu::nullBackend(width, height));
  input().reset();
}

TestApp::~TestApp() {
  clearWorld();
  endTweens();
  input().reset();
  pointers().forget();
}

bool TestApp::until(const std::function<bool()>& condition, double seconds) {
  // Counts time of the game, a thirtieth of a second a frame, not real time. A condition that
  // holds already runs no frame.
  for (double passed = 0; !condition(); passed += 1.0 / 30) {
    if (passed > seconds) return false;
    waitForWorkers();
    time.frame();
  }
  return true;
}

Vec2 TestApp::placeOf(const Node& node) const {
  // A node with a `Rect` is placed through its canvas; only other nodes need a main camera.
  if (auto* rect = Rect::find(node)) return Canvas::toScreen(node.toWorld(Vec3(rect->center(), 0)), *rect);
  auto camera = mainCamera();
  if (!camera) throw Failure("no camera shows " + node.path());
  return Vec2(camera->toScreen(node.position()));
}

void TestApp::click(std::string_view path) {
  auto node = findNode(path);
  if (!node) throw Failure("nothing to click at " + std::string(path));
  click(*node);
}

void TestApp::tap(Vec2 pixels) {
  press(pixels);
  release(pixels);
}

void TestApp::press(Vec2 pixels) {
  input().feed({.kind = InputEvent::Kind::Down, .position = pixels});
  frame();
}
void TestApp::move(Vec2 pixels) {
  input().feed({.kind = InputEvent::Kind::Move, .position = pixels});
  frame();
}
void TestApp::release(Vec2 pixels) {
  input().feed({.kind = InputEvent::Kind::Up, .position = pixels});
  frame();
}
void TestApp::type(const std::string& text) {
  input().feed({.kind = InputEvent::Kind::Text, .text = text});
  frame();
}

}  // namespace engine
