#pragma once
#include "engine/core/classes.h"

namespace engine {

/// Base of everything that is loaded by address. It stays in memory while anything refers to it.
class Asset : public Object {
 public:
  std::string address;
};

}  // namespace engine
