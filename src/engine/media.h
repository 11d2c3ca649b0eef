#pragma once
// Sound and video.
#include "engine/media/sound.h"
#include "engine/media/video.h"
