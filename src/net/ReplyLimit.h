#pragma once
#include <cstddef>

namespace Kiv::Networking {

/// Bytes of a reply, unpacked. No server of this game has so much to say, and JSON takes up to thirty times
/// the room once it is read.
inline constexpr size_t mostReplyBytes = 8 << 20;

}  // namespace Kiv::Networking
