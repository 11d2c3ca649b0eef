/*
 * Reads a curve at a time by blending the two keys around it as a cubic Hermite spline.
 */
#include "engine/anim/curve.h"

#include <algorithm>

#include "engine/core/class_tables.h"

namespace engine {

float Curve::at(float time) const {
  if (keys.empty()) return 0;
  const CurveKey* first = &keys[0];
  const CurveKey* end = first + keys.size();
  const CurveKey* next = std::upper_bound(first, end, time, [](float t, const CurveKey& key) {
    return t < key.time;
  });
  if (next == first) return first->value;
  if (next == end) return end[-1].value;

  const CurveKey& a = next[-1];
  const CurveKey& b = *next;
  // upper_bound gives a.time <= time < b.time, so span is above 0. Slopes are per second but t
  // runs from 0 to 1, hence their factor span.
  float span = b.time - a.time, t = (time - a.time) / span;
  float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.out + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * span * b.in;
}

}  // namespace engine

ENGINE_CLASS(engine::CurveKey, (), (time, value, in, out))
ENGINE_CLASS(engine::Curve, (engine::Asset), (keys))
