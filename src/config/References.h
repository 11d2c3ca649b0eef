#pragma once
#include "config/GameConfigNew.h"

namespace Kiv::Config {

/// What is wrong between the rows of a document: ids that name no row, lists that belong together and differ
/// in length. One line for each fault, with its table, key and member.
List<std::string> FindBrokenReferences(const GameConfigNew& tables);

/// What the client cannot play although every id names something, in the same form.
List<std::string> FindUnplayable(const GameConfigNew& tables);

}  // namespace Kiv::Config
