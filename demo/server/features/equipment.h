#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Takes a piece from the account. Those that a hero wears or that are locked stay. What went into enhancing
/// it and its jewels go back into the bag; the answer lists them, as replies do.
json::array giveAway(Call& call, json::object& piece);

/// The hero takes up a weapon that fits his hands: this one, if it still lies in the bag, else the strongest
/// that lies there, else a new one.
void takeWeapon(Call& call, json::object& hero, std::string_view wanted);

/// Whether pieces of this row are worn over the equipment, for the looks alone.
constexpr bool isOutfit(int64_t row) { return row / 1000 == 7; }

/// A plain piece that nobody owns yet.
json::object newPiece(World& world, int64_t row);
/// The caller's piece; refuses when he has none with this id.
json::object& pieceOf(Call& call, std::string_view id);
/// Lets the client know that it has changed.
void tellPiece(Call& call, const json::object& piece);
/// Takes what the recipe of a request ("id", "order", "num") costs and answers its row, or refuses.
const json::object& payForRecipe(Call& call);

}  // namespace demo
