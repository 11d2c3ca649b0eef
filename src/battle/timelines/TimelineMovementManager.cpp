#include "battle/timelines/TimelineMovementManager.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::TimelineMovementManager, (engine::Component), ())

namespace Kiv::Battle3 {

void TimelineMovementManager::AddMovement(
    const Ref<Node>& go, const Ref<TimelineMovement>& move, Vec3 endPos,
    Action<const Ref<Node>&> onComplete) {
  auto movement = make<Movement>();
  movement->go = go;
  movement->moveParam = move;
  movement->onComplete = std::move(onComplete);
  movement->startPos = go->position();
  movement->endPos = endPos;
  movement->Start();
  movements.removeWhere([&](auto& other) { return other->go == movement->go; });
  movements.add(movement);
}

void TimelineMovementManager::Tick(float deltaTime) {
  movements.removeWhere([](auto& movement) { return !movement->go; });
  for (const Ref<Movement>& movement : movements) movement->UpdateTransform(deltaTime);

  auto hasArrived = [](const Ref<Movement>& movement) { return !movement->isMoving(); };
  auto arrived = movements.where(hasArrived);
  movements.removeWhere(hasArrived);
  for (const Ref<Movement>& movement : arrived)  // which may begin others
    guard(this, "the end of a movement", [&] { movement->onComplete(movement->go); });
}

// One of them

void TimelineMovementManager::Movement::Start() {
  time = 0;
  duration = moveParam->curveZ.duration();
  distance = glm::length(endPos - startPos);
  if (distance < 1e-4f) endPos = startPos + Vec3(0, 0, 1);
  matrix = GetMovementMatrix();
  distance += moveParam->deltaEnd;
  endPos = startPos + normalized(endPos - startPos) * distance;
  go->setPosition(startPos);
  go->setRotation(glm::quat_cast(matrix) * euler(moveParam->rotation));
}

glm::mat4 TimelineMovementManager::Movement::GetMovementMatrix() const {
  glm::mat4 way = glm::mat4_cast(lookRotation(endPos - startPos));
  way[3] = Vec4(startPos, 1);
  return way;
}

void TimelineMovementManager::Movement::UpdateTransform(float deltaTime) {
  time += deltaTime;
  if (!isMoving()) return go->setPosition(endPos);
  go->setPosition(at(time));
  if (!moveParam->keepTangent) return;
  if (Vec3 way = at(time) - at(time - DELTA_TIME); glm::length(way) > 1e-5f)
    go->setRotation(lookRotation(way));
}

/// Aside and up in world units, ahead as a share of the way.
Vec3 TimelineMovementManager::Movement::at(float moment) const {
  const TimelineMovement& way = *moveParam;
  return matrix * Vec4(way.curveX.at(moment), way.curveY.at(moment), way.curveZ.at(moment) * distance, 1);
}

}  // namespace Kiv::Battle3
