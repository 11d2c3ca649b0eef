#pragma once
#include "core/AccountModel.h"

namespace Kiv::UI {

/// On the button for another battle: the key that this kind of dungeon takes once today's entries are used
/// up. Not all layouts have a place for it.
void ShowKeyPrice(const Node& button, const AccountModel& account, int sort);

}  // namespace Kiv::UI
