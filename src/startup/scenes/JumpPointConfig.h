#pragma once
#include "config/Missions.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// The jump points of the tables, and the scenes that they may lead to.
class JumpPointConfig : public Object {
 public:
  void Initlize();
  Ref<ConfigJumpPoint> GetJumpPoint(int id) const;
  /// Null for the login and battles too: those need more than a jump point can bring.
  const ClassInfo* GetSceneType(const std::string& sceneName) const {
    return sceneNameMap.orElse(sceneName, nullptr);
  }

 private:
  Map<std::string, const ClassInfo*> sceneNameMap;
};

}  // namespace Kiv::Controllers
