/*
 * Listens for the end of editing and confirms only if an enter press is among the input's keys at
 * that moment.
 */
#include "ui/widgets/EnterKey.h"

namespace Kiv::UI {

void OnEnterKey(InputField& field, Action<> confirm) {
  auto ended = [confirm] {
    auto isEnter = [](const KeyPress& press) { return press.key == Key::Enter; };
    if (std::ranges::any_of(input().keys(), isEnter)) confirm();
  };
  field.ended.add({&field, ended});
}

}  // namespace Kiv::UI
