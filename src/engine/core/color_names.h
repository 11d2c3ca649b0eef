#pragma once
#include <string>

#include "engine/core/containers.h"
#include "engine/core/numbers.h"

namespace engine {

/// Gives a colour of the game a name. Whatever reads colours knows it from then on: layouts, tags in texts,
/// scripts.
void nameColor(std::string name, const Color& color);

/// Texts that ask for one colour get the other: pure red from code, a table or a script stays readable on the
/// grounds of this game. On a bright button, where the rest of the text is dark, it may be a third.
void replaceInk(const Color& asked, const Color& shown, const Opt<Color>& onBright = {});
Color inkOf(const Color& asked, bool isOnBright = false);

}  // namespace engine
