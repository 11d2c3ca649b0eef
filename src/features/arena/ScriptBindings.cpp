/*
 * Registers the four script-driven arena layouts with the engine, each under its base class.
 */
#include "features/arena/ScriptBindings.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(UI::View::UIArenaTeamPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIArenaSearchPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIRankPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIRankItem, (LumoSDK::UI::IUIScrollItem), ())
