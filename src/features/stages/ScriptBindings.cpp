/*
 * Registers the view classes of the stages feature with the engine's class tables, one macro line
 * per class naming its base.
 */
#include "features/stages/ScriptBindings.h"

#include "engine/core/class_tables.h"

// The base must match how a view is used: the two item classes register as scroll items, the rest
// as plain views.
ENGINE_CLASS(UI::View::UIAreaBar, (engine::View), ())
ENGINE_CLASS(UI::View::UIQuestBattleStarPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIStageItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIStageRewardItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIStagePanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIStageRewardPopup, (engine::View), ())
ENGINE_CLASS(UI::View::UIStageUpPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIStageDownPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIHideLevelIslandEnter, (engine::View), ())
