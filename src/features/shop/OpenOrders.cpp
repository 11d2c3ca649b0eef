#include "features/shop/OpenOrders.h"

#include "core/AccountPrefs.h"
#include "core/DeviceStorage.h"
#include "engine/data.h"

namespace Kiv::Models {

namespace {

constexpr const char* storedOrders = "shop.open.orders";

/// By account, and apart from all that a logout deletes.
Preferences ordersOfAll() { return preferences().scope(storedOrders); }

void save(const List<std::string>& orders) {
  ordersOfAll().set(AccountPrefs::accountID(), write(orders));
  DeviceStorage::Instance()->Save();
}

}  // namespace

/// A damaged text counts as empty.
List<std::string> OpenOrders::All() {
  List<std::string> orders;
  guard("OpenOrders", "reading the open orders", [&] {
    std::string older = AccountPrefs::GetString(storedOrders, "[]");  // where they once stood
    orders = read<List<std::string>>(ordersOfAll().text(AccountPrefs::accountID(), older));
  });
  return orders;
}

void OpenOrders::Add(const std::string& orderId) {
  List<std::string> orders = All();
  if (orders.contains(orderId)) return;
  orders.add(orderId);
  save(orders);
}

void OpenOrders::End(const std::string& orderId, RequestEnd end) {
  if (end != RequestEnd::Success && end != RequestEnd::Refused) return;
  List<std::string> orders = All();
  orders.remove(orderId);
  save(orders);
}

}  // namespace Kiv::Models
