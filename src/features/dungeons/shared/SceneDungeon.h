#pragma once
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scene::View {

/// The weekday dungeons.
class SceneDungeon : public MVCScene {};

}  // namespace Kiv::Scene::View
