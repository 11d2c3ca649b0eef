#pragma once
// Fingers, mouse and keys, as state and as events on nodes.
#include "engine/input/gate.h"
#include "engine/input/hits.h"
#include "engine/input/pointer.h"
#include "engine/input/state.h"
