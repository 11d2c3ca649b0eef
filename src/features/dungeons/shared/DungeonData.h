#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// A dungeon as a place where something drops.
struct DungeonData : Object {
  int id = 0, energyPay = 0;
  std::string name;
  int hard = 0, resultId = 0;

  DungeonData() = default;
  DungeonData(int id, int energyPay, std::string name, int hard, int resultId)
      : id(id), energyPay(energyPay), name(std::move(name)), hard(hard), resultId(resultId) {}
};

}  // namespace Kiv::UI
