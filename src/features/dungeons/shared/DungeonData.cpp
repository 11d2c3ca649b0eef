/*
 * Lists the fields of DungeonData for the engine's class tables.
 */
#include "features/dungeons/shared/DungeonData.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::DungeonData, (), (id, energyPay, name, hard, resultId))
