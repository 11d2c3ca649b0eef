/*
 * Moves nodes along curves until their time is up. AddMovement takes a Movement from the pool,
 * places the node at the start and replaces any movement the node already had. Tick drops
 * movements whose node is gone, advances the rest and reports the arrived ones.
 */
#include "battle/timelines/TimelineMovementManager.h"

#include "engine/core/class_tables.h"
#include "framework/ObjectPool.h"

ENGINE_CLASS(Kiv::Battle3::TimelineMovementManager, (engine::Component), ())

namespace Kiv::Battle3 {
namespace {

constexpr int mostIdle = 20;

void giveBack(const Ref<TimelineMovementManager::Movement>& movement) {
  ObjectPool::Instance()->ReturnObject(movement);
}

}  // namespace

void TimelineMovementManager::onCreate() {
  instance_ = this;
  ObjectPool::Instance()->CreateObjectPool<Movement>(mostIdle);
}

void TimelineMovementManager::onDestroy() { ObjectPool::Instance()->DeleteObjectPool(typeid(Movement)); }

void TimelineMovementManager::AddMovement(
    const Ref<Node>& go, const Ref<TimelineMovement>& move, Vec3 endPos,
    Action<const Ref<Node>&> onComplete) {
  auto movement = ObjectPool::Instance()->GetObjectInstance<Movement>();
  movement->go = go;
  movement->moveParam = move;
  movement->onComplete = std::move(onComplete);
  movement->startPos = go->position();
  movement->endPos = endPos;
  movement->Start();
  // The new movement is not in the list yet, so only older ones match. Their onComplete is not
  // called.
  for (const auto& other : take([&](auto& other) { return other->go == movement->go; })) giveBack(other);
  movements.add(movement);
}

void TimelineMovementManager::Tick(float deltaTime) {
  // Must come first, as UpdateTransform uses the node without asking whether it still exists.
  for (const Ref<Movement>& gone : take([](auto& movement) { return !movement->go; })) giveBack(gone);
  for (const Ref<Movement>& movement : movements) movement->UpdateTransform(deltaTime);
  // Arrived movements leave the list before their callbacks run, so a callback can call
  // AddMovement, even for the same node.
  for (const Ref<Movement>& arrived : take([](auto& movement) { return !movement->isMoving(); })) {
    guard(this, "the end of a movement", [&] { arrived->onComplete(arrived->go); });  // may begin others
    giveBack(arrived);
  }
}

template <class Test>
List<Ref<TimelineMovementManager::Movement>> TimelineMovementManager::take(Test test) {
  // The test runs twice over the list and must answer the same both times.
  auto taken = movements.where(test);
  if (!taken.empty()) movements.removeWhere(test);
  return taken;
}

// One of them

void TimelineMovementManager::Movement::Start() {
  time = 0;
  duration = moveParam->curveZ.duration();
  distance = glm::length(endPos - startPos);
  // Start and end at one place give no direction, so the way is made to lead along z.
  if (distance < 1e-4f) endPos = startPos + Vec3(0, 0, 1);
  // Built before deltaEnd counts: a distance of 0.5 with deltaEnd -1 puts the end behind the
  // start, yet the way still faces forward.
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
  // Ends exactly on endPos, whatever the curves give there.
  if (!isMoving()) return go->setPosition(endPos);
  go->setPosition(at(time));
  if (!moveParam->keepTangent) return;
  // Where the node hardly moved there is no usable direction, and it keeps its rotation.
  if (Vec3 way = at(time) - at(time - DELTA_TIME); glm::length(way) > 1e-5f)
    go->setRotation(lookRotation(way));
}

/// Aside and up in world units, ahead as a share of the way.
Vec3 TimelineMovementManager::Movement::at(float moment) const {
  const TimelineMovement& way = *moveParam;
  // With a distance of 9, a z value of 0.5 lies 4.5 ahead of the start.
  return matrix * Vec4(way.curveX.at(moment), way.curveY.at(moment), way.curveZ.at(moment) * distance, 1);
}

}  // namespace Kiv::Battle3
