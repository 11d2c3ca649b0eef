#pragma once
#include "framework/scenes/MVCSceneDependProvider.h"
#include "net/records/Account.h"

namespace Kiv::Scenes {

/// For the scenes in which the player's heroes can be seen.
class HeroesDependProvider : public MVCSceneDependProvider {
 public:
  using MVCSceneDependProvider::MVCSceneDependProvider;
  void AddAllHeroAsset();

 protected:
  /// None outside of a login.
  static Ref<DAOGameAccount> account();
};

}  // namespace Kiv::Scenes
