/*
 * Turns the events of SDL into what the engine works with. `takeWindowEvents` empties the queue
 * and `take` sorts the events: mouse, finger, key and text go to `input()`, while changes of the
 * window gather in a `WindowNews`. Positions are converted from SDL's, counted from the top, to
 * pixels counted from the bottom. `followTextArea` goes the other way and tells SDL where text is
 * typed.
 */
#include "engine/app/window_events.h"
#include <SDL.h>
#include "engine/app/device.h"
#include "engine/assets/catalogue.h"
#include "engine/input/state.h"

namespace engine {
namespace {

// Window units may be larger than pixels on a dense screen. In a window of 800 by 600 with 1600 by
// 1200 pixels, (100, 50) is turned over to (100, 550) and scaled to (200, 1100). The lower bound
// of 1 prevents a division by zero.
Vec2 toPixels(const Window& window, float x, float y) {
  Vec2 size(window.size()), pixels(window.pixelSize());
  return Vec2(x, size.y - y) * pixels / glm::max(size, Vec2(1));
}

Opt<MouseButton> buttonOf(int number) {
  if (number == SDL_BUTTON_LEFT) return MouseButton::Left;
  if (number == SDL_BUTTON_RIGHT) return MouseButton::Right;
  if (number == SDL_BUTTON_MIDDLE) return MouseButton::Middle;
  return {};
}

Opt<Key> keyOf(const SDL_Keysym& key) {
  bool command = key.mod & (KMOD_CTRL | KMOD_GUI);
  switch (key.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_a:
      // Without Ctrl or the GUI key a letter is no key here; it arrives as text through
      // `SDL_TEXTINPUT`.
      return command ? Opt<Key>(Key::SelectAll) : Opt<Key>();
    case SDLK_c:
      return command ? Opt<Key>(Key::Copy) : Opt<Key>();
    case SDLK_x:
      return command ? Opt<Key>(Key::Cut) : Opt<Key>();
    case SDLK_v:
      return command ? Opt<Key>(Key::Paste) : Opt<Key>();
    default:
      return {};
  }
}

void takeMouse(const Window& window, const SDL_Event& event) {
  using Kind = InputEvent::Kind;
  if (event.type == SDL_MOUSEMOTION) {
    // SDL also makes mouse events out of touches. They are skipped, since `takeFinger` feeds the
    // same touch.
    if (event.motion.which == SDL_TOUCH_MOUSEID) return;
    input().feed(
        {.kind = Kind::Move, .position = toPixels(window, float(event.motion.x), float(event.motion.y))});
    return;
  }
  if (event.type == SDL_MOUSEWHEEL) {
    int x, y;
    SDL_GetMouseState(&x, &y);
    input().feed(
        {.kind = Kind::Wheel,
         .position = toPixels(window, float(x), float(y)),
         .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
    return;
  }
  auto button = buttonOf(event.button.button);
  if (!button || event.button.which == SDL_TOUCH_MOUSEID) return;
  input().feed(
      {.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::Down : Kind::Up,
       .button = *button,
       .position = toPixels(window, float(event.button.x), float(event.button.y))});
}

void takeFinger(const Window& window, const SDL_Event& event) {
  using Kind = InputEvent::Kind;
  // SDL gives fingers as fractions of the window, so they are scaled by pixels directly: (0.25,
  // 0.25) in 1600 by 1200 pixels becomes (400, 900).
  Vec2 pixels(window.pixelSize());
  Kind kind = event.type == SDL_FINGERDOWN ? Kind::Down : event.type == SDL_FINGERUP ? Kind::Up : Kind::Move;
  // Brings SDL's 64-bit ids into the range of an int: 0 becomes 1, and 2005 becomes 6.
  int finger = int(event.tfinger.fingerId % 1000) + 1;
  input().feed(
      {.kind = kind,
       .finger = finger,
       .position = {event.tfinger.x * pixels.x, (1 - event.tfinger.y) * pixels.y}});
}

void takeWindowChange(const SDL_WindowEvent& event, WindowNews& news) {
  if (event.event == SDL_WINDOWEVENT_CLOSE) news.closed = true;
  bool hidden = event.event == SDL_WINDOWEVENT_MINIMIZED || event.event == SDL_WINDOWEVENT_HIDDEN;
  bool shown = event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_SHOWN;
  // Both flags are set together, so a window minimised and restored within one batch counts as
  // shown and doesn't make `run` rest.
  if (hidden || shown) news.hidden = hidden, news.shown = shown;  // of several, the last one counts
  bool lost = event.event == SDL_WINDOWEVENT_FOCUS_LOST;
  // The release of a held button may not be reported once another window has the focus, so the
  // press is cancelled.
  if (lost) input().feed({.kind = InputEvent::Kind::Cancel, .finger = -1});
  if (lost || event.event == SDL_WINDOWEVENT_FOCUS_GAINED) device().focusChanged(!lost);
}

void take(Window& window, const SDL_Event& event, WindowNews& news) {
  switch (event.type) {
    case SDL_QUIT:
      news.closed = true;
      break;
    case SDL_APP_LOWMEMORY:
      catalogue().spares().drop();
      break;
    case SDL_WINDOWEVENT:
      takeWindowChange(event.window, news);
      window.losePicture();
      break;
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL:
      takeMouse(window, event);
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      takeFinger(window, event);
      break;
    case SDL_KEYDOWN:
      if (auto key = keyOf(event.key.keysym))
        input().feed(
            {.kind = InputEvent::Kind::Key, .key = *key, .shift = bool(event.key.keysym.mod & KMOD_SHIFT)});
      break;
    case SDL_TEXTINPUT:
      input().feed({.kind = InputEvent::Kind::Text, .text = event.text.text});
      break;
    case SDL_TEXTEDITING:
      input().feed({.kind = InputEvent::Kind::Composition, .text = event.edit.text});
      break;
    default:
      break;
  }
}

}  // namespace

WindowNews takeWindowEvents(Window& window, bool wait) {
  WindowNews news;
  SDL_Event event;
  // `SDL_WaitEvent` takes the event off the queue, so it must be handled here; the loop below
  // would not see it again.
  if (wait && SDL_WaitEvent(&event)) take(window, event, news);
  while (SDL_PollEvent(&event)) take(window, event, news);
  return news;
}

void followTextArea(const Window& window) {
  // Remembers what SDL was told last, so that text input is switched only when typing begins or
  // ends.
  static bool typing = false;
  const auto& area = input().textArea;
  if (bool(area) != typing) {
    typing = bool(area);
    if (typing)
      SDL_StartTextInput();
    else
      SDL_StopTextInput();
  }
  if (!area) return;
  // Back from pixels to window units. With 800 by 600 units and 1600 by 1200 pixels, an area at
  // (200, 100) of 400 by 60 is at (100, 50) and 200 by 30. SDL wants the upper edge, which is 600
  // - 50 - 30 = 520.
  Vec2 perPixel = Vec2(window.size()) / glm::max(Vec2(window.pixelSize()), Vec2(1));
  Vec2 low = area->position * perPixel, size = area->size * perPixel;
  SDL_Rect rect{int(low.x), int(float(window.size().y) - low.y - size.y), int(size.x), int(size.y)};
  SDL_SetTextInputRect(&rect);
}

}  // namespace engine
