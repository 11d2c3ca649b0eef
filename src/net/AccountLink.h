#pragma once
#include "framework/Prelude.h"

namespace Kiv::Networking {

/// What the network asks and tells the account. The account model, which a higher room keeps, registers here.
struct AccountLink {
  std::function<bool()> hasLogin = [] { return false; };
  std::function<bool()> hasHeroes = [] { return false; };
  Signal<int64_t, int64_t> onlineTimes;  ///< milliseconds in all, and today, as the server counts them

  static AccountLink& Instance();
};

}  // namespace Kiv::Networking
