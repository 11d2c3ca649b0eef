#pragma once
#include "core/AccountModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Lets go of what characters were built from whenever the scene changes, and at a logout of all that was
/// only kept in case that it is wanted again.
class ResController : public MVCController, public IStaysAtLogout {
 protected:
  void OnRegister() override;
};

}  // namespace Kiv::Controllers
