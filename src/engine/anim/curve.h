#pragma once
#include "engine/assets/asset.h"

namespace engine {

/// A point of a curve with the slopes, in value per second, at which the curve comes and goes.
struct CurveKey {
  float time = 0;
  float value = 0;
  float in = 0;
  float out = 0;
};

/// A value over time through keys. A fresh one is the straight line from 0 to 1 in a second.
class Curve : public Asset {
 public:
  List<CurveKey> keys{{0, 0, 1, 1}, {1, 1, 1, 1}};  // by time

  /// Before the first key and after the last one their values hold.
  float at(float time) const;
  /// The time of the last key.
  float duration() const { return keys.empty() ? 0 : keys.last().time; }
};

}  // namespace engine
