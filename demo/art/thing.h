// Small things for icons: what lies in a bag, and signs for skills and screens.
#pragma once
#include <string>

#include "clay.h"

namespace art {

/// A thing by its name ("gem", "hourglass", "flame"), in a colour of its own where it has one.
Surface thing(const std::string& name, vec3 paint);

}  // namespace art
