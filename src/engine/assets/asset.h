#pragma once
#include "engine/core/classes.h"

namespace engine {

/// Base of everything that is loaded by address. It stays in memory while anything refers to it.
class Asset : public Object {
 public:
  std::string address;
  List<Ref<Object>> needs;  // what the catalogue says this one refers to by address
};

/// A file as it is.
class TextAsset : public Asset {
 public:
  std::string text;
};
class BytesAsset : public Asset {
 public:
  std::string bytes;
};

}  // namespace engine
