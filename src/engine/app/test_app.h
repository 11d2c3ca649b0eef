#pragma once
#include "engine/input/state.h"
#include "engine/loop/test_clock.h"
#include "engine/scene/node.h"

namespace engine {

/// Runs the frames of a game on the null twins, with time that the test moves, and plays the player.
class TestApp {
 public:
  explicit TestApp(int width = 1334, int height = 750, int64_t utc = TestClock::usualStart);
  ~TestApp();
  TestApp(const TestApp&) = delete;

  TestClock time;

  void frame(int count = 1) { time.frames(count); }
  /// Runs frames, and lets workers finish between them, until the condition holds; false when it does not
  /// within this time.
  bool until(const std::function<bool()>& condition, double seconds = 10);

  /// The middle of a widget or of anything a camera sees, in pixels.
  Vec2 placeOf(const Node& node) const;
  /// Presses and releases the pointer on a node, found by its path from a root. Throws when there is none.
  void click(std::string_view path);
  void click(const Node& node) { tap(placeOf(node)); }
  void tap(Vec2 pixels);
  void press(Vec2 pixels);
  void move(Vec2 pixels);
  void release(Vec2 pixels);
  void type(const std::string& text);
};

}  // namespace engine
