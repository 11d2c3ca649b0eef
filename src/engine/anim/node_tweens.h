#pragma once
#include "engine/anim/tween.h"
#include "engine/scene/node.h"

namespace engine {

enum class Axis { X, Y, Z };
enum class Turn {
  Short,  // to the rotation, the short way round
  Full,   // through the angles as given, so that 720 turns twice
};

Tween moveTo(const Ref<Node>& node, Vec3 position, float seconds, Place place = Place::World);
/// Leaves the other two axes to whoever moves them.
Tween moveTo(const Ref<Node>& node, Axis axis, float position, float seconds, Place place = Place::World);
Tween rotateTo(
    const Ref<Node>& node, Vec3 degrees, float seconds, Turn turn = Turn::Short, Place place = Place::World);
Tween scaleTo(const Ref<Node>& node, Vec3 scale, float seconds);
inline Tween scaleTo(const Ref<Node>& node, float scale, float seconds) {
  return scaleTo(node, Vec3(scale), seconds);
}

struct PathOptions {
  /// With curves every waypoint is followed by the two control points of the way to it.
  bool curved = false;
  Place place = Place::World;
  /// Told the direction of motion, of length 1, after each step that moved.
  Action<const Vec3&> onDirection;
};
/// From where the node stands through all waypoints at an even pace.
Tween moveAlong(const Ref<Node>& node, const List<Vec3>& waypoints, float seconds, PathOptions options = {});

struct ShakeOptions {
  Vec3 strength{1, 1, 1};
  int vibrato = 10;       // swings a second
  float randomness = 90;  // how far, in degrees, a swing may miss the way back
  bool snapping = false;  // to whole positions
  bool fadeOut = true;
};
/// Shakes the local position and ends where it began.
Tween shake(const Ref<Node>& node, float seconds, ShakeOptions options = {});

}  // namespace engine
