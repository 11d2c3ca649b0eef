/*
 * Moves nodes along curves from where they stand to an end position. AddMovement works out the
 * direction and length of the way once; Tick advances the movements, drops the finished ones and
 * then calls their onComplete. The duration of curveZ decides how long a movement lasts.
 */
#include "battle/actors/TimelineMovementManager.h"

namespace Kiv::Battle3 {

void TimelineMovementManager::OnRegister() {
  start(
      [this]() -> Task<> {
        for (;;) {
          co_await nextFrame();
          Tick(clock().delta);
        }
      },
      EndWith{this});
}

void TimelineMovementManager::AddMovement(
    const Ref<Node>& go, const Ref<TimelineMovement>& move, Vec3 endPos,
    Action<const Ref<Node>&> onComplete) {
  // The movement replaced here ends without its onComplete.
  std::erase_if(movements, [&](const Movement& other) { return other.go == Weak<Node>(go); });
  Movement made{.go = go, .moveParam = move, .onComplete = std::move(onComplete), .startPos = go->position()};
  Vec3 way = endPos - made.startPos;
  // For a way of 10 and a deltaEnd of -1 the distance is 9, and the object stops 1 short of the
  // given position.
  made.distance = glm::length(way) + move->deltaEnd;
  // A way of almost no length cannot be normalized, so forward falls back to +Z.
  Vec3 forward = glm::length(way) < 1e-4f ? Vec3(0, 0, 1) : normalized(way);
  made.endPos = made.startPos + forward * made.distance;
  made.direction = lookRotation(forward);
  go->setRotation(made.direction * euler(move->rotation));
  movements.push_back(std::move(made));
}

void TimelineMovementManager::Tick(float seconds) {
  std::vector<Movement> done;
  for (Movement& movement : movements)
    if (movement.go) movement.UpdateTransform(seconds);
  std::erase_if(movements, [&](Movement& movement) {
    // An object that is gone takes its movement along, without onComplete.
    if (!movement.go) return true;
    if (movement.isMoving()) return false;
    done.push_back(movement);
    return true;
  });
  // Called only after the list is cleaned up, since AddMovement changes that list and would upset
  // a loop over it.
  for (Movement& movement : done)  // which may begin others
    guard(this, "the end of a movement", [&] { movement.onComplete(movement.go); });
}

/// Aside and up in world units, ahead as a share of the way.
Vec3 TimelineMovementManager::Movement::at(float time) const {
  // With a distance of 8, a curveZ of 0.5 means 4 units ahead, while a curveX of 0.5 means half a
  // unit aside however long the way is.
  return startPos + direction * Vec3(moveParam->curveX.at(time), moveParam->curveY.at(time),
                                     moveParam->curveZ.at(time) * distance);
}

void TimelineMovementManager::Movement::UpdateTransform(float seconds) {
  constexpr float lookBack = 0.05f;
  time += seconds;
  // The last step lands exactly on endPos, even if the curves end elsewhere.
  go->setPosition(isMoving() ? at(time) : endPos);
  // Looks along the last 0.05 seconds of the way. If the object hardly moved in that time, it
  // keeps its rotation, as there is no direction to take.
  if (isMoving() && moveParam->keepTangent)
    if (Vec3 way = at(time) - at(time - lookBack); glm::length(way) > 1e-5f)
      go->setRotation(lookRotation(way));
}

}  // namespace Kiv::Battle3
