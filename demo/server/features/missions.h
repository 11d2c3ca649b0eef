#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Counts what only the server sees, such as pieces enhanced or wishes made: all missions and achievements
/// with that target advance.
void countGoal(Call& call, int64_t target, int64_t amount = 1);

/// Those that wait for a lesson, which a newcomer has not had yet.
void keepMissionsBack(Account& account);
void beginMissionsAfter(Call& call, int64_t lesson);

}  // namespace demo
