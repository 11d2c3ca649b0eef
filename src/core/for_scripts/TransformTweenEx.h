#pragma once
#include "engine/anim.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// Moves a node at a speed instead of for a time.
struct TransformTweenEx {
  static Tween MoveTo(const Ref<Node>& node, Vec3 target, float speed, Ease ease = Ease::OutQuad) {
    return moveTo(node, target, ratio(glm::distance(node->position(), target), speed)).ease(ease);
  }
  /// With `lookTo` it also turns to face the target.
  static Tween MoveTo(const Ref<Node>& node, Vec3 target, float speed, bool lookTo, float lookDuration) {
    return MoveTo(node, target, speed, Ease::OutQuad, lookTo, lookDuration);
  }
  static Tween MoveTo(
      const Ref<Node>& node, Vec3 target, float speed, Ease ease, bool lookTo, float lookDuration) {
    Vec3 way = target - node->position();
    if (lookTo && way != Vec3(0)) rotateTo(node, eulerAngles(lookRotation(way)), lookDuration);
    return MoveTo(node, target, speed, ease);
  }
};

}  // namespace Kiv::Game
