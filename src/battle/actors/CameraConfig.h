#pragma once
#include "engine/anim.h"
#include "engine/render.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// The shots of a battle field, and the ways between them. The scene's content sets them.
class CameraConfig : public Component {
 public:
  Ref<VirtualCamera> far, middle, near;  // the battle opens with the first one
  float timeFar2Middle = 0.3f, timeFar2MiddleDelay = 0.6f;
  float timeMiddle2Near = 0.3f, timeNear2Middle = 0.2f;
  Ease easeFar2Middle = Ease::InOutSine, easeMiddle2Near = Ease::OutSine, easeNearMiddle = Ease::OutSine;
  Ref<Camera> camera, cameraFx;  // the second one follows the first, if there is one

  void Middle2Near() { glide(near, timeMiddle2Near, easeMiddle2Near); }
  void Near2Middle() { glide(middle, timeNear2Middle, easeNearMiddle); }

 protected:
  void onStart() override;

 private:
  void glide(const Ref<VirtualCamera>& shot, float seconds, Ease ease);
};

}  // namespace Kiv::Battle3
