// The seven islands of the map, and of the battles that are fought on them.
#pragma once
#include "model.h"

namespace art {

enum Prop { Oak, Pine, Rock, Cactus, Bones, Ruins, Mine, Harbour, Sawmill, Altar };
Model modelOf(Prop prop);

struct Island {
  uint32_t ground, shore, sky, hills, path;
  float sight;   // how far one sees through its air
  vec3 foliage;  // what the green of plants is multiplied by
  std::vector<Prop> plants;
  Prop landmark;
  std::vector<vec2> stages;  // from the map's middle, in units of the canvas
  vec2 hidden{0};

  vec3 colored(vec3 color) const;  // as things of this color look here
};

const std::vector<Island>& islands();

}  // namespace art
