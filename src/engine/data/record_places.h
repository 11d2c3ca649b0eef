#pragma once
#include "engine/core/classes.h"

namespace engine {

/// From now on lists of these records keep a server's null entries, which they lack otherwise: for records
/// that are known by their place. Answers true, so that a constant can call it.
bool keepPlaces(const ClassInfo& cls);

}  // namespace engine
