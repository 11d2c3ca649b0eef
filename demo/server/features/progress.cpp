// How far the player has come: levels and stages.
#include "demo/server/features/progress.h"

#include "demo/server/tables.h"

namespace demo {

void earnExp(Call& call, int64_t amount) {
  Account& account = call.account();
  int64_t level = account.number("level"), exp = account.number("exp") + amount;
  for (;;) {
    auto* next = findRow("ConfigCharacter", level + 1);
    if (!next || exp < whole(*next, "exp")) break;
    exp -= whole(*next, "exp");
    ++level;
    account.data["maxEnergy"] = whole(*next, "energyCap");
    account.data["curEnergy"] = std::max(account.number("curEnergy"), whole(*next, "energyCap"));
  }
  account.data["level"] = level;
  account.data["exp"] = exp;
  account.data["totalExp"] = account.number("totalExp") + amount;
  call.syncBasic();
}

bool passedStage(Account& account, int64_t stage) {
  if (stage == 0) return true;
  for (const json::value& won : account.list("stageList"))
    if (won.at("configId") == stage && won.at("star").as_int64() > 0) return true;
  return false;
}

}  // namespace demo
