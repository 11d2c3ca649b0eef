#pragma once
#include "engine/script/tree.h"
#include "framework/Prelude.h"

namespace Kiv::Ai {

/// Behaviour trees come with the scene, so that none has to be loaded during a battle.
class AiFileManager : public TreeFiles {
 public:
  bool exists(const std::string& name) override { return bool(open(name)); }
  Opt<std::string> open(const std::string& name) override;
};

}  // namespace Kiv::Ai
