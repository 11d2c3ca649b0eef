/*
 * Lists the scene marks and the layouts of older tools for the engine's class tables, so names and
 * members here have to match the header; whoever adds a member there must decide whether it
 * belongs here too.
 */
#include "framework/for_scripts/SceneMarks.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(EXPORT_BUILD_TYPE,
            (NONE, CASTLE, GUILD, COMBINE, IRON, STONE, WOOD, GOLDMINE, ROTISSERIE, JEWEL, ALTAR, BLACKMARKET,
             QUEST, ARENA, RUINS, ACHIEVEMENT, FRIEND, BAG, MAIL, BLACKSMITH, ASTROLOGY))
ENGINE_CLASS(SceneIndexer, (engine::Component), (type, index, open, level))
ENGINE_CLASS(LumoSDK::Kits::SceneLoader, (), ())
ENGINE_CLASS(LumoSDK::Domain::Vector, (), (x, y, z))
ENGINE_CLASS(LumoSDK::Domain::SceneNode, (), (position, rotation, scale, instanceName, templateName, bundle))
ENGINE_CLASS(LumoSDK::Domain::SceneInfo, (),
             (sceneName, nodes, split, width, height, rows, columns, spawnPoint, modelName, bundles))
