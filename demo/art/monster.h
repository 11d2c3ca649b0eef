// Monsters of the demo world: round, a little cheeky, never frightening.
#pragma once
#include "model.h"

namespace art {

enum class Creature { Furball, Imp, Ember, Ripple, Bramble };

struct MonsterLook {
  Creature creature = Creature::Furball;
  vec3 skin, belly, horn;
  bool crowned = false;
  bool isFriend = false;  ///< raised brows, no fangs, and a scarf that no enemy wears
};

/// The friend who shows new players round.
MonsterLook pipLook();

/// All of them stand on the same bones and fight with their whole body.
Model monster(std::string name, const MonsterLook& look);

}  // namespace art
