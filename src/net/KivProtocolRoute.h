#pragma once
#include "framework/Prelude.h"

namespace Kiv::Networking::Impl {

/// Knows the path of each request on the game server, and for which ones the player does not wait.
class KivProtocolRoute : public Object {
 public:
  KivProtocolRoute();
  std::string GetPath(int protocol) const { return urlMap_.orElse(protocol, defaultUrl_); }
  static List<int> Polls();

 private:
  std::string defaultUrl_ = "api";
  Map<int, std::string> urlMap_;
};

}  // namespace Kiv::Networking::Impl
