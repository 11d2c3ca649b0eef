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

bool regainEnergy(Account& account, World& world) {
  int64_t now = world.now(), since = account.number("energySelfRecoveryTime");
  int64_t energy = account.number("curEnergy"), full = account.number("maxEnergy");
  if (since == 0 || energy >= full) since = now;
  int64_t points = (now - since) / pointAfter;
  account.data["curEnergy"] = std::max(energy, std::min(energy + points, full));
  account.data["energySelfRecoveryTime"] = since + points * pointAfter;
  return account.number("curEnergy") != energy;
}

}  // namespace demo
