#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Lets its node swell and shrink as long as it is enabled: here is something to take.
class Pulse : public Component {
 public:
  float scale = 1.1f;
  float seconds = 0.5f;  ///< for one way

 protected:
  void onFrame() override;
  void onDisable() override;

 private:
  float time_ = 0;
};

}  // namespace Kiv::UI
