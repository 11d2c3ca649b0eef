#include "features/wishing/ScriptBindings.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(UI::View::UICommonWishingItemBox, (engine::View), ())
ENGINE_CLASS(UI::View::UIEquipExtractRewardPanel, (engine::View), ())
