#pragma once
#include "engine/core/numbers.h"

namespace engine {

/// Whether a node keeps its numbers or its place when it changes its parent.
enum class Place { Local, World };

/// Where a node stands in its parent's space, and through the parents in the world.
struct Placement {
  Vec3 position;
  Quat rotation{1, 0, 0, 0};
  Vec3 scale{1, 1, 1};

  Mat4 matrix() const;
  static Placement from(const Mat4& matrix);
};

}  // namespace engine
