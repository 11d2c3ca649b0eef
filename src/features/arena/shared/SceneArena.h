#pragma once
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scene::View {

/// Where players measure their teams against each other.
class SceneArena : public MVCScene {};

}  // namespace Kiv::Scene::View
