#pragma once
// Starts a game on the engine: project file, device, window, frames.
#include "engine/app/device.h"
#include "engine/app/run.h"
#include "engine/app/settings.h"
