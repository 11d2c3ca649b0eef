#pragma once
#include "core/GameEnums.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// The battle that the player has begun, so that it can go on when the client was interrupted.
struct BattleRequestRecord {
  static constexpr int VERSION = 1;

  BattleType battleType{};
  int configId = 0;  // by type: a stage, dungeon, hidden stage, floor or hunt
  int64_t battleId = 0, roomId = 0;
  bool isRecovery = false;  // read from the device

  void Record(BattleType type, int config, int64_t battle, int64_t room);
  void Clear() { *this = {}; }

  std::string text() const;
  /// False when the text holds no record. One that was damaged also clears this one.
  bool Read(const std::string& text);
};

}  // namespace Kiv::Battle3
