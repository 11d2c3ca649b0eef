// Energy that comes back by itself.
#include "demo/server/features/energy.h"

#include <algorithm>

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
  return regain(
      account, world, {"curEnergy", "energySelfRecoveryTime", account.number("maxEnergy"), pointAfter});
}

}  // namespace demo
