// The window that the game is drawn into.
#pragma once
#include <memory>
#include <string>

#include "engine/render/backend.h"

struct SDL_Window;

namespace engine {

struct WindowSettings {
  std::string title;
  int width = 1280;
  int height = 720;
  bool visible = true;  // false: no display is needed, pictures are read back
  bool resizable = true;
  bool fullscreen = false;
};

/// A window with its OpenGL ES 3 context. Throws a Failure where there is no display or no driver.
class Window {
 public:
  explicit Window(const WindowSettings& settings);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  SDL_Window* handle() const { return window_; }
  glm::ivec2 size() const;       // as pointer events count
  glm::ivec2 pixelSize() const;  // as pictures count
  void swap();
  /// What it showed is lost, as after it was covered: somebody must draw it again.
  void losePicture() { lostPicture_ = true; }
  /// Answers it once.
  bool hasLostPicture() { return std::exchange(lostPicture_, false); }
  /// There is no graphics chip, or none that is used.
  bool drawsByProcessor() const;
  /// Lets what is drawn from now on go to this window, where a program has several.
  void takeDrawing();

 private:
  bool open(const WindowSettings& settings, int samples);
  void close();

  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  bool lostPicture_ = false;
};

namespace gpu {
std::unique_ptr<Backend> glBackend(std::shared_ptr<Window> window);
}

}  // namespace engine
