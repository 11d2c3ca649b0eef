#pragma once
#include "engine/render/window.h"

namespace engine {

/// What the window reported besides input, which goes to `input()`.
struct WindowNews {
  bool closed = false;
  bool hidden = false;
  bool shown = false;
};

/// Takes all waiting events; with `wait`, sleeps until there is one.
WindowNews takeWindowEvents(Window& window, bool wait = false);
/// Shows the keyboard and the input method where text is being typed.
void followTextArea(const Window& window);

}  // namespace engine
