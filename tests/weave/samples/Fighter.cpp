/*
 * Lists the fighter's fields and stances for the engine by name and defines the simple actions
 * that trees call, which answer, throw or change the stance.
 */
#include "weave/samples/Fighter.h"
#include "engine/core/class_tables.h"

// The field changes is not in this list.
ENGINE_CLASS(Game::Fighter, (engine::Object), (health, big, chosen, stance, moves, rival))
ENGINE_ENUM(Game::Stance, (Open, Guarded, Wild))

namespace Game {

bool Fighter::Strike(int strength) { return strength > 0; }
void Fighter::Rest() {}
void Fighter::Break() { throw engine::Failure("broken"); }
void Fighter::Take(Stance stance) { this->stance = stance; }

// Adds up both lists, so two empty ones give 0.
int Fighter::Best(engine::List<int> first, const engine::List<int>& second) const {
  int sum = 0;
  for (int move : first) sum += move;
  for (int move : second) sum += move;
  return sum;
}

}  // namespace Game
