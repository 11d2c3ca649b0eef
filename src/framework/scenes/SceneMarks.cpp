/*
 * Enters the marks left by scene exporters in the engine's class tables; SceneLoader is listed
 * with no fields at all.
 */
#include "framework/scenes/SceneMarks.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(EXPORT_BUILD_TYPE,
            (NONE, CASTLE, GUILD, COMBINE, IRON, STONE, WOOD, GOLDMINE, ROTISSERIE, JEWEL, ALTAR, BLACKMARKET,
             QUEST, ARENA, RUINS, ACHIEVEMENT, FRIEND, BAG, MAIL, BLACKSMITH, ASTROLOGY))
ENGINE_CLASS(SceneIndexer, (engine::Component), (type, index, open, level))
ENGINE_CLASS(LumoSDK::Kits::SceneLoader, (), ())
