#include "engine/render/window.h"

#include <SDL2/SDL.h>

#include "engine/core.h"

namespace engine {
namespace {

[[noreturn]] void refuse(const std::string& what) { throw Failure(what + ": " + SDL_GetError()); }

}  // namespace

Window::Window(const WindowSettings& settings) {
  if (!settings.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) refuse("no display");

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);

  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI;
  if (settings.resizable) flags |= SDL_WINDOW_RESIZABLE;
  if (settings.fullscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  window_ = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             settings.width, settings.height, flags);
  if (!window_) refuse("no window");
  context_ = SDL_GL_CreateContext(window_);
  if (!context_) refuse("no OpenGL ES 3");
  SDL_GL_SetSwapInterval(settings.visible ? 1 : 0);
}

Window::~Window() {
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

glm::ivec2 Window::size() const {
  glm::ivec2 size;
  SDL_GetWindowSize(window_, &size.x, &size.y);
  return size;
}

glm::ivec2 Window::pixelSize() const {
  glm::ivec2 size;
  SDL_GL_GetDrawableSize(window_, &size.x, &size.y);
  return size;
}

void Window::swap() { SDL_GL_SwapWindow(window_); }

}  // namespace engine
