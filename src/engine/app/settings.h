#pragma once
#include "engine/core/containers.h"
#include "engine/render/window.h"

namespace engine {

/// The project file: what must be known of a game before anything of it runs.
struct Settings {
  std::string packageId;
  std::string version;
  WindowSettings window{.title = "Client", .width = 1334, .height = 750};
  int frameRate = 30;
  Map<std::string, int> layers;
  /// The folders of packaged and of saved files, written relative to the project file.
  std::string packaged = "content";
  std::string saved = "saved";
  std::string firstScene;
  /// Font files of the device, the first one for whatever names none, the others for what it lacks.
  List<std::string> fonts;
  /// Allows unencrypted connections to other machines.
  bool plainConnections = false;
};

/// Throws when the file is missing or damaged: there is nothing to start without it.
Settings readSettings(const std::string& path);

}  // namespace engine
