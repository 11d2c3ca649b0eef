#pragma once
#include "framework/Prelude.h"
#include "net/HttpMessages.h"

namespace Kiv::Networking::Impl {

/// Knows the path of each request on the game server, and what its failure does to the player.
class KivProtocolRoute : public Object {
 public:
  KivProtocolRoute();
  std::string GetPath(int protocol) const { return urlMap_.orElse(protocol, defaultUrl_); }
  static RequestKind KindOf(int protocol);
  static List<int> Polls();

 private:
  std::string defaultUrl_ = "api";
  Map<int, std::string> urlMap_;
};

}  // namespace Kiv::Networking::Impl
