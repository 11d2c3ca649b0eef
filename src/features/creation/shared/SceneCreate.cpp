/*
 * Enters SceneCreate in the engine's class tables, with MVCScene as its base.
 */
#include "features/creation/shared/SceneCreate.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Scenes::SceneCreate, (LumoSDK::Mvc::MVCScene), ())
