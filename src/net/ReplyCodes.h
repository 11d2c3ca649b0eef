#pragma once

namespace Kiv::Game::ProtocolErrorCode {

/// The codes that end a login.
enum Code { TOKEN_EXPIRED = 1120, ERROR_ACCOUNT_NOLOGIN = 10003, SERVEER_MAINTAIN = 80000 };

}  // namespace Kiv::Game::ProtocolErrorCode

namespace Kiv::Networking {

/// From here on a code is not the game's own: something on the way to it has answered.
constexpr int firstNetworkCode = 90000;

/// The refusal of a login.
constexpr int unknownPlayer = 101;

constexpr bool EndsSession(int code) {
  using namespace Game::ProtocolErrorCode;
  return code == TOKEN_EXPIRED || code == ERROR_ACCOUNT_NOLOGIN || code == SERVEER_MAINTAIN;
}

/// Whether the game has heard the request and says no to it.
constexpr bool IsRefusal(int code) { return code != 0 && code < firstNetworkCode && !EndsSession(code); }

}  // namespace Kiv::Networking
