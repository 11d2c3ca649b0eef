#pragma once

namespace Kiv::Controllers {

/// Implemented by controllers that care when the application leaves the screen, returns or ends.
class IAppEvent {
 public:
  virtual ~IAppEvent() = default;
  virtual void OnAppGoBackGround() = 0;
  virtual void OnAppGoForeground() = 0;
  virtual void OnAppQuit() = 0;
};

}  // namespace Kiv::Controllers
