/*
 * Registers the arena scene with the engine as a kind of MVCScene.
 */
#include "features/arena/shared/SceneArena.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Scene::View::SceneArena, (LumoSDK::Mvc::MVCScene), ())
