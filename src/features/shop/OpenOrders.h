#pragma once
#include "net/HttpMessages.h"

namespace Kiv::Models {

/// The orders of this account whose fulfilment was asked for and not answered: nobody knows whether the
/// player has paid. The device remembers them, so they outlive a lost line, a logout and the game itself;
/// while it has no room for them, they are saved again.
struct OpenOrders {
  static List<std::string> All();
  static void Add(const std::string& orderId);
  /// An answer of the game closes the order, be it yes or no.
  static void End(const std::string& orderId, RequestEnd end);
};

}  // namespace Kiv::Models
