#pragma once
#include "framework/mvc/MVCComponents.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Loads the sounds that anybody asks for and has them played.
class SoundController : public MVCController {
 public:
  void OnPlaySound(NotifyArg& arg);

 protected:
  void OnRegister() override;
};

}  // namespace Kiv::Controllers
