#pragma once
// Settings of the project file and the device that the client runs on.
#include "engine/app/device.h"
#include "engine/app/settings.h"
