/*
 * Enters the handle's progress and done flag in the class tables.
 */
#include "framework/for_scripts/AsyncHandle.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Mvc::AsyncHandle, (engine::Object), (Progress, IsDone))
