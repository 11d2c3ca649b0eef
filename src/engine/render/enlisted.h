#pragma once
#include <algorithm>
#include <vector>

namespace engine {

/// Keeps a list of all objects of a class in the order of their creation, so that a frame finds them without
/// a walk over the scene.
template <class T>
class Enlisted {
 public:
  static const std::vector<T*>& all() { return list(); }

 protected:
  // Both know their T although it is not yet, or no longer, one.
  [[clang::no_sanitize("vptr")]] Enlisted() { list().push_back(static_cast<T*>(this)); }
  Enlisted(const Enlisted&) : Enlisted() {}
  [[clang::no_sanitize("vptr")]] ~Enlisted() {
    list().erase(std::find(list().begin(), list().end(), static_cast<T*>(this)));
  }

 private:
  static std::vector<T*>& list() {
    static auto& all = *new std::vector<T*>;  // outlives all objects
    return all;
  }
};

}  // namespace engine
