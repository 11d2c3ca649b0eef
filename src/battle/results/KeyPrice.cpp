#include "battle/results/KeyPrice.h"

#include "core/UtilTools.h"
#include "engine/ui.h"

namespace Kiv::UI {

void ShowKeyPrice(const Node& button, const AccountModel& account, int sort) {
  auto key = button.child("KeyPayBox");
  if (!key) return;
  key->setActive(!account.IsEnoughDungeons(sort));
  if (auto amount = key->child("Amount"))
    amount->component<Text>()->setText(RedUnless(account.IsKeyEnough(), 1));
}

}  // namespace Kiv::UI
