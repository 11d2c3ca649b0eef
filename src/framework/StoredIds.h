#pragma once
#include <string>
#include <string_view>

/// The preferences by which the server knows a device and its player. Whoever has their values can log in.
namespace Kiv::Game::StoredIds {

inline constexpr const char* account = "wex.guest.account.id";
inline constexpr const char* device = "wex.deviceId";  ///< in place of the device's own, for developers

/// The player whom this device remembers; empty when there is none.
std::string Player();
/// Every request names the player in a header. An id that cannot stand there would stop them all.
bool IsPlayer(std::string_view id);

}  // namespace Kiv::Game::StoredIds
