#pragma once
#include "framework/GameSetting.h"

namespace Kiv::Networking {

/// The everyday life of a line: shown to whoever has asked for the network log, and to nobody else.
inline void logNetwork(std::string_view text) {
  using engine::LogLevel;
  engine::log(Game::GameSettingInstance::PrintNetworkLog() ? LogLevel::Info : LogLevel::Debug, text);
}

}  // namespace Kiv::Networking
