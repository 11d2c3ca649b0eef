#pragma once

/// The preferences by which the server knows a device and its player. Whoever has their values can log in.
namespace Kiv::Game::StoredIds {

inline constexpr const char* account = "wex.guest.account.id";
inline constexpr const char* device = "wex.deviceId";  ///< in place of the device's own, for developers

}  // namespace Kiv::Game::StoredIds
