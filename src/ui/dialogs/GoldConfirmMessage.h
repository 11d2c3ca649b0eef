#pragma once
#include "core/GameEnums.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// What a dialog about a price asks (SHOW_GOLD_CONFIRM_DIALOG).
struct GoldConfirmMessage : Object {
  ShowDialogMoudle moudle{};  ///< who asks: the player can switch the question off for each
  std::string msg;
  int currency = 0;  ///< a Currency
  int money = 0;
  Action<> callback;  ///< pays; at once when the player wants no question
};

}  // namespace Kiv::Controllers
