/*
 * Holds the shots that the scene's content sets, and glides the cameras between them. A delay
 * after the start leads to the middle shot; later glides are asked for from outside.
 */
#include "battle/actors/CameraConfig.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::CameraConfig, (engine::Component),
             (far, middle, near, timeFar2Middle, timeFar2MiddleDelay, timeMiddle2Near, timeNear2Middle,
              easeFar2Middle, easeMiddle2Near, easeNearMiddle, camera, cameraFx))

namespace Kiv::Battle3 {

void CameraConfig::onStart() {
  timer(this, timeFar2MiddleDelay, {this, [this] { glide(middle, timeFar2Middle, easeFar2Middle); }},
        {.clock = TimeKind::Real});
}

void CameraConfig::glide(const Ref<VirtualCamera>& shot, float seconds, Ease ease) {
  if (!shot) return;
  for (const Ref<Camera>& each : {camera, cameraFx}) {
    if (!each) continue;
    Ref<Node> place = &each->node();
    // A glide still under way would pull against the new one. Place and field of view are tweened
    // on different objects, so both are stopped.
    tweensOf(place).kill();
    tweensOf(each).kill();
    moveTo(place, shot->node().position(), seconds).ease(ease);
    rotateTo(place, shot->node().euler(), seconds).ease(ease);
    tween(each, &Camera::fieldOfView, shot->fieldOfView, seconds).ease(ease);
  }
}

}  // namespace Kiv::Battle3
