#pragma once
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scene::View {

/// The climbing tower.
class ScenePagoda : public MVCScene {};

}  // namespace Kiv::Scene::View
