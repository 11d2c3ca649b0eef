#pragma once
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scenes {

/// Where heroes are made.
class SceneCreate : public MVCScene {};

}  // namespace Kiv::Scenes
