#pragma once
#include <string>

namespace Kiv::Models {

/// Knows what the messaging service calls this device, which the server learns with every login.
class IPushTokenSource {
 public:
  virtual ~IPushTokenSource() = default;
  /// Empty until the service has told it.
  virtual std::string PushToken() const = 0;
};

}  // namespace Kiv::Models
