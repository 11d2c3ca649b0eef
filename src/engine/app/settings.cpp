/*
 * Reads the project file into `Settings` and refuses values a game can't start with.
 * `readSettings` reads the text over the defaults of the struct, checks the ranges and then makes
 * both folders absolute. What goes wrong leaves as a `Failure` that names the file.
 */
#include "engine/app/settings.h"
#include <filesystem>
#include <fstream>
#include "engine/core/class_tables.h"
#include "engine/data/records.h"

ENGINE_CLASS(engine::WindowSettings, (), (title, width, height, visible, resizable, fullscreen))
ENGINE_CLASS(
    engine::Settings, (),
    (packageId, version, window, frameRate, layers, packaged, saved, firstScene, fonts, plainConnections))

namespace engine {
namespace {

std::string textOfFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw Failure("The project file " + path + " cannot be read");
  return std::string(std::istreambuf_iterator<char>(file), {});
}

// Called within the `try` of `readSettings`, which puts the path in front of these messages.
void check(const Settings& settings) {
  if (settings.window.width < 1 || settings.window.height < 1) throw Failure("the window has no size");
  if (settings.frameRate < 1) throw Failure("the frame rate must be at least 1");
  for (const auto& [name, number] : settings.layers)
    if (number < 0 || number > 31) throw Failure("layer " + name + " is not within 0 and 31");
}

}  // namespace

Settings readSettings(const std::string& path) {
  Settings settings;
  std::string text = textOfFile(path);
  try {
    readInto(settings, text, ReadMode::Strict);
    check(settings);
  } catch (const Failure& failure) {
    throw Failure("The project file " + path + " is damaged: " + failure.what());
  }

  // For /games/a/project.json the folder "content" becomes /games/a/content. A folder written as
  // an absolute path replaces `beside` altogether.
  auto beside = std::filesystem::absolute(path).parent_path();
  settings.packaged = (beside / settings.packaged).lexically_normal();
  settings.saved = (beside / settings.saved).lexically_normal();
  return settings;
}

}  // namespace engine
