/*
 * At start and on each frame, places the background and the model anew from the camera's current
 * state.
 */
#include "ui/for_scripts/ShowCaseAligner.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(ShowCaseAligner, (engine::Component),
             (camera, background, actorCase, projectionPoint, actorCaseDistance, actorScale))

void ShowCaseAligner::ReAlign() {
  using namespace engine;
  if (!camera) return;
  const Node& eye = camera->node();
  if (background && background->sprite) {
    float height = background->sprite->size().y / background->sprite->pixelsPerUnit;
    // Half the height over the tangent of half the view angle: 10 units at 90 degrees give 5 / 1 =
    // 5.
    float distance = height / 2 / std::tan(glm::radians(camera->fieldOfView / 2));
    background->node().setLocalPosition({0, 0, distance});
  }
  if (!actorCase || !projectionPoint) return;
  Vec3 from = eye.position(), place = from + (projectionPoint->position() - from) * actorCaseDistance;
  actorCase->setPosition(place);
  actorCase->setLocalScale(Vec3(actorScale));
  // The target is at the model's own height, so it turns without tilting.
  actorCase->lookAt({from.x, place.y, from.z});
}
