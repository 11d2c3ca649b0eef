/*
 * Owns SDL's video subsystem, one window and its OpenGL ES context. The constructor makes up to
 * two attempts through open, with close between them, because a window's multisampling is fixed
 * when it is created. The other methods work on the two handles that the successful attempt left
 * behind.
 */
#include "engine/render/window.h"

#include <epoxy/gl.h>

#include <SDL2/SDL.h>

#include "engine/core.h"

namespace engine {
namespace {

[[noreturn]] void refuse(const std::string& what) { throw Failure(what + ": " + SDL_GetError()); }

}  // namespace

Window::Window(const WindowSettings& settings) {
  // SDL picks its video driver during SDL_InitSubSystem, so the hint has to come first.
  if (!settings.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) refuse("no display");

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);

  // Smooth edges cost little on a graphics chip, and half of the frame without one.
  if (settings.visible && open(settings, 4) && !drawsByProcessor()) return;
  // Reached when the window is invisible, when 4 samples failed or when the processor draws. A
  // failed open can leave a window without a context, so both handles are cleared before the
  // second try.
  close();
  if (!open(settings, 0)) refuse("no window with OpenGL ES 3");
}

bool Window::open(const WindowSettings& settings, int samples) {
  // Attributes apply to the next window, so each attempt sets both again; otherwise the second
  // would inherit the 4 samples of the first.
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI;
  if (settings.resizable) flags |= SDL_WINDOW_RESIZABLE;
  if (settings.fullscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  window_ = SDL_CreateWindow(
      settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.width, settings.height,
      flags);
  if (window_) context_ = SDL_GL_CreateContext(window_);
  if (!context_) return false;
  SDL_GL_SetSwapInterval(settings.visible ? 1 : 0);
  return true;
}

void Window::close() {
  // The exchange leaves null behind, so a second close does nothing. The context goes before its
  // window.
  if (auto context = std::exchange(context_, nullptr)) SDL_GL_DeleteContext(context);
  if (auto window = std::exchange(window_, nullptr)) SDL_DestroyWindow(window);
}

Window::~Window() {
  close();
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// glGetString needs a current context, so this may only be asked after open has succeeded.
bool Window::drawsByProcessor() const {
  std::string name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  for (const char* software : {"llvmpipe", "softpipe", "SwiftShader"})
    if (name.find(software) != name.npos) return true;
  return false;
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

void Window::takeDrawing() { SDL_GL_MakeCurrent(window_, context_); }

void Window::swap() { SDL_GL_SwapWindow(window_); }

}  // namespace engine
