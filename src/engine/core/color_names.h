#pragma once
#include <string>

#include "engine/core/numbers.h"

namespace engine {

/// Gives a colour of the game a name. Whatever reads colours knows it from then on: layouts, tags in texts,
/// scripts.
void nameColor(std::string name, const Color& color);

}  // namespace engine
