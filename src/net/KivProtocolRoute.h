#pragma once
#include "framework/Prelude.h"

namespace Kiv::Networking::Impl {

/// Knows the path of each request on the game server.
class KivProtocolRoute : public Object {
 public:
  KivProtocolRoute();
  std::string GetPath(int protocol) const { return urlMap_.orElse(protocol, defaultUrl_); }

 private:
  std::string defaultUrl_ = "api";
  Map<int, std::string> urlMap_;
};

}  // namespace Kiv::Networking::Impl
