// Energy that comes back by itself.
#include "demo/server/features/energy.h"

#include <algorithm>

#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int64_t pointAfter = 300'000;  // as row 284 of the game's constants says, in milliseconds

const Answer recovery{
    ProtocolIds::ENERGY_SELF_RECOVERY, [](Call& call) {
      Account& account = call.account();
      regainEnergy(account, call.world);
      return json::value{
          {"curEnergy", account.data["curEnergy"]},
          {"energySelfRecoveryTime", account.data["energySelfRecoveryTime"]}};
    }};

}  // namespace

bool regain(Account& account, World& world, const Regained& what) {
  int64_t now = world.now(), since = account.number(what.since), before = account.number(what.points);
  if (since == 0 || before >= what.full) since = now;
  int64_t points = (now - since) / what.pointAfter;
  account.data[what.points] = std::max(before, std::min(before + points, what.full));
  account.data[what.since] = since + points * what.pointAfter;
  return account.number(what.points) != before;
}

bool regainEnergy(Account& account, World& world) {
  int64_t most = energyCapOf(account, world), before = account.number("maxEnergy");
  account.data["maxEnergy"] = most;
  bool more = regain(account, world, {"curEnergy", "energySelfRecoveryTime", most, pointAfter});
  return more || most != before;
}

void payEnergy(Call& call, int64_t amount) {
  regainEnergy(call.account(), call.world);
  call.pay("curEnergy", amount);
}

int64_t energyCapOf(Account& account, const World& world) {
  constexpr int moreForVips = 328;  // a row of ConfigInitArgs
  int64_t most = whole(entryOfLevel(table("ConfigCharacter"), account.number("level")), "energyCap");
  return most + (account.isVip(world) ? whole(*findRow("ConfigInitArgs", moreForVips), "value") : 0);
}

}  // namespace demo
