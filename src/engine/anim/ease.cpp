/*
 * Turns the passed part of a change into how far the change has come. The number of an ease is
 * split into a family and a way; each family has one formula, for its way in, and the other ways
 * are made from it by mirroring.
 */
#include "engine/anim/ease.h"

#include <cmath>
#include <numbers>

#include "engine/core/class_tables.h"

namespace engine {

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Both orders must match Ease, where each family takes three numbers after Linear. OutCubic is 8,
// so index 7: 7 / 3 is 2, Cubic, and 7 % 3 is 1, Out.
enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce };
enum Way { In, Out, InOut };

float bounceOut(float t) {
  constexpr float width = 2.75f, height = 7.5625f;
  auto arc = [t](float middle, float top) {
    float away = t - middle / width;
    return height * away * away + top;
  };
  // Neighbouring arcs meet at 1, since height is width squared.
  if (t < 1 / width) return arc(0, 0);
  if (t < 2 / width) return arc(1.5f, 0.75f);
  if (t < 2.5f / width) return arc(2.25f, 0.9375f);
  return arc(2.625f, 0.984375f);
}

// All eases are told by their way in; the way out is the same, mirrored. Two of them swing wider where both
// ways meet.
float easeIn(Family family, float t, bool both) {
  switch (family) {
    case Sine:
      return 1 - std::cos(t * pi / 2);
    case Quad:
      return t * t;
    case Cubic:
      return t * t * t;
    case Quart:
      return t * t * t * t;
    case Quint:
      return t * t * t * t * t;
    case Expo:
      return std::exp2(10 * (t - 1));
    case Circ:
      return 1 - std::sqrt(1 - t * t);
    case Back: {
      float overshoot = both ? 1.70158f * 1.525f : 1.70158f;
      return t * t * ((overshoot + 1) * t - overshoot);
    }
    case Elastic: {
      float period = both ? 0.45f : 0.3f;
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
    }
    case Bounce:
      return 1 - bounceOut(1 - t);
  }
  return t;
}

}  // namespace

float eased(Ease ease, float t) {
  // The ends are exact here; Expo's formula would give about 0.001 at 0.
  if (ease == Ease::Linear || t <= 0 || t >= 1) return t <= 0 ? 0 : t >= 1 ? 1 : t;
  int index = int(ease) - 1;
  auto family = Family(index / 3);
  switch (Way(index % 3)) {
    case In:
      return easeIn(family, t, false);
    case Out:
      return 1 - easeIn(family, 1 - t, false);
    case InOut:
      break;
  }
  // InOutQuad at 0.75 mirrors 0.5: 1 - 0.25 / 2 = 0.875.
  return t < 0.5f ? easeIn(family, 2 * t, true) / 2 : 1 - easeIn(family, 2 - 2 * t, true) / 2;
}

}  // namespace engine

ENGINE_ENUM(
    engine::Ease,
    (Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
     OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
     InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce,
     InOutBounce))
