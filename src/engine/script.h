#pragma once
// Lets content run logic: replacing and calling methods of the game, Lua, behaviour trees.
#include "engine/script/lua.h"
#include "engine/script/methods.h"
#include "engine/script/patch.h"
#include "engine/script/tree.h"
