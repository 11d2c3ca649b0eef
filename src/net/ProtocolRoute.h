#pragma once
#include <string_view>

namespace Kiv::Networking::Impl {

/// The path of a request on the game server.
std::string_view ProtocolPath(int protocol);

}  // namespace Kiv::Networking::Impl
