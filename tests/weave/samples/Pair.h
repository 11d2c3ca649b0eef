#pragma once
#include "engine/core.h"

// A header without a source of its own: its methods can be called by name all the same.
namespace Game {

template <class T>
class Pair {
 public:
  Pair(T first, T second) : first_(first), second_{second} {}
  T Sum() const;
  typename std::common_type<T, T>::type First() { return first_; }

 private:
  T first_, second_;
};

template <class T>
T Pair<T>::Sum() const {
  return first_ + second_;
}

struct Score : engine::Object {
  int Points(int rounds) const { return rounds * 3; }
  std::string Points() const { return "none"; }
};

}  // namespace Game
