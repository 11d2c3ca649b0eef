// What a finger can reach on the screen as it is now.
#pragma once
#include "engine/input.h"
#include "engine/ui.h"

/// A point where a touch goes to this widget or collider, or to what it is a part of. None while it is
/// hidden, covered or off the screen, and while input is closed. Unless `thoroughly`, only its middle is
/// tried.
engine::Opt<engine::Vec2> placeToTouch(const engine::Node& node, bool thoroughly = true);
engine::Opt<engine::Vec2> middleOf(const engine::Node& node);
/// Moves the lists that a widget lies in, so that it shows.
void scrollTo(const engine::Node& node);
/// Why there is no place to touch, for people.
std::string whatHinders(const engine::Node& node);
