/*
 * Registers with the engine a graphic whose fill adds no geometry.
 */
#include "ui/widgets/UIRaycasterNoDraw.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::UI::UIRaycasterNoDraw, (engine::Graphic), ())
