// What a new player finds in the bag, so that every screen has something to show. The ids are those of
// demo/tables.
#include "demo/server/feature.h"

namespace demo {
namespace {

const NewAccount bag{[](Account& account, World& world) {
  for (auto [item, amount] :
       {std::pair{11101, 20}, {11103, 20}, {11301, 4}, {11311, 4}, {11321, 4}, {11112, 3}, {11501, 6}})
    account.list("items").push_back(
        {{"id", world.newId()}, {"configId", item}, {"amount", amount}, {"getTime", world.now()}});
}};

}  // namespace
}  // namespace demo
