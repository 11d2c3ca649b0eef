#pragma once
// Finds and loads content by address.
#include "engine/assets/asset.h"
#include "engine/assets/catalogue.h"
