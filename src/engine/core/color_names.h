#pragma once
#include <string>

#include "engine/core/containers.h"
#include "engine/core/numbers.h"

namespace engine {

/// Gives a colour of the game a name. Whatever reads colours knows it from then on: layouts, tags in texts,
/// scripts.
void nameColor(std::string name, const Color& color);

/// Tags in texts that ask for one colour get the other: pure red from a table or a script stays readable on
/// the grounds of this game.
void replaceInk(const Color& asked, const Color& shown);
/// The colour that a tag in a text means.
Opt<Color> parseInk(std::string_view text);

}  // namespace engine
