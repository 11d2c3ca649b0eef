/*
 * Declares an agent that behaviour trees steer: its fields are what they read and write, its
 * methods what they call, and changes counts the notices of a new tree.
 */
#pragma once
#include "engine/core.h"
#include "engine/script/tree.h"

namespace Game {

enum class Stance { Open, Guarded, Wild };

/// Acts by a behaviour tree.
class Fighter : public engine::Object, public engine::TreeAgent {
 public:
  int health = 10;
  int64_t big = 1;
  int chosen = 0;
  Stance stance = Stance::Guarded;
  engine::List<int> moves{1, 2, 3};
  engine::Ref<Fighter> rival;
  int changes = 0;

  bool Strike(int strength);
  void Rest();
  void Break();
  void Take(Stance stance);
  // As a double, 0.3f is slightly more than 0.3.
  float Share() const { return 0.3f; }
  int Best(engine::List<int> first, const engine::List<int>& second) const;

 protected:
  void onTreeChanged() override { ++changes; }
};

}  // namespace Game
