#pragma once
#include <string>

#include "engine/core/numbers.h"

namespace engine {

/// Gives a colour of the game a name. Whatever reads colours knows it from then on: layouts, tags in texts,
/// scripts.
void nameColor(std::string name, const Color& color);

/// Texts that ask for one colour get the other: pure red from code, a table or a script stays readable on the
/// grounds of this game.
void replaceInk(const Color& asked, const Color& shown);
Color inkOf(const Color& asked);

}  // namespace engine
