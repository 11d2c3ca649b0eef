#pragma once
#include "engine/script/tree.h"
#include "framework/Prelude.h"

namespace Kiv::Ai {

/// Behaviour trees come with the scene, so that none has to be loaded during a battle.
class AiFileManager : public TreeFiles {
 public:
  /// By the name of a tree; `ext` does not count.
  Opt<std::string> FileOpen(const std::string& filePath, const std::string& ext);
  bool FileExist(const std::string& filePath, const std::string& ext);

  bool exists(const std::string& name) override { return FileExist(name, {}); }
  Opt<std::string> open(const std::string& name) override { return FileOpen(name, {}); }
};

}  // namespace Kiv::Ai
