#pragma once
#include "engine/data.h"

namespace Kiv::Models {

/// For models that pass a reply on. One that lacks what its hearers need fails here, where the player is told
/// and the request ends as a refused one.
inline void Demand(const JsonValue& reply, std::string_view name) {
  if (holdsNothing(member(reply, name))) throw Failure("nothing stands in the reply's " + std::string(name));
}

}  // namespace Kiv::Models
